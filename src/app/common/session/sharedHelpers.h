// Small helpers that stand alone.
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/view.h"

// The device's clock with its fractions of a second.
double VornDGetSocketTime();
// An alliance's flag in the wind; gray without all else that the layout shows.
Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray = false);
// Gives back a sheet of pictures, and the picture's file itself when it is named.
void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename,
                                     std::string_view imageName = {});
// The place of one of the weights, by chance.
std::optional<int> VornDRandomItem(const Table& params);
// A message of the server: {title, content}.
void VornDShowServerTip(const Table& data);
// Its position means the lower edge from now on; the node stays where it is on screen.
void VornDAnchorBottom(Node& node);
// Files all nodes under their names, the root too; of one name the last counts.
void VornDGetAllChildFromWidget(Node* root, Table store);

// Reports a player's picture, once the player has confirmed it: one in ten minutes, and each
// player's once a day. `isSDK` asks over the native chat screen.
void VornDReportHeadImg(const Value& playerId, const std::string& avatarUrl, bool isSDK = false);
