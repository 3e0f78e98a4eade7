// Names, texts and pictures of items.
#pragma once

#include <optional>
#include <string>

#include "engine/base/value.h"

namespace itemDesRead {

std::string getName(const Value& itemId);
std::string getDes(const Value& itemId);
// The frame of its picture; with `forTip` the way VornDShowMsgTip takes it.
std::string getIcon(const Value& itemId, bool forTip = false);
std::string getBg(const Value& itemId);
std::string getBgByLv(int quality);
// A number that is written over the picture.
std::optional<std::string> getNumByID(const Value& itemId);
// Whether using many begins with all of them.
bool getIsAllUse(const Value& itemId);
int getHeroIdByHeroFragmentId(const Value& itemId);           // 0 for what is no fragment
std::optional<Table> getHeroIdByItemId(const Value& itemId);  // of what brings whole heroes
std::optional<int> getItemIdByBuff(int buffEffect);
std::string getJokeDes(const Value& jokeId);

}  // namespace itemDesRead
