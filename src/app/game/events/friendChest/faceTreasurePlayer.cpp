#include "app/game/events/friendChest/faceTreasurePlayer.h"

#include <algorithm>
#include <cctype>

#include "app/common/device/httpPicture.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/game/events/friendChest/friendLink.h"
#include "app/state/activities/fbTreasureCtrl.h"
#include "app/state/base/keepAsking.h"

VIEW_CLASS(faceTreasurePlayer);

void showFriendsHead(const Table& info, const char* prefix, Node& target) {
  const std::string head = info["fHead"].text(), id = info["fID"].text();
  const bool isPlain = !id.empty() && std::ranges::all_of(id, [](unsigned char c) {
    return std::isalnum(c) || c == '-' || c == '_';
  });
  if (!head.empty() && isPlain) VornDGetHTTPPic(head, prefix + id, target, target.size());
}

void faceTreasurePlayer::ctor(const Args&) {
  node().setVisible(true);
  bindCellTap(node().at("Button_invite"), [this] { invite(); });
  for (const char* part : {"Image_player", "Text_player"})
    bindCellTap(node().at(part), [this] { help(); });
}

void faceTreasurePlayer::initData(const Table& info) {
  selfInfo_ = info;
  for (const char* part : {"Image_player", "Text_player", "Image_warning"})
    node().at(part).setVisible(!isEmpty());
  for (const char* part : {"Button_invite", "Text_invite"}) node().at(part).setVisible(isEmpty());
  if (isEmpty()) return;
  setChildText(node(), "Text_player", info["fName"].text());
  if (!std::exchange(isHeadLoaded_, !info["fHead"].text().empty()))
    showFriendsHead(info, "FaceBookAvatar_", node().at("Image_player"));
}

void faceTreasurePlayer::setWarning(bool isShown) {
  node().at("Image_warning").setVisible(isShown);
  isHelped_ = !isShown;
}

void faceTreasurePlayer::invite() const {
  const int state = getState_();
  if (state == FriendLink::Linked) openPanel("faceTreasureInviteView");
  const char* tip = state == FriendLink::NotBound      ? "common_text_2240"
                    : state == FriendLink::NotLoggedIn ? "common_text_2243"
                                                       : nullptr;
  if (tip) VornDShowMsgTip(i18n(tip, {{"platform", "Facebook"}}));
}

void faceTreasurePlayer::help() {
  if (isHelped_)
    VornDShowMsgTip(i18n("common_text_2247"));
  else if (!returnFID().empty())
    module<fbTreasureCtrl>().sendHelp(returnFID());
}
