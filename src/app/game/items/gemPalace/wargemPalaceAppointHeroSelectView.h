// Chooses the hero for a seat of the gem palace.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/facade/army/heroListView.h"
#include "app/game/items/gemPalace/attributeComparison.h"
#include "app/game/items/gemPalace/hallHero.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class wargemPalaceAppointHeroSelectView : public touchBaseView {
 public:
  using touchBaseView::initData;
  // `data`: a HallHeroChoice.
  void initData(const Args& data) override;

  void setIsAutoCloseMode(bool isOn) { closesItself_ = isOn; }
  // Sets what happens when the player confirms a hero: `handler` is called with {heroId,
  // subHallType, subHallPos, isAppointed, currSubHallType} and "confirm".
  void setHandler(const Function& handler) { handler_ = handler; }
  void onMessageListener() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args&) override;

 private:
  struct BonusSet;
  void select(const HallHero& hero);
  void confirm();

  // ---- the bonuses
  void refresh();
  void showPanel(const char* name, const BonusSet& set);

  static void showBlock(Node& block, const char* label, const char* title,
                        const List<ComparedAttribute>& attributes);
  static void showCompared(Text& label, const ComparedAttribute& attribute);
  void showSkills(Node& panel, const BonusSet& set);

  Child<Node> skillTemplate_{this, "Node_Single_Skill"};
  Child<Button> confirm_{this, "Btn_confirm"};
  Handle<heroListView> list_;
  HallHeroChoice choice_;
  HallHero selected_;
  Function handler_;
  Value voice_;
  bool closesItself_ = true;
};
