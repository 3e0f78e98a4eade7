#include "app/game/items/warGem/materialChoice.h"

#include <algorithm>
#include <cmath>

#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"

using warGemltCtrl::gemKind;
using warGemltCtrl::gemLevel;

namespace {

constexpr int kHighestLevel = 10;

std::string keyOf(int gemId) { return std::to_string(gemId); }

}  // namespace

GemMarket GemMarket::ofPlayer() {
  return {[](int level) { return wargemResRead::getWarStoneLevelUpStoneCount(level); },
          [](int gemId) { return module<warGemCtrl>().getItemCount(gemId); }};
}

void materialChoice::setGem(int curMid, int toMid) {
  curMid_ = curMid;
  toMid_ = toMid;
}

double materialChoice::stonesOf(int gemId) const { return market_.stones(gemLevel(gemId)); }

double materialChoice::getNeed() const {
  const double next = toMid_ > 0 ? stonesOf(toMid_) : 0;
  return next > 0 ? next : market_.stones(kHighestLevel);
}

double materialChoice::getOwnStones() const { return stonesOf(curMid_); }

double materialChoice::getCurrentMateralToLv1Count() const {
  double sum = 0;
  for (const Table::Entry& gem : chosen_)
    sum += gem.value.num() * stonesOf(Value(gem.key).integer());
  return sum;
}

bool materialChoice::isMaterialEnough() const { return getCurrentMateralToLv1Count() == getNeed(); }

// Returns how many of the gem can be chosen. The gem to be raised counts, too, although it is in
// its hole and not in the bag.
double materialChoice::available(int gemId) const {
  return market_.owned(gemId) + (gemId == curMid_ ? 1 : 0);
}

// ---- the automatic choice

bool materialChoice::initAutoMaterialCount() {
  chosen_ = {};
  if (toMid_ <= 0) return false;
  if (calcuMaterialTypeFirst()) return true;
  chosen_ = {};
  return calcuMaterialLevelFirst();
}

// Chooses as many of the gem as fit into `stones`, at most `most`. Returns the stones that are
// left.
double materialChoice::take(int gemId, double most, double stones) {
  const double unit = stonesOf(gemId);
  const double count = unit > 0 ? std::min(std::floor(stones / unit), most) : 0;
  chosen_.set(keyOf(gemId), count);
  return stones - count * unit;
}

bool materialChoice::calcuMaterialTypeFirst() {
  double left = getNeed();
  for (const int kind : {gemKind(curMid_), wargemResRead::getUniversalWargemBaseId()})
    for (int level = gemLevel(curMid_); level >= 1; --level) {
      left = take(kind + level, available(kind + level), left);
      if (left == 0) return true;
    }
  return false;
}

bool materialChoice::calcuMaterialLevelFirst() {
  double left = getNeed();
  for (int level = gemLevel(curMid_); level >= 1; --level)
    for (const int kind : {gemKind(curMid_), wargemResRead::getUniversalWargemBaseId()}) {
      left = take(kind + level, available(kind + level), left);
      if (left == 0) return true;
    }
  return false;
}

void materialChoice::clear() { chosen_ = {{keyOf(curMid_), 1}}; }

// ---- the player's taps

const char* materialChoice::checkMaterialOperatable(int gemId) const {
  if (toMid_ <= 0) return "soul_stone_des_10";
  if (isMaterialEnough()) return "soul_stone_des_06";
  if (available(gemId) < chosen_[keyOf(gemId)].num() + 1) return "soul_stone_des_07";
  if (getNeed() < getCurrentMateralToLv1Count() + stonesOf(gemId)) return "soul_stone_des_08";
  return nullptr;
}

void materialChoice::addMaterialCount(int gemId, int count) {
  chosen_.set(keyOf(gemId), chosen_[keyOf(gemId)].num() + count);
}

bool materialChoice::subMaterialCount(int gemId, int count) {
  const double now = chosen_[keyOf(gemId)].num();
  if (now <= (gemId == curMid_ ? 1 : 0)) return false;
  chosen_.set(keyOf(gemId), now - count);
  return true;
}

materialChoice::Request materialChoice::request() const {
  Request request;
  for (const Table::Entry& gem : chosen_) {
    const int id = Value(gem.key).integer();
    const double count = gem.value.num() - (id == curMid_ ? 1 : 0);
    if (count <= 0) continue;
    request.hasUniversal |= wargemResRead::isUniversalWargemId(id);
    request.materials.push(id);
    request.materials.push(count);
  }
  return request;
}
