// A battle of the player's alliance: both sides, who won, and when.
#pragma once

#include <string>

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"

struct BattleSide : Record {
  RECORD(BattleSide)
  FIELD(long long, aid)
  FIELD(std::optional<long long>, teamId)  // in team battles
  FIELD(long long, uid)
  FIELD(std::string, nname)
  FIELD(std::string, abbr)
  FIELD(int, sourcekid)  // the kingdom that the side comes from
  FIELD(Value, objId)    // kind of an alliance building
  FIELD(int, flag)
  FIELD(int, allianceColour)
  FIELD(Value, iconID)
  FIELD(Value, avatar)
};

struct BattleRecord : Record {
  RECORD(BattleRecord)
  FIELD(BattleSide, atk)
  FIELD(BattleSide, def)
  FIELD(long long, winner)  // the `uid` of the side that won, which is 0 for a place
  FIELD(double, time)
};

// The menu that the screen unfolds below a row.
struct HistoryMenu {
  std::string name;
  Table operations;  // chatConst::OpId
  Table target;      // an OperationTarget
};

class allianceWarHistorySingle : public baseView {
 public:
  void initData(const BattleRecord& record);
  // `handler` runs with the menu for the player that was tapped.
  void setTouchOpenHandler(Fn<void(const HistoryMenu& menu)> handler) {
    opened_ = std::move(handler);
  }

 protected:
  void construct() override;
  void ctor(const Args& params) override;
  virtual long long ownId() const;
  virtual bool hasTeams() const { return true; }
  virtual void showResult(bool isWin);
  virtual void showHead(Image& head, const BattleSide& side);
  // Separates the alliance's abbreviation from the name.
  virtual const char* nameBreak() const { return "\n"; }
  virtual void openMenu(const HistoryMenu& menu);
  void tellOpened(const HistoryMenu& menu) { opened_(menu); }

 private:
  std::string nameOf(const BattleSide& side) const;
  void tapped(const BattleSide& side);

  BattleSide our_, enemy_;
  Fn<void(const HistoryMenu&)> opened_;
};
