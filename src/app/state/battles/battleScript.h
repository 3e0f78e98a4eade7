// A battle's record made ready to be played. What a server sends is looked through here once, so
// that nothing behind this can stumble over a damaged record.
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
    int by = -1;    // the place of the group that strikes on its side, from 0; -1 for a hero
    int hero = 0;   // his place on his side, from 1
    int to = 0;     // the place of the group that is struck on the other side
    double hp = 0;  // that the struck group loses
  };
  struct Side {
    std::vector<Group> groups;
    double hp() const;
  };

  // Nothing for a record that can't be shown: an old one, or one that is damaged.
  static std::optional<BattleScript> read(const Value& battleInfo);

  const Side& side(bool isAtk) const { return isAtk ? atk : def; }
  // What is left of each group of a side when so many rounds are over.
  std::vector<double> hpAfter(bool isAtk, int rounds) const;

  Side atk, def;
  std::vector<std::vector<Hit>> rounds;
  bool isAtkWin = false;
};
