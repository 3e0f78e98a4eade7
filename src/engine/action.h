// Changes over time of one node: moves, fades, waits and calls, in sequence or side by side.
#pragma once
