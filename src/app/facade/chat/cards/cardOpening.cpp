#include "app/facade/chat/cards/cardOpening.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/worldMapDefine.h"

void cardOpening::tip(std::string_view key, const Table& params) {
  VornDShowMsgTip(i18n(key, params));
}

void cardOpening::askIfThere(const char* module, const char* operation, const Args& args) {
  askModule(module, operation, args);
  if (!hasOperation(module, operation)) tip("common_text_699");
}

bool cardOpening::isSealed(const SharedCard& s) {
  if (!gCheckLogout(s.record.playerId())) return false;
  tip("log_off_text_01");
  return true;
}

bool cardOpening::isActivityOpen(int activityId) {
  return module<activityShowCtrl>().isActivityOpen(activityId);
}

int cardOpening::unlockLevel() {
  return constantRead::getValueByKey("HOMEPAGE_UNLOCK_LV").integer();
}

void cardOpening::jump(const char* handler, Fn<void()> go) { VornDDelayCallOnce(handler, go); }

void cardOpening::onMenuCommonView_rally(const SharedCard&) {
  if (!worldMapDefine::isInWarForbid(true)) openPanel("allianceWarView");
}
