// Reads a sorted list page by page while records are removed between the pages, and logs every
// step.
#pragma once

void testSegmentRequire();
