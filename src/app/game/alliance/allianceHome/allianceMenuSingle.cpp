/*
 * Draws one entry of the alliance menu and keeps its badge and tip current. initData sets the menu
 * type, on which the rest depends: LOG becomes a line of the log, while the others get a title, a
 * picture and a badge, and SCIENCE and STOREHOUSE a tip as well. Afterwards a timer and messages
 * call the same update methods again, so each of them has to give the right result when repeated.
 * A tap only passes the menu type to the handler, whose owner decides what opens.
 */
#include "app/game/alliance/allianceHome/allianceMenuSingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/redPoints.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"

using serviceFunctions::systemTime;

VIEW_CLASS(allianceMenuSingle);
VIEW_SAMPLE(allianceMenuSingle, [] { return Args{ALLIANCE_MAIN_MENU_TYPE::SCIENCE}; });

namespace {

constexpr double kTitleRise = 16;  // makes room for the tip
constexpr double kSlack = 5;       // how far the finger may move during a tap
constexpr double kLogHeight = 85;
constexpr double kTextShare = 0.6;  // of the picture's width; the emblem takes the rest

// Counts from the last check of the donations: with an interval of 1200 seconds, a check 500
// seconds ago leaves 700. At 0 or less the next donation is due.
double secondsToNextDonation(const DonateInfo& info) {
  return ALLIACE_DANTE_POINT_TIME - (systemTime() - info.donateResCountCheckTime());
}

}  // namespace

void allianceMenuSingle::ctor(const Args&) {
  // Kept before the title is first moved. updateTip runs repeatedly and sets the height from this
  // value, so kTitleRise is never added twice.
  titleY_ = title_->y();
  bindTouch();
}

void allianceMenuSingle::bindTouch() {
  auto tapped = [this] {
    // menuType_ is read at the tap, which is why the touch can be bound in ctor, before initData
    // has set the type.
    handle_(menuType_);
    userSDKManager::report2firebase("reportAlliance");
  };
  bindCellTap(*nodeTouch, tapped, {.slack = kSlack});
}

void allianceMenuSingle::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_GREEN_POINT_UPDATE", "MESSAGE_ALLIANCE_GIFT_LIST_CHANGE",
                    "MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE"},
                   [this](const Table&) { greenPointUpdate(); });
  VornDAddMessages(this,
                   {"MESSAGE_ALLIANCE_DONATE_INIT_BACK", "MESSAGE_ALLIACNE_DONATE_SUCCESS",
                    "MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH"},
                   [this](const Table&) { updateTip(); });
}

void allianceMenuSingle::onEnterPanel() {
  // The tips contain countdowns, and a donation can fall due while the panel is open, so messages
  // alone wouldn't keep the entry current.
  VorndCreateTimer(this, [this](double) {
    askForDonations();
    updateTip();
    // The SCIENCE badge depends on the clock: its count goes from 0 to the donations left at the
    // moment the wait after joining ends.
    if (menuType_ == ALLIANCE_MAIN_MENU_TYPE::SCIENCE) greenPointUpdate();
  });
}

void allianceMenuSingle::initData(const Args& data) {
  AllianceMenuEntry entry = entryOf(data[0]);
  menuType_ = entry.menuType;
  // The log's entry stops here and gets no title, picture or request. The later updates still
  // reach it but find a count of 0 and no tip.
  if (menuType_ == ALLIANCE_MAIN_MENU_TYPE::LOG) return showLogLine();
  title_->setText(i18n(entry.titleName));
  // Has to follow setText, because the scale depends on how wide the new text is.
  VornDAutoScaleLabel(title_.get(), picture_->width() * kTextShare);
  picture_->setFrame(entry.img);
  greenPointUpdate();
  askForDonations();
  updateTip();
}

