/*
 * Carries out what was chosen in a menu about another player or a message. runPlayerOperation
 * first asks dealtWith whose account matters and stops if gCheckLogout reports that player; then
 * it picks a helper by the operation's id, and ids without a case go on to the chat's menu through
 * runAsChatMenu. The helpers hand the work on by requests, messages or panels.
 * dropUnbuiltOperations is for use beforehand, on the list of ids that a menu is about to show.
 */
#include "app/facade/chat/playerOperations.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/facade/battle/mailReports.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/world/writtenPlace.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

using namespace chatConst::OpId;

// The player whose account must still be open for the operation; nothing if that doesn't matter.
Value dealtWith(int opId, const OperationTarget& target, int index) {
  // An id without a case skips the check, so expelling a member, for example, still works after
  // that account was closed.
  switch (opId) {
    case OpViewPlayer:
      return target.players()[index]["uid"];
    case OpInvite:
    case OpViewInfo:
    case OpSendEmail:
    case OpSendFlower:
    case OpShield:
    case OpUnShield:
    case OpForbidLord:
    case OpShieldThisLord:
    case OpUnShieldThisLord:
    case OpReport:
    case OpReportHeadImg:
      return target.playerId();
  }
  return {};
}

// Runs an operation through the chat's newer menu, in which the operation works the same way.
void runAsChatMenu(int opId, const OperationTarget& target) {
  // The menu works on a ChatRecord, so one is put together from the target. It holds only these
  // fields; the id and channel of the message aren't passed on.
  ChatRecord record(Table{{"playerId", target.playerId()},
                          {"nickName", target.nickName()},
                          {"alliance", target.allianceAbbr()},
                          {"allianceId", target.allianceId()},
                          {"kid", target.kid()},
                          {"avatarUrl", target.avatarUrl()},
                          {"content", target.content()}});
  chatMgr<chatMenuHandlerMgr>().onMenuClick(opId, record);
}

void askForAlliance(const OperationTarget& target, const char* from) {
  if (target.allianceId().isNothing()) return;
  module<allianceQuery>().reqAllianceByID(target.allianceId(), Table{{"from", from}});
}

void showLord(PlayerId uid, KingdomId kid = {}) {
  if (uid.isNothing()) return;
  VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO", {{"playerID", uid}, {"kid", kid}});
}

void report(const OperationTarget& target) {
  ChatRecord record = target.data();
  // A voice message is reported by the id of its recording instead of by its text.
  bool isVoice = record.dataType() == gChatDataType::dataType_audio;
  Value channel = target.chatChannel();
  Table complaint{{"complainid", chatFunctions::getSelfId()},
                  {"bycomplainid", target.playerId()},
                  {"message", isVoice ? record.customData()["audioId"] : target.content()},
                  {"serverid", module<gametop>().getKingdomID()},
                  {"complaintype", channel.isNothing() ? Value(0) : channel},
                  {"nickName", target.nickName().text()}};
  auto dialog = VornDCreatePanel("chatReportView");
  dialog->call("init", {complaint, target.chatId()});
  dialog->show();
}

void switchTranslation(const ChatRecord& record) {
  chatMgr<chatTranslateMgr>().toggleTranslate(record);
  // Comes after the toggle, so that listeners are told of the new state.
  VornDSendMessage("MESSAGE_CHAT_TRANSLATION_CHANGED",
                   {{"chatType", record.chatType()},
                    {"translationList", Table::list({record.translation()})},
                    {"isAutoTranslate", false}});
}

void translate(const ChatRecord& record) {
  auto& translations = chatMgr<chatTranslateMgr>();
  // A translation that can be shown and isn't needed anew is only switched, without another
  // request.
  if (translations.canShowTranslation(record.translation(), {}) &&
      !module<translateCtrl>().needTranslate(record.translation()).isNeeded)
    return switchTranslation(record);
  // Chat types that the switch doesn't name keep `alliance` as the source.
  std::string_view from = gChatTypeUIFrom::alliance;
  switch (int type = record.chatType()) {
    case gChatTypeUI::kingdom:
    case gChatTypeUI::mail:
    case gChatTypeUI::allianceMsg:
    case gChatTypeUI::chatRoom:
      from = gChatChannel2From(gChatTypeUI2ChatChannel(type));
  }
  translations.reqTranslate(std::string(from), {record}, false, record.key());
}

