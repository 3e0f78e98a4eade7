// The records of the pyramid war as a server sends them. Any field may be missing.
#pragma once

#include <optional>
#include <string>

#include "engine/base/record.h"

// ---- the regular season

// A slot of the match times: the weekday and the hour of a battle.
struct PyramidMatchTime : Record {
  RECORD(PyramidMatchTime)
  struct Moment : Record {
    RECORD(Moment)
    FIELD(int, week)  // 1 is Monday
    FIELD(int, hour)
    FIELD(int, min)
    FIELD(int, sec)
  };
  FIELD(int, number)
  FIELD(int, type)
  FIELD(Moment, starttime)
  FIELD(Moment, endtime)
};

struct PyramidRankRow : Record {
  RECORD(PyramidRankRow)
  FIELD(int, rank)
  FIELD(long long, aid)
  FIELD(int, kid)
  FIELD(std::string, abbr)
  FIELD(std::string, name)
  FIELD(std::string, kname)
  FIELD(std::optional<int>, flag)
  FIELD(int, allianceColour)
  FIELD(int, honor)       // ranking points
  FIELD(double, winrate)  // 0 to 1
};

struct PyramidCamp : Record {
  RECORD(PyramidCamp)
  FIELD(double, points)
  FIELD(int, memberNum)
  FIELD(std::optional<int>, watchNum)
};

// The alliance that was drawn for a slot.
struct PyramidOpponent : Record {
  RECORD(PyramidOpponent)
  FIELD(int, number)  // the slot
  FIELD(std::optional<std::string>, abbr)
  FIELD(std::optional<std::string>, name)
  FIELD(std::optional<std::string>, kname)
  FIELD(std::optional<int>, flag)
  FIELD(std::optional<int>, allianceColour)
  FIELD(std::optional<double>, outMemberPower)  // power of its fighters
  FIELD(std::optional<int>, outMemberCount)
  FIELD(std::optional<int>, campType)  // gAllianceWarCampType
  FIELD(Table, campData)               // each PyramidCamp, by gAllianceWarCampType as text
  FIELD(std::optional<int>, totalmem)  // how many may fight for a side
  FIELD(std::optional<std::string>, leadername)
  FIELD(std::optional<double>, apower)  // power of its fighters
  FIELD(std::optional<int>, curmem)     // how many of `totalmem` fight
  FIELD(std::optional<int>, rank)
  FIELD(std::optional<int>, honor)
  FIELD(std::optional<double>, winrate)
  FIELD(int, nTimeslot)  // slot of a post-season battle
  PyramidCamp camp(int type) const { return campData()[std::to_string(type)]; }
};

struct PyramidBattleLog : Record {
  RECORD(PyramidBattleLog)
  struct Side : Record {
    RECORD(Side)
    FIELD(std::string, abbr)
    FIELD(std::string, name)
    FIELD(int, kid)
    FIELD(int, flag)
    FIELD(int, allianceColour)
    FIELD(std::optional<int>, memberCount)
    FIELD(double, ascore)
    FIELD(bool, iswin)
  };
  FIELD(double, time)
  FIELD(int, number)  // the slot
  FIELD(bool, bCompetition)
  FIELD(Side, selfinfo)
  FIELD(Side, otherinfo)
};

// A member of the player's alliance, as shown to the officers who appoint fighters.
struct PyramidAppointment : Record {
  RECORD(PyramidAppointment)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(int, iconID)
  FIELD(std::string, avatar)
  FIELD(double, power)
  FIELD(std::optional<int>, cityLevel)
  FIELD(int, state)         // gMemberState
  FIELD(int, joinNumber)    // the slot that the member fights in; 0 for none
  FIELD(int, intendNumber)  // the slot that the member asked for
  FIELD(double, joinTime)   // when the member joined the alliance
  FIELD(bool, bHC)          // whether the member is in a post-season team
  FIELD(long long, nHcTeamId)
};

// ---- the post-season

// The player's team, sent as `myTeamData`; empty without a team.
struct PyramidTeamData : Record {
  RECORD(PyramidTeamData)
  FIELD(int, flag)
  FIELD(std::string, abbr)
  FIELD(std::string, name)
  FIELD(int, outMember)
  FIELD(int, nAreaId)
  FIELD(int, nJoinRank)  // 0 while the team has no rank
  FIELD(int, nGroupId)   // gPyramidWarGroupTeamClassify
  FIELD(bool, bDrawArea)
  FIELD(bool, bDrawLots)
  FIELD(int, nRound)
};

// An alliance that takes part in the war.
struct PyramidTeam : Record {
  RECORD(PyramidTeam)
  FIELD(int, nTeamId)  // the drawn place in the bracket, 1 to 16
  FIELD(long long, nAid)
  FIELD(int, nKid)
  FIELD(std::string, abbr)
  FIELD(std::string, aName)
  FIELD(std::optional<int>, flag)
  FIELD(int, allianceColour)
  FIELD(bool, bDrawLots)
  FIELD(bool, bDrawArea)
  FIELD(int, nJoinRank)
  FIELD(double, nJoinPower)
  FIELD(int, nAreaId)
  FIELD(int, nGroupId)
};

struct PyramidChampionSide : PyramidTeam {
  using PyramidTeam::PyramidTeam;
  FIELD(bool, bWin)
  FIELD(int, nCheer)
  FIELD(double, finialBeginTime)  // when the match begins; only the first side has this
  // The battlefield's kingdom; 0 unless the match is being fought. Only the first side has this.
  FIELD(int, nBattleKid)
};

// How far an alliance has come in the post-season.
struct PostSeasonProgress : Record {
  RECORD(PostSeasonProgress)
  FIELD(bool, isSignUp)
  FIELD(bool, isTeamComplete)  // no more members are added
  FIELD(bool, isInShortlist)
  FIELD(std::optional<int>, areaId)  // nothing before it is drawn
  FIELD(int, groupId)                // gPyramidWarGroupTeamClassify
  FIELD(bool, isTop16)
  FIELD(int, csTeam)  // the place in the championship's bracket, 0 before it is drawn
  // ---- the alliance's matches in the areas
  FIELD(int, matches)
  FIELD(int, defeats)
  FIELD(double, settledMatch)  // server time of the last match that was settled
};
