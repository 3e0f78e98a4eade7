// The three sections of a march's details, and their content.
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/facade/army/heroRecords.h"
#include "app/facade/army/islandltCtrl.h"
#include "app/facade/city/buildLevel.h"
#include "app/game/wars/watchTower/watchTowerDetailArmySingle.h"
#include "app/game/wars/watchTower/watchTowerDetailRes.h"
#include "app/game/wars/watchTower/watchTowerDetailSkills.h"
#include "app/game/wars/watchTower/watchTowerDetailView.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

constexpr double kOverlap = 8;      // how far a section overlaps the edge of the element below it
constexpr double kGroundMore = 30;  // how much taller the background is than the troops

}  // namespace

// ---- the bars

void watchTowerDetailView::rangeScrollHeigh(int count) {
  // The first bar's position is its middle, so half a pitch more gives the upper edge. The
  // sections get what the bars and the bottom panel leave: with a top of 700, a pitch of 60, three
  // bars and a bottom of 100, that is 700 - 180 - 100 + 8 = 428.
  const double top = armyBar_->y() + pitch() / 2;
  const double height = top - count * pitch() - bottom_->height() + kOverlap;
  for (const Section& section : sections_) {
    section.scroll->setSize({troops_->width(), height});
    // This drops the inner size that a filled section had, so content must be placed after this
    // call.
    section.scroll->setInnerSize(section.scroll->size());
  }
}

void watchTowerDetailView::rangeBars(int count) {
  // arrange() goes by this count and leaves the sections beyond it alone.
  barCount_ = count;
  for (int i = 0; i < kSections; ++i) {
    sections_[i].bar->setVisible(i < count);
    if (i >= count) continue;
    sections_[i].bar->setPressZoom(false);
    sections_[i].bar->onClick([this, i] { tapBar(i); });
  }
  // Setting the bars anew opens the first section, whichever one the player had open.
  arrange(0);
}

void watchTowerDetailView::tapBar(int tapped) {
  VornDPlaySound();
  // A tap on the open section's bar passes -1, which closes it and moves the bars back to the top.
  arrange(sections_[tapped].isOpen ? -1 : tapped);
}

// Places the sections' bars: those after the opened one at the bottom, all others at the top.
void watchTowerDetailView::arrange(int opened) {
  const double step = pitch(), top = armyBar_->y() + step / 2;
  for (int i = 0; i < barCount_; ++i) {
    Section& section = sections_[i];
    const bool isBehind = opened >= 0 && i > opened;
    // With a top of 700, a step of 60, three bars, a bottom of 100 and section 0 open, the bars
    // stand at 670, 190 and 130. With none open they stand at 670, 610 and 550.
    section.bar->setY(isBehind ? bottom_->height() + (barCount_ - i) * step - step / 2
                               : top - step / 2 - i * step);
    section.isOpen = i == opened;
    section.scroll->setVisible(section.isOpen);
    // The section hangs from the lower edge of its own bar. One height fits whichever section is
    // open, because the number of bars above and below it together stays the same.
    section.scroll->setY(top - (i + 1) * step);
    section.bar->at("FLIP_spriteArrow").setRotation(section.isOpen ? VornDFPosX(-90, 0) : 0);
  }
}

// ---- troops

Table watchTowerDetailView::troopsOf(const MarchQueue::Shown& march) const {
  // The march is a parameter because a rally needs this table for its members' marches too, not
  // just for myQueueObj.
  return {{"armys", march.getFromArmy()},     {"specialCowboy", march.getSpecialCowboy()},
          {"heros", march.getFromHeroList()}, {"pets", march.getFromPetList()},
          {"width", cfg_.panelWidth},         {"heroItemPosx", 200},
          {"uid", march.getFromUid()}};
}

