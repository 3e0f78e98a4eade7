// What the rows of the arena's lists show, and how they open.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/arena/arenaRecords.h"

class ScrollView;
class rewardHeroItem;

// Sends a request in the flow's step "s2"; its answer is the flow's value "reply", which is nothing
// when the answer got lost.
void askArena(Context& flow, const Tab& request);

// A robot's row tells only which one it is, and a player's power is that of his teams.
arenaPlayerRow completeArenaRow(const arenaPlayerRow& sent);

// The player's teams against somebody who defends himself with these: in as many slots.
arenaTeamBoard arenaAttackers(const arenaTeamBoard& defence);

// "[HBL] Ragnhild"
std::string arenaName(const std::string& abbr, const std::string& nickName);

// "Team 1"
std::string arenaTeamName(int team);

// The medal, badge or number of a rank. `limit` is the largest scale of the number.
void showArenaRank(Node& place, int rank, double limit = 0.45);

struct ArenaRowLook {
  double headScale = 0.75;
  double nameWidth = 0;  // a name that is longer is scaled down; 0 for any length
  bool isSelf = false;
  bool hasRank = true;
  ScrollView* scroll = nullptr;  // in which the row lies
};
void showArenaPlayer(Node& row, const arenaPlayerRow& player, const ArenaRowLook& look);

// One hero in the first or second place of a team. The node names the class.
Handle<rewardHeroItem> arenaHeroItem(Node& team, int place);
void showArenaHero(rewardHeroItem& item, const Value& hero, int place);

struct ArenaHeroesLook {
  double heroMiddle, heroGap;  // within a team
  double teamMiddle, teamGap;  // within the row
};
// The heroes of up to three teams; `heroesOf` gives those of a team by their places.
void showArenaHeroes(Node& row, const Fn<arenaTeam(int team)>& teamOf, const ArenaHeroesLook& look);

// Rows of which one at a time is open: behind it stands another that shows the heroes.
class ArenaOpenRows {
 public:
  const Ref<eventTable> rows = make<eventTable>();

  void replace(const Table& list);
  void onSelectHandle(const Value& row);
  bool isOpen(const Value& row) const { return drawData == row; }
  const Value& open() const { return drawData; }
  static bool isHeroes(const Value& entry) { return entry["name"] == "show_hero"; }

  struct Form {
    const char* layout;  // of a row; its heroes have "arenaSmallHeroRow"
    Size row, heroes;
    CellPadding padding;
  };
  using Fill = Fn<void(Node& row, const Value& entry)>;
  // Lays the rows out in the list.
  Handle<commonLayout> showIn(ScrollView& list, const Form& form, const Fill& fillRow,
                              const Fill& fillHeroes) const;

 private:
  Value drawData;
};
