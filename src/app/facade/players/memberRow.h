// The base of player rows in lists of members, of players to invite and of players found in the
// kingdom. It knows who is shown, whether they can be reached, and what a tap does.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/state/others/allianceRecords.h"

class memberRow : public basePanel {
 public:
  using Handler = Fn<void(memberRow& row, const Value& record)>;

  // {rank, record, alliance's id, further data, officer's post}. Without an alliance's id the
  // record is a player's, not a member's.
  void initData(const Args& args) override;
  // `handler` replaces what a tap does otherwise, which is to open the operations on a member.
  void setHandle(Handler handler) { handler_ = std::move(handler); }
  // Whether names include the alliance's abbreviation from now on.
  void showAbbr(bool isShown);

 protected:
  virtual void refresh() = 0;
  virtual void showName() { refresh(); }
  void bindTap(Node& area);

  Value get(Key name) const { return Member(record_).getProperty(name); }
  bool isMember() const { return aid_.num() != 0; }
  bool isOfOwnAlliance() const;
  bool isSelf() const;
  bool isFromOtherKingdom() const;
  // Whether the player is from another kingdom or, in lists without further data, on a separate map
  // while the viewer isn't.
  virtual bool isAway() const;
  // Whether the viewer may see when members were last online.
  bool seesOnline() const;
  std::string shownName() const;

  struct CastleLevel {
    int lv = 0;
    bool isWar = false;  // `lv` is a war level: castles have these above their ordinary levels
  };
  CastleLevel castleLevel() const;

  Value record_, aid_, other_;
  std::optional<int> officerType_;  // gAllianceOfficerType

 private:
  void tapped();

  Handler handler_;
  bool isAbbr_ = false;
};

// Tells the player what an officer's post is for.
void showOfficerInfo(int officerType);
