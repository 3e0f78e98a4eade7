/*
 * Lists the raiders' marches and counts down to their next attack. The list lives in marches_, a
 * table by id that starts as a copy of the manager's and is then kept current by messages; each
 * change rebuilds shown_ and the row slots from it. The countdown is separate: refreshRomanNode
 * works out the time of the attack and starts a timer, which only recomputes the text. Both parts
 * are refreshed on their own messages and don't depend on each other.
 */
#include "app/game/wars/watchTower/watchTowerSoulView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/soulArmy.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

VIEW_CLASS(watchTowerSoulView);
VIEW_SAMPLE(watchTowerSoulView, [] {
  // The event has to be running, or refreshRomanNode would show neither the round nor the
  // countdown.
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  return Args{};
});
VIEW_PHASE(watchTowerSoulView, over, [] {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::FINISH);
  return Args{};
});

namespace {

constexpr double kWidth = 640, kTitleWidth = 440;
// Rows exist up to this far above and below the view, in heights of the view.
constexpr double kMargin = 0.25;

}  // namespace

void watchTowerSoulView::ctor(const Args&) {
  VornDAutoSizeButtonText(&*ignoreAll_, kIgnoreTitle);
  bindClick(*ignoreAll_, [] { soulArmy::askToIgnore(); });
  bindClick(node().at("Button_help"), [] {
    Handle<basePanel> hall = VornDCreatePanel("allianceWarView");
    // The tab is chosen before the panel is shown.
    hall->call("tabChange", {gAllianceQueueClassType::pve});
    hall->show();
  });
  // Rows are filled by index from shown_, so shown_ and the slots must have the same length and
  // order.
  rows_ = make<WindowedList>(
      *list_, [](int) { return createView<watchTowerSoulSingle>().node(); },
      [this](int index, Node& row) { row.as<watchTowerSoulSingle>().initData(shown_[index]); });
  rows_->setWindow({.below = kMargin, .above = kMargin});
  // ctor is an ordinary virtual method, not a constructor, so this call and the next reach the
  // overrides of a derived view.
  initUi();
  initRomanPanel();
  initData();
}

void watchTowerSoulView::initUi() { setChildText(node(), "textCaption", i18n("common_text_1221")); }

void watchTowerSoulView::initRomanPanel() {
  auto title = extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_soul");
  title->setTitle(i18n("common_text_1221"));
  title->setTitleWidthEx(kTitleWidth);
  refreshRomanNode();
}

void watchTowerSoulView::initData() {
  // The message handler below edits this table, so the view takes a copy and leaves the manager's
  // own alone.
  marches_ = module<kingdomMapCtrl>()
                 .kingdomMapCell.localWatchTowerQueueMgr.getRomanWatchTowerQueue()
                 .copy();
  refreshData();
}

void watchTowerSoulView::onMessageListener() {
  VornDAddMessages(
      this,
      {"MESSAGE_SERVER_WATCHSOULTOWER_ADDINFO", "MESSAGE_SERVER_WATCHSOULTOWER_EDITINFO",
       "MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO"},
      [this](const Table& m) {
        // One handler serves all three messages: a removal stores an empty value under the march's
        // id, an addition or edit stores the new data.
        marches_.setById(m["indexID"], m["msg"] == "MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO"
                                           ? Value()
                                           : m["data"]);
        refreshData();
      });
  VornDAddMessage(this, "MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL",
                  [this](const Table&) { showIgnoreButton(); });
  // A tower of a higher level reveals more.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
    // Other buildings don't affect what is revealed, so their messages are skipped.
    if (m["bid"] == BUILDID::WATCH_TOWER) refreshData();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH",
                  [this](const Table&) { refreshRomanNode(); });
}

// ---- the event

void watchTowerSoulView::refreshRomanNode() {
  // The event can be refreshed many times while the view is open; without this, each refresh would
  // leave one more timer running.
  VornDManagerRemoveTimer(this, timer_);
  timer_ = 0;
  const romeActivityCtrl& event = module<romeActivityCtrl>();
  if (event.state() != gAllianceRomeActivityState::RUNNING) {
    times_->setText("");
    time_->setText(i18n("mail_text_118"));
    return;
  }
  const auto attack = event.queryQueue(ROME_ACTIVITY_ATTACK_KEY);
  // Keeps the moment of the attack instead of the seconds left, so late ticks don't make the
  // countdown drift. At time 1000 with 90 seconds left this is 1090, and a tick at 1030 shows 60.
  // Without an attack in the queue it is the present, which shows as zero.
  attackAt_ = serviceFunctions::systemTime() + (attack ? attack->getRemainTime() : 0);
  times_->setText(bout(std::to_string(event.times())));
  timer_ = VorndCreateTimer(this, [this](double) { romanSoulTimer(); });
  // Fills the text at once instead of at the first tick.
  romanSoulTimer();
}

void watchTowerSoulView::romanSoulTimer() {
  const double left = attackAt_ - serviceFunctions::systemTime();
  // Stays at zero once the attack is due, until the next refresh of the event brings a new time.
  time_->setText(nextAttack(VornDConvertSecondToString(std::max(0.0, left))));
}

std::string watchTowerSoulView::bout(const std::string& number) const {
  return i18n("common_text_1236", {{"num", number}});
}
std::string watchTowerSoulView::nextAttack(const std::string& time) const {
  return i18n("common_text_1239", {{"time", time}});
}

void watchTowerSoulView::showIgnoreButton() { ignoreAll_->setEnabled(!soulArmy::isIgnored()); }

// ---- the list

void watchTowerSoulView::refreshData() {
  node().at("Center_Text_noArmy").setVisible(marches_.isEmpty());
  showIgnoreButton();
  // The content is never lower than the view, so a few rows start at its top: with rows of 160 and
  // a view of 900, three rows need 480 but the height stays 900.
  const double height = std::max(list_->height(), rowHeight_ * marches_.count());
  list_->setInnerSize({kWidth, height});
  shown_.clear();
  std::vector<RowSlot> slots;
  for (const Table::Entry& e : marches_) {
    // Heights count from the bottom, and shown_ still holds only the earlier rows, so its size is
    // this row's index. In a content of 900 the rows go to 900, 740 and 580.
    slots.push_back({{list_->width() / 2, height - rowHeight_ * double(shown_.size())}});
    // Filtered anew at each refresh, so a tower that has gained a level reveals more of marches
    // already listed.
    shown_.push_back(MarchQueue(e.value).getFilterDataByWatchTower());
  }
  // Comes after shown_ is complete, because filling a row reads it.
  rows_->setSlots(std::move(slots));
}
