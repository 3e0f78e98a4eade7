/*
 * Shows point bands with their rewards in a scrolling list, one tab at a time. ctor picks the
 * header for the regular season or the post-season and opens a first tab. switchTab stores the
 * tab's reward type in type_; initData reads it to fetch the reward table, turns the entries into
 * sorted bands and hands them to initView, which builds one row per band. header_ has to be set
 * before tab() is used, and type_ before initData runs. look() supplies the row sizes and tip
 * colours, so a subclass can restyle the screen by overriding it.
 */
#include "app/game/wars/pyramidWar/pyramidBattlePriceView.h"

#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

VIEW_CLASS(pyramidBattlePriceView, .height = 960);
VIEW_CLASS(PyramidBattlePriceSingle, .isPart = true);
VIEW_SAMPLE(pyramidBattlePriceView, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::WAIT_OPEN);
  return Args{};
});
VIEW_PHASE(pyramidBattlePriceView, postSeason, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::DOUBLE_LOST);
  return Args{};
});

namespace {

// Up to four cells keep their full size at fixed steps. Five or six share kCellRoom and shrink to
// fit, and items after the sixth are not shown.
constexpr int kMostCells = 6, kRoomyCells = 4;
constexpr double kFirstCell = 150, kCellStep = 100, kCellRoom = 440, kGap = 5;

struct Tab3 {
  std::string_view key;
  int type;
  const char* button;
};
// Ties the key that switchTab takes to a reward type and to the name of a button node. A tap finds
// its entry by that name, so the names must match the layout.
constexpr Tab3 kTabs[] = {
    {"success", gPersonalRewardType::WIN, "Button_success"},
    {"fail", gPersonalRewardType::LOSE, "Button_failure"},
    {"postSeason", gPersonalRewardType::INTERAL_REWARD, "Button_PostSeason"},
};

bool isPostSeason() {
  return module<pyramidNewPostSeasonWarCtrl>().isPostSeasonOpenned() ||
         module<allianceWarCtrl>().getIsPyramidPostSeasonBattle();
}

}  // namespace

// ---- a band

void PyramidBattlePriceSingle::initData(const Band& band, const Look& look) {
  const int count = std::min(kMostCells, band.itemList.size());
  const bool isRoomy = count <= kRoomyCells;
  // The lower limit of 1 keeps a band without items from dividing by zero.
  const double room = kCellRoom / std::max(1, count);
  for (int i = 0; i < count; ++i) {
    auto reward = createView<rewardEventItem>();
    // The item list counts from 1, while the cells count from 0.
    const Value item = band.itemList[i + 1];
    reward->initData({{"itemID", item["id"]}, {"num", item["num"]}});
    // With five cells, room is 440 / 5 = 88, so with crowdedLeft at 102 the first centre is at 102
    // + 44 = 146 and the last at 102 + 396 = 498. Each cell is then scaled to (88 - 5) / 90, about
    // 0.92.
    const double x = isRoomy ? kFirstCell + i * kCellStep : look.crowdedLeft + room * (i + 0.5);
    reward->node().setPosition(VornDFPosXForRight(x, look.width), look.cellY);
    if (!isRoomy) reward->node().setScale((room - kGap) / look.crowdedCell);
    node().addChild(reward.node());
  }
  Text& title = node().at<Text>("Text_copyTitle");
  title.setAlign(band.min == band.max ? Align::Center : VornDFIsRA() ? Align::Right : Align::Left);
  // The open-ended band is tested first, because its max is a marker and not a number to show. A
  // band of a single value shows just that number, centred.
  title.setText(
      band.max == allianceWarltCtrl::kNoUpperPoint ? i18n("common_text_3411", {{"min", band.min}})
      : band.min == band.max                       ? numberText(band.min)
                             : i18n("common_text_3410", {{"min", band.min}, {"max", band.max}}));
  VornDSingleLineScale(title, {}, true);
}

// ---- the screen

pyramidBattlePriceView::TabLook pyramidBattlePriceView::look() const {
  return {"#ffc000", "#afafaf", {106, 53, 548, 90, 102}};
}

