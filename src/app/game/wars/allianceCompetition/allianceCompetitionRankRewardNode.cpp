/*
 * Shows the place rewards of one tier at a time and lets the player leaf through six tiers. Hidden
 * models in the layout are cloned: one point per tier at the start, and a tier's sheet, with its
 * rows, when `showTier` first reaches it. After that, leafing just switches visibility. `tier_`
 * and `sheets_` carry the state, and a tier from 1 to 6 has its sheet at index `tier - 1`.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionRankRewardNode.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(allianceCompetitionRankRewardNode);

namespace {

// `kColors` and `sheets_` need an entry for each tier, as both are indexed with `tier - 1`.
constexpr int kTiers = 6;
constexpr double kDesign = 1136;
constexpr Color kColors[] = {{183, 194, 126}, {229, 221, 209}, {190, 178, 87},
                             {237, 255, 255}, {255, 255, 255}, {255, 216, 93}};
// The `Below` sizes make room for the special rewards. List and frame both lose 163 there (477 -
// 314 and 564 - 401), so the margin between them stays the same.
constexpr Size kList{560, 477}, kFrame{600, 564}, kListBelow{560, 314}, kFrameBelow{600, 401};
constexpr double kLeastList = 208;  // the height of two rows
constexpr double kItemScale = 0.9, kItemPitch = 90, kSpecialPitch = 80, kGap = 10;

// A display 960 high gives 176; one of 1136 or more gives 0, so nothing is stretched on tall
// screens.
double shortfall() { return std::max(0.0, kDesign - Stage::get().display().height); }

}  // namespace

Ref<Node> allianceCompetitionRankRewardNode::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionRankRewardNode");
}

void allianceCompetitionRankRewardNode::ctor(const Args&) {
  for (const char* model : {"Panel_reward", "Panel_rank_single", "Image_point"})
    node().at(model).setVisible(false);
  makePoints();
  bindClick(node().at("FLIP_Button_left"), [this] { showTier(tier_ - 1); });
  bindClick(node().at("FLIP_Button_right"), [this] { showTier(tier_ + 1); });
  showTier(ownTier());
}

// Without alliance data, or with a level that maps to no tier, the view opens on the last tier.
int allianceCompetitionRankRewardNode::ownTier() {
  const auto alliance = module<allianceCompetitionCtrl>().getACAllianceData();
  const auto tier = alliance
                        ? allianceCompetitionRead::getAllianceRank((*alliance)["level"].integer())
                        : std::nullopt;
  return tier ? tier->mainRank() : kTiers;
}

void allianceCompetitionRankRewardNode::makePoints() {
  Node& row = node().at("Node_page_point");
  row.setY(row.y() + shortfall());
  for (int tier = 1; tier <= kTiers; ++tier) {
    Ref<Node> point = node().at("Image_point").clone();
    point->setVisible(true);
    point->setTag(tier);
    row.addChild(point);
  }
  VornDToCenter(&row, kGap, VornDFIsRA());
}

void allianceCompetitionRankRewardNode::showTier(int tier) {
  tier = std::clamp(tier, 1, kTiers);
  // 0 means that no sheet has been shown yet, so there is none to hide. `tier_` must still hold
  // the old tier here.
  if (tier_ != 0) sheets_[tier_ - 1]->setVisible(false);
  tier_ = tier;
  if (!sheets_[tier - 1]) sheets_[tier - 1] = &makeSheet(tier);
  sheets_[tier - 1]->setVisible(true);
  for (const Ref<Node>& point : node().at("Node_page_point").children())
    point->at("Image_select").setVisible(point->tag() == tier);
  node().at("FLIP_Button_left").setVisible(tier > 1);
  node().at("FLIP_Button_right").setVisible(tier < kTiers);
}

// ---- a tier's sheet

Node& allianceCompetitionRankRewardNode::makeSheet(int tier) {
  using namespace allianceCompetitionRead;
  const Table rewards = getGroupRankRewardSpe(tier);
  const bool hasSpecial = rewards["isSpeReward"].isTrue();
  Ref<Node> sheet = node().at("Panel_reward").clone();
  sheet->setTag(tier);
  sheet->setPosition(0, 0);
  node().at("Node_content").addChild(sheet);

  for (const char* part : {"Node_spe", "Node_spe_1", "Node_reward"})
    sheet->at(part).setVisible(hasSpecial);
  ScrollView& list = sheet->at<ScrollView>("Top_Size_ScrollView");
  Node &frame = sheet->at("Image_76"), &places = sheet->at("Node_places");
  const Size listSize = hasSpecial ? kListBelow : kList;
  const Size frameSize = hasSpecial ? kFrameBelow : kFrame;
  // On a display 960 high, a plain list shrinks from 477 to 301 and its frame from 564 to 388. A
  // list below special rewards would drop to 138, so it stops at 208 and its frame gets 295.
  const double height = std::max(listSize.height - shortfall(), kLeastList);
  list.setSize({listSize.width, height});
  frame.setSize(frameSize.width, frameSize.height - listSize.height + height);
  if (hasSpecial) places.setY(places.y() - (kFrame.height - kFrameBelow.height));

  sheet->at("Image_stage_icon").showFrame(getMainRankImg(tier));
  Text& name = sheet->at<Text>("Text_stage");
  name.setText(getMainRankName(tier));
  name.setTextColor(kColors[tier - 1]);
  setChildText(*sheet, "Text_group", i18n("showdown_tips_031"));
  setChildText(*sheet, "Text_star", i18n("showdown_tips_191"));
  setChildText(*sheet, "Text_reward", i18n("hero_drawcard_title_04"));
  setChildText(*sheet, "Text_spe_reward", i18n("showdown_tips_055"));
  VornDToCenter(&sheet->at("Node_spe"), kGap, VornDFIsRA());
  bindClick(sheet->at("Button_spe"), [] {
    VornDShowHelpMsgTip(i18n("showdown_tips_056"), {.align = Align(VornDFLabelR())});
  });
  showSpecial(*sheet, rewards["speReward"].table());
  fillPlaces(*sheet, rewards["rankRewardList"].table());
  // The `Ref` ends here, so the pointer kept in `sheets_` relies on `Node_content` holding the
  // sheet as its child.
  return *sheet;
}

void allianceCompetitionRankRewardNode::showSpecial(Node& sheet, const Table& rewards) {
  Node& row = sheet.at("Node_reward");
  row.removeAllChildren();
  for (const Value& reward : rewards.values()) {
    auto item = createView<rewardEventItem>();
    item->initData({{"itemID", reward["itemId"]}, {"num", reward["count"]}});
    item->node().setScale(kItemScale);
    row.addChild(item.node());
  }
  VornDToCenter(&row, kSpecialPitch, VornDFIsRA());
}

void allianceCompetitionRankRewardNode::fillPlaces(Node& sheet, const Table& places) {
  ScrollView& list = sheet.at<ScrollView>("Top_Size_ScrollView");
  Node& holder = sheet.at("Node_group_reward");
  const Node& model = node().at("Panel_rank_single");
  // The inner area is never lower than the list itself, so a few rows still start at the top edge.
  // Rows 104 high would need 832 for eight places.
  const double height = std::max(list.height(), model.height() * places.size());
  list.setInnerSize({list.width(), height});
  // `holder` sits at the top of the inner area and the rows hang down from it, hence their upper
  // left anchor and negative Y.
  holder.setY(height);
  int index = 0;
  for (const Value& place : places.values()) {
    Ref<Node> row = model.clone();
    row->setVisible(true);
    row->setAnchor(0, 1);
    row->setPosition(0, -model.height() * index);
    holder.addChild(row);
    // `index` is raised after the row has been placed: the first row lies at 0 and counts as odd,
    // which gives it the background.
    fillPlace(*row, place.table(), ++index % 2 == 1);
  }
  list.jumpToTop();
}

void allianceCompetitionRankRewardNode::fillPlace(Node& row, const Table& place, bool isOdd) {
  // `rankIndex` holds one place or a first and last place, counted from 1: {4, 6} becomes "4~6",
  // {4} becomes "4".
  const Table range = place["rankIndex"].table();
  setChildText(row, "fnt_group_index",
               range.size() > 1 ? range[1].text() + "~" + range[2].text() : range[1].text());
  const int stars = place["starNum"].integer();
  // A gain needs its plus sign added, while `to_string` supplies the minus: 3 gives "+3", 0 gives
  // "0" and -2 gives "-2".
  setChildText(row, "Text_star_num", (stars > 0 ? "+" : "") + std::to_string(stars));
  VornDToCenter(&row.at("Node_star"), kGap, VornDFIsRA());
  row.at("Panel_bg").setVisible(isOdd);
  double x = 0;
  for (const Value& reward : place["groupRankReward"].table().values()) {
    auto item = createView<rewardEventItem>();
    item->initData({{"itemID", reward["itemId"]}, {"num", reward["count"]}});
    item->node().setScale(kItemScale);
    // In a mirrored layout the items run to the left: 0, -90, -180.
    item->node().setX(VornDFIsRA() ? -x : x);
    row.at("Node_reward").addChild(item.node());
    x += kItemPitch;
  }
}
