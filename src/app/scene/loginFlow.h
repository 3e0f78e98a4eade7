// From the login screen into the game: the pictures, the player, then what he saw last.
#pragma once

#include "app/common/tabMachine/tab.h"

const Tab& loginTab();
