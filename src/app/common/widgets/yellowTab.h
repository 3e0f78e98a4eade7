// Tabs that are yellow while they are chosen.
#pragma once

#include "engine/widgets/button.h"

// Gives the tab's title a colour that is legible on its background.
inline void showChosenOnYellow(Button& tab, bool isChosen) {
  tab.setTitleColor(isChosen ? Color{40, 12, 4} : Color{184, 172, 157});
}
