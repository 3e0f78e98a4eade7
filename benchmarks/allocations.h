// How often the program has asked for memory.
#pragma once

long long allocationCount();
