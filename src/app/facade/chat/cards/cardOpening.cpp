/*
 * Shared building blocks for the handlers of cards: tips, checks and ways to open things. A
 * handler runs its checks first and leaves when one fails, then opens a panel or asks a module by
 * name.
 */
#include "app/facade/chat/cards/cardOpening.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/schedule/activityShowCtrl.h"

void cardOpening::tip(std::string_view key, const Table& params) {
  VornDShowMsgTip(i18n(key, params));
}

void cardOpening::askIfThere(const char* module, const char* operation, const Args& args) {
  // The call goes out first. hasOperation() then decides just about the tip, which says nothing
  // about whether the call succeeded.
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

void cardOpening::openValleyTeam(const Value& card, std::string_view startedKey) {
  const auto valley = [](const char* operation, const Args& args = {}) {
    return askModule("devilValleyCtrl", operation, args);
  };
  const Value team = card["teamIdEx"];
  // Ids are compared as text. Having no team and being in another team than the card's both lead
  // to a request to join.
  if (!valley("hasTeams").isTrue() || valley("getMyTeamIdEx").text() != team.text()) {
    valley("sendReqJoinTeam", {team, card["challengeLv"]});
  } else if (!valley("getMyTeams")["start"].isTrue()) {
    // In the card's own team, but its challenge hasn't started: show the team.
    openPanel("newTrialMyTeamView");
  } else if (valley("getSelfIsStart").isTrue()) {
    tip(startedKey);
  } else {
    VornDShowMsgBox(i18n("devilvalley_tips_07"), i18n("devilvalley_btn_14"),
                    i18n("devilvalley_btn_13"), onYes([valley] {
                      if (valley("checkEnterCondition").isTrue()) valley("sendReqStartChallenge");
                    }));
  }
}

void cardOpening::onMenuCommonView_rally(const SharedCard&) { openPanel("allianceWarView"); }
