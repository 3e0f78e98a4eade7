// The heads of players: built-in ones, and pictures that players uploaded. Those are fetched one at
// a time, the last asked for first, and kept until the logout.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a player's head on a sprite or an image: at once a built-in one or what stands in for the
// picture, and the picture when it is there. An image with the field `circleRadius`, a share of its
// side, shows a circle.
void VornDGetHeadFromManager(Node* target, const Value& headID, const Value& avatar = {},
                             bool isBig = false, PlayerId uid = {});
// Whether the picture of that size is at hand.
bool VornDHasHeadFromManager(const std::string& avatar, bool isBig = false);
// Puts a frame on a node, or with `frmoSDK` the middle of a picture file.
void VornDUpdateHeadFromManager(Node* target, const std::string& headImg, bool frmoSDK = false,
                                bool isBig = false);
// A picture has come: those who wait for it get it, and the next one is fetched.
void VornDSetHeadToManager(const std::string& avatar, const std::string& curl, bool isBig = false);
// Whether the picture is on the device; then it is shown from there.
bool VornDPlayerHeadExist(const std::string& avatar, bool isBig = false);
void VornDPlayerHeadDownload(const std::string& avatar, bool isBig = false);
void VornDInitAvatarDownloadHandle();
// Forgets all heads, after a logout.
void VornDCleanHeadManager();
void VornDDumpHeadMgr();
