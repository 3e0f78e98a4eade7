// One button of the ring around a building: an operation with its price, count or time.
#pragma once

#include <array>
#include <string>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/baseView.h"
#include "app/state/city/buildOperations.h"
#include "app/state/city/buildingEntity.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class buildTipButton : public baseView {
 public:
  void ctor(const Args& params) override;

  struct Data {
    BuildOperation opType;
    Ref<buildingEntity> buildEntity;  // may be null
    Fn<void()> handler;               // called after the button's own action
  };
  void initWithData(const Data& data);
  // Resets the button when it returns to the ring's pool.
  void reset();

  std::optional<BuildOperation> getOpType() const { return opType_; }
  std::string getOpName() const { return opType_ ? opType_->OpName() : std::string(); }
  std::optional<Queue> getQueue() const;
  Button& button() const { return *button_; }

  // Start, stop and run the update of the texts that change every second.
  void beginTime();
  void endTime();
  void updateTime();

  void doSpeedUpByGold();
  void doSpeedUpByTool();
  void doBoost();
  void doBoostByTool();

 private:
  void btnClickCallBack();
  void doOwnAction();
  bool is(std::string_view opName) const { return opType_ && opType_->OpName() == opName; }
  std::string iconFrame() const;
  void showName(const std::string& name);
  void setGray(bool isGray);
  void setActive(bool isActive);
  void showExtras(bool top, bool coin, bool middle, bool bottom);
  void restTopBadge();
  void updateSpeedUpByGold();
  void updateBoost();
  void updateBoostGold();
  void updateBoostTool();
  void removeRing();

  // The effects that draw attention to a button.
  enum class Highlight { Pyramid, PremiumVip, LifeTree, LowGuide };
  void highlight(Highlight which, bool isOn);

  Child<Button> button_{this, "Button"};
  Child<Sprite> icon_{this, "icon"};
  Child<Text> name_{this, "text"}, top_{this, "textTop"}, middle_{this, "textMiddle"},
      bottom_{this, "textBottom"};
  Child<Node> nameBg_{this, "textBg"}, topBg_{this, "textTopBg"}, coin_{this, "iconSmall"},
      bottomBg_{this, "textBottomBg"};

  std::optional<BuildOperation> opType_;
  Ref<buildingEntity> buildEntity_;
  Fn<void()> handler_;
  bool isActive_ = true;
  TimerId timeHandler_ = 0;
  Point iconPlace_, middlePlace_, topPlace_;
  std::array<Ref<Node>, 4> highlights_;
};
