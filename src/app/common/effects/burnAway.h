// Pictures that burn away.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "engine/scene/node.h"

// Burns away the node's pictures within a second, then hides the node. The tab runs until it is
// stopped.
Tab tabRongjieShader(Node& node);
