/*
 * Runs one cell of the management menu, whose role depends on the entry id in mid_. initData()
 * stores the id and draws the icon, name and count for it, and a tap reads the same id to choose
 * between opening a screen, quitting and dismissing. Quitting and dismissing first look for a
 * reason to refuse, then ask the player, and send the request only after a yes. Reasons travel as
 * text keys, with null for none.
 */
#include "app/game/alliance/allianceManagement/allianceManageSingle.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/progress/redPoints.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/allianceWorks/allianceCounterAttackCtrl.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(allianceManageSingle);
VIEW_SAMPLE(allianceManageSingle, [] { return Args{gAManage::ALLIANCE_RELATION}; });

namespace {

// The entries that only open a screen.
struct Door {
  int mid;
  const char* screen;
};
// act() handles the ids in its switch before it searches this table, so an id that has a case
// there would never reach its row here.
constexpr Door kDoors[] = {
    {gAManage::BWLIST, "allianceBlackWhiteView"},
    {gAManage::SETTINGS, "allianceSettingsView"},
    {gAManage::RANK_INFO, "allianceMemberRankInfoView"},
    {gAManage::VIEW_BANNER, "allianceChangeFlagView"},
    {gAManage::OTHER_ALLIANCE, "allianceJoinView"},
    {gAManage::ALLIANCE_WAREHOUSE, "allianceWarehouseView"},
    {gAManage::ALLIANCE_RELATION, "allianceRelationView"},
    {gAManage::DONATE_RANKINGS, "allianceDonateRankingsView"},
    {gAManage::UNLOCK_MESSAGES, "allianceUnlockMessagesView"},
    {gAManage::OFFICER_EXPLAIN, "alliancerOfficerExplainView"},
};

// Returns the key of the text that says why the player can't leave the alliance now, or null if
// they can. Once the player has confirmed, marches in the kingdom war are no longer checked.
const char* quitRefusal(bool isConfirmed) {
  // The first check that applies gives the text. Once confirmed, the second is passed over, but
  // the first and the last can still refuse.
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  if (map.isHasMassQueue4Uid(ownUid())) return "common_text_808";
  if (!isConfirmed && map.hasKWQueue(ownUid())) return "common_text_1438";
  return map.hasAtkAllianceBuildQueue() ? "notice_0203" : nullptr;
}

// Works like quitRefusal(): the first check that applies gives the key. Null only means that
// nothing in this list objects; askToDismiss() has one check before it and another after it.
const char* dismissRefusal() {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  if (map.isHasMassQueue4Uid(ownUid())) return "common_text_810";
  if (map.hasKWQueue(ownUid())) return "common_text_1439";
  if (module<romeActivityCtrl>().isOpenAllianceRomeActivity()) return "common_text_1511";
  return module<allianceMgr>().getAllianceInfo().property().isMigration() ? "common_text_2167"
                                                                          : nullptr;
}

// Shows the refusal, if there is one, and returns whether there was.
bool showRefusal(const char* refusal) {
  // A null key must not reach i18n(). On return the pointer turns into a bool, true for a key and
  // false for null.
  if (refusal) VornDShowMsgBox(i18n(refusal), i18n("common_text_204"));
  return refusal;
}

}  // namespace

void allianceManageSingle::ctor(const Args&) {
  for (const char* pressed : {"Button_icon", "Text_name"})
    bindCellTap(node().at(pressed), [this] { act(); });
}

void allianceManageSingle::initData(const Args& mid) {
  // Set first, because showCount() reads it. The menu calls initData() again on a cell it reuses,
  // so the id may change during the cell's life.
  mid_ = mid[0].integer();
  icon_->setFrame(allianceDesRead::getManageIcon(mid_), true);
  name_->setText(allianceDesRead::getManageName(mid_));
  showCount();
}

void allianceManageSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table& message) {
    bool isOfStrikes = message["type"] == Value(GREEN_POINT_NOTICE_TYPE::ALLIANCE_COUNTERATTACK);
    // The counterattack entry recounts only for messages of its own type. An entry with another id
    // recounts on each of these messages, whatever its type.
    if (mid_ != gAManage::COUNTERATTACK || isOfStrikes) showCount();
  });
}

// ---- the mark

int allianceManageSingle::count() const {
  // If the id fits but its second condition fails, the code runs on to the 0 at the end, just as
  // it does for entries without a count.
  if (mid_ == gAManage::ALLIANCE_RELATION && allianceDesRead::checkRank())
    return module<allianceRelationCtrl>().getAllyInviteNum();
  if (mid_ == gAManage::COUNTERATTACK && !worldMapDefine::inInCrossWar())
    return module<allianceCounterAttackCtrl>().getRedCount();
  return 0;
}

void allianceManageSingle::showCount() { VornDShowRedPoint(*mark_, count()); }

// ---- a tap

void allianceManageSingle::act() {
  switch (mid_) {
    case gAManage::VIEW_ALLIANCE:
      openPanel("allianceInfoView", {module<allianceMgr>().getAllianceInfo()});
      return;
    case gAManage::COUNTERATTACK:
      return openCounterAttack();
    case gAManage::QUIT:
      return askToQuit();
    case gAManage::DISMISS:
      return askToDismiss();
  }
  // Reached only by ids without a case above. An id that isn't in the table either does nothing.
  for (const Door& door : kDoors)
    if (door.mid == mid_) openPanel(door.screen);
}

bool allianceManageSingle::refusesQuit(bool isConfirmed) {
  // A leader is refused before quitRefusal() is asked, whatever it would say, and gets a tip in
  // place of the message box.
  if (!module<allianceMgr>().isLeader()) return showRefusal(quitRefusal(isConfirmed));
  VornDShowMsgTip(i18n("notice_0076"), {}, icon_.get());
  return true;
}

void allianceManageSingle::askToQuit() {
  if (refusesQuit(false)) return;
  MsgBoxHandler quit = onYes(own([this] {
    // Checked again because things may have changed while the question was open: the player may
    // have become the leader, or a march may have set out.
    if (refusesQuit(true)) return;
    module<allianceMgr>().reqQuitAlliance();
    VornDCreatrNewLoading();
  }));
  const allianceTreasureCtrl& treasures = module<allianceTreasureCtrl>();
  // Only the wording and the buttons depend on the treasures. Both questions run the same handler
  // on a yes.
  if (treasures.isOpening() || treasures.isHelping()) {
    VornDShowMsgBox(i18n("allitreas_text_24"), i18n("common_text_204"), i18n("common_text_185"),
                    quit);
  } else {
    VornDShowMsgBox(i18n("common_text_809"), i18n("common_text_204"), {}, quit);
  }
}

void allianceManageSingle::askToDismiss() {
  // The order matters, since showRefusal() opens a box: if the first check already stops the
  // dismissal, no refusal is shown on top of it.
  if (allianceDesRead::getAllianceConquestWarMigration() || showRefusal(dismissRefusal())) return;
  if (!allianceDesRead::checkAlliancePackStatus()) return;
  double pause = constantRead::getValueByKey("ALLIANCE_CREATION_LOADING").num();
  // Seconds become whole hours, rounded up and at least 1: 5400 / 3600 is 1.5 and is shown as 2,
  // while 0 is raised to 1.
  double hours = std::max(1.0, std::ceil(pause / 3600));
  VornDShowMsgBox(i18n("common_text_811", {{"num", hours}}), i18n("common_text_204"),
                  i18n("common_text_185"), onYes(own([] {
                    module<allianceMgr>().reqDismissAlliance();
                    VornDCreatrNewLoading();
                  })));
}
