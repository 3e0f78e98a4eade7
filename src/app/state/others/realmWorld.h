// The other players and the alliances, as a server knows them. The controllers' requests look them
// up here.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class realmWorld : public PlayerModule {
 public:
  realmWorld();

  Member own() const { return own_; }
  std::optional<Member> lord(PlayerId uid) const;
  std::vector<Member> lords() const;
  std::optional<Alliance> alliance(AllianceId aid) const;
  // The most active first.
  std::vector<Alliance> alliances() const;
  std::vector<Member> members(const Alliance& alliance) const;

  Alliance found(AllianceProperty property, Member leader);
  void dissolve(Alliance alliance);
  void enter(Member lord, Alliance alliance, int rank);
  void leave(Member lord);
  void setLeader(Alliance alliance, Member leader);
  // Updates the values that an alliance's record and its members' records both hold: power, the
  // leader's name, abbreviations.
  void refresh(Alliance alliance);

 private:
  Member own_;
  Table lords_;      // by id
  Table alliances_;  // by id
};

// Whether a name contains what a player searches for, ignoring case and accents.
bool isNameFound(std::string_view name, std::string_view searched);
