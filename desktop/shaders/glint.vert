#include seamark
