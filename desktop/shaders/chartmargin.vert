#include chartvertex
