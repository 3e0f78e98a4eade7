/*
 * Shows a red packet and lets the player claim it or look at its details. The open button puts up
 * the loading display and sends the request; the answer arrives later as one of two messages.
 * Success replaces this panel with the detail panel, while failure shows the error and redraws
 * this one.
 */
#include "app/game/chat/chatRooms/redPacket.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/game/chat/chatRooms/redPacketDetail.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/redenvelopesCtrl.h"

VIEW_CLASS(redPacket, .height = 960);
VIEW_SAMPLE(redPacket, [] {
  Value content = module<chatDataModuleAPI>().findRedPacket("rp_2").content();
  return Args{content["redPacketInfo"], Table{{"content", content["text"]}}};
});

void redPacket::ctor(const Args&) {
  bindClick(node().at("Button_open"), [this] { claim(); });
  bindClick(node().at("Button_detail"), [this] { showDetail(info_); });
}

void redPacket::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET", [this](const Table& m) {
    // The message may concern another packet, so the ids are compared first.
    if (m["redPacketInfo"]["RID"].text() != info_.RID().text()) return;
    VornDCloseLoading(this);
    showDetail(m["redPacketInfo"]);
  });
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED", [this](const Table& m) {
    // Failures of requests other than a claim are ignored here.
    if (!m["isClaim"].isTrue()) return;
    VornDCloseLoading(this);
    VornDShowMsgTip(VornDHtmlEscape(m["errMsg"].text()));
    if (m["redPacketInfo"]["RID"].text() == info_.RID().text())
      // Shows the shares that other players have taken meanwhile.
      initData({m["redPacketInfo"], Table{{"content", words_}}});
  });
}

void redPacket::initData(const Args& data) {
  info_ = data[0];
  words_ = ChatRecord(data[1]).content();
  showRedPacketHead(node(), info_, words_);
  // The button disappears once the shares are gone.
  node().at("Button_open").setVisible(!chatFunctions::getIsRPClaimedAll(info_));
}

void redPacket::claim() {
  VornDShowLoading(this);
  module<redenvelopesCtrl>().sendGet(info_.RID());
}

void redPacket::showDetail(const RedPacketInfo& info) {
  // The detail panel is opened first because info may refer to this panel's own info_.
  openPanel("redPacketDetail", {info, words_});
  closePanel();
}
