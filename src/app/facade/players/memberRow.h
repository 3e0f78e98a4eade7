// What the rows of players share, in lists of members, of players to invite and of those found in
// the kingdom: who is shown, whether he can be reached, and what a tap does.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/others/allianceRecords.h"

class memberRow : public basePanel {
 public:
  using Handler = Fn<void(memberRow& row, const Value& record)>;

  // {rank, record, alliance's id, further data, officer's post}. Without an alliance's id the
  // record is a player's, not a member's.
  void initData(const Args& args) override;
  // Takes the place of what a tap does otherwise: opening the operations on a member.
  void setHandle(Handler handler) { handler_ = std::move(handler); }
  // Names stand with the abbreviation of the alliance, from now on.
  void showAbbr(bool isShown);

 protected:
  // Shows the record.
  virtual void refresh() = 0;
  virtual void showName() { refresh(); }
  void bindTap(Node& area);

  Value get(Key name) const { return Member(record_).getProperty(name); }
  bool isMember() const { return aid_.num() != 0; }
  bool isOfOwnAlliance() const;
  bool isSelf() const;
  // Away from home, or on another map than the player; that doesn't count in lists with further
  // data.
  bool isAway() const;
  // Whether the player may know when members were last there.
  bool seesOnline() const;
  std::string shownName() const;

  struct CastleLevel {
    int lv = 0;
    bool isWar = false;  // beyond the usual levels
  };
  CastleLevel castleLevel() const;

  Value record_, aid_, other_;
  std::optional<int> officerType_;  // gAllianceOfficerType

 private:
  void tapped();

  Handler handler_;
  bool isAbbr_ = false;
};

// What an officer's post is for.
void showOfficerInfo(int officerType);
