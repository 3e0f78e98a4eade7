// The heroes and troops with which a member takes part in the alliance competition.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/army/soldierItem.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/widgets/scrollView.h"

// Shows a member's line-up as a column of blocks in a scroll view: one for the heroes, then one
// for each class of troops that is present. `initData` writes the totals, and `initScroll` and
// `initArmy` clone the blocks and record them with their heights in `nodeList`. Only then can
// `placeBlocks` size the scroll area and set the positions, because the height of a troop block
// depends on its number of rows.
class allianceCompetitionMemberInfoView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  // `data`: the heroes and troops that the member takes part with, the member's name, and whether
  // the member is the player.
  void initData(const Args& data) override;

 private:
  void initScroll(const Table& warData);
  void initArmy(const Table& armies);
  Node& addBlock(const char* model);
  double refreshArmySingle(Node& block, const char* title, std::vector<Value> troops);
  void placeBlocks();

  // `node` does not own the block. The scroll view holds it as a child, so it must stay there as
  // long as `nodeList` refers to it.
  struct Block {
    Node* node;
    double height;
  };
  std::vector<Block> nodeList;
  bool isOwn_ = false;
  Child<ScrollView> scroll_{this, "ScrollView_info"};
};

VIEW_CLASS(allianceCompetitionMemberInfoView, .height = 960);
VIEW_SAMPLE(allianceCompetitionMemberInfoView, [] {
  const Table heroes{{"1404", Table{{"id", 1404}, {"lv", 41}, {"star", 4}}},
                     {"1406", Table{{"id", 1406}, {"lv", 30}, {"star", 3}}}};
  const Table armies =
      Table::list({Table{{"id", 406}, {"num", 15200}}, Table{{"id", 504}, {"num", 4300}},
                   Table{{"id", 505}, {"num", 1200}}, Table{{"id", 605}, {"num", 9100}}});
  return Args{Table{{"armies", armies},
                    {"power", 1283400},
                    {"heros", Table::list({1404, 1406})},
                    {"mapHeros", heroes}},
              "Ragnhild"};
});

namespace {

constexpr double kHeroGap = 140, kHeroScale = 0.9;
constexpr double kTroop = 73, kTroopTitle = 40;
constexpr double kBlockGap = 10, kMargin = 50;

struct ArmyClass {
  int armyClass;
  const char* title;
};
// The order of this table is the order of the troop blocks on the panel.
constexpr ArmyClass kClasses[] = {{gArmyClass::infantry, "common_text_143"},
                                  {gArmyClass::cavalry, "common_text_144"},
                                  {gArmyClass::archer, "common_text_145"},
                                  {gArmyClass::charists, "common_text_146"}};

}  // namespace

void allianceCompetitionMemberInfoView::ctor(const Args&) {
  showTitle(*this, i18n("buildDes_name_109"));
  // These three serve only as models for cloning, so they stay hidden and each clone is made
  // visible by itself.
  for (const char* model : {"Panel_hero", "Panel_army", "Panel_army_single"})
    node().at(model).setVisible(false);
}

void allianceCompetitionMemberInfoView::initData(const Args& data) {
  const Table warData = data[0].table();
  isOwn_ = data[2].isTrue();
  const Table armies = warData["armies"].table();
  double total = 0;
  // Counts all troops, whatever their class, so a troop that matches no entry of `kClasses` is in
  // the total without having a row.
  for (const Value& troop : armies.values()) total += troop["num"].num();
  setChildText(node(), "Text_name", data[1].text());
  setChildText(node(), "Text_total", i18n("showdown_tips_091", {{"num", thousandsText(total)}}));
  setChildText(node(), "Text_power",
               i18n("showdown_tips_092", {{"power", thousandsText(warData["power"].num())}}));
  initScroll(warData);
  initArmy(armies);
  placeBlocks();
}

Node& allianceCompetitionMemberInfoView::addBlock(const char* model) {
  Ref<Node> block = node().at(model).clone();
  block->setVisible(true);
  // Anchored at the middle of its top edge, so that `placeBlocks` can set a block by the height of
  // its top.
  block->setAnchor(0.5, 1);
  scroll_->addChild(block);
  return *block;
}

