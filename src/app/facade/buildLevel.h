// Levels of the player's buildings, whatever the edition.
#pragma once

#include "engine/value.h"

// The highest of the buildings with that id.
int gGetBuildMaxLv(const Value& bid);
// Of the player's building; -1 when there is none.
int gGetBuildLv(const Value& bid);
