#pragma once

class basePanel;

// The topmost panel that blocks touches on what is below it, or null. Notices that let touches
// through, such as a call to a rally, appear by themselves and are skipped.
basePanel* panelInUse();
