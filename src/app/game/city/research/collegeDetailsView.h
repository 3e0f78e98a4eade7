// Details of a technology: its effect, and either the requirements of its next level, with buttons
// that start the research, or the progress of the research. The college and the war academy share
// this view.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

class collegeDetailsView : public touchBaseView {
 public:
  // The technology, its category and the queue of its research, which is the college's by default.
  void initData(const Args& data) override;
  void updateView();

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  // The card's layout in one state: the sizes of the card and of its background, and the heights of
  // its parts above its lower edge.
  struct Card {
    Size size, ground;
    double des = 0, luckyDay = 0, buttons = 0, buttonY = 0, freeTip = 0;
  };
  struct Look {
    Card idle, researching, topLevel;
    Color levelColor, topLevelColor;
    Color enabled, enabledGold, disabled;
  };
  virtual const Look& look() const;
  virtual void initUI();
  virtual double rowHeight(int rows) const;
  // Called when the server has accepted the research that the player requested.
  virtual void researched() { closePanel(); }
  // Second edition: whether the research was free before the last update.
  bool isBeforeFree() const { return isBeforeFree_.value_or(false); }

 private:
  void updateLuckyDay();
  void showHeader();
  void layOut(const Card& card);
  void showMaxLevelView();
  void showResearching();
  void showIdle();
  void showPrice();
  void refreshPrice();
  void updateBtnState();
  void refreshColor(bool isOpen);
  void initScroll();
  void showFreeTip();
  void tick();
  void centreButtonTexts();
  void btnStudyingClickCallBack();
  void btnStudyingNowClickCallBack();
  void btnSpeedUpClickCallBack();
  void buyMissing();
  void research(int condition);
  void instantResearch();
  double luckyCost(const Table& resource) const;
  double missingOf(const Table& resource) const;

  Child<Node> box_{this, "Node_box"};
  Child<Node> des_{this, "Node_des"};
  Child<Node> buttons_{this, "Node_btn"};
  Child<Node> condition_{this, "Node_condition"};
  Child<ScrollView> list_{this, "ScrollView_condition"};
  Child<Button> studying_{this, "Button_studying"};
  Child<Button> studyingNow_{this, "Button_studyingNow"};
  Child<Button> speedUp_{this, "Button_speedUp"};
  Child<Text> gold_{this, "Text_gold"};
  Child<Text> luckyDes_{this, "Text_luckyDes"};
  Child<Node> freeTip_{this, "Node_freeTip"};
  Child<LoadingBar> bar_{this, "LoadingBar_time"};
  int tid_ = 0;
  std::string type_;
  int queueType_ = gQueueTypeDef::technology_upgrade_queue;
  Technology technology_;
  TechnologyDetails details_;
  std::optional<Queue> queue_;
  int cantStudying_ = TECHNOLOGY_SINGLE_TYPE::NONE;
  int needWarBadgeBuy_ = 0;
  Value needWarBadgeID_ = gBadgeItemID::COMMON_BADGE_ID;
  bool luckyDayIsOpen_ = false, isFree_ = false, isResearching_ = false;
  std::optional<bool> isBeforeFree_;
  TimerId timer_ = 0, luckyTimer_ = 0;
};
