// Small badges at the buildings of the city. The code that creates a badge places, fills and
// removes it.
#pragma once

#include <string>

#include "app/common/messages/gameTimerManager.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

// A building's level, with an arrow while it can be upgraded.
class cityBuildLvTip : public View {
 public:
  void ctor(const Args& params) override { hideImgUp(); }
  void setLv(int level);
  void setIsCanUpgrade(bool isPossible) { up_->setVisible(isPossible); }
  void showImgUp() { setIsCanUpgrade(true); }
  void hideImgUp() { setIsCanUpgrade(false); }

 private:
  Child<Text> level_{this, "textLv"};
  Child<Node> up_{this, "spriteBuildUp"};
};

// A button with a short text, which shakes every few seconds. The owner handles taps on "BtnTip".
class cityBuildTopTip : public View {
 public:
  void onEnter() override { showTopTipEffect(); }
  void setTipText(const std::string& text);
  void showTopTipEffect();
  void hideTopTipEffect();  // removes the badge
};

// A hand that points at what to tap, for five seconds.
class cityBuildTopTipHand : public View {
 public:
  void initWithIndex(int index) { index_ = index; }
  int index() const { return index_; }  // for the code that has set the index
  void onEnter() override;
  void onExit() override;
  void showTopTipHandEffect();
  void beginTime(int seconds);
  void endTime();  // removes the hand
  void hideTopTipHandEffect() { endTime(); }

 private:
  void tick();

  int index_ = 0, left_ = 0;
  TimerId timer_ = 0;
};

// A moving ornament above a building.
class blessToptip : public View {
 public:
  // Shows the layout of that name.
  void setToptip(const std::string& ccs);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override { return make<Node>(className()); }

 private:
  std::string shown_;
};

// Shows how long it takes until a reward arrives.
class timeRewardTip : public View {
 public:
  void setRemainTime(double seconds);

 private:
  Child<Text> time_{this, "Text_time"};
};
