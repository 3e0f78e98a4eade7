/*
 * Carries out the operation that the player picked from the menu of a chat message. A click
 * arrives as an operation id with the message's record; it is first refused if it needs an open
 * account and the other player's is closed, and then handed to the function for that id. Some
 * operations finish here or open a panel, while shielding is only announced as a message for other
 * code to act on. Nothing is kept between clicks: the record supplies the player, alliance,
 * channel and text.
 */
#include "app/facade/chat/chatMenuHandlerMgr.h"

#include "app/common/device/phoneServices.h"
#include "app/common/dialogs/headReport.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/players/playerFacts.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/tellLoss.h"
#include "app/state/overall/gametop.h"

CHAT_MANAGER(chatMenuHandlerMgr);

namespace {

using namespace chatConst::OpId;

// ---- translations

void switchTranslation(const ChatRecord& record) {
  // The switch must come before the message, which reads record.translation() for its listeners
  // and should carry the state after the switch.
  chatMgr<chatTranslateMgr>().toggleTranslate(record);
  VornDSendMessage("MESSAGE_CHAT_TRANSLATION_CHANGED",
                   {{"chatChannel", record.chatChannel()},
                    {"chatSet", gChatSet::TOTAL},
                    {"key", record.key()},
                    {"translationList", Table::list({record.translation()})},
                    {"isAutoTranslate", false}});
}

void onMenuOrigin(const ChatRecord& record) {
  // Does nothing for a message that has no node at the moment.
  if (record.itemNode()) switchTranslation(record);
}

void onMenuTranslate(const ChatRecord& record) {
  if (!record.itemNode()) return;
  auto& translations = chatMgr<chatTranslateMgr>();
  // A translation that can already be shown is just switched on or off, with no new request.
  // Otherwise one is requested for this single record, under its channel and key.
  if (translations.canShowTranslation(record.translation(), {})) return switchTranslation(record);
  translations.reqTranslate(std::string(gChatChannel2From(record.chatChannel())), {record}, false,
                            record.key());
}

// ---- alliances

void onMenuJoin(const ChatRecord& record) {
  // New players can't join an alliance before a certain chapter of the guide.
  if (VornDGuideVersion_zym() >= gGuideVersionDef_zym::version_1) {
    double chapter = askModule("kestPlayerChapterTaskCtrl", "getCurChapterID").num();
    double needed = askModule("zym_playerVersionRead", "getCurConfitionByDiffType",
                              {"BTN_JOIN_ALLIANCE", VornDGetChapterVersion_zym()})[1]
                        .num();
    // The needed chapter itself must be finished: with needed 3, a player in chapter 3 gets the
    // tip and one in chapter 4 goes on. A chapter of 0 skips the check.
    if (chapter != 0 && needed >= chapter) {
      VornDShowMsgTip(
          i18n("chapter_des_01",
               {{"num", askModule("newPlayerTaskRead", "getCurChangerIndexWithSub_kest", {needed})},
                {"name1", askModule("newPlayerTaskRead", "getNameByCID_kest", {needed})}}));
      return;
    }
  }
  // Ends without a tip if the player already has an alliance or the sender has none.
  if (module<allianceMgr>().getAlliance() || record.allianceId().isNothing()) return;
  tellLoss(module<allianceQuery>().reqAllianceByID(record.allianceId(), Table{{"from", "chat"}}));
}

void onMenuInvite(const ChatRecord& record) {
  if (!module<permissionCtrl>().checkPermission(gAPermission::RECRUIT)) return;
  // The id is copied out of the record because the message box is answered later, and the handler
  // must not depend on the record still being there.
  Value kid = record.kid(), playerId = record.playerId();
  // A sender from another kingdom can't be invited. If the record has no kingdom, this check is
  // passed over and the invitation goes on.
  if (!kid.isNothing() && kid.num() != module<gametop>().getKingdomID()) {
    VornDShowMsgTip(i18n("common_text_2168"));
    return;
  }
  if (allianceDesRead::isPlayerMigrated()) return;
  VornDShowMsgBox(i18n("common_text_2301"), i18n("common_text_204"), i18n("common_text_185"),
                  onYes([playerId] { module<allianceMgr>().reqInviteJoin(playerId); }));
}

// ---- requests that chatMsgMgr carries out

void requestShield(MessageName message, const ChatRecord& record) {
  VornDSendMessage(message, {{"playerId", record.playerId()}, {"nickName", record.nickName()}});
}

// Serves both shield lists and the ban on a lord. `opList` holds either a uid or an alliance id,
// and `opType` says whether to add or delete it; the name and abbreviation come from the record.
void operateShieldList(MessageName message, int opType, const Table& opList,
                       const ChatRecord& record) {
  VornDSendMessage(message, {{"opType", opType},
                             {"opList", opList},
                             {"nickName", record.nickName()},
                             {"abbr", record.alliance()}});
}

// ---- reports, dresses

void onMenuReport(const ChatRecord& record) {
  bool isVoice = record.dataType() == gChatDataType::dataType_audio;
  // The keys match those that chatFunctions::sendComplain reads, so rename them in both places.
  // "reportReason" is not set here. For a voice message the audio id takes the place of the text.
  Table complaint{{"complainid", chatFunctions::getSelfId()},
                  {"bycomplainid", record.playerId()},
                  {"message", isVoice ? record.customData()["audioId"] : Value(record.content())},
                  {"serverid", module<gametop>().getKingdomID()},
                  {"complaintype", record.chatChannel()},
                  {"nickName", record.nickName()},
                  {"messagetime", record.date()}};
  openPanel("chatReportView", {complaint, record.chatId()});
}

void onMenuBuy() {
  // Deferred, so that the panels are not removed while the click on one of them is still being
  // handled.
  VornDDelayCallOnce("chatMenuHandlerMgr_onMenuBuy", [] {
    VornDRemoveAllPanelFromManager();
    // There may be no running scene, or a scene that shows no view. The name is then empty, which
    // counts as not being on the world map.
    sceneView* shown =
        MainSceneBase::running() ? MainSceneBase::running()->currentSceneShowView() : nullptr;
    std::string view(shown ? shown->className() : "");
    // From the world map only the move to the castle follows. Elsewhere the dress panel opens
    // first, and it must be created after the removal above or it would be removed too.
    if (view != "worldMapView") {
      auto dresses = VornDCreatePanel("lordChangeDress");
      dresses->initData({gDressType::CHAT_TEXT_FRAME});
      dresses->show();
    }
    gGotoCastle(view);
  });
}

// Whether the operation needs the other player's account to be open.
bool isOnOpenAccount(int opId) {
  // Operations that aren't listed, such as copying, translating or shielding a whole alliance,
  // also work when the account is closed. A new operation that acts on the player has to be added
  // here, or the check is skipped for it.
  switch (opId) {
    case OpInvite:
    case OpShield:
    case OpUnShield:
    case OpForbidLord:
    case OpReport:
    case OpReportHeadImg:
    case OpShieldThisLord:
    case OpUnShieldThisLord:
      return true;
  }
  return false;
}

}  // namespace

