// What the rows of the arena's lists show, and how they open.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/arena/arenaRecords.h"

class ScrollView;
class rewardHeroItem;

// Completes a row from the server: adds the details of a robot, of which the server sends only the
// number, or the power of a player, which is the sum of their teams' power.
arenaPlayerRow completeArenaRow(const arenaPlayerRow& sent);

// "[HBL] Ragnhild"
std::string arenaName(const std::string& abbr, const std::string& nickName);

// "Team 1"
std::string arenaTeamName(int team);

// Shows the medal, badge or number of a rank. `limit` is the largest scale of the number.
void showArenaRank(Node& place, int rank, double limit = 0.45);

struct ArenaRowLook {
  double headScale = 0.75;
  double nameWidth = 0;  // longer names are scaled down; 0 for no limit
  bool isSelf = false;
  bool hasRank = true;
  ScrollView* scroll = nullptr;  // the list that contains the row
};
void showArenaPlayer(Node& row, const arenaPlayerRow& player, const ArenaRowLook& look);

// The hero item in the first or second place of a team.
Handle<rewardHeroItem> arenaHeroItem(Node& team, int place);
void showArenaHero(rewardHeroItem& item, const Value& hero, int place);

struct ArenaHeroesLook {
  double heroMiddle, heroGap;  // within a team
  double teamMiddle, teamGap;  // within the row
};
// Shows the heroes of up to three teams. `teamOf` returns a team by its number.
void showArenaHeroes(Node& row, const Fn<arenaTeam(int team)>& teamOf, const ArenaHeroesLook& look);

// Players' rows, of which only one can be open at a time. The open row is followed by a row that
// shows the player's heroes.
class ArenaOpenRows {
 public:
  const Ref<eventTable> rows = make<eventTable>();

  void replace(const Table& list);
  void onSelectHandle(const Value& row);
  bool isOpen(const Value& row) const { return drawData == row; }
  const Value& open() const { return drawData; }
  static bool isHeroes(const Value& entry) { return entry["name"] == "show_hero"; }

  struct Form {
    const char* layout;  // the layout of a row; the row of heroes uses "arenaSmallHeroRow"
    Size row, heroes;
    CellPadding padding;
  };
  using Fill = Fn<void(Node& row, const Value& entry)>;
  Handle<commonLayout> showIn(ScrollView& list, const Form& form, const Fill& fillRow,
                              const Fill& fillHeroes) const;

 private:
  Value drawData;
};
