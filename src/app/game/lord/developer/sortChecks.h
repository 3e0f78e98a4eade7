// Sorts a thousand random numbers, counts the work, and tells whether the order is right.
#pragma once

void heapSort();
// The same numbers go through the standard library's sort too.
void quickSort();
