// A card that shows a player and can be ticked.
#pragma once

#include "app/facade/players/memberRow.h"
#include "engine/widgets/scrollView.h"

class halloweenSendSingle : public memberRow {
 public:
  void onMessageListener() override;

  // Called on every tap, even if the limit kept the tick from changing.
  using Handle = Fn<void(halloweenSendSingle& card, bool isSelect)>;
  void setHandle(Handle handle) { handle_ = std::move(handle); }
  void setCheck(bool isTicked);
  // While locked, no more players may be chosen: a card without a tick can't get one.
  void lockSingle(bool isLocked);
  // Sets {cityLevelLimit}, the lowest castle level of players that can be chosen.
  void setlimitCon(const Table& limitCon);
  const Value& player() const { return record_; }

 protected:
  void ctor(const Args& params) override;
  void refresh() override;

 private:
  void setCastleLv(const CastleLevel& castle);
  void showTick();
  bool isTooLow() const;
  void tapped();

  Handle handle_;
  Table limitCon_;
  bool isSelect_ = false, isLock_ = false;
  Child<Node> touch_{this, "Panel_touch"}, box_{this, "Image_box"}, strip_{this, "Image_lock"};
};