// Shows a line of the log in place of a feature's picture and name. A tap on the line counts as a
// tap on the entry.
void allianceMenuSingle::showLogLine() {
  node().at("Node_normal").setVisible(false);
  // The node and its touch area change together, so that taps are taken where the line is drawn.
  for (Node* box : {&node(), &*nodeTouch}) box->setSize(box->width(), kLogHeight);
  log_ = createView<allianceLogSingle>();
  log_->node().setAnchor(0, 0);
  log_->node().setPosition(0, 0);
  log_->node().at("Image_bg").setVisible(true);  // red alerts would be hard to read without it
  node().addChild(log_.node());
  // The notice fills the line until the main scroll passes an entry of the log.
  updateLogData(allianceNoticeEntry());
}

void allianceMenuSingle::greenPointUpdate() {
  VornDShowRedPoint(*badge_, allianceMenuCount(menuType_));
}

// ---- the tip

void allianceMenuSingle::updateTip() {
  bool isScience = menuType_ == ALLIANCE_MAIN_MENU_TYPE::SCIENCE;
  bool hasTip = isScience || menuType_ == ALLIANCE_MAIN_MENU_TYPE::STOREHOUSE;
  tip_->setVisible(hasTip);
  title_->setY(hasTip ? titleY_ + kTitleRise : titleY_);
  // The title has gone back to its own height by now, and the other types need nothing more.
  if (!hasTip) return;
  tip_->setText(isScience ? scienceTip() : storeHouseTip());
  VornDAutoScaleLabel(tip_.get(), picture_->width() * kTextShare);
}

// Requests the number of donations left as soon as the player may donate, and again when another
// donation is due but hasn't been added.
void allianceMenuSingle::askForDonations() {
  if (menuType_ != ALLIANCE_MAIN_MENU_TYPE::SCIENCE || secondsToDonations() > 0) return;
  allianceScience& science = module<allianceScience>();
  std::optional<DonateInfo> info = science.getDonateInfo();
  // Due means that no donations are left and the interval has passed. While that holds, hasAsked_
  // doesn't stop the request, so the timer repeats it until the info changes. If no info has
  // arrived, a view asks only once.
  bool isDue = info && info->donateCount() == 0 && secondsToNextDonation(*info) <= 0;
  if (hasAsked_ && !isDue) return;
  hasAsked_ = true;
  science.reqGetAllianceScience(module<memberMgr>().getOwnMember().minfo().uid());
}

std::string allianceMenuSingle::scienceTip() {
  // The cases are tried in order: the wait after joining, then the donations left, then the time
  // to the next one. Between the first two the text is empty as long as the info is missing.
  if (double left = secondsToDonations(); left > 0)
    return i18n("common_text_4555", {{"time", VornDConvertSecondToString(left)}});
  std::optional<DonateInfo> info = module<allianceScience>().getDonateInfo();
  if (!info) return {};
  if (info->donateCount() > 0) {
    return i18n("Challenge_content_9001080") +
           VornDWrapHtmlTagByStyle(info->donateCount(), Table{{"color", "#ffe27a"}});
  }
  double left = secondsToNextDonation(*info);
  return i18n("common_text_4444", {{"time", VornDConvertSecondToString(left)}, {"num", 1}});
}

std::string allianceMenuSingle::storeHouseTip() {
  // Below the needed level this returns early, so toNextRefresh_ isn't updated and no refresh is
  // requested.
  if (gGetDepotLv() < DEPOT_LV_ALLIANCE_TRRASURE)
    return i18n("overview_text_04", {{"lv", DEPOT_LV_ALLIANCE_TRRASURE}});
  allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
  double before = toNextRefresh_;
  toNextRefresh_ = treasures.getNextAutoRefreshTime();
  // Only the step from above 0 to 0 or less sends a request: values of 1 and then 0 ask once, and
  // another 0 doesn't ask again.
  if (before > 0 && toNextRefresh_ <= 0) treasures.reqReFresh();
  // When the time has run out the tip keeps its present text until a new time is known.
  return toNextRefresh_ > 0 ? treasureRefreshText() : tip_->text();
}

std::string treasureRefreshText() {
  // storeHouseTip calls this only with time left; the lower limit of 0 serves callers that haven't
  // checked.
  double left = std::max(0.0, module<allianceTreasureCtrl>().getNextAutoRefreshTime());
  return i18n("allitreas_text_12", {{"time", VornDConvertSecondToString(left)}});
}
