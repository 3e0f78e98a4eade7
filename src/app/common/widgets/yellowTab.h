// Tabs of which the chosen one is yellow.
#pragma once

#include "engine/widgets/button.h"

// Its title can be read on that ground, and those of the others on theirs.
inline void showChosenOnYellow(Button& tab, bool isChosen) {
  tab.setTitleColor(isChosen ? Color{40, 12, 4} : Color{184, 172, 157});
}