void pyramidBattlePriceView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_2078"));
  template_->setVisible(false);
  Node &regular = node().at("Top_NodeRegular"), &postSeason = node().at("Top_Node_Post_Season");
  regular.setVisible(!isPostSeason());
  postSeason.setVisible(isPostSeason());
  // The choice is made once, here. tab() searches under header_, so the two buttons below come
  // from the header that is visible.
  header_ = isPostSeason() ? &postSeason : &regular;
  Button &win = tab("Button_success"), &lose = tab("Button_failure");
  win.setTitle(i18n("common_text_3343"));
  lose.setTitle(i18n("common_text_3344"));
  for (Button* button : {&win, &lose, &*points_}) {
    // The handler keeps the button's name and looks the key up in kTabs when tapped. A name that
    // is not in the table would do nothing.
    bindClick(*button, own([this, name = button->name()] {
      for (const Tab3& one : kTabs)
        if (one.button == name) switchTab(one.key);
    }));
  }
  fitTitles();
  switchTab(isPostSeason() ? "postSeason" : "success");
}

void pyramidBattlePriceView::fitTitles() {
  constexpr double kShortTitle = 160;
  // These languages get a fixed width limit in the post-season header. In the regular season the
  // failure button is left as it is, whatever the language.
  const bool isShort =
      GameLanguageCopy == "zh-CN" || GameLanguageCopy == "zh-TW" || GameLanguageCopy == "th";
  for (Button* button : {&tab("Button_success"), &*points_, &tab("Button_failure")}) {
    if (isPostSeason() && isShort)
      VornDAutoScaleButtonText(button, kShortTitle);
    else if (isPostSeason() || button->name() != "Button_failure")
      VornDAutoSizeButtonTextScale(button, 0.8, 0.7);
  }
}

void pyramidBattlePriceView::switchTab(std::string_view key) {
  const TabLook look = this->look();
  const bool isWin = key == "success";
  const std::string member = i18n(isWin ? "new_battlefield_des_63" : "new_battlefield_des_64");
  const Table styles{{"member", inColor(look.tip)}, {"__default", inColor(look.tipRest)}};
  tip_->setText(key == "postSeason"
                    ? i18n_html("Seasonfight_text_36", {}, styles)
                    : i18n_html("new_battlefield_des_62", {{"member", member}}, styles));
  // Each button is marked again on every switch, which also releases the tab chosen before.
  // points_ is found from the screen itself, the others through header_.
  for (const Tab3& one : kTabs) {
    markTab(one.key == "postSeason" ? *points_ : tab(one.button), one.key == key);
    if (one.key == key) type_ = one.type;
  }
  initData();
}

void pyramidBattlePriceView::markTab(Button& button, bool isChosen) {
  // The chosen tab takes no touches, so tapping it again can't rebuild the list.
  button.setTouchEnabled(!isChosen);
  button.setBright(isChosen);
  button.setTitleColor(isChosen ? Color{255, 253, 231} : Color{166, 160, 143});
}

void pyramidBattlePriceView::initData() {
  const Table rewards =
      type_ == gPersonalRewardType::INTERAL_REWARD
          ? allianceWarltCtrl::getHegemonyPointRewards()
          : allianceWarltCtrl::getAlliancewarPersonalReward(type_, gSeasonType::REGULAR_SEASON);
  std::vector<PyramidBattlePriceSingle::Band> bands;
  // The two bounds of a band sit at indexes 1 and 2 of its point entry.
  for (const Value& entry : rewards.values())
    bands.push_back({entry["point"][1].num(), entry["point"][2].num(),
                     VornDIntArr2FormatTable(entry["reward"].table())});
  // The band with the highest max comes first, and bands with an equal max keep the order of the
  // table.
  std::ranges::stable_sort(bands, [](const auto& a, const auto& b) { return a.max > b.max; });
  initView(bands);
}

void pyramidBattlePriceView::initView(const std::vector<PyramidBattlePriceSingle::Band>& bands) {
  const PyramidBattlePriceSingle::Look look = this->look().row;
  list_->inner().removeAllChildren();
  const double width = list_->width();
  // The inner area is never lower than the visible list, so a few rows still start at the top. Ten
  // rows of 106 need 1060.
  const double height = std::max(list_->height(), double(bands.size()) * look.height);
  list_->setInnerSize({width, height});
  for (int i = 0; i < int(bands.size()); ++i) {
    Ref<Node> cell = template_->clone();
    // The template was hidden in ctor, so its copy is shown explicitly. The anchor at the top
    // centre lets y be the row's upper edge.
    cell->setVisible(true);
    cell->setAnchor(0.5, 1);
    cell->setPosition(width / 2, height - i * look.height);
    list_->addChild(cell);
    auto row = createView<PyramidBattlePriceSingle>(cell);
    row->initData(bands[std::size_t(i)], look);
    // setBgVisible hides Panel_6, so every second row looks different.
    if (i % 2) row->setBgVisible();
  }
  list_->jumpToTop();
}
