// The player's treasure maps, one per page.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/world/navigation.h"
#include "app/state/base/keepAsking.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/world/treasureMapCtrl.h"

namespace {

// Maps are requested in groups of ten pages.
constexpr int kPagesAtOnce = 10, kStars = 5;

void openMaps(ItemId itemId, double, const Table&) { openPanel("treasureMapView", {itemId}); }
const FeatureEntry<ItemScreen> screen({.open = &openMaps, .effect = gItemEffectDef::TREASUREMAP});

// Places on the sketch: the treasure, and the city in the opposite corner.
Point treasureAt(int type) {
  // The eight types divide the circle into sectors of 45 degrees, and the treasure lies in the
  // middle of its sector at a distance of 150. Type 1 is at 22.5 degrees, about (138.6, 117.4);
  // type 5 is opposite at 202.5 degrees, about (-138.6, -27.4).
  const double angle = (22.5 + 45 * (type - 1)) * std::numbers::pi / 180;
  return {150 * std::cos(angle), (type <= 4 ? 60 : 30) + 150 * std::sin(angle)};
}
Point cityAt(int type) {
  // Types 1, 2, 7 and 8 put the treasure on the right, so the city goes to the left. Types 1 to 4
  // put it in the upper half, so the city goes to the bottom.
  const bool isLeft = type <= 2 || type >= 7;
  return {isLeft ? -150.0 : 150.0, type <= 4 ? -100.0 : 200.0};
}

}  // namespace

// Shows one map at a time. The maps themselves are kept by treasureMapCtrl, which is asked for
// them in groups; its messages then make showPage read the current one. The view keeps only the
// page number, the start of the last group and the map on show.
class treasureMapView : public touchBaseView {
 public:
  using touchBaseView::initData;

  void ctor(const Args&) override {
    showTitle(*this, "");
    setBackGroundColorOpacity(127.5);
    remaining_ = VornDCreateTimerLabel(node().at("Text_remainTime"));
    cooldown_ = VornDCreateTimerLabel(node().at("Text_time"));
    showCooldown(0);
    sketch_->setVisible(false);
    if (gzym()) {
      move_->setTitle("");  // a label above the time has the button's caption
      setChildText(node(), "Text_refreshPos", i18n("common_text_1644"));
      setChildText(node(), "Text_mycity", i18n("common_text_496"));
      // The tip in this view tells the player to tap the place, so the treasure there is a button.
      bindClick(node().at("icon_teasure"), [this] { gotoWorldMap(); });
    }
    bindClick(*left_, [this] { turnLeft(); });
    bindClick(*right_, [this] { turnRight(); });
    bindClick(*go_, [this] { gotoWorldMap(); });
    bindClick(node().at("Button_help"),
              [] { VornDShowFixWindow(i18n("common_text_1173"), {i18n("common_text_1643")}); });
    move_->onClick([this] { refreshInfo(); });
    // Until the first page has arrived there is no place to go to and nothing to turn to. showPage
    // sets these buttons again for each map.
    for (Button* button : {&*go_, &*move_}) button->setEnabled(false);
    for (Node* turn : {&*left_, &*right_}) turn->setVisible(false);
  }

  void onMessageListener() override {
    VornDAddMessages(
        this, {"MESSAGE_ITEM_TREASUREMAP_INFO_BACK", "MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK"},
        [this](const Table&) {
          VornDCloseLoading(this);
          showPage();
        });
    VornDAddMessage(this, "MESSAGE_ITEM_TREASUREMAP_DELETE_BACK", [this](const Table&) {
      // After a map is gone, the remaining ones are counted again and requested from page 1,
      // because the page numbers may have shifted. With none left the view closes.
      module<backpackCtrl>().getItemCount(itemID_) < 1 ? closePanel() : setItemCount(itemID_);
    });
  }

  void initData(const Args& data) override { setItemCount(data[0]); }

  // Shows the player's maps of that kind, starting with the first.
  void setItemCount(ItemId itemId) {
    itemID_ = itemId;
    treasureMapCount_ = int(module<backpackCtrl>().getItemCount(itemId));
    askFrom(1);
  }

 private:
  // Turns to the page once it has arrived. After a refusal the player can try again.
  void askFrom(int page) {
    auto request = [this, page] {
      VornDCreatrNewLoading(this);
      // The last group can be shorter: with 23 maps, page 21 asks for 21 to 23.
      const int last = std::min(page + kPagesAtOnce - 1, treasureMapCount_);
      return module<treasureMapCtrl>()
          .sendTreasureMapByRange(page, last)
          .then(own([this, page](const Answer& answer) {
            if (!answer.isDone()) return VornDCloseLoading(this);
            // Changes only on success, so after a refusal the page number still fits the map on
            // show.
            curPage_ = furthest_ = page;
          }));
    };
    if (page > 1) return void(request());
    keepAsking(*this, request);  // without the first page there is nothing to see
  }

