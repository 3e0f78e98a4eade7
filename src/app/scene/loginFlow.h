// Leads from the login screen into the game: loads the pictures, logs the player in, and shows the
// view that they saw last.
#pragma once

#include "app/common/tabMachine/tab.h"

const Tab& loginTab();
