// Which of the open panels the player uses.
#pragma once

class basePanel;

// The topmost that keeps touches from what lies below; null without any. A note over it that lets
// them through, such as a call to a rally, slides in by itself and changes nothing for him.
basePanel* panelInUse();