void chatMenuHandlerMgr::onMenuClick(int opId, const ChatRecord& record) {
  using namespace gAShieldListOperate;
  // The account is looked up only for operations that need it, as the first condition ends the
  // test for the others.
  if (isOnOpenAccount(opId) && gCheckLogout(record.playerId())) {
    VornDShowMsgTip(i18n("log_off_text_01"));
    return;
  }
  constexpr MessageName kShieldList = "MESSAGE_ALLIANCE_OPERATE_SHIELD_LIST";
  // The key tells what the entry is about: "uid" for one player, "aid" for the sender's whole
  // alliance. Each shield case below must pass the table that fits its operation.
  Table player{{"uid", record.playerId()}}, alliance{{"aid", record.allianceId()}};
  // An id without a case does nothing, with no tip or log.
  switch (opId) {
    case OpCopy:
      return VornDCopyText(record.content());
    case OpOriginText:
      return onMenuOrigin(record);
    case OpTranslate:
      return onMenuTranslate(record);
    case OpJoin:
      return onMenuJoin(record);
    case OpInvite:
      return onMenuInvite(record);
    case OpShield:
      return requestShield("MESSAGE_CHAT_REQUEST_SHIELD_USER", record);
    case OpUnShield:
      return requestShield("MESSAGE_CHAT_REQUEST_UNSHIELD_USER", record);
    case OpForbidLord:
      // Uses its own message instead of kShieldList, though the contents have the same form. Only
      // adding is offered here.
      return operateShieldList("MESSAGE_CHAT_FORBID_LORD", add, player, record);
    case OpReport:
      return onMenuReport(record);
    case OpCommonView:
      return onMenuCommonView(record);
    case OpReportHeadImg:
      return VornDReportHeadImg(record.playerId(), record.avatarUrl().text());
    case OpBuy:
      return onMenuBuy();
    case OpShieldThisAlliance:
      return operateShieldList(kShieldList, add, alliance, record);
    case OpUnShieldThisAlliance:
      return operateShieldList(kShieldList, del, alliance, record);
    case OpShieldThisLord:
      return operateShieldList(kShieldList, add, player, record);
    case OpUnShieldThisLord:
      return operateShieldList(kShieldList, del, player, record);
  }
}

void chatMenuHandlerMgr::onMenuCommonView(const ChatRecord& record) {
  // The card is found by the message's data type. Types without a card, or whose card has nothing
  // to open, are ignored.
  if (const ChatCard* card = chatCard(record.dataType()); card && card->open)
    card->open(SharedCard(record));
}

void chatMenuHandlerMgr::onMenuCommonView_invite_alliance(const ChatRecord& record) {
  // Uses the card for dataType_invite_time whatever the record's own data type is, unlike
  // onMenuCommonView, which goes by that type.
  chatCard(gChatDataType::dataType_invite_time)->open(SharedCard(record));
}
