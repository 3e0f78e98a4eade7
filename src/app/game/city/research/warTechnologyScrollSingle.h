// A technology in the tree of the war academy.
#pragma once

#include "app/game/city/research/researchTree.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class warTechnologyScrollSingle : public researchTreeSingle {
 public:
  void initData(TechnologyId tid, const std::string& type) override;
  void updateView();
  // Whether buildings, technologies and resources suffice for the next level.
  bool canStudy() const;
  Button& btnBg() override { return *btnBg_; }

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  struct Look {
    Color normalColor, grayColor, lvGrayColor, lvNormalColor;
    Color labelNameColor, lableNameMaxColor, lableLvMaxColor;
  };
  virtual const Look& look() const;
  virtual void initUI() {}
  virtual void runGear(bool isRun);
  virtual void autoFixLabelScale();
  virtual Size thaiName() const { return {120, 36}; }

  Child<Text> name_{this, "Text_name"};

 private:
  void setIconStateGrey(bool isOpened);
  void updateOtherUI();

  Child<Button> btnBg_{this, "Button_bg"};
  Child<Image> icon_{this, "Image_icon"};
  Child<Text> level_{this, "Text_lv"};
  TechnologyId tid_;
  std::string type_;
  Technology technology_;
  TechnologyDetails details_;
  Size nameRoom_;
};