void watchTowerDetailView::showSingleArmy() {
  const Table troops = troopsOf(myQueueObj);
  // An empty army means that the tower doesn't reveal it, so the notice takes the place of the
  // panel.
  if (troops["armys"].table().isEmpty()) return showHiddenTroops();
  Handle<commonTroopsPanel> panel = createView<commonTroopsPanel>();
  panel->initData(troops);
  // The panel's height is read after initData has filled it. A panel of 300 in a view of 428 gets
  // y = 128, so that its upper edge meets the top of the content.
  const double height = panel->getContentSize().height;
  const double content = std::max(height + cfg_.below, troops_->height());
  // Without heroes and pets the panel moves up by `noHeroes`. The background is placed by
  // `content` without this shift, so the two move against each other.
  const bool isAlone = troops["heros"].table().isEmpty() && troops["pets"].table().isEmpty();
  const double shift = isAlone ? cfg_.noHeroes : 0;
  troops_->setInnerSize({troops_->width(), content + shift});
  panel->node().setPosition(cfg_.panelX, content - height + shift);

  // Heroes in these marches get a handler that builds their details from the data of the hero
  // itself, through showHeroDetail.
  const int from = myQueueObj.armyFromType();
  if (from == gArmyFromType::ruinsWar || from == gArmyFromType::devilValley ||
      myQueueObj.getFrom()["objType"] == gMapObjTypeDef::mapObjNewTrialCity)
    for (const Handle<rewardHeroItem>& hero : panel->getHeroItems())
      hero->setDefaultHandler(own([this](const Table& data) { showHeroDetail(data); }));

  Ref<Image> ground = make<Image>(resbw(cfg_.ground));
  ground->setCapInsets(cfg_.groundInsets);
  ground->setSize({cfg_.groundWidth, height + kGroundMore});
  // The position is the middle of the image, so its upper edge meets the top of the content and
  // the extra 30 stick out below the troops.
  ground->setPosition(320, content - (height + kGroundMore) / 2);
  troops_->addChild(ground);
  troops_->addChild(panel.node());
}

// Shows the leader of the rally, then those who joined it. Returns the number of soldiers, or
// nothing if the tower hides it.
Value watchTowerDetailView::showMassArmy() {
  struct Block {
    MarchQueue::Shown march;
    Handle<commonTroopsPanel> troops;
    double height = 0;  // the height of the troops
  };
  // The leader's block must stay first: the sum below recognizes it by its place.
  std::vector<Block> blocks{{myQueueObj}};
  const Table joined = module<kingdomMapCtrl>().kingdomMapCell.localMassQueueMgr.getSlaveQueueMap(
      myQueueObj.getId());
  // Members' marches pass through the same filter as the leader's, so the tower's level limits
  // what is shown of them too.
  for (const Table::Entry& e : joined)
    blocks.push_back({MarchQueue(e.value).getFilterDataByWatchTower()});

  // In the second edition a low tower hides the pets of the whole rally, even if the march data
  // has them.
  const bool hidesPets = gzym() && gGetBuildLv(ZYM_BUILDID::WATCH_TOWER) <= CASTLE_LV10_LIMITED;
  // In the second edition a member without visible troops takes up just the head; in the first one
  // the extra background height is still added.
  auto isBare = [](const Block& block) { return gzym() && block.height <= 0; };
  double content = 0;
  // The first pass builds and measures the panels, because the positions count down from the total
  // height, which isn't known before. With a head of 150, troops of 300 add 150 + 330 = 480.
  for (Block& block : blocks) {
    if (!block.march.getFromArmy().isEmpty()) {
      Table troops = troopsOf(block.march);
      if (hidesPets) troops.set("pets", Table());
      block.troops = createView<commonTroopsPanel>();
      block.troops->initData(troops);
      block.height = block.troops->getContentSize().height;
    }
    content += cfg_.headHeight + (isBare(block) ? 0 : block.height + kGroundMore);
  }
  content = std::max(content, troops_->height());
  troops_->setInnerSize({troops_->width(), content});

  // The sum starts with the leader's count, and if that is hidden it stays nothing, whatever the
  // members' counts are. Otherwise 1000, 500 and 300 give 1800.
  Value total = myQueueObj.getFrom()["totalCount"];
  double y = content - cfg_.headTop;
  for (const Block& block : blocks) {
    const Table from = block.march.getFrom();
    if (&block != &blocks.front() && !total.isNothing())
      total = total.num() + from["totalCount"].num();
    Handle<watchTowerDetailArmySingle> head = createView<watchTowerDetailArmySingle>();
    head->initData(from);
    // The head must have its data by now, since the background's visibility depends on it.
    head->setImgArmyBgContentsize({cfg_.groundWidth, block.height + cfg_.groundMore});
    head->node().setPosition(troops_->width() / 2, y);
    troops_->addChild(head.node());
    y -= cfg_.headHeight;
    // Blocks without a visible army have no panel.
    if (block.troops) {
      block.troops->node().setPosition(cfg_.panelX, y - block.height);
      troops_->addChild(block.troops.node());
    }
    // These steps must match the heights added up in the first pass, or the blocks would drift
    // away from the content's size.
    y -= isBare(block) ? block.height : block.height + kGroundMore;
  }
  return total;
}

