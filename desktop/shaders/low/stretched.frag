#define STRETCHED
#include smooth