void allianceCompetitionMemberInfoView::initScroll(const Table& warData) {
  const Table heroes = warData["heros"].table();
  if (heroes.isEmpty()) return;
  Node& block = addBlock("Panel_hero");
  setChildText(block, "Text_hero_des", i18n("main_UI_text_06"));
  Node& row = block.at("Node_hero");
  int order = 0;
  for (const Value& id : heroes.values()) {
    // Counted before the check below, so a hero without data leaves a gap: if the second of three
    // is missing, the others keep the orders 1 and 3.
    ++order;
    const Value hero = warData["mapHeros"].table().byId(id);
    if (!hero.isTable()) continue;
    auto head = createView<rewardHeroItem>();
    head->initDataOther({{"heroId", id},
                         {"order", order},
                         {"level", hero["lv"]},
                         {"star", hero["star"]},
                         {"heroData", hero}});
    // Taken by value when the head is made; `initData` therefore sets `isOwn_` before it calls
    // `initScroll`.
    head->setDefaultHandler([isOther = !isOwn_](const Table& shown) {
      openPanel("heroDetailPromptBox", {shown["heroData"], isOther});
    });
    head->node().setScale(kHeroScale);
    row.addChild(head.node());
  }
  VornDToCenter(&row, kHeroGap, VornDFIsRA());
  nodeList.push_back({&block, block.height()});
}

void allianceCompetitionMemberInfoView::initArmy(const Table& armies) {
  for (const ArmyClass& entry : kClasses) {
    std::vector<Value> troops;
    for (const Value& troop : armies.values())
      if (armyLogic::getArmyClassByArmyId(troop["id"]) == entry.armyClass) troops.push_back(troop);
    // A class without troops gets neither a heading nor a block.
    if (troops.empty()) continue;
    Node& block = addBlock("Panel_army");
    nodeList.push_back({&block, refreshArmySingle(block, entry.title, std::move(troops))});
  }
}

double allianceCompetitionMemberInfoView::refreshArmySingle(Node& block, const char* title,
                                                            std::vector<Value> troops) {
  // Puts the highest id first, so 505 stands above 504 if both are in this class. Entries with the
  // same id keep the order they came in.
  std::ranges::stable_sort(troops, std::greater(),
                           [](const Value& troop) { return troop["id"].integer(); });
  // One title and one line for each troop: three troops need 73 * 3 + 40 = 259.
  const double height = kTroop * double(troops.size()) + kTroopTitle;
  Node &heading = block.at("Node_title"), &rows = block.at("Node_army");
  // Vertical positions count from the bottom edge, so a taller block would leave its heading and
  // rows behind. Both move up by the growth in height and keep their distance from the top. This
  // has to happen before `setSize`, while `block.height()` still gives the old height.
  heading.setY(heading.y() + height - block.height());
  rows.setY(rows.y() + height - block.height());
  block.setSize(block.width(), height);
  setChildText(block, "Text_army_des", i18n(title));
  double y = 0;
  for (const Value& troop : troops) {
    Ref<Node> row = node().at("Panel_army_single").clone();
    row->setVisible(true);
    row->setAnchor(0.5, 1);
    row->setPosition(0, y);
    rows.addChild(row);
    setChildText(*row, "Text_army_name", armyDesRead::getName(troop["id"]));
    setChildText(*row, "Text_army_power", thousandsText(troop["num"].num()));
    cellChild<soldierItem>(*row, "CCS_soldierItem")->initData(troop["id"]);
    y -= kTroop;
  }
  return height;
}

void allianceCompetitionMemberInfoView::placeBlocks() {
  // The sum leaves out the gaps between blocks, which the margin has to cover. At most five blocks
  // occur, one of heroes and four of troops, so the four gaps take 40 of the 50. More blocks or a
  // wider gap would need a larger margin.
  double height = kMargin;
  for (const Block& block : nodeList) height += block.height;
  // A short line-up still fills the visible area; with a smaller inner size the first block would
  // not start at the top of the view.
  height = std::max(height, scroll_->height());
  scroll_->setInnerSize({scroll_->width(), height});
  for (const Block& block : nodeList) {
    // From here on `height` is the top edge of the next block. It starts at the top of the inner
    // area and falls by each block's height and the gap.
    block.node->setPosition(scroll_->width() / 2, height);
    height -= block.height + kBlockGap;
  }
  scroll_->jumpToTop();
}
