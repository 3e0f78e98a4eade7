// The rows with cards: red packets, requests for help, and shared treasures. A tap leads to what
// the card shows.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/chat/chatRedPacketMgr.h"
#include "app/game/chat/chatRooms/cells/chatCardNode.h"
#include "app/game/chat/chatRooms/cells/chatGroupBaseNode.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/revival/lifeWaterCtrl.h"

namespace {

// This is two days. The age of a request is compared with it on a tap.
constexpr double kRequestSeconds = 172800;

// The tip is stored with the measures and not in a label, because its width counts towards the
// bubble. It therefore has to be set before the row is measured.
void setTip(const ChatRecord& record, const char* key) {
  ChatMeasures::of(record).bottomTextTip = i18n(key);
}

// A row whose tip and dimming follow the state of the packet. The state is read from the record
// anew for measuring and for showing, so a changed record appears correctly once the row is
// initialized again.
class chatGroupRedPacketNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) {
    showState(record);
    return measureSizeWithContent(record, gChatNodeType::redpacket);
  }

 protected:
  int contentType() const override { return gChatNodeType::redpacket; }
  void onBeforeInitCustom() override { showState(data_); }
  void onAfterInitCustom() override {
    // The cast relies on contentType: gChatNodeType::redpacket is registered for
    // chatRedPacketNode.
    static_cast<chatRedPacketNode&>(content()).setIsClaimed(
        getIsClaimed(data_) || getIsExpired(data_) || getIsAllGeted(data_));
  }

  void onClickHandler() override {
    VornDPlaySound();
    VornDShowLoading();
    // The record is handed over before the check is sent, so that it is already there when the
    // answer arrives.
    chatMgr<chatRedPacketMgr>().setReqChatMessage(data_);
    module<redenvelopesCtrl>().sendCheck(infoOf(data_).RID());
  }

 private:
  static RedPacketInfo infoOf(const ChatRecord& record) {
    return record.customData()["redPacketInfo"];
  }
  // Two fields can tell that the player has taken a share, and either one is enough.
  static bool getIsClaimed(const ChatRecord& record) {
    RedPacketInfo info = infoOf(record);
    return info.getStatus() == gUserRedEnvelopesStatus::ALREADY_GET ||
           info.isGet() == eRedEnvState::geted;
  }
  static bool getIsExpired(const ChatRecord& record) {
    return infoOf(record).isGet() == eRedEnvState::timeout;
  }
  static bool getIsAllGeted(const ChatRecord& record) {
    return infoOf(record).isGet() == eRedEnvState::allgeted;
  }
  // A claimed packet keeps its own tip even if isGet says that it has timed out or is empty. The
  // other two cases share one tip.
  static void showState(const ChatRecord& record) {
    bool isOver = getIsExpired(record) || getIsAllGeted(record);
    setTip(record, getIsClaimed(record) ? "common_text_1892"
                   : isOver             ? "common_text_3627"
                                        : "common_text_1776");
  }
};
CHAT_CELL(chatGroupRedPacketNode, gChatNodeType::group_red_packet);

// A row with a request for help. Its tip depends on who wrote it, and the tests of the activity
// and of the request's age wait until the tap.
class chatGroupReqHelpNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) {
    showState(record);
    return measureSizeWithContent(record, gChatNodeType::reqhelp);
  }

 protected:
  int contentType() const override { return gChatNodeType::reqhelp; }
  void onBeforeInitCustom() override { showState(data_); }

  void onClickHandler() override {
    VornDPlaySound();
    // The order decides which message appears: a closed activity comes before an expired request.
    // A request aged exactly 172800 seconds is still accepted, and one second later it isn't.
    if (module<lifeWaterCtrl>().getResurrectionState() != gLifeWaterActivityState::OPEN) {
      VornDShowMsgTip(i18n("common_text_2486"));
    } else if (serviceFunctions::systemTime() - data_.date().num() > kRequestSeconds) {
      VornDShowMsgTip(i18n("common_text_3627"));
    } else if (data_.isSelf().isTrue()) {
      openPanel("lifeSpringsHelpSelfView");
    } else {
      // The view for others needs to know who asked, so it gets the sender; the player's own view
      // takes no arguments.
      openPanel("lifeSpringsHelpOtherView", {data_.serverMsg()["from"]});
    }
  }

 private:
  static void showState(const ChatRecord& record) {
    setTip(record, record.isSelf().isTrue() ? "common_text_1776" : "revive_btn_02");
  }
};
CHAT_CELL(chatGroupReqHelpNode, gChatNodeType::group_req_help);

// A row with a shared treasure. Its tip is the same for each record, but it still has to be stored
// with the measures of each one.
class chatGroupTroyTreasureNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record) {
    setTip(record, "common_text_1776");
    return measureSizeWithContent(record, gChatNodeType::troy);
  }

 protected:
  int contentType() const override { return gChatNodeType::troy; }
  void onBeforeInitCustom() override { setTip(data_, "common_text_1776"); }

  void onClickHandler() override {
    VornDPlaySound();
    Value activity = askModule("troyTreasureCtrl", "activityData");
    Value share = data_.customData();
    // The round is compared first, because an open activity may already be in a later round than
    // the one in which the treasure was shared.
    if (activity["round"] != share["round"]) {
      VornDShowMsgTip(i18n("common_text_3627"));
    } else if (activity["state"] == gTroyTreasureStatus::open) {
      Value place = share["values"];
      // The shared coordinates are one lower than those of the request, so x 4 and y 7 are asked
      // for as 5 and 8.
      askModule(
          "troyTreasureCtrl", "reqGetBuildInfo",
          {Table{{"x", place["x"].num() + 1}, {"y", place["y"].num() + 1}, {"isBubble", true}}});
    } else {
      VornDShowMsgTip(i18n("mail_text_118"));
    }
  }
};
CHAT_CELL(chatGroupTroyTreasureNode, gChatNodeType::group_troy_treasure);

}  // namespace
