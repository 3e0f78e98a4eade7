// The dresses of the chat: frames around heads, and what heads wear.
#pragma once

#include <optional>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/record.h"

struct AvatarFrameCfg : Record {
  RECORD(AvatarFrameCfg)
  FIELD(std::string, img)  // a name of the first edition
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

std::optional<AvatarFrameCfg> getAvatarFrameCfg(const Value& avatarFrameId);
std::optional<HeadWearCfg> getHeadWearCfg(const Value& headWearId);
// What a dress puts on; nothing for one of another kind.
std::optional<int> getHeadIDByCid(const Value& cid);
std::optional<int> getHeadWearIDByCid(const Value& cid);

}  // namespace chatSkinRead
