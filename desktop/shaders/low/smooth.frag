#include smooth
