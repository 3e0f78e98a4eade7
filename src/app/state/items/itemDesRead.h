// Names, texts and pictures of items.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace itemDesRead {

std::string getName(const Value& itemId);
std::string getDes(const Value& itemId);
// The frame of the item's picture; with `forTip` in the form that VornDShowMsgTip takes.
std::string getIcon(const Value& itemId, bool forTip = false);
std::string getBg(const Value& itemId);
std::string getBgByLv(int quality);
// A number that is written over the picture.
std::optional<std::string> getNumByID(const Value& itemId);
// Whether the choice of how many to use begins at all that the player has.
bool getIsAllUse(const Value& itemId);
int getHeroIdByHeroFragmentId(const Value& itemId);           // 0 for what is no fragment
std::optional<Table> getHeroIdByItemId(const Value& itemId);  // of what brings whole heroes
std::optional<int> getItemIdByBuff(int buffEffect);
std::string getJokeDes(const Value& jokeId);

}  // namespace itemDesRead
