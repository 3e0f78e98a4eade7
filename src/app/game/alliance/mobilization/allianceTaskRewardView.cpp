/*
 * Shows the rewards of a league on two pages, one by rank and one by stage, with a tab for each. A
 * tap on a tab and a call of setTouchBtn() both lead to onSwitchPage(), which restyles the tabs
 * and shows the page. The constructor opens no page, so one of these has to follow it. Each page
 * creates its list when first shown and afterwards just gives it new records. Rows are copies of
 * two hidden samples, and addItems() fills their cells on both pages. The pages share one item
 * description, held in pFloor.
 */
#include "app/game/alliance/mobilization/allianceTaskRewardView.h"

#include <algorithm>

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/mobilization/mobilizationShare.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(allianceTaskRewardView, .height = 960);
VIEW_SAMPLE(allianceTaskRewardView, [] { return Args{gMobilizationRankType::ALLIANCE}; });
VIEW_PHASE(allianceTaskRewardView, stages, [] { return Args{gMobilizationRankType::PLAYER}; });

namespace {

constexpr double kPressedZoom = 1.4;
constexpr double kItemY = 53, kItemWidth = 90;
constexpr int kInRow = 4;  // up to this many cells have their full size
constexpr double kRankPitch = 100, kRankFirst = 145, kRankBegin = 100, kRankRoom = 450;
constexpr double kRankWidth = 556, kStageWidth = 545;

// Scales the cells down if there are more than fit.
double scaleFor(int count) { return count > kInRow ? (kRankRoom / count - 5) / kItemWidth : 1; }

// Returns the records in ascending order of the key, each wrapped under "data" for the list. The
// source table isn't reordered, and records with equal keys come in no particular order.
Table sorted(const Table& records, const Fn<double(const Value&)>& key) {
  std::vector<Value> list = records.values();
  std::ranges::sort(list, {}, key);
  Table result;
  for (const Value& record : list) result.push(Table{{"data", record}});
  return result;
}

}  // namespace

void allianceTaskRewardView::ctor(const Args&) {
  showTitle(*this, i18n("world_boss_title_01"));
  for (Button* tab : {rankTab_.get(), stageTab_.get()}) {
    // The pointer is captured by value, because the loop variable changes with each turn.
    bindClick(*tab, [this, tab] { onSwitchPage(*tab); });
  }
  // The two samples stay in the scene, hidden, to be cloned for each row. copyOf() makes the
  // copies visible again.
  itemPanel->setVisible(false);
  stageRank->setVisible(false);
}

void allianceTaskRewardView::setTouchBtn(int rankType) {
  // A ranking type other than ALLIANCE opens the stage page.
  onSwitchPage(rankType == gMobilizationRankType::ALLIANCE ? *rankTab_ : *stageTab_);
}

void allianceTaskRewardView::onSwitchPage(const Button& tab) {
  buttonSwitch(tab);
  // The page is recognized by the button's address, so the argument must be one of the two tabs
  // themselves.
  showPage(&tab == rankTab_.get());
}

void allianceTaskRewardView::buttonSwitch(const Button& chosen) {
  showTabs(chosen, {255, 253, 231}, {166, 160, 143});
}

void allianceTaskRewardView::showTabs(const Button& chosen, Color chosenTitle, Color otherTitle) {
  for (Button* tab : {rankTab_.get(), stageTab_.get()}) {
    // The chosen tab is disabled, so tapping it again doesn't load its page a second time.
    tab->setEnabled(tab != &chosen);
    tab->setTitleColor(tab == &chosen ? chosenTitle : otherTitle);
  }
}

// ---- a page

void allianceTaskRewardView::showPage(bool isRankPage) {
  ranks_->setVisible(isRankPage);
  stages_->setVisible(!isRankPage);
  const Table info = module<playerMobilizationCtrl>().getAllianceMobiInfo().value_or(Table());
  // A player without points in the mobilization sees the invitation instead of the page's note.
  setChildText(node(), "Text_small_title",
               info["psnScore"].num() > 0 ? noteOf(isRankPage) : mobilizationInvitation());
  const int league = info["matchlev"].integer();
  // Ranks are ordered by the first place of their range, and stages by their number.
  const Table entries = isRankPage
                            ? sorted(mobilizationltCtrl::getNewRankReward(league),
                                     [](const Value& record) { return record["rank"][1].num(); })
                            : sorted(mobilizationltCtrl::getNewStageReward(league),
                                     [](const Value& record) { return record["stage"].num(); });
  // This is a reference into scrollTba, so the list created below is stored there and found again
  // at the next switch.
  Handle<ctGridScroll>& list = scrollTba[isRankPage ? 0 : 1];
  if (list) return list->setNewTable(entries);
  list = createView<ctGridScroll>(isRankPage ? ranks_.get() : stages_.get());
  // The list keeps this function for its rows, so it captures which page it belongs to instead of
  // asking which one is visible now.
  auto makeRow = [this, isRankPage](const Value& record, int position) {
    return isRankPage ? createNode(record.table(), position)
                      : createStageItem(record.table(), position);
  };
  list->init(entries, makeRow, (isRankPage ? itemPanel : stageRank)->size());
  list->begin2Run();
}

