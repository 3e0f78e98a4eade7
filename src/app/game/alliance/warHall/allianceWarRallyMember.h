// A place in a rally: a member's march, which unfolds to his troops, or one that is still free.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/state/world/marchQueue.h"
#include "engine/pictures/sprite.h"

// What the rally's screen tells of a place. A free one has no march.
struct RallySlot {
  Table data;           // the member, or the leader whom one would join
  MarchQueue queue;     // the member's march
  MarchQueue mainData;  // the rally
  int teamStatus = 0;   // the player's own part, a gAWarViewMemberType
  bool ownTeam = false, isCaptain = false, isSelfIn = false;
};

class allianceWarRallyMember : public baseView {
 public:
  // `kind` is a gAWarRallyMemberType.
  void initData(const RallySlot& record, int kind, int viewType);
  // Whether the troops are unfolded.
  void setState(bool isOpen);
  bool getState() const { return isOpen_; }
  double getSingleH() const;
  // Runs when the row may have got another height.
  void setClickCallBack(Fn<void()> callBack) { clicked_ = std::move(callBack); }
  // Runs with the leader's mark when that was tapped.
  void setLeaderCallBack(Fn<void(Node& mark)> callBack) { leaderTapped_ = std::move(callBack); }
  // Tells how many seconds the rally still has.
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
  double free_ = 0;  // soldiers that the rally still takes
  Ref<Node> troops_;
  Weak<View> dispatch_;
  TimerId timer_ = 0;
  Fn<void()> clicked_;
  Fn<void(Node&)> leaderTapped_;
  Fn<double()> leftTime_;
};
