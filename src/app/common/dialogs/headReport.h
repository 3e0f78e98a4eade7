// Reports offensive pictures of players.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Reports a player's picture after asking for confirmation. Allows one report in ten minutes, and
// one a day for each reported player. With `isSDK` the question appears over the native chat
// screen.
void VornDReportHeadImg(PlayerId playerId, const std::string& avatarUrl, bool isSDK = false);
