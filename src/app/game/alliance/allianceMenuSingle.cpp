/*
 * Shows one entry of the alliance's menu and opens its feature on a tap. The entry's type, set by
 * initData, selects title, picture, count and tip. Messages renew the count, while a timer renews
 * the tip, whose times run down. Building the tip can also request new data from the server, so
 * the fields that remember earlier requests and times matter between ticks.
 */
#include "app/game/alliance/allianceMenuSingle.h"

#include <algorithm>

#include "app/common/clicks.h"
#include "app/common/gameMessageManager.h"
#include "app/common/i18n.h"
#include "app/common/markupText.h"
#include "app/common/screenTimers.h"
#include "app/common/serviceFunctions.h"
#include "app/common/timeText.h"
#include "app/constdef/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/cityBuildings.h"
#include "app/facade/redPoints.h"
#include "app/facade/userSDKManager.h"
#include "app/state/allianceScience.h"
#include "app/state/allianceTreasureCtrl.h"
#include "app/state/constantRead.h"
#include "app/state/memberMgr.h"

using serviceFunctions::systemTime;

VIEW_CLASS(allianceMenuSingle);
VIEW_SAMPLE(allianceMenuSingle, [] { return Args{ALLIANCE_MAIN_MENU_TYPE::SCIENCE}; });

namespace {

constexpr double kTitleRise = 16;  // makes room for the tip
constexpr double kSlack = 5;       // the first edition's

// New members of a further alliance wait until they may donate.
double secondsToDonations() {
  memberMgr& members = module<memberMgr>();
  if (members.checkIsFirstJoinAlliance()) return 0;
  double pause = constantRead::getValueByKey("JOIN_ALLIANCE_DONATE_COOL_TIME").num();
  // Joined at 1000 with a pause of 3600, a member has 2600 seconds left at 2000. Once the pause is
  // over, the result is negative.
  return members.getOwnMember().minfo().joinTime() + pause - systemTime();
}

}  // namespace

void allianceMenuSingle::ctor(const Args&) {
  // Kept from the layout, because updateTip moves the title.
  titleY_ = title_->y();
  auto open = [this] {
    // Reads the type at the tap, so the entry set last is the one that opens.
    openAllianceMenu(menuType_);
    if (!gzym()) userSDKManager::report2firebase("reportAlliance");
  };
  if (gzym()) {
    bindCellTap(*touchArea_, open, {.darkened = picture_.get()});
  } else {
    bindCellTap(*touchArea_, open, {.slack = kSlack});
  }
}

void allianceMenuSingle::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_GREEN_POINT_UPDATE", "MESSAGE_ALLIANCE_GIFT_LIST_CHANGE",
                    "MESSAGE_ALLIACNE_GIFT_LIST_SINGLE_CHANGE"},
                   [this](const Table&) { greenPointUpdate(); });
}

void allianceMenuSingle::onEnterPanel() {
  VorndCreateTimer(this, [this](double) { updateTip(); });
}

void allianceMenuSingle::initData(const Args& menuType) {
  AllianceMenuEntry entry = allianceMenuEntry(menuType[0].integer());
  menuType_ = entry.menuType;
  title_->setText(i18n(entry.titleName));
  picture_->setFrame(entry.img);
  greenPointUpdate();
  updateTip();
}

void allianceMenuSingle::greenPointUpdate() {
  VornDShowRedPoint(*badge_, allianceMenuCount(menuType_));
}

// ---- the tip

void allianceMenuSingle::updateTip() {
  bool isScience = menuType_ == ALLIANCE_MAIN_MENU_TYPE::SCIENCE;
  bool hasTip = isScience || menuType_ == ALLIANCE_MAIN_MENU_TYPE::STOREHOUSE;
  tip_->setVisible(hasTip);
  // Starts from the stored position each time, so that repeated ticks do not raise the title
  // further.
  title_->setY(hasTip ? titleY_ + kTitleRise : titleY_);
  if (hasTip) tip_->setText(isScience ? scienceTip() : storeHouseTip());
}

std::string allianceMenuSingle::scienceTip() {
  // During the pause nothing is requested; the number of donations is of no use yet.
  if (double left = secondsToDonations(); left > 0)
    return i18n("common_text_4555", {{"time", VornDConvertSecondToString(left)}});
  allianceScience& science = module<allianceScience>();
  // The flag keeps the timer from sending a request at each tick.
  if (!hasAsked_) science.reqGetAllianceScience(module<memberMgr>().getOwnMember().minfo().uid());
  hasAsked_ = true;
  std::optional<DonateInfo> info = science.getDonateInfo();
  // Until the data is there, the tip stays empty.
  if (!info) return {};
  if (info->donateCount() > 0) {
    return i18n("Challenge_content_9001080") +
           VornDWrapHtmlTagByStyle(info->donateCount(), Table{{"color", "#b9e56a"}});
  }
  // The full interval less the time since the last check: 300 seconds after the check, 300 less
  // remain.
  double left = ALLIACE_DANTE_POINT_TIME - (systemTime() - info->donateResCountCheckTime());
  // When the time has run out, this clears the flag, so the next tick requests the new count.
  hasAsked_ = left > 0;
  return i18n("common_text_4444",
              {{"time", VornDConvertSecondToString(std::max(0.0, left))}, {"num", 1}});
}

std::string allianceMenuSingle::storeHouseTip() {
  if (!gzym() && gGetDepotLv() < DEPOT_LV_ALLIANCE_TRRASURE)
    return i18n("overview_text_04", {{"lv", DEPOT_LV_ALLIANCE_TRRASURE}});
  allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
  double before = toNextRefresh_;
  toNextRefresh_ = treasures.getNextAutoRefreshTime();
  // Requests only when the time passes from above zero to zero or below: 1 then 0 does, 0 then 0
  // does not. The field starts at 0, so the first look never requests.
  if (!gzym() && before > 0 && toNextRefresh_ <= 0) treasures.reqReFresh();
  return i18n("allitreas_text_12",
              {{"time", VornDConvertSecondToString(std::max(0.0, toNextRefresh_))}});
}
