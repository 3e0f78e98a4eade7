// Portraits of the lords.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/scene/node.h"

namespace lordLocalData {

// The head of a portrait. Unknown portraits and players' own pictures get the default head.
std::string getHead(const Value& imageId);
std::string getHeadByIndex(const Value& index);
std::string getBust(const Value& imageId);
std::string getPortrait(const Value& imageId);
// The figure of a portrait, added to the parent.
Ref<Node> getSpineAnimationNode(const Value& imageId, const Ref<Node>& parent);
// Whether an avatar, or its address, is one of the game's own.
bool getIsSystemAvatar(const Value& avatar);
bool getIsSystemAvatar2(std::string_view url);

}  // namespace lordLocalData
