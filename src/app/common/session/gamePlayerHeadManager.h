// The heads of players: built-in ones, and pictures that players uploaded. Uploaded pictures are
// downloaded one at a time, the latest request first, and kept until the logout.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a player's head on a sprite or an image. Built-in heads appear immediately; an uploaded
// picture replaces a placeholder once it is loaded. An image with the field `circleRadius`, a
// fraction of its side, shows a circle.
void VornDGetHeadFromManager(Node* target, const Value& headID, const Value& avatar = {},
                             bool isBig = false, PlayerId uid = {});
// Whether the picture is available in that size.
bool VornDHasHeadFromManager(const std::string& avatar, bool isBig = false);
// Shows a sprite frame on a node or, with `frmoSDK`, the middle of a picture file.
void VornDUpdateHeadFromManager(Node* target, const std::string& headImg, bool frmoSDK = false,
                                bool isBig = false);
// Call this when a picture has arrived. Shows a small one on the nodes that wait for it, and starts
// the next download.
void VornDSetHeadToManager(const std::string& avatar, const std::string& curl, bool isBig = false);
// Whether the picture is on the device. If so, it is shown from there, without a download.
bool VornDPlayerHeadExist(const std::string& avatar, bool isBig = false);
void VornDPlayerHeadDownload(const std::string& avatar, bool isBig = false);
void VornDInitAvatarDownloadHandle();
// Forgets all heads, after a logout.
void VornDCleanHeadManager();
void VornDDumpHeadMgr();
