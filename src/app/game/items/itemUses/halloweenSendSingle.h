// A player on a card that can be ticked.
#pragma once

#include "app/facade/players/memberRow.h"
#include "engine/widgets/scrollView.h"

class halloweenSendSingle : public memberRow {
 public:
  void onMessageListener() override;

  // Runs at a tap, also when the limit left the tick as it was.
  using Handle = Fn<void(halloweenSendSingle& card, bool isSelect)>;
  void setHandle(Handle handle) { handle_ = std::move(handle); }
  void setCheck(bool isTicked);
  // No more players may be chosen: those that aren't can't be ticked.
  void lockSingle(bool isLocked);
  // {cityLevelLimit}: the least castle of who can be chosen.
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
