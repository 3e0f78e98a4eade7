/*
 * Shows an army without letting the player change it: a grid of soldier counts at the bottom and a
 * row of heroes and pets above it. `initData` discards the old content, builds both parts and
 * sizes the panel from the heights they return. The colours and backgrounds in `look_` are read
 * while the items are built, so a change to them shows after the next `initData`.
 */
#include "app/facade/army/commonTroopsPanel.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/facade/army/troopCountItem.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/player/ownUid.h"

VIEW_CLASS(commonTroopsPanel);
VIEW_SAMPLE(commonTroopsPanel, [] {
  auto soldiers = [](int id, int num) { return Value(Table{{"id", id}, {"num", num}}); };
  auto hero = [](int id) { return Value(Table{{"id", id}, {"lv", 24}, {"star", 3}}); };
  return Args{Table{{"armys", Table::list({soldiers(405, 21000), soldiers(602, 12600),
                                           soldiers(505, 8400), soldiers(704, 300)})},
                    {"heros", Table::list({hero(1404), hero(1402)})},
                    {"width", 570},
                    {"heroItemPosx", 200}}};
});

namespace {

constexpr double kHeroHeight = 162;
constexpr double kHeroY = 104;  // centre of a head, above the bottom of its row
constexpr double kGap = 6;
constexpr double kPetSide = 70;

}  // namespace

Ref<Node> commonTroopsPanel::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("commonTroopsPanel");
}

void commonTroopsPanel::ctor(const Args& params) {
  if (params[0].isTable()) initData(params[0].table());
}

void commonTroopsPanel::initData(const TroopsData& data) {
  node().removeAllChildren();
  heroes_.clear();
  double soldiers = addSoldiers(data), heroes = addHeroes(data);
  bool isEmpty = soldiers + heroes <= 0;
  // Extra height applies only to an army that has soldiers but neither heroes nor pets.
  double extra = heroes > 0 || isEmpty ? 0 : data.offsetYWhenNoHero();
  node().setSize(data.width(), soldiers + heroes + extra);
  // The row is built at the bottom and lifted here by the height of the grid. It is missing if
  // `addHeroes` had nothing to show.
  if (Node* row = node().child("hero_panel")) row->setY(soldiers);
}

double commonTroopsPanel::addSoldiers(const TroopsData& data) {
  // Adding one gap to the width makes up for the last column, which needs none after it. If an
  // item were 138 wide, a width of 570 would hold 576 / 144 = 4 columns. A narrow panel still gets
  // one.
  int columns = std::max(1, int((data.width() + kGap) / (troopCountItem::kSize.width + kGap)));
  // Rounds up: 5 kinds in 4 columns need (5 + 3) / 4 = 2 rows. Without soldiers there are 0 rows
  // and the height is 0.
  int count = data.armys().size(), rows = (count + columns - 1) / columns;
  double stepX = troopCountItem::kSize.width + kGap, stepY = troopCountItem::kSize.height + kGap;
  const bool isOwn = data.uid() == ownUid();
  double left = (data.width() - columns * stepX + kGap) / 2;
  for (int i = 0; i < count; ++i) {
    Value soldiers = data.armys()[i + 1];
    Handle<troopCountItem> item = createView<troopCountItem>();
    // `armyCtrl` is asked only if the army belongs to the player; other players' soldiers are
    // never marked as special.
    item->initData(soldiers["id"],
                   isOwn && module<armyCtrl>().getArmySpecialInfo(soldiers["id"]).has_value());
    item->setNum(soldiers["num"]);
    if (look_.armyNameColor && look_.armyNumColor)
      item->setTextColors(*look_.armyNameColor, *look_.armyNumColor);
    if (!look_.picturnPath.empty()) item->background().setFrame(look_.picturnPath);
    item->background().setCapInsets(look_.capInsetsParam);
    item->background().setOpacity(look_.bgOpacity);
    item->background().setVisible(data.showSingleBg().value_or(true));
    // Mirroring measures from the other side and also subtracts the item's width, as x is its left
    // edge. Rows fill from the top: with 2 rows, the first item gets y = `stepY` and the last row
    // y = 0.
    double x = left + (i % columns) * stepX;
    item->node().setPosition(VornDFIsRA() ? data.width() - x - troopCountItem::kSize.width : x,
                             (rows - 1 - i / columns) * stepY);
    node().addChild(item.node());
  }
  return rows * stepY;
}

double commonTroopsPanel::addHeroes(const TroopsData& data) {
  int heroes = data.heros().size(), count = heroes + data.pets().size();
  if (count == 0) return 0;
  Node* row = node().add(make<Node>("hero_panel"));
  row->setSize(data.width(), kHeroHeight);
  double first = count == 1 ? data.width() / 2 : data.heroItemPosx();
  // Spreads the heads evenly between `heroItemPosx` and the same distance from the far side. With
  // a width of 570 and 200, two stand at 200 and 370, three at 200, 285 and 370. A single one is
  // centred, which also avoids dividing by 0.
  double step = count == 1 ? 0 : (data.width() - 2 * first) / (count - 1);
  for (int i = 0; i < count; ++i) {
    double x = VornDFPosXForRight(first + i * step, data.width());
    // Pets follow the heroes in the same row: with 2 heroes, i = 2 is the pet at index 1.
    if (i >= heroes) {
      auto pet = make<Image>("pet_head_" + data.pets()[i - heroes + 1]["id"].text() + ".png");
      pet->setSize({kPetSide, kPetSide});
      pet->setPosition(x, kHeroY);
      row->addChild(pet);
      continue;
    }
    Value hero = data.heros()[i + 1];
    Handle<rewardHeroItem> item = createView<rewardHeroItem>();
    item->initDataOther({{"heroId", hero["id"]},
                         {"infoId", hero["infoId"]},
                         {"level", hero["lv"]},
                         {"star", hero["star"]},
                         {"order", i + 1}});
    if (look_.armyNameColor) item->setNameDefaultColor(*look_.armyNameColor);
    item->node().setPosition(x, kHeroY);
    row->addChild(item.node());
    // Holds heroes only, not pets, in the order of the data.
    heroes_.push_back(item);
  }
  return kHeroHeight;
}
