// Names, texts and pictures of items.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace itemDesRead {

std::string getName(ItemId itemId);
std::string getDes(ItemId itemId);
// The sprite frame of the item's picture; with `forTip`, in the form that VornDShowMsgTip takes.
std::string getIcon(ItemId itemId, bool forTip = false);
std::string getBg(ItemId itemId);
std::string getBgByLv(int quality);
// A number that is written over the picture.
std::optional<std::string> getNumByID(ItemId itemId);
// Whether the screen that asks how many to use suggests the most possible, instead of 1.
bool getIsAllUse(ItemId itemId);
int getHeroIdByHeroFragmentId(ItemId itemId);           // 0 for an item that isn't a fragment
std::optional<Table> getHeroIdByItemId(ItemId itemId);  // for items that give whole heroes
std::optional<int> getItemIdByBuff(int buffId);
std::string getJokeDes(JokeId jokeId);

}  // namespace itemDesRead
