/*
 * Answers questions about the event's army from two sources: the event's modules tell a leader
 * from ordinary troops, and the queue manager of the world map holds the marches and the choice to
 * ignore them. Nothing is stored here, so each call sees the current state.
 */
#include "app/game/wars/watchTower/soulArmy.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/activities/romeActivityltCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

WatchTowerQueueMgr& marches() {
  return module<kingdomMapCtrl>().kingdomMapCell.localWatchTowerQueueMgr;
}

}  // namespace

const char* soulArmy::headOf(const Table& from) {
  const int level = module<romeActivityCtrl>().getCurLevel();
  return romeActivityltCtrl::checkCurArmyIsBoss(level, from["lv"].integer()) ? "Roma_full_boss.png"
                                                                             : "Roma_full.png";
}

bool soulArmy::isIgnored() { return marches().isIgnoreRomanSoul(); }

void soulArmy::askToIgnore(Fn<void()> done) {
  // Nothing changes until the player confirms. The marches are ignored before the message goes
  // out, because listeners such as attackFrame read the state again as soon as they get it.
  VornDShowMsgBox(i18n("common_text_1504"), i18n("common_text_204"), {}, onYes([done] {
                    marches().ignoreRomanSoul();
                    VornDSendMessage("MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL");
                    if (done) done();
                  }));
}

MarchQueue::Shown soulArmy::first() {
  // The loop returns in its first round, so it only picks the first entry. An empty queue falls
  // through to a default Shown.
  for (const Table::Entry& e : marches().getRomanWatchTowerQueue())
    return MarchQueue(e.value).getFilterDataByWatchTower();
  return {};
}
