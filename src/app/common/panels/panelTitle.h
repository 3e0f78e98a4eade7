// The title of a panel whose layout takes in one of the frames, "screenFrame" or "popUpFrame".
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

// Binds the frame's close button, too. A pop-up without a title has no ribbon.
void showTitle(basePanel& panel, const std::string& text);