void gotoCoordinate(const Value& place) {
  if (!place.isTable()) return;
  // Writes the limited values into the place itself. A Table is a shared handle, so the target's
  // list of coordinates changes too; a y of -5 becomes 0 there.
  for (const char* axis : {"x", "y"})
    place.table().set(axis, std::clamp(place[axis].num(), 0.0, double(gMapMaxCoordinate)));
  gotoWrittenPlace(place, place["tkid"]);
  VornDRemoveAllPanelFromManager();
}

void expel(const OperationTarget& target, const Fn<void()>& expelled) {
  // A player with a mass queue can't be expelled: a message replaces the question.
  if (module<kingdomMapCtrl>().isHasMassQueue4Uid(target.playerId())) {
    VornDShowMsgBox(i18n("common_text_670"), i18n("common_text_204"));
    return;
  }
  // The answer comes after this function has returned, so the handler keeps its own copies of the
  // id and of `expelled` instead of a reference to `target`.
  VornDShowMsgBox(i18n("common_text_671", {{"name", target.nickName()}}), i18n("common_text_054"),
                  {}, onYes([uid = target.playerId(), expelled] {
                    // `expelled` runs as soon as the request is made, whatever the server answers
                    // later.
                    module<allianceMgr>().reqExpelMember(uid);
                    expelled();
                  }));
}

void buyBubble(const ChatRecord& record) {
  // The id is read now because gGotoCastle may open the panel later. The panel is set up before it
  // is shown and jumps to the bubble only afterwards.
  auto openDresses = [bubble = record.customProperty()["sysBubbleId"].integer()] {
    auto dresses = VornDCreatePanel("castleChangeView");
    dresses->call("setIsSkipRecover", {true});
    dresses->show();
    dresses->call("jumpToDressByID", {bubble, true});
  };
  // Must precede openDresses, whose new panel would otherwise be removed here as well.
  VornDRemoveAllPanelFromManager();
  MainSceneBase* scene = MainSceneBase::running();
  sceneView* shown = scene ? scene->currentSceneShowView() : nullptr;
  std::string view(shown ? shown->className() : "");
  // On the world map the panel isn't opened here but left to gGotoCastle, which gets the same
  // function.
  if (view != "worldMapView") openDresses();
  gGotoCastle(view, openDresses);
}

}  // namespace

void dropUnbuiltOperations(Table opIds) {
  if (ViewClass::find("flowerSendView")) return;
  // Goes backwards because a removal moves the later entries down: with flower entries at 2 and 3,
  // a forward loop would skip the second. The caller's own list changes, since a Table passed by
  // value still refers to the same entries.
  for (int i = opIds.size(); i > 0; --i)
    if (opIds[i] == OpSendFlower) opIds.remove(i);
}

void runPlayerOperation(int opId, const OperationTarget& target, int index,
                        const Fn<void()>& expelled) {
  if (Value uid = dealtWith(opId, target, index); !uid.isNothing() && gCheckLogout(uid)) {
    VornDShowMsgTip(i18n("log_off_text_01"));
    return;
  }
  ChatRecord record = target.data();
  // Each case returns, so only ids without a case, such as OpInvite or OpShield, reach the chat
  // menu below.
  switch (opId) {
    case OpOriginText:
      if (record.itemNode()) switchTranslation(record);
      return;
    case OpTranslate:
      if (record.itemNode()) translate(record);
      return;
    case OpCoordinate:
      return gotoCoordinate(target.coordinates()[index]);
    case OpJoin:
      // Joining starts with a request for the alliance's data, and only for a player who has no
      // alliance yet.
      if (!module<allianceMgr>().getAlliance()) askForAlliance(target, "chat");
      return;
    case OpViewAlliance:
      return askForAlliance(target, "allianceChat");
    case OpViewBattleReport:
      if (Value mid = target.customData()["mid"]; !mid.isNothing())
        mailFunctions::doRequestMailReport(mid, false, target.playerId());
      return;
    case OpViewInfo:
      return showLord(target.playerId(), target.kid());
    case OpViewPlayer:
      return showLord(target.players()[index]["uid"]);
    case OpSendEmail:
      VornDCreateChatView(Table{{"targetType", gMailType::CHAT},
                                {"target", target.playerId()},
                                {"nickName", target.nickName()},
                                {"allianceAbbr", target.allianceAbbr()}});
      return;
    case OpSendFlower:
      openPanel("flowerSendView", {target.playerId(), target.kid()});
      return;
    case OpReport:
      return report(target);
    case OnKickOutAlliance:
      return expel(target, expelled);
    case OpBuy:
      return buyBubble(record);
    // Listed so that it does nothing; without the case it would go to the chat menu.
    case OpCommonView:
      return;
  }
  runAsChatMenu(opId, target);
}
