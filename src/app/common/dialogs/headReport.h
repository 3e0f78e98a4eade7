// Reporting the picture of a player that offends.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Reports a player's picture, once the player has confirmed it: one in ten minutes, and each
// player's once a day. `isSDK` asks over the native chat screen.
void VornDReportHeadImg(PlayerId playerId, const std::string& avatarUrl, bool isSDK = false);