std::string allianceTaskRewardView::noteOf(bool isRankPage) const {
  // The "__default" style colors the text around the inserted values, so that the stage and the
  // rank stand out from it.
  const Table gray{{"color", "#AFAFAF"}}, bright{{"color", "#FFEEBB"}};
  if (!isRankPage) return i18n_html("alliance_task_text_09", {}, {{"__default", gray}});
  return i18n_html("alliance_task_text_10",
                   {{"stage", mobilizationltCtrl::kRankRewardStage},
                    {"rank", mobilizationltCtrl::kRankRewardPlaces}},
                   {{"stage", bright}, {"rank", bright}, {"__default", gray}});
}

// ---- rows

Ref<Node> allianceTaskRewardView::copyOf(const Node& sample) {
  Ref<Node> row = sample.clone();
  row->setVisible(true);
  return row;
}

Ref<Node> allianceTaskRewardView::createNode(const Table& record, int position) {
  Ref<Node> row = copyOf(*itemPanel);
  row->at("Panel_3").setVisible(position % 2 == 0);
  const int first = record["rank"][1].integer(), last = record["rank"][2].integer();
  // A range such as 4 to 10 is a band and shows "4-10" without a medal. A single rank shows its
  // medal, and its number as well once it is beyond RANK_TOP_SPECIAL.
  const bool isBand = first != last, isTop = !isBand && first <= RANK_TOP_SPECIAL;
  Text& name = row->at<Text>("Text_name");
  Node& medal = row->at("Image_14");
  medal.setVisible(!isBand);
  name.setVisible(!isTop);
  if (isBand) {
    name.setText(
        i18n("common_text_617", {{"num", std::to_string(first) + "-" + std::to_string(last)}}));
  } else {
    name.setText(std::to_string(first));
    medal.showFrame(rankMedal(first, false));
  }
  // The reward is a flat list of item ids and amounts in turn, so six numbers make three cells.
  const int count = record["reward"].table().size() / 2;
  addItems(*row, record["reward"].table(), *ranks_, [count](int i) {
    const double width = kRankRoom / std::max(count, 1);
    // Up to four cells stand at a fixed pitch: 145, 245, 345 and 445. Five share the room in
    // widths of 90, with centers from 145 to 505. The lower limit of 1 above avoids a division by
    // zero for an empty reward.
    const double x = count > kInRow ? kRankBegin + width / 2 + width * (i - 1)
                                    : kRankFirst + kRankPitch * (i - 1);
    return VornDFPosXForRight(x, kRankWidth);
  });
  return row;
}

Ref<Node> allianceTaskRewardView::createStageItem(const Table& record, int position) {
  Ref<Node> row = copyOf(*stageRank);
  // The stage's number is taken from the row's position, so it depends on showPage() having sorted
  // the records by stage.
  setChildText(*row, "Text_name", i18n("common_text_622", {{"section", position}}));
  setChildText(*row, "Text_78", i18n("common_text_1492", {{"num", record["needscore"]}}));
  const int count = record["reward"].table().size() / 2;
  addItems(*row, record["reward"].table(), *stages_, [count](int i) {
    // Spaces the cells evenly with equal margins at both ends: three cells in a width of 545 stand
    // at about 136, 273 and 409.
    return VornDFPosXForRight(kStageWidth / (count + 1) * i, kStageWidth);
  });
  return row;
}

void allianceTaskRewardView::addItems(Node& row, const Table& reward, ScrollView& list,
                                      const Fn<double(int)>& place) {
  const Table items = VornDIntArr2FormatTable(reward);
  Node& sample = row.at("item_single");
  // The copy is made before the first cell is filled. A clone made later would bring along the
  // first item's badge.
  const Ref<Node> blank = sample.clone();
  // The sample itself serves as the first cell, so it is hidden if there is no reward.
  sample.setVisible(items.size() > 0);
  for (int i = 1; i <= items.size(); ++i) {
    Ref<Node> cell(&sample);
    if (i > 1) {
      cell = blank->clone();
      row.addChild(cell);
    }
    const Value id = items[i]["id"];
    cell->setPosition(place(i), kItemY);
    cell->setScale(scaleFor(items.size()));
    cell->at("Image_item_color").showFrame(publicRead::getBg(id));
    cell->at("Image_item").showFrame(publicRead::getIcon(id));
    setChildText(*cell, "Text_itemCount", items[i]["num"].text());
    VornDShowNumForItem(cell->at("Image_item"))->call("initWithData", {Table{{"iid", id}}});
    Node& button = cell->at("Button_28");
    // Passing the touches on lets the list scroll when a drag begins on an item.
    button.setSwallowsTouches(false);
    button.onTouch(
        [this, &button, id, &list](const Touch& touch) { itemClick(button, id, list, touch); });
  }
}

// Describes the item while the finger rests on it.
void allianceTaskRewardView::itemClick(Node& button, ThingId itemId, const ScrollView& list,
                                       const Touch& touch) {
  // Movement leaves the description open. Of the other phases, Began may open it and the rest
  // close it.
  if (touch.phase == TouchPhase::Moved) return;
  if (touch.phase != TouchPhase::Began) {
    if (pFloor) pFloor->removeFromParent();
    pFloor = nullptr;
    return;
  }
  // A button that is scrolled out of the list's visible part still receives touches, and those are
  // ignored.
  if (!VornDIsNodeVisibleOnScroll(button, &list, touch)) return;
  VornDPlaySound();
  // A second finger may touch another item while a description is open. The first one is kept,
  // since pFloor can refer to just one.
  if (pFloor) return;
  Handle<basePanel> tip = VornDCreatePanel("commonItemTips");
  tip->initData({itemId});
  VornDFAutoAlignCommonItemTipsEx(&node(), button, *tip, {}, kPressedZoom);
  pFloor = Weak<Node>(tip.node());
}
