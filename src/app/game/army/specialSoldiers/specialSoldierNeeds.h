// The requirements of an evolution or of a skill's next level, a row for each, and the button that
// requests it.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/game/army/specialSoldiers/specialSoldierRules.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class specialSoldierNeeds : public touchBaseView, public flowScreen {
 public:
  void onMessageListener() override;
  // Checks whether the lucky day makes research cheaper today; `isOpen` pretends that it does.
  // Refreshes the list only if this has changed.
  void updateLuckyState(bool isOpen = false);
  bool isLucky() const { return isLucky_.value_or(false); }
  // Counts down to the end of the lucky day.
  virtual Tab tabCountDown();
  bool getCanEvolve(const TechnologyDetails& details) const {
    return specialSoldierRules::isContentmented(details);
  }

  const SpecialSoldier& soldier() const { return soldier_; }
  virtual int skill() const { return 0; }  // the skill that is shown; 0 for the evolution
  int technologyId() const { return technologyId_; }
  const TechnologyDetails& details() const { return details_; }
  // All resources that the evolution or skill costs today, [{curcount, rescount, resid}], and the
  // first one that the player lacks.
  const Table& needs() const { return needs_; }
  Value missingResource() const;

 protected:
  specialSoldierNeeds(const char* list, const char* button)
      : list_(this, list), ok_(this, button) {}
  void ctor(const Args& params) override;
  virtual void confirm() = 0;
  void showTechnologyIcon();

  Child<ScrollView> list_;
  Child<Button> ok_;
  SpecialSoldier soldier_;
  int technologyId_ = 0;
  Technology technology_;
  TechnologyDetails details_;
  std::optional<bool> isLucky_;  // whether the list last showed the lucky day's prices

 private:
  void initScroll();
  void updateButton();

  Child<Text> luckyText_{this, "Text_luckyDes"};
  Child<Node> template_{this, "CCS_collegeDetailsSingle"};
  Child<Node> icon_{this, "Sprite_icon"};
  Table needs_;
};
