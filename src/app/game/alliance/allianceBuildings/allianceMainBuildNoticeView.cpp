// Shows what a building of the alliance costs, and whether there is enough of everything. Calls the
// opener's handler when the player confirms.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "engine/layout/layout.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

namespace {

// Rows are `kIconWidth` + `kRowGap` = 80 apart. `kPairGap` lies between an icon and its numbers.
constexpr double kIconWidth = 40, kRowGap = 40, kPairGap = 10;
constexpr double kColumn = 130;  // the distance of a column from the middle
constexpr const char *kEnough = "#00be1e", *kMissing = "#FF1919", *kRest = "#F5D2AF";

}  // namespace

// Keeps the message, the costs and the handler between calls, so that the costs can be computed
// again whenever a stock changes. `showCosts` rebuilds the whole area each time and decides from
// the same checks whether the player can confirm.
class allianceMainBuildNoticeView : public touchBaseView {
 public:
  // `ctor` hides this picture, so it appears only for an opener that asks for "viewStyle_1".
  void initExtraParms(const Table& extraParms) {
    node().at("Image_1").setVisible(extraParms["showType"] == "viewStyle_1");
  }

  void initData(const Args& data) override;  // {msg, handle, res = [{itemid, count}]}
  void onMessageListener() override {
    // The stocks change while the screen is open, as members add to them or spend from them.
    VornDAddMessages(
        this, {"MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE", "MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE"},
        [this](const Table&) { showCosts(); });
  }
  OwnedAmount checkRes(ItemId itemId, double need) const;

 protected:
  void ctor(const Args&) override;

 private:
  void showCosts();
  bool addCost(const Value& cost, Point at, bool isAlone);

  Child<Button> yes_{this, "Button_yes"};
  Child<Node> area_{this, "Node_costs"};
  // Set by `initData`, and kept when a later call leaves them out.
  Value message_, handle_;
  Table costs_;
};

VIEW_CLASS(allianceMainBuildNoticeView);
VIEW_OPERATION(allianceMainBuildNoticeView, initExtraParms);
VIEW_SAMPLE(allianceMainBuildNoticeView, [] {
  auto cost = [](int id, double count) { return Value(Table{{"itemid", id}, {"count", count}}); };
  return Args{Table{{"msg", alliancePlacing::question(i18n("alliance_build_name_1"))},
                    {"res", Table::list({cost(gIDDef::ALLIANCE_SCORE, 50000),
                                         cost(gIDDef::ALLIANCE_FOOD, 3000000),
                                         cost(gIDDef::ALLIANCE_WOOD, 9000000)})}}};
});
VIEW_PHASE(allianceMainBuildNoticeView, one, [] {
  return Args{Table{
      {"msg", alliancePlacing::question(i18n("alliance_build_name_7"))},
      {"res", Table::list({Value(Table{{"itemid", gIDDef::ALLIANCE_IRON}, {"count", 300000}})})}}};
});

void allianceMainBuildNoticeView::ctor(const Args&) {
  showTitle(*this, "");
  node().at("Image_1").setVisible(false);
  bindClick(node().at("Button_no"), [this] { closePanel(); });
  bindClick(*yes_, [this] {
    // The handler is copied before the panel closes, so nothing of the panel is needed afterwards.
    // It runs after the closing and can open another screen without this one in the way. A value
    // that isn't a function is skipped, and the tap just closes the panel.
    const Value handle = handle_;
    closePanel();
    if (handle.isFunction()) handle.function()(Args{});
  });
}

// Each key is optional, and a missing one leaves the earlier value in place. A general question is
// shown as long as no message has been given.
void allianceMainBuildNoticeView::initData(const Args& data) {
  const Table given = data[0].table();
  if (given.has("res")) costs_ = given["res"].table();
  if (given.has("msg")) message_ = given["msg"];
  if (given.has("handle")) handle_ = given["handle"];
  Text& label = node().at<Text>("Text_msg");
  label.setText(message_.isNothing() ? i18n("AllianceArea_text_24") : message_.text());
  showCosts();
}

