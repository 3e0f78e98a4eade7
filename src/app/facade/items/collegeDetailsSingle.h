// One condition of a research or of a special soldier: what it takes, whether it is met, and while
// it isn't, a button that helps. It shows over a node of its own or over a copy of one that a
// layout holds for its rows.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/city/queueTypeDef.h"
#include "engine/base/record.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// The fields depend on the kind, a TECHNOLOGY_SINGLE_TYPE.
struct ResearchCondition : Record {
  RECORD(ResearchCondition)
  FIELD(int, bid)           // a building
  FIELD(int, tid)           // a technology
  FIELD(int, consumeLevel)  // of either
  FIELD(int, technologyID)  // the research that keeps the queue busy
  FIELD(int, rid)           // a resource or a war badge
  FIELD(double, consumeResource)
  FIELD(double, currentResource)
  FIELD(std::optional<double>, consumeResourceWithoutLuckyBless)
  FIELD(bool, isContentmented)  // the condition is met
};

class collegeDetailsSingle : public basePanel {
 public:
  // What all resource rows of a list need, [{curcount, rescount, resid}], is one table that they
  // share: each writes what its resource costs today.
  void showCondition(const ResearchCondition& data, int type, const Value& resNeedList = {},
                     int queueType = gQueueTypeDef::technology_upgrade_queue);
  void initData(const Args& data) override;
  // Touches that end outside the list are none.
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // Shows what the resource costs on a lucky day. Returns the amount that counts now.
  double luckOpen(bool isOpen);
  void setBgVisible(bool) {}  // for lists that alternate the grounds of their rows
  // Shows the condition as met or not. False when that contradicts the record: everybody has been
  // told then, and the row may be gone.
  bool updateState(bool isMet);

  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;

 protected:
  struct Look {
    const char *met, *unmet;
    Color metColor, unmetColor;
  };
  virtual Look look() const;
  // The room for a condition's text, of which the second edition's has a fixed height, and for the
  // button's title.
  virtual void fitTexts();

  Child<Text> text_{this, "Text_des"};
  Child<Button> jump_{this, "Button_jump"};
  int type_ = 0;

 private:
  void showMet(bool isMet);
  void colorTexts(Color color);
  void showBuilding();
  void showTechnology();
  void showBadge();
  void showIcon(const std::string& frame, double height);
  void showResource();
  void refreshStock();
  void showQueueButton();
  bool isNearlyDone() const;
  double luckyCost() const;
  void runTimers();
  void jump();

  Child<Image> icon_{this, "Image_icon"};
  Child<Image> state_{this, "Image_state"};
  Child<Node> amounts_{this, "Node_Text"};
  Child<Text> need_{this, "Text_needValue"};
  Child<Text> needBefore_{this, "Text_needValueOrigin"};
  Child<Node> strike_{this, "Image_Red_Line"};
  Child<Node> luckyLine_{this, "Sprite_luckLine"};
  Child<Text> lucky_{this, "Text_luckValue"};
  ResearchCondition data_;
  Table needs_;
  int queueType_ = gQueueTypeDef::technology_upgrade_queue;
  Weak<ScrollView> scroll_;
};
