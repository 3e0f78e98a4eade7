// A technology in the tree of its category.
#pragma once

#include "app/game/city/research/researchTree.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class collegeScrollSingle : public researchTreeSingle {
 public:
  void initData(TechnologyId tid, const std::string& category) override;
  void updateView();
  // Whether buildings and resources suffice for the next level.
  bool canStudy() const;
  Button& btnBg() override { return *btnBg_; }

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  struct Look {
    Color normalColor, grayColor;  // colours of the name
    Color lvColor, lvGrayColor, maxLvColor;
  };
  virtual Look look() const;
  virtual void showOpened(bool isOpened);
  virtual void fitName();

  Child<Text> labelName_{this, "labelName"};
  Child<Image> imgIcon_{this, "Image_icon"};
  Child<Node> spriteName_{this, "spriteName"};

 private:
  void runGear(bool isRunning);
  void tick();

  Child<Button> btnBg_{this, "Button_bg"};
  Child<Image> imgBg1_{this, "Image_bg1"};
  Child<Image> imgBg3_{this, "Image_bg3"};
  Child<Text> labelLv_{this, "labelLv"};
  Child<Node> effect_{this, "Node_effect"};
  Child<Node> imgTimeBg_{this, "Image_timeBg"};
  Child<Text> labelTime_{this, "labelTime"};
  TechnologyId tid_;
  std::string type_;
  Technology technology_;
  TechnologyDetails details_;
  TimerId timer_ = 0;
};