// Returns how much there is of an item, and whether it is enough. The alliance's warehouse can't be
// emptied, so it must hold more of a resource than the cost.
OwnedAmount allianceMainBuildNoticeView::checkRes(ItemId itemId, double need) const {
  const int id = itemId.integer();
  // For items judged by this helper an amount equal to the cost is enough. Holding 300000 covers a
  // cost of 300000 in the alliance's score, but not in its wood, which is tested with `<` below.
  auto of = [need](double held) { return OwnedAmount{need <= held, held}; };
  if (id == gIDDef::ALLIANCE_SCORE)
    return of(module<allianceMgr>().getAllianceProperty("bonus").num());
  if (id == gIDDef::ROSE_SEED || id == gIDDef::MEIGUIHUAYUAN)
    return of(module<allianceRoseGardenCtrl>().getRoseSeed());
  // The player's own resources and the alliance's are recognized by ranges of ids, so the order of
  // the constants matters. An id that fits no branch is counted in the backpack.
  if (id >= gIDDef::FOOD && id <= gIDDef::MITHRIL) return VornDEnoughRes(id, need);
  if (id >= gIDDef::ALLIANCE_FOOD && id <= gIDDef::ALLIANCE_MITHRIL) {
    const double held = module<allianceLargeRes>().getLargeResDetail().byId(id).num();
    return {need < held, held};
  }
  return of(module<backpackCtrl>().getItemCount(id));
}

// Removes the old pairs first, because a change of stock calls this again while they are on the
// screen.
void allianceMainBuildNoticeView::showCosts() {
  area_->removeAllChildren();
  // Rounds up, so three costs take two rows. Without costs the loop doesn't run and the button
  // stays enabled.
  const int count = costs_.size(), rows = (count + 1) / 2;
  bool isEnough = true;
  for (int i = 0; i < count; ++i) {
    // A single cost is in the middle, and otherwise even indexes go to the left column and odd
    // ones to the right, mirrored for right-to-left languages. With three costs the first two are
    // at y = 40 and the third at (0.5 - 1) * 80 = -40, in the first column.
    const double x = count == 1 ? 0 : i % 2 ? kColumn : -kColumn;
    const double y = ((rows - 1) / 2.0 - i / 2) * (kIconWidth + kRowGap);
    // `&=` calls `addCost` even after a cost that isn't covered, where `&&` would stop and leave
    // the remaining costs off the screen.
    isEnough &= addCost(costs_[i + 1], {VornDFIsRA() ? -x : x, y}, count == 1);
  }
  yes_->setBright(isEnough);
  yes_->setTouchEnabled(isEnough);
  VornDSetButtonGrayTextColor(*yes_);
}

// Adds the picture and the numbers of one cost to the area, and returns whether it is covered,
// which `showCosts` combines into the state of the button.
bool allianceMainBuildNoticeView::addCost(const Value& cost, Point at, bool isAlone) {
  const double need = cost["count"].num();
  const OwnedAmount owned = checkRes(cost["itemid"], need);
  Ref<Node> pair = loadLayout("allianceBuildingCost");
  Image& icon = pair->at<Image>("Image_icon");
  icon.setFrame(publicRead::getIcon(cost["itemid"]));
  // The size is set after the frame, so that all icons are equally large whatever the size of
  // their pictures.
  icon.setSize({kIconWidth, kIconWidth});
  Text& count = pair->at<Text>("Text_count");
  // Only the amount held changes its colour with the result of the check, and the rest of the text
  // has a fixed one.
  count.setText(i18n_html(
      "common_text_155", {{"member", thousandsText(owned.count)}, {"total", thousandsText(need)}},
      {{"member", inColor(owned ? kEnough : kMissing)}, {"__default", inColor(kRest)}}));
  pair->setPosition(at);
  area_->addChild(pair);
  // The centring comes after the icon and the text are set, because the width of the pair depends
  // on how long the numbers are.
  VornDToCenter(pair.get(), kPairGap, VornDFIsRA(), true);
  return owned.isEnough;
}
