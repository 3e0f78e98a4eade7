// Details of an army: its number of soldiers, power, heroes and bonuses.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/army/warBonusUser.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/buffDesRead.h"
#include "engine/widgets/scrollView.h"

// Fills the same rows, hero heads and bonus list from two kinds of source. For the player's own
// heroes the bonuses are worked out from the hero ids; for an army under a captain the caller
// passes them in ready-made.
class dispatchArmyDetailInfo : public touchBaseView {
 public:
  void initData(const Args& data) override {
    // The order is number of soldiers, power, bonuses, heroes. Empty arguments leave the view
    // unfilled, so that initWithData can fill it later.
    if (!data.empty()) initMassData(data[0].num(), data[1].num(), data[2].table(), data[3].table());
  }

  // Shows an army that the player's own heroes lead; `heroes` are their ids.
  void initWithData(double count, double power, double weight, const Table& heroes) {
    // This has to come first: showNumbers clears the rows, so a weight row added earlier would be
    // lost.
    showNumbers(count, power);
    addInfoRow(*rows_, i18n("march_weight"), thousandsText(wholeBelow(weight)));
    showHeroes(heroes);
    showBonuses(WarBonusUser::parseWarData(armyAdditions::ofCaptain(heroes)));
  }

  // Shows an army under a captain, with the captain's bonuses [{id, value}].
  void initMassData(double massNum, double power, const Table& bonuses, const Table& heroes) {
    showNumbers(massNum, power);
    showHeroes(heroes);
    showBonuses(bonuses);
  }

 protected:
  void ctor(const Args&) override { showTitle(*this, i18n("march_details")); }

 private:
  static constexpr double kHeroStep = 150, kRowStep = 56;

  void showNumbers(double count, double power) {
    rows_->removeAllChildren();
    addInfoRow(*rows_, i18n("march_soldiers"), thousandsText(count));
    addInfoRow(*rows_, i18n("common_text_power"), thousandsText(wholeBelow(power)));
  }

  // Takes ids of the player's own heroes, or records of any heroes.
  void showHeroes(const Table& heroes) {
    heroes_->removeAllChildren();
    NodeArray row;
    for (const Value& hero : heroes.values()) {
      Handle<rewardHeroItem> item = createView<rewardHeroItem>();
      // A record carries its own level and star, so it can describe somebody else's hero. A bare
      // id is enough for one of the player's own.
      if (hero.isTable()) {
        item->initDataOther(
            {{"heroId", hero["id"]}, {"level", hero["lv"]}, {"star", hero["star"]}});
      } else {
        item->initData({{"heroId", hero}});
      }
      heroes_->addChild(item.node());
      row.push_back(item.node().get());
    }
    // Aligning comes after the loop because the paddings are worked out from the complete row.
    VornDAlignNodeArrayOnCenterX(0, row, VornDFIsRA(), evenPaddings(row, kHeroStep));
  }

  void showBonuses(const Table& bonuses) {
    noBonus_->setVisible(bonuses.isEmpty());
    scroll_->inner().removeAllChildren();
    // The inner area is never lower than the visible one. Three bonuses need 3 * 56 = 168 points;
    // in a taller scroll view its own height is used instead, so the list node, placed at y =
    // height, still starts at the top edge.
    double height = std::max(bonuses.size() * kRowStep, scroll_->height());
    scroll_->setInnerSize({scroll_->width(), height});
    Node* list = scroll_->inner().add(make<Node>());
    list->setPosition(scroll_->width() / 2, height);
    for (const Value& bonus : bonuses.values()) {
      auto [name, value] = buffDesRead::getTitleAndValue(bonus["id"], bonus["value"]);
      addInfoRow(*list, name, value);
    }
    // The view may have been scrolled while it showed an earlier army.
    scroll_->jumpToTop();
  }

  Child<Node> rows_{this, "Node_rows"};
  Child<Node> heroes_{this, "Node_heroes"};
  Child<ScrollView> scroll_{this, "ScrollView_bonus"};
  Child<Node> noBonus_{this, "Text_noBonus"};
};

VIEW_CLASS(dispatchArmyDetailInfo);
VIEW_OPERATION(dispatchArmyDetailInfo, initWithData);
VIEW_OPERATION(dispatchArmyDetailInfo, initMassData);
// Follows the argument order of initData; the heroes are given as ids here, not as records.
VIEW_SAMPLE(dispatchArmyDetailInfo, [] {
  auto bonus = [](int id, int value) { return Value(Table{{"id", id}, {"value", value}}); };
  return Args{84000, 1250000, Table::list({bonus(1, 85), bonus(3, 60), bonus(62, 120)}),
              Table::list({1404, 1402})};
});
