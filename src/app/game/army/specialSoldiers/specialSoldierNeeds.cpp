/*
 * Lists what a technology requires, lights or dims the button and counts down the lucky day. A
 * derived class supplies `confirm`, and `soldier_` and `technologyId_` have to be set before the
 * first `updateLuckyState`, which fills the list. Each filling runs `initScroll` and then
 * `updateButton`, in that order, because the first loads the technology and details that the
 * second reads. `initScroll` also collects the costs that `needs` and `missingResource` return.
 */
#include "app/game/army/specialSoldiers/specialSoldierNeeds.h"

#include <algorithm>

#include "app/common/effects/drawingNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/items/collegeDetailsSingle.h"
#include "app/state/base/timeCtrl.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr double kRow = 50, kDiscountHeight = 10;
constexpr Color kBright{255, 255, 255}, kDim{175, 175, 175};

}  // namespace

void specialSoldierNeeds::ctor(const Args&) {
  template_->setVisible(false);
  luckyText_->setVisible(false);
  bindClick(*ok_, [this] { confirm(); });
}

// Refreshes the list when requirements may have been met.
void specialSoldierNeeds::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_UPDATE_TECHNOLOGY", "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                    "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK"},
                   [this](const Table&) {
                     if (!isLucky_) return;  // the list hasn't been filled yet
                     initScroll();
                     updateButton();
                   });
}

// `isLucky_` starts empty, which equals neither true nor false, so the first call fills the list
// even on an ordinary day. After that, a second false in a row returns early, while a change to
// true rebuilds the rows with the discount.
void specialSoldierNeeds::updateLuckyState(bool isOpen) {
  const bool isLucky = isOpen || module<luckyDayActivityCtrl>().getCurEffectType() ==
                                     gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH;
  if (isLucky == isLucky_) return;
  isLucky_ = isLucky;
  initScroll();
  updateButton();
}

void specialSoldierNeeds::initScroll() {
  list_->inner().removeAllChildren();
  const std::string type = soldier_.technologyType();
  technology_ = specialSoldierRules::technology(technologyId_, type);
  details_ = module<technologyCtrl>().getTechnologyDetails(technologyId_,
                                                           technology_.currentLevel(), true);
  // Starts from an empty table, since a rebuild would otherwise append the same costs again.
  needs_ = Table();
  for (const Value& cost : details_.resources().values())
    needs_.push(Table{{"curcount", cost["currentResource"]},
                      {"rescount", cost["consumeResource"]},
                      {"resid", cost["rid"]}});

  using namespace TECHNOLOGY_SINGLE_TYPE;
  const std::pair<int, Table> kinds[] = {{BUILD, details_.build()},
                                         {TECHNOLOGY_SPECIAL, details_.tech()},
                                         {WAR, details_.wartool()},
                                         {RES, details_.resources()}};
  int count = 0;
  for (const auto& [kind, conditions] : kinds) count += conditions.size();
  // Eight conditions on a lucky day need 8 * 50 + 10 = 410. If the list is 300 high, it scrolls
  // and bounces; four conditions on an ordinary day need 200, so the height stays 300 and it
  // doesn't.
  const double height = std::max(count * kRow + (isLucky() ? kDiscountHeight : 0), list_->height());
  list_->setInnerSize({list_->width(), height});
  list_->setBounces(height > list_->height());

  // Counts rows across all kinds, so positions and the striped background continue from one kind
  // to the next.
  int at = 0;
  for (const auto& [kind, conditions] : kinds)
    for (const Value& condition : conditions.values()) {
      auto row = createView<collegeDetailsSingle>(template_->clone());
      row->setScroll(list_.get());
      row.node()->setVisible(true);
      row.node()->setPosition(list_->width() / 2, height - at * kRow);
      list_->addChild(row.node());
      // The row must already be in the list here: afterwards, a missing parent is the sign that a
      // nested `initScroll` has removed it. Going on would mix rows of this pass into the new
      // list.
      row->showCondition(condition, kind, kind == RES ? Value(needs_) : Value());
      if (!row.node()->parent())
        return;  // `showCondition` noticed a changed stock, and the list was rebuilt
      if (kind == RES && isLucky()) row->luckOpen(true);
      row->setBgVisible(at % 2 == 0);
      ++at;
    }
}

// Missing resources don't dim the button, because they can be bought.
void specialSoldierNeeds::updateButton() {
  // Looks at buildings, technologies and war tools. The icon below follows a different condition,
  // whether the technology is opened.
  const bool isPossible = getCanEvolve(details_);
  ok_->setBright(isPossible);
  ok_->setTitleColor(isPossible ? kBright : kDim);
  VornDSetNodeGray(&*icon_, !technology_.isOpened(), true);
}

void specialSoldierNeeds::showTechnologyIcon() {
  icon_->showFrame(VornDCheckPNG(collegeDesRead::getIcon(technologyId_), "science_def_a_1.png"));
}

// Compares with the stock at the time of the call, not with the stored `curcount`. A cost of 500
// is met by 500 and missing at 499. The result is empty if nothing is lacking.
Value specialSoldierNeeds::missingResource() const {
  for (const Value& need : needs_.values())
    if (gGetResCount(need["resid"]) < need["rescount"].num()) return need["resid"];
  return {};
}

// The remaining time is turned into an end on the server's clock: 60 left at 1000 gives 1060. The
// final step holds the text weakly and checks it, as the view may be gone by then.
Tab specialSoldierNeeds::tabCountDown() {
  return {{"s1",
           [this, self = Handle<specialSoldierNeeds>(this)](Context& c) {
             luckyText_->setVisible(true);
             const double left = module<luckyDayActivityCtrl>().getCurEffectLeftTime();
             c.call(VornDTabCountDown(module<timeCtrl>().getServerTime() + left, *luckyText_),
                    "s2");
           }},
          {"final", [text = Weak<Text>(&*luckyText_)](Context&) {
             if (text) text->setVisible(false);
           }}};
}
