// Pictures that burn away.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "engine/scene/node.h"

// Burns away the node's pictures within a second, and hides it; goes on until it is stopped.
Tab tabRongjieShader(Node& node);
