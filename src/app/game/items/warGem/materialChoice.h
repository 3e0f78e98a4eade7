// The gems that are fed to a gem in a hole to raise it by one level. The gem itself is always its
// first material. Everything is counted in stones, which are gems of level 1.
#pragma once

#include "engine/base/value.h"

// What gems are worth, and how many the player has. Tests use values of their own.
struct GemMarket {
  Fn<int(int level)> stones;    // number of stones that a gem of the level is worth
  Fn<double(int gemId)> owned;  // number of gems in the bag
  static GemMarket ofPlayer();
};

class materialChoice {
 public:
  explicit materialChoice(GemMarket market = GemMarket::ofPlayer()) : market_(std::move(market)) {}

  // Sets the gem to be raised, and the gem of the next level, 0 if there is none. Keeps the current
  // choice.
  void setGem(int curMid, int toMid);
  double getNeed() const;
  double getOwnStones() const;  // the stones that the gem itself is worth
  double getCurrentMateralToLv1Count() const;
  bool isMaterialEnough() const;  // the chosen stones must be exactly as many as needed

  // Chooses automatically, gems of the same kind first. Returns whether they suffice; the choice is
  // kept even if they don't.
  bool initAutoMaterialCount();
  // Leaves only the gem itself.
  void clear();

  // Returns the text key of the reason why one more of this gem can't be chosen; null if it can.
  const char* checkMaterialOperatable(int gemId) const;
  void addMaterialCount(int gemId, int count);
  bool subMaterialCount(int gemId, int count);  // returns false when there are none to take back

  // Returns how many of each gem are chosen, keyed by the id as text.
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
