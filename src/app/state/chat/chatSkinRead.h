// The dresses of the chat: bubbles behind texts, frames around heads, and what heads wear.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/record.h"

// The bubble behind a line. Lists of sides count from 1, see gPadding; colours are {r, g, b}.
struct BubbleCfg : Record {
  RECORD(BubbleCfg)
  FIELD(std::string, rightbg)  // the picture behind the player's own lines
  FIELD(std::string, leftbg)   // picture for other players' lines; empty: `rightbg` mirrored
  FIELD(Table, margin)
  FIELD(Table, padding)
  FIELD(Table, bottompadding)  // padding of the line with the time
  FIELD(Table, capinsets)      // the part that stretches, see gCapInsets
  FIELD(Table, widgets)        // ids of the bubble's decorations
  FIELD(double, fontsize)
  FIELD(double, bottomfontsize)
  FIELD(Value, fontcolor_rgb)
  FIELD(Value, bottomcolor_rgb)
  FIELD(Value, linkcolor_rgb)
  FIELD(Value, audiocolor_rgb)
  FIELD(Value, audioplaycolor_rgb)
};

// A decoration of a bubble.
struct BubbleWidget : Record {
  RECORD(BubbleWidget)
  FIELD(std::string, widgettype)  // "Sprite" or "Animation"
  FIELD(std::string, rightbg)     // a picture, or the pattern of an animation's pictures
  FIELD(std::string, leftbg)
  FIELD(Table, param)    // {scale, astart, aend}: first picture's number, and number of pictures
  FIELD(Table, padding)  // distances from the bubble's sides; a distance of 0 is ignored
};

struct AvatarFrameCfg : Record {
  RECORD(AvatarFrameCfg)
  FIELD(std::string, img)  // the picture's name in the first edition
  FIELD(std::optional<double>, bgScale)
  FIELD(std::optional<double>, playerScale)
  FIELD(std::optional<double>, frameScale)
  FIELD(int, resType)  // gChatResType
};

struct HeadWearCfg : Record {
  RECORD(HeadWearCfg)
  FIELD(std::string, img)
  FIELD(double, scale)
  FIELD(double, imgHeight)
  FIELD(int, resType)
  Point offset() const { return {table["offset"]["x"].num(), table["offset"]["y"].num()}; }
};

namespace chatSkinRead {

std::optional<BubbleCfg> getBubbleCfg(int bubbleId);
std::optional<BubbleWidget> getBubbleWidget(int bubbleId, int widgetId);
std::optional<AvatarFrameCfg> getAvatarFrameCfg(int avatarFrameId);
std::optional<HeadWearCfg> getHeadWearCfg(int headWearId);
// The id of the bubble, frame or head wear that a dress puts on; nothing for other dresses.
std::optional<int> getBubbleIDByCid(int cid);
std::optional<int> getHeadIDByCid(int cid);
std::optional<int> getHeadWearIDByCid(int cid);
// The ids of all bubbles and of all frames, in their order.
std::vector<int> bubble_cfg();
std::vector<int> avatarframe_cfg();

}  // namespace chatSkinRead
