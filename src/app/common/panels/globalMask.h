// A mask that blocks all touches on the running scene. Calls aren't counted: hiding it once is
// enough.
#pragma once

void gShowGlobalMask();
void gHideGlobalMask();