void watchTowerDetailView::showHeroDetail(const Table& heroData) {
  // A hero with an `infoId` is built from configuration; otherwise star, id and level describe it.
  // Both ways give the table that the detail box expects.
  const Table hero = heroData.has("infoId")
                         ? islandltCtrl::makeHeroWithCfgId(heroData["infoId"])
                         : VornDGetNPCHeroInfoForDetail({{"star", heroData["star"]},
                                                         {"id", heroData["heroId"]},
                                                         {"lv", heroData["level"]},
                                                         {"isOther", true}});
  Handle<basePanel> box = VornDCreatePanel("heroDetailPromptBox");
  box->call("setIsOwn", {false});
  box->initData({hero, true});
  box->show();
}

// ---- other sections

namespace {

// Places a block at the top of a section.
void place(Node& block, double height, ScrollView& scroll) {
  // A block lower than the view still touches the top, since the content is at least as high as
  // the view.
  const double content = std::max(scroll.height(), height);
  scroll.setInnerSize({scroll.width(), content});
  block.setPosition(scroll.width() / 2, content);
  scroll.addChild(Ref<Node>(&block));
}

}  // namespace

void watchTowerDetailView::showResArmy() {
  const Table data = myQueueObj.getData();
  const Value resources = data["data"]["resourceList"], tax = data["taxRate"];
  // The amounts are shown after tax, so without a tax rate nothing is shown, just as without
  // resources.
  if (resources.isNothing() || tax.isNothing()) return;
  Handle<watchTowerDetailRes> block = createView<watchTowerDetailRes>();
  block->initData(resources.table(), tax.num());
  // The height is read after initData, which sets it.
  place(block->node(), block->returnHeigh(), *troops_);
}

// Fills the section for technologies or talents, once for each level of the tower: later updates of
// the march don't change them.
template <class Block>
void watchTowerDetailView::showSkills(ScrollView& scroll, const char* name, const char* field) {
  // The block's name serves as the mark that the section is filled. Emptying the section removes
  // the mark, and the next call builds the block again.
  if (scroll.inner().child(name)) return;
  Handle<Block> block = createView<Block>();
  const Value entries = myQueueObj.getFrom()[field];
  // A missing field means that the tower hides it, and the needed level is shown. An empty table
  // is known data and goes to initData, which has its own notice.
  entries.isNothing() ? block->unlock() : block->initData(entries.table());
  block->node().setName(name);
  place(block->node(), block->returnHeigh(), scroll);
}

void watchTowerDetailView::showScience() {
  showSkills<watchTowerDetailScience>(*science_, "Panel_science_pad", "technology");
}
void watchTowerDetailView::showTalent() {
  showSkills<watchTowerDetailTalent>(*talent_, "Panel_talent_pad", "ability");
}
