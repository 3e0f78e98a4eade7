// Sorts a thousand random numbers, counts the work, and logs whether the order is right.
#pragma once

void heapSort();
// Also sorts the same numbers with the standard library.
void quickSort();
