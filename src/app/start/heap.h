// Configures how the program manages its memory. Call before it allocates much.
#pragma once

void setUpHeap();
