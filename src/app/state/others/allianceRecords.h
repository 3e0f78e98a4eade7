// Alliances and their members as the server sends them. Records are shared: a name that one screen
// writes into a record shows in all others.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct AllianceProperty : Record {
  RECORD(AllianceProperty)
  FIELD(long long, aid)
  FIELD(std::string, name)
  FIELD(std::string, abbr)
  FIELD(long long, leader)  // a player's id
  FIELD(std::string, leaderName)
  FIELD(double, totalBattle)  // power
  FIELD(int, limitCount)
  FIELD(int, language)
  FIELD(int, flag)               // 1 to 10
  FIELD(int, allianceColour)     // 1 to 10
  FIELD(std::string, manifesto)  // for everybody
  FIELD(std::string, notice)     // for the members
  FIELD(std::string, welcome)    // for new members
  FIELD(double, joinLevel)       // castle level and power needed to join; 0 for no limit
  FIELD(double, joinPower)
  FIELD(std::optional<int>, giftLv)
  FIELD(std::string, recruitType)  // gARecruit
  FIELD(bool, isMigration)
  FIELD(int, sourceKid)
  FIELD(double, creatTime)
  FIELD(double, bonus)  // alliance score
  FIELD(bool, changeFlagColorFree)
  FIELD(double, modifyFlagColourCDTime)
};

struct Alliance : Record {
  RECORD(Alliance)
  FIELD(AllianceProperty, property)
  FIELD(double, activePoints)
  FIELD(Table, memberlist)  // the members' ids
  FIELD(Table, invitelist)  // ids of invited players

  Value getProperty(Key name) const { return property().table[name]; }
  int getMemberCount() const { return memberlist().size(); }
  bool hasMember(PlayerId uid) const;
  bool hasInvitation(PlayerId uid) const;
  // Whether the alliance still has the title of best alliance, which lasts until `endTime`.
  bool isInBestAllianceTime() const;
  struct BestAllianceInfo : Record {
    RECORD(BestAllianceInfo)
    FIELD(double, endTime)
  };
  BestAllianceInfo getBestAllianceInfo() const { return table["bestAllianceInfo"]; }
};

// A player as a member of an alliance.
struct MemberInfo : Record {
  RECORD(MemberInfo)
  FIELD(long long, uid)
  FIELD(long long, aid)  // 0 without an alliance
  FIELD(int, rank)       // gAllianceRank
  FIELD(double, joinTime)
  FIELD(double, dismissAllianceTime)  // until then the player can't found an alliance
  FIELD(Table, inviteMassTime)        // when the player last sent out invitations, by rally
  FIELD(double, playerHonor)
};

// What any player may see of another.
struct PlayerInfo : Record {
  RECORD(PlayerInfo)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(int, iconID)
  FIELD(std::string, avatar)
  FIELD(double, totalFc)  // power
  FIELD(int, cityLevel)
  FIELD(int, language)
  FIELD(double, online)  // seconds since the player was last online, 0 while online
  FIELD(int, sourceKid)  // the kingdom the player comes from, 0 when at home
  FIELD(Value, mapId)    // the separate map that the player is on, if any
  FIELD(std::string, allianceAbbr)
};

struct Member : Record {
  RECORD(Member)
  FIELD(MemberInfo, minfo)
  FIELD(PlayerInfo, uinfo)
  FIELD(Table, curApplyList)  // ids of the alliances that the player has applied to
  FIELD(bool, isfirstjoin)    // whether the player has never been in an alliance

  // The field of that name: of `minfo`, else of `uinfo`, else of this record itself.
  Value getProperty(Key name) const;
  // The id of the resource that this member donates to a technology at that level.
  int getDonateData(ScienceId scienceId, int lv, int tier) const;
};

struct OfficerPost : Record {
  RECORD(OfficerPost)
  FIELD(int, type)               // gAllianceOfficerType
  FIELD(long long, officialuid)  // 0 while vacant
  FIELD(Table, applylist)        // ids of the members who have applied for the post
};

// The place of an id in a list of ids, whether they are numbers or texts; 0 when it isn't there.
int placeOfId(const Table& ids, const Value& id);
void removeId(Table ids, const Value& id);
