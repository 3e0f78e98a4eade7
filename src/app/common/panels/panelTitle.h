// The title of a panel whose layout includes one of the frames "screenFrame" and "popUpFrame".
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

// Sets the title, and binds the close button of a pop-up's frame. A pop-up without a title shows no
// ribbon.
void showTitle(basePanel& panel, const std::string& text);
