// The teams that members of an alliance put together and show each other: two heroes and an army
// type, with what they add to its attack, defence and life in any war.
#pragma once

#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

inline constexpr int kTeamPages = 10;  // teams of each player, numbered from 1

struct TeamPage : Record {
  RECORD(TeamPage)
  struct Hero : Record {
    RECORD(Hero)
    FIELD(int, id)
    FIELD(int, lv)
    FIELD(int, star)
  };
  FIELD(int, pageNum)
  FIELD(std::string, pageName)          // set by the player; empty for the default name
  FIELD(std::optional<bool>, showFlag)  // whether members see the team
  FIELD(List<Hero>, heros)
  FIELD(Table, rune)      // {page}
  FIELD(Table, pets)      // [{id, lv}]
  FIELD(int, armyType)    // gArmyType, or 0 for none
  FIELD(Table, armyAdds)  // attack, defence and life, per mille

  bool hasArmy() const { return armyType() >= 1 && armyType() <= 8; }
  bool isComplete() const { return heros().size() == 2 && hasArmy(); }
  bool isShownToMembers() const { return isComplete() && showFlag().value_or(false); }
};

// The teams of one member, as the others see them.
struct MemberTeams : Record {
  RECORD(MemberTeams)
  struct Player : Record {
    RECORD(Player)
    FIELD(std::string, nickName)
    FIELD(int, imageId)
    FIELD(std::string, avatar)
  };
  FIELD(Player, playerInfo)
  FIELD(double, totPower)
  FIELD(int, teamNum)
  FIELD(Table, pages)     // by page number as text
  FIELD(Table, oriPages)  // all pages, if a screen has filtered `pages`
};

class allianceLimitTeamAttrCtrl : public PlayerModule {
 public:
  // The team as the player last saved it, even if the server hasn't answered yet. An empty record
  // if the player has never saved it.
  TeamPage getOwnAttrInfo(int pageNum) const;
  struct TeamName {
    std::string name;
    bool isDefault = false;
  };
  TeamName getTeamName(int pageNum, bool wantsDefault = false) const;
  // The lowest rank that may see the members' teams.
  std::string getMinRankDes() const;

  // ---- requests
  // MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_UPDATE
  Request reqUpdateAttrInfo(const TeamPage& page);
  // {pageNum, pageName}; MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_RENAME {data = {pageNum}}
  static constexpr Order<void(const Table& name)> reqRename{"allianceLimitTeamAttrCtrl.reqRename"};
  // MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_INFO {data}, MemberTeams by the members' ids as text
  static constexpr Question<void()> reqAllMember{"allianceLimitTeamAttrCtrl.reqAllMember"};
  static constexpr Order<void(const Table& uids)> reqCustomMembers{
      "allianceLimitTeamAttrCtrl.reqCustomMembers"};

  // ---- the order that `reqUpdateAttrInfo` sends
  static constexpr Order<void(const TeamPage& page)> save{
      "allianceLimitTeamAttrCtrl.reqUpdateAttrInfo"};

 private:
  Table saving_;  // teams whose saving hasn't been answered yet, by number
};
