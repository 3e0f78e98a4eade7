// A battle's record, ready to be played. What a server sends is checked here once, so that later
// code never meets a damaged record.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/state/battles/battleRecords.h"

struct BattleScript {
  struct Group {
    std::string key, place;
    double hp = 0, num = 0;
  };
  struct Hit {
    bool isAtk = false;
    int by = -1;    // index of the striking group in its side, from 0; -1 for a hero
    int hero = 0;   // the hero's position on that side, from 1
    int to = 0;     // index of the struck group in the other side
    double hp = 0;  // lost by the struck group
  };
  struct Side {
    std::vector<Group> groups;
    double hp() const;
  };

  // Returns nothing for a record that can't be shown, because it is old or damaged.
  static std::optional<BattleScript> read(const Value& battleInfo);

  const Side& side(bool isAtk) const { return isAtk ? atk : def; }
  // The hit points that each group of a side has left after the first `rounds` rounds.
  std::vector<double> hpAfter(bool isAtk, int rounds) const;

  Side atk, def;
  std::vector<std::vector<Hit>> rounds;
  bool isAtkWin = false;
};
