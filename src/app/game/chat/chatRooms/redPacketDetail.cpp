/*
 * Fills the screen that lists what each player took from a red packet, and the top part that
 * another red packet screen uses too. The constructor sets up a paged list that loads a row layout
 * and has fillShare fill each row by its index. initData then stores the log and the currency
 * before it shows the list, because fillShare reads both from the members. The player's own share
 * is picked out twice: as a sum above the list and by colour in its row.
 */
#include "app/game/chat/chatRooms/redPacketDetail.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/players/chatHeadNode.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/others/realmWorld.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(redPacketDetail, .height = 960);
VIEW_SAMPLE(redPacketDetail, [] {
  Value content = module<chatDataModuleAPI>().findRedPacket("rp_6").content();
  return Args{content["redPacketInfo"], content["text"]};
});

namespace {

constexpr Size kShare{456, 56};
constexpr double kHeadScale = 0.72;
constexpr Color kOwn{255, 226, 122};

}  // namespace

// If the sender's lord isn't found, the name stays empty and Node_head is left as it is. Otherwise
// the old head is removed first, so that a second call doesn't stack heads.
void showRedPacketHead(Node& panel, const RedPacketInfo& info, const std::string& words) {
  std::string name;
  if (auto sender = module<realmWorld>().lord(info.sender())) {
    PlayerInfo player = sender->uinfo();
    name = mailFunctions::getWrappedName(player.allianceAbbr(), player.nickName());
    Node& place = panel.at("Node_head");
    place.removeAllChildren();
    auto head = createView<chatHeadNode>();
    place.add(head.node());
    head->init({{"playerId", info.sender()},
                {"imageId", player.iconID()},
                {"avatarUrl", player.avatar()},
                {"avatarFrameId", gAvatarFrameId::AVATAR_FRAME_ID_NORMAL}});
    head->setCenterPosAndScale({0, 0}, kHeadScale);
  }
  setChildText(panel, "Text_from", i18n("redpacket_from", {{"name", name}}));
  setChildText(panel, "Text_words", words);
  // The packet stores what is left, not what is taken: with num 10 and 4 left, the text gets 6
  // taken of 10.
  double num = info.table["num"].num();
  setChildText(panel, "Text_shares",
               i18n("redpacket_taken", {{"taken", num - info.left().num()}, {"num", num}}));
}

void redPacketDetail::ctor(const Args&) {
  rows_ = createView<pagedList>(&node().at("ScrollView_log"));
  rows_->init(
      {.row = kShare}, [](int) { return loadLayout("redPacketShare"); },
      [this](int index, Node& row) { fillShare(index, row); });
}

void redPacketDetail::initData(const Args& data) {
  RedPacketInfo info = data[0];
  showRedPacketHead(node(), info, data[1].text());
  log_ = info.log();
  currency_ = redenvelopesCtrl::currencyOf(info);
  // Stays empty if the player has no share, which also clears the text from the layout.
  std::string own;
  for (const Value& share : log_.values())
    if (chatFunctions::getIsPlayerSelf(share["uid"]) == true)
      own = "+" + thousandsText(share["gold"]);
  setChildText(node(), "Text_own", own);
  node().at("Text_nobody").setVisible(log_.isEmpty());
  rows_->show(log_.size());
}

// The latest share comes first.
void redPacketDetail::fillShare(int index, Node& row) {
  // Counts back from the end: in a log of 5, index 0 reads entry 5 and index 4 reads entry 1.
  Value share = log_[log_.size() - index];
  setChildText(row, "Text_gold", thousandsText(share["gold"]));
  if (currency_ != gIDDef::GOLD) row.at("Image_gold").showFrame(itemDesRead::getIcon(currency_));
  Text& name = row.at<Text>("Text_name");
  name.setText(share["nickName"].text());
  bool isOwn = chatFunctions::getIsPlayerSelf(share["uid"]) == true;
  // Both cases set a colour, so a row that is filled again doesn't keep the highlight of another
  // share.
  name.setColor(isOwn ? kOwn : Color{255, 255, 255});
}
