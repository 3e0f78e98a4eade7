// How the program holds memory. To be called before it takes much.
#pragma once

void setUpHeap();
