// A place in a rally: a member's march, which unfolds to show the troops, or a free place.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/world/marchQueue.h"
#include "engine/pictures/sprite.h"

// A place, as the rally's screen describes it. A free place has no `queue`.
struct RallySlot {
  Table data;           // the member, or the leader if the place is free
  MarchQueue queue;     // the member's march
  MarchQueue mainData;  // the rally
  int teamStatus = 0;   // the player's own role, a gAWarViewMemberType
  bool ownTeam = false, isCaptain = false, isSelfIn = false;
};

class allianceWarRallyMember : public baseView {
 public:
  // `kind` is a gAWarRallyMemberType.
  void initData(const RallySlot& record, int kind, int viewType);
  // Folds or unfolds the troops.
  void setState(bool isOpen);
  bool getState() const { return isOpen_; }
  double getSingleH() const;
  // `callBack` runs when the row's height may have changed.
  void setClickCallBack(Fn<void()> callBack) { clicked_ = std::move(callBack); }
  // `callBack` runs with the leader's mark when that is tapped.
  void setLeaderCallBack(Fn<void(Node& mark)> callBack) { leaderTapped_ = std::move(callBack); }
  // `leftTime` returns how many seconds the rally has left.
  void setLeftTime(Fn<double()> leftTime) { leftTime_ = std::move(leftTime); }
  void onMessageListener() override;

 protected:
  void construct() override;
  void ctor(const Args& params) override;

 private:
  void showMember();
  void updateMemberSingle();
  void showFree();
  void startClock();
  void stopClock();
  void tick();
  void unfold();
  void fold();
  void tapped();
  void join();
  int status() const;

  Child<Image> icon_{this, "Sprite_icon"};
  Child<Node> panel_{this, "Panel_member"};
  Child<Node> repatriate_{this, "Button_repatriate"};
  RallySlot record_;
  int kind_;
  int viewType_ = 0;
  bool isOpen_ = false, isCaptain_ = false, isUnderWay_ = false, hasArrived_ = false;
  double free_ = 0;  // soldiers that can still join the rally
  Ref<Node> troops_;
  Weak<View> dispatch_;
  TimerId timer_ = 0;
  Fn<void()> clicked_;
  Fn<void(Node&)> leaderTapped_;
  Fn<double()> leftTime_;
};
