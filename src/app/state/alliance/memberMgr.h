// The members of the player's alliance, the player among them, and the officers' posts.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class memberMgr : public PlayerModule {
 public:
  memberMgr();

  // The player's own record as a member. It exists even without an alliance.
  Member getOwnMember() const;
  std::optional<Member> getMember(PlayerId uid) const;
  // Whether the player's present alliance is their first.
  bool checkIsFirstJoinAlliance() const;
  int getAllianceMemCountByCondition(const Fn<bool(const Member&)>& test) const;

  // ---- posts, listed by their gAllianceOfficerType
  List<OfficerPost> getOfficer() const { return posts_["officers"].table(); }
  // Members keep their posts on a battlefield.
  List<OfficerPost> getBattlefieldOfficerData() const { return getOfficer(); }
  // The post that a member holds, or nothing.
  std::optional<int> getAllianceOfficerId(PlayerId uid) const;
  std::optional<int> getOfficerId(PlayerId uid) const { return getAllianceOfficerId(uid); }
  bool istOfficer(PlayerId uid) const { return getAllianceOfficerId(uid).has_value(); }
  // The posts of another alliance, held by its members of the officers' rank.
  List<OfficerPost> officersOf(AllianceId aid) const;
  // Fills the posts with the officers of the player's alliance. Call this when the player has
  // joined or founded one.
  void readOfficers();
  void clearOfficers();
  void relieve(PlayerId uid);

 private:
  Table posts_;
};
