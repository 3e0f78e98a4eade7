/*
 * Lets the player choose how many of an item to use, and then carries out or hands over the
 * choice. initData stores the item and sets the slider; each change of the slider comes back
 * through valueChanged, which updates the button, the question and the yield. If the caller names
 * needed resources, coverNeed moves the slider to the amount that covers them, and does so again
 * when resources change. confirm closes the panel first and then passes the count to the caller's
 * handler or to the item's own checks and the request.
 */
#include "app/game/items/bag/itemSingleUse.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

VIEW_CLASS(itemSingleUse);
VIEW_OPERATION(itemSingleUse, setNeedResCount);
VIEW_OPERATION(itemSingleUse, setHandle);
VIEW_SAMPLE(itemSingleUse, [] { return Args{Table{{"id", 100002}, {"count", 18}}}; });

namespace {

using namespace gIDDef;

constexpr int kMobilizationOrder = 811037;

void reqUse(int id, double count) { module<backpackCtrl>().reqUseItem(id, count); }

// Whether VIP points are shown as SVIP points: above the last VIP level, and on the last level too
// if the SVIP levels are open.
bool showsSvipPoints() {
  // The comparison differs only at the last VIP level itself: it counts as SVIP when the SVIP
  // levels are open, and not otherwise.
  const int level = module<vipCtrl>().getCurrentVipLv();
  const bool isOpen = askModule("kingdomLevelDataModuleAPI", "isOpen").isTrue();
  return isOpen ? level >= VIP_SVIP_LV : level > VIP_SVIP_LV;
}

void useAfterYes(const std::string& question, int id, double count) {
  VornDShowMsgBox(question, i18n("common_text_204"), i18n("common_text_185"),
                  [id, count](int result, commonPromptBox&) {
                    if (result == MSGBOX_CALLBACK_YES) reqUse(id, count);
                  });
}

}  // namespace

itemSingleUse::Colors itemSingleUse::colors() const {
  return {{255, 192, 0}, {{255, 255, 255}, {190, 40, 40}}};
}

void itemSingleUse::ctor(const Args&) {
  showTitle(*this, i18n("common_text_314"));
  useController = true;  // lets flows wait until the view closes
  slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  slider_->setSliderCallBack([this](double value) { valueChanged(value); });
  resNotice_->setVisible(false);
  resNeed_->setVisible(false);
  use_->onClick([this] { confirm(); });
}

void itemSingleUse::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    // Without a list from setNeedResCount, a change of resources leaves the player's choice alone.
    if (!need_.isEmpty()) coverNeed();
  });
  VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table& m) {
    // The server may answer an earlier use while this view is open: fewer items are left then.
    const Value left = m["itemMap"].table().byId(item_.id());
    // The message lists changed items, and this one isn't among them.
    if (left.isNothing()) return;
    if (left.num() < 1) return closePanel();
    // The choice is read before the slider is set up again with a maximum based on the new count.
    const double count = chosen();
    showHeld(left.num());
    setSlider(count);
  });
}

void itemSingleUse::initData(const Args& data) {
  // A copy, because showHeld writes the new count into it and the caller's record must not change.
  item_ = data[0].table().copy();
  msg_ = data[1].text();
  showHeld(item_.count());
  double most = itemLogic::getItemUseCount(item_.id(), item_.count());
  Value best = item_.table["bestNum"];
  // A recommended number comes first, capped by what can be used: 25 with at most 18 usable starts
  // at 18. Otherwise the slider starts at the maximum for items that are meant to be used up at
  // once, and at 1 for the rest.
  setSlider(!best.isNothing()                      ? std::min(most, best.num())
            : itemDesRead::getIsAllUse(item_.id()) ? most
                                                   : 1);
}

// Updates the count and its label but not the slider, so setSlider has to follow for the new
// maximum to apply.
void itemSingleUse::showHeld(double count) {
  item_.count(count);
  denominator_->setDirectionMark(TextDirectionMark::None);
  denominator_->setText("/" + thousandsText(count));
}

void itemSingleUse::setSlider(double value) {
  slider_->initData({.maxValue = double(itemLogic::getItemUseCount(item_.id(), item_.count())),
                     .minValue = 1,
                     .curValue = value,
                     .editBoxData = {.color = colors().editBox, .align = Align::Center}});
}

void itemSingleUse::valueChanged(double value) {
  use_->setEnabled(value > 0);
  std::string name = itemDesRead::getName(item_.id());
  // A message from the caller replaces the standard question, but not the notice for a value of 0.
  notice_->setText(value <= 0      ? i18n("common_text_1862", {{"item", name}})
                   : !msg_.empty() ? msg_
                                   : i18n("common_text_315", {{"name", name}}));
  showYield();
}

void itemSingleUse::showYield() {
  auto [id, each] = resourceYieldOf(item_.id());
  resNotice_->setVisible(id != 0);
  // Id 0 means that the item yields no resource, so there is nothing to calculate.
  if (!id) return;
  double gain = each * chosen();
  std::string name = resDesRead::getName(id);
  // Amount and name change together here: the points are converted to SVIP points and named as
  // such. need_ still gets the unconverted yield per item.
  if (id == VIP_POINT && showsSvipPoints()) {
    gain = vipLocalData::transPointVip2Svip(gain);
    name = i18n("common_text_3852");
  }
  resNotice_->setText(i18n("common_text_1956",
                           {{"count", chosen()}, {"res", thousandsText(gain)}, {"resname", name}}));
  need_.show(*resNeed_, {id, each}, chosen(), colors().need);
}

void itemSingleUse::setNeedResCount(const Table& needList) {
  need_.set(needList);
  coverNeed();
}

void itemSingleUse::coverNeed() {
  const ResourceYield yield = firstYieldOf(item_.id());
  const double units = need_.unitsFor(yield);
  // If 5 items would cover the need and 3 are held, the slider goes to 3. A result of 0 leaves it
  // where it is.
  if (units > 0) setSlider(std::min(units, item_.count()));
  need_.show(*resNeed_, yield, chosen(), colors().need);
}

// ---- the answer

Tab itemSingleUse::tabProxy() { return c() ? c()->tabProxy() : Tab(); }

void itemSingleUse::confirm() {
  VornDPlaySound();
  int id = item_.id();
  double count = chosen();
  if (count < 1) return;
  if (Ref<Context> waiting = c()) waiting->output({count});
  // Closing may destroy the view, so the node is kept alive and the handler, id and count are
  // copied first. Nothing after closePanel may touch a member.
  Ref<Node> self(&node());
  Function handle = handle_;
  closePanel();
  // A handler from the caller takes over completely: neither the checks below nor the request run.
  if (handle) return (void)handle({self, Table{{"id", id}, {"num", count}}});
  // True means that the item was handled there, so no request is sent.
  if (itemLogic::checkItemSpecial(id, count)) return;
  if (!itemLogic::checkResUseLowCastle(id, count))
    return useAfterYes(i18n("common_text_3500", {{"food", "500K"}, {"wood", "500K"}}), id, count);
  // This item needs a further yes when its activity isn't open; with the activity open it goes
  // straight to the request.
  if (id == kMobilizationOrder && module<playerMobilizationCtrl>().getActivityStatus().status() !=
                                      gMobilizationActivityStatus::ACTIVITY_OPEN)
    return useAfterYes(i18n("alliance_task_tips_01"), id, count);
  reqUse(id, count);
}
