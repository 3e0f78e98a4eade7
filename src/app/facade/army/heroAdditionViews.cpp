// Screens that show what heroes add to a march: those who lead it, or two candidates compared.

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroSkillltCtrl.h"

// Holds what both screens share: the row of heads, the reckoning of a hero's effects and the rows
// that show them. A derived view first adds its rows and then calls showWhetherAny, which looks at
// what rows_ contains.
class heroAdditionView : public touchBaseView {
 protected:
  void showHeroes(const Table& ids) {
    NodeArray row;
    for (const Value& id : ids.values()) {
      Handle<rewardHeroItem> item = createView<rewardHeroItem>();
      item->initData({{"heroId", id}});
      item->setHeroUnTouch();
      heroes_->addChild(item.node());
      row.push_back(item.node().get());
    }
    VornDAlignNodeArrayOnCenterX(0, row, VornDFIsRA(), evenPaddings(row, kStep));
  }

  // What a hero's skills, including awakened ones, add to the march: pairs of buff name and value.
  static std::vector<std::pair<std::string, std::string>> effects(HeroId heroId) {
    const auto hero = module<heroCtrl>().getHero(heroId);
    // Effects are worked out for heroes that heroCtrl finds; for another id the list stays empty.
    if (!hero) return {};
    std::vector<int> buffs;
    // Leaves out city buffs and keeps each buff once, in the order of first appearance. The bonus
    // is later asked for per hero and buff, not per skill, so a repeated buff would give the same
    // row twice.
    const auto add = [&buffs](int skill) {
      const int buff = heroSkillltCtrl::getBuff(skill);
      if (!heroCtrl::isForCity(buff) && std::ranges::find(buffs, buff) == buffs.end())
        buffs.push_back(buff);
    };
    // Ordinary skills count once they are unlocked; awakened ones are taken just as the hero lists
    // them.
    for (const HeroSkill& skill :
         heroSkillltCtrl::generateFullHeroSkillList(hero->id(), hero->star()))
      if (skill.isUnlock()) add(skill.id());
    for (const Value& skill : hero->getHeroAwakeSkillIdList().values()) add(skill.integer());

    std::vector<std::pair<std::string, std::string>> all;
    for (int buff : buffs) {
      const double share = module<heroCtrl>().getSkillBonus(Table::list({heroId}), buff);
      // The share becomes a whole number of thousandths: 0.085 turns into 85. Rounding removes the
      // small error that the multiplication may leave.
      auto [name, value] = buffDesRead::getTitleAndValue(buff, std::round(share * 1000));
      all.emplace_back(name, value);
    }
    return all;
  }

  // Tells the player if the heroes add nothing to a march, as when a city hero hasn't unlocked any
  // skill for marches yet.
  void showWhetherAny() { node().at("Text_none").setVisible(rows_->children().empty()); }

  static constexpr double kStep = 160;
  Child<Node> heroes_{this, "Node_heroes"};
  Child<Node> rows_{this, "Node_rows"};
};

class heroAdditionDetailViewWithPet : public heroAdditionView {
 public:
  // Shows what the heroes themselves add; `expType` and `petId` have no effect.
  void initWithData(const Table& heroIds, const Value& expType, PetId petId) {
    showTitle(*this, i18n("hero_bonuses"));
    showHeroes(heroIds);
    // Rows go hero by hero and are not summed, so two heroes with the same buff give two rows with
    // the same name.
    for (const Value& id : heroIds.values())
      for (const auto& [name, value] : effects(id)) addInfoRow(*rows_, name, value);
    // Has to follow the loop, since it shows the note if there are no rows.
    showWhetherAny();
  }
  void initData(const Args& data) override { initWithData(data[0].table(), data[1], data[2]); }
};
// Both screens use one layout, so the nodes named in heroAdditionView have to stay in it.
VIEW_CLASS(heroAdditionDetailViewWithPet, .layout = "heroAdditionView");
VIEW_OPERATION(heroAdditionDetailViewWithPet, initWithData);
VIEW_SAMPLE(heroAdditionDetailViewWithPet, [] { return Args{Table::list({1404})}; });

// Sets the effects of two heroes side by side, matching them by the displayed buff name. If the
// old hero has A and the new one has A and B, the rows are A from old to new value and B from 0.
class heroAdditionCompareDetailView : public heroAdditionView {
 public:
  void initWithData(const Value& oldHeroId, const Value& newHeroId, const Value& expType) {
    showTitle(*this, i18n("hero_compare"));
    showHeroes(Table::list({oldHeroId, newHeroId}));
    auto old = effects(oldHeroId);
    auto now = effects(newHeroId);
    // Gives "0" for a name that the list lacks, which serves both as the text to show and as the
    // sign of absence below.
    auto valueIn = [](const auto& all, const std::string& name) {
      for (const auto& [known, value] : all)
        if (known == name) return value;
      return std::string("0");
    };
    // Covers every buff of the old hero; one that the new hero lacks falls to "0".
    for (const auto& [name, value] : old)
      addInfoRow(*rows_, name, changeText(value, valueIn(now, name)));
    // Adds what the old hero lacks; shared buffs already have their row from the loop above.
    for (const auto& [name, value] : now)
      if (valueIn(old, name) == "0") addInfoRow(*rows_, name, changeText("0", value));
    showWhetherAny();
  }
  void initData(const Args& data) override { initWithData(data[0], data[1], data[2]); }
};
VIEW_CLASS(heroAdditionCompareDetailView, .layout = "heroAdditionView");
VIEW_OPERATION(heroAdditionCompareDetailView, initWithData);
VIEW_SAMPLE(heroAdditionCompareDetailView, [] { return Args{1404, 1402}; });
