// Which gems are fed to a gem in a hole, so that it rises by one level. The gem itself is always
// its first material. All is counted in stones: gems of level 1.
#pragma once

#include "engine/base/value.h"

// Where the values come from: the player's bag and the configuration, unless a test has its own.
struct GemMarket {
  Fn<int(int level)> stones;    // that a gem of the level is worth
  Fn<double(int gemId)> owned;  // in the bag
  static GemMarket ofPlayer();
};

class materialChoice {
 public:
  explicit materialChoice(GemMarket market = GemMarket::ofPlayer()) : market_(std::move(market)) {}

  // Without a next level `toMid` is 0. The choice stays.
  void setGem(int curMid, int toMid);
  double getNeed() const;
  double getOwnStones() const;  // of the gem itself
  double getCurrentMateralToLv1Count() const;
  bool isMaterialEnough() const;  // exactly

  // Chooses by itself, its own kind first; whether that is enough. A choice that isn't stands.
  bool initAutoMaterialCount();
  // The gem itself alone.
  void clear();

  // Why one more of these can't be chosen, as a text's key; null when it can.
  const char* checkMaterialOperatable(int gemId) const;
  void addMaterialCount(int gemId, int count);
  bool subMaterialCount(int gemId, int count);  // false when there is none to take back

  // How many of each gem, by ids as texts.
  const Table& gemMaterialList() const { return chosen_; }
  struct Request {
    Table materials;  // id, count, id, count, … of the bag's gems
    bool hasUniversal = false;
  };
  Request request() const;

 private:
  double available(int gemId) const;
  double stonesOf(int gemId) const;
  bool calcuMaterialTypeFirst();
  bool calcuMaterialLevelFirst();
  double take(int gemId, double most, double stones);

  GemMarket market_;
  int curMid_ = 0, toMid_ = 0;
  Table chosen_;
};
