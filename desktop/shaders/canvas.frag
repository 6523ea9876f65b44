#include canvas

void main() { color = paintCanvas(); }
