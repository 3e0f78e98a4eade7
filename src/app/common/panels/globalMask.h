// Keeps every touch from the running scene while it shows. Nothing is counted: hiding once is
// enough.
#pragma once

void gShowGlobalMask();
void gHideGlobalMask();