  // Turns back without a request, because all earlier pages have arrived before.
  void turnLeft() {
    // Needs no limit here, because the left button is hidden on page 1.
    --curPage_;
    showPage();
  }
  void turnRight() {
    // Asks only when the next page lies beyond the last group. With a group from 1, turning from 9
    // to 10 needs no request, but turning from 10 to 11 does. After that the group starts at 11,
    // so going back to 10 and forward again needs none.
    if (curPage_ + 1 >= furthest_ + kPagesAtOnce) return askFrom(curPage_ + 1);
    ++curPage_;
    showPage();
  }

  void refreshInfo() { module<treasureMapCtrl>().sendRefresh(curPage_); }

  // ---- a page

  void showPage() {
    const auto map = module<treasureMapCtrl>().getTreasureMapDataByIndex(curPage_);
    // Leaves the view as it is while the map for this page isn't there.
    if (!map) return;
    map_ = *map;
    for (int i = 1; i <= kStars; ++i) {
      const bool isBright = i <= map_.quality();
      node()
          .at("icon_star" + std::to_string(i))
          .showFrame(gzym() ? (isBright ? "zym_common_xx_big.png" : "zym_common_xxd_big.png")
                            : (isBright ? "medal_starbright.png" : "medal_stardark.png"));
    }
    remaining_->beginTime(map_.disappearLeftTime());
    const std::string place = std::to_string(map_.x()) + "," + std::to_string(map_.y());
    // In the second edition the button lies on the sketch, so the place has a text of its own.
    gzym() ? setChildText(node(), "Text_pos", place) : go_->setTitle(place);
    showButtons();
    setChildText(node(), "Text_page",
                 std::to_string(curPage_) + "/" + std::to_string(treasureMapCount_));
    left_->setVisible(curPage_ > 1);
    right_->setVisible(curPage_ < treasureMapCount_);
    showSketch(map_.treasureMapType());
  }

  void showButtons() {
    // The waiting time matters only if no army is on its way. During a march neither button works,
    // and the cooldown is hidden too.
    const bool isWaiting = !map_.isMarch() && !map_.isEndCD();
    go_->setEnabled(!map_.isMarch());
    move_->setEnabled(!map_.isMarch() && map_.isEndCD());
    if (gzym()) {
      node().at("Text_refreshPos").setVisible(isWaiting);
      move_->setTitle(isWaiting ? "" : i18n("common_text_1644"));
    }
    showCooldown(isWaiting ? map_.refreshLeftTime() : 0);
    setChildText(node(), "Text_tip",
                 i18n(map_.isMarch() ? "common_text_1645" : "common_text_1646"));
  }

  void showCooldown(double seconds) {
    node().at("Node_time").setVisible(seconds > 0);
    // A time of zero also stops the timer, so that the countdown of the previous page doesn't run
    // on.
    seconds > 0 ? cooldown_->beginTime(seconds) : cooldown_->endTime();
  }

  void showSketch(int type) {
    sketch_->setVisible(true);
    // Only the types 1 to 8 have places on the sketch. For others the icons stay where they were.
    if (type < 1 || type > 8) return;
    const Point treasure = treasureAt(type);
    node().at("sprite_myCity").setPosition(cityAt(type));
    node().at("icon_teasure").setPosition(treasure);
    if (gzym()) refreshGotoBtn(treasure);
  }
  void refreshGotoBtn(Point treasurePosition) {
    // Keeps the button 50 above the treasure, wherever the map puts it.
    go_->setPosition(treasurePosition.x, treasurePosition.y + 50);
  }

  void gotoWorldMap() {
    // The treasure icon can be tapped even while the button is disabled, so the conditions are
    // checked here too: a map must have arrived, and no army may be marching to it.
    if (map_.table.isEmpty() || map_.isMarch()) return;
    const Table place{{"x", map_.x()}, {"y", map_.y()}};
    VornDGotoWorldMapPoint(place, true);
    module<treasureMapCtrl>().saveTreasureMapPos(place);
    VornDRemoveAllPanelFromManager();
  }

  Value itemID_;
  int treasureMapCount_ = 0, curPage_ = 1;
  int furthest_ = 1;  // the first page of the last group of pages that arrived
  TreasureMap map_;
  Handle<timerLabel> remaining_, cooldown_;
  Child<Button> go_{this, "Button_Go"}, move_{this, "Button_refreshPos"};
  Child<Node> sketch_{this, "FNoChange_Node_map"};
  Child<Node> left_{this, "Button_FLIP_left"}, right_{this, "Button_FLIP_right"};
};

VIEW_CLASS(treasureMapView);
VIEW_SAMPLE(treasureMapView, [] { return Args{802611}; });
