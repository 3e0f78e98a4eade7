// One condition for research or for a special soldier: what is needed, whether it is met and, if
// not, a button that helps. A screen whose layout has a row for conditions creates this view on
// copies of that row.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/city/queueTypeDef.h"
#include "engine/base/record.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// Which fields are set depends on the kind of condition, a TECHNOLOGY_SINGLE_TYPE.
struct ResearchCondition : Record {
  RECORD(ResearchCondition)
  FIELD(int, bid)           // a building
  FIELD(int, tid)           // a technology
  FIELD(int, consumeLevel)  // of the building or technology
  FIELD(int, technologyID)  // the research that keeps the queue busy
  FIELD(int, rid)           // a resource or a war badge
  FIELD(double, consumeResource)
  FIELD(double, currentResource)
  FIELD(std::optional<double>, consumeResourceWithoutLuckyBless)
  FIELD(bool, isContentmented)  // the condition is met
};

class collegeDetailsSingle : public basePanel {
 public:
  // `resNeedList`, [{curcount, rescount, resid}], is one table shared by all resource rows of a
  // list. Each row writes today's cost of its resource into it.
  void showCondition(const ResearchCondition& data, int type, const Value& resNeedList = {},
                     int queueType = gQueueTypeDef::technology_upgrade_queue);
  void initData(const Args& data) override;
  // The list around the row. Touches that end outside it are ignored.
  void setScroll(ScrollView* scroll) { scroll_ = scroll; }
  // Shows or hides the resource's cost on a lucky day. Returns the cost that applies now.
  double luckOpen(bool isOpen);
  void setBgVisible(bool) {}  // does nothing; for lists whose row backgrounds alternate
  // Shows whether the condition is met. Returns false if that contradicts the record; all screens
  // have then been told to refresh, and the row may be gone.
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
  // Fits the condition's text, which has a fixed height in the second edition, and the button's
  // title.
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
