/*
 * Handles the server's answers about red packets and keeps the chat in step with them. The tapped
 * message must be stored before the request goes out, because the answer is shown together with
 * it. Each answer first updates the stored messages that carry the same packet, and a successful
 * state request then opens a screen. A claim or a changed state also renews the channel's unread
 * information.
 */
#include "app/facade/chat/chatRedPacketMgr.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"

CHAT_MANAGER(chatRedPacketMgr);

void chatRedPacketMgr::reset() {
  reqChatMessage_ = {};
  isReqViewRedPacket_ = false;
  allianceSurpise_ = kingdomSurpise_ = areaSurpise_ = campSurpise_ = false;
}

void chatRedPacketMgr::registerMessageListener() {
  removeMessageListener();
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_GET_RED_PACKET", [this](const Table& m) {
    VornDCloseLoading();
    if (!m["redPacketInfo"].isTable()) return;
    showState(m["redPacketInfo"], false);
    sMsgRedPacketBack(m["redPacketInfo"]);
  });
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED", [this](const Table& m) {
    if (m["redPacketInfo"].isTable()) showState(m["redPacketInfo"], false);
    // For a claim, the loading mark isn't closed here either.
    if (m["isClaim"].isTrue()) return;  // the packet's own screen shows the error
    VornDCloseLoading();
    VornDShowMsgTip(VornDHtmlEscape(m["errMsg"].text()));
  });
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET", [this](const Table& m) {
    if (m["redPacketInfo"].isTable()) showState(m["redPacketInfo"], true);
  });
  VornDAddMessage(this, "MESSAGE_ITEM_USE_SUCCESS_RED_PACKET", [this](const Table& m) {
    if (m["isSuccess"] == true) sMsgUseRedPacketSuccess();
  });
}

void chatRedPacketMgr::sMsgRedPacketBack(const RedPacketInfo& info) {
  // The exchange stands first so that the flag is cleared on every answer. In the other order, a
  // packet that needs the detail screen anyway would leave it set for the next one.
  bool isDetail =
      std::exchange(isReqViewRedPacket_, false) || chatFunctions::isNeedShowRedPacketDetail(info);
  auto panel = VornDCreatePanel(isDetail ? "redPacketDetail" : "redPacket");
  if (!panel) return;
  // Works on a copy, so that replacing the content with the phrase doesn't alter the text of the
  // message in the chat.
  ChatRecord message = reqChatMessage_.table.copy();
  const std::string phrase = rechargeRedEnvelopesltCtrl::phraseOf(message.serverMsg()["content"]);
  if (!phrase.empty()) message.content(phrase);
  panel->initData({info, isDetail ? Value(message.content()) : Value(message)});
  panel->show();
}

void chatRedPacketMgr::showState(const RedPacketInfo& info, bool isClaimed) {
  int channel = gRPChatType2ChatChannel(info.type());
  if (!channel) return;
  // A missing `left` doesn't count as empty. A number does if it is below 1: 0 means all taken, 1
  // means one is left.
  const bool isEmpty = info.left().isNumber() && info.left().num() < 1;
  // A claim renews the unread information even if no stored message shows the packet.
  bool hasChanged = isClaimed;
  // Looks through both sets, as the packet's message can be in either.
  for (int set : {gChatSet::TOTAL, gChatSet::RED_PACKET}) {
    Ref<ChatRows> rows = chatMgr<chatDataMgr>().getData(channel, set);
    for (const ChatRecord& record : *rows) {
      if (record.dataType() != gChatDataType::dataType_red_packet) continue;
      Value kept = record.customData()["redPacketInfo"];
      if (!kept.isTable() || kept["RID"].text() != info.RID().text()) continue;
      RedPacketInfo packet = kept;
      const int before = packet.isGet();
      if (isClaimed) packet.getStatus(gUserRedEnvelopesStatus::ALREADY_GET);
      if (isEmpty) packet.isGet(eRedEnvState::allgeted);
      // Written last, so a packet that is both empty and expired ends up as timeout.
      if (info.isExpired().isTrue()) packet.isGet(eRedEnvState::timeout);
      // A claim goes on even if `isGet` is unchanged, because it has set `getStatus`, and the row
      // has to show that.
      if (!isClaimed && packet.isGet() == before) continue;
      hasChanged = true;
      if (ChatRow* row = record.itemNode()) row->reInit();
    }
  }
  // Only the server knows whether the channel has other packets that the player hasn't claimed.
  if (hasChanged) chatMgr<chatUnReadMgr>().renewUnReadInfo(channel);
}

void chatRedPacketMgr::sMsgUseRedPacketSuccess() {
  Table channel{{"chatChannel", sendRPChannel}};
  // An open chat is initialised again with the channel instead of opening a second one.
  if (basePanel* open = VornDSearchPanelFromManagerByName("chatView")) {
    open->call("init", {channel});
  } else {
    openPanel("chatView", {channel});
  }
}
