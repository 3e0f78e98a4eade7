/*
 * Reuses the line of chatMainUIViewBox for notices by fixing the set to NOTICE and putting the
 * writer's head before the name. initWithData reads the newest notice, chooses between the two top
 * nodes, fills the line if there is a notice, and then writes the title. Later messages arrive
 * through the inherited updateData, which calls back into updateContent_Head. The empty
 * showDefaultTip means that no tip appears when there is nothing to show.
 */
#include "app/game/chat/chatRooms/strip/chatMainUIViewBoxForNotice.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatStart.h"
#include "app/game/chat/chatRooms/chatContentView.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/langRead.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(chatMainUIViewBoxForNotice);
VIEW_SAMPLE(chatMainUIViewBoxForNotice, [] {
  startChat();
  chatMgr<chatSendMgr>().requestHistory({.place = {gChatChannel::KINGDOM, gChatSet::NOTICE}});
  return Args{Table{{"chatChannel", gChatChannel::KINGDOM}}};
});

namespace {

constexpr double kTitleX = 310, kTitleGap = 20;
constexpr const char* kNpc = "common_npc.png";

}  // namespace

void chatMainUIViewBoxForNotice::ctor(const Args& params) {
  // Set before the data may be filled in at the end of this method, since the width decides where
  // texts are cut.
  limitWidth = 580;
  titleIcon_->setFlipped(VornDFIsRA(), false);
  head_->setVisible(false);
  bindClick(node().at("Button_notify"), [this] {
    // The page is held weakly, so the button does nothing if no page was given or it is gone. A
    // node given as contentView must belong to a chatContentView.
    if (contentView_) contentView_->as<chatContentView>().openSysContentView();
  });
  if (!params.empty()) initWithData(params[0].table());
}

// Takes the place of the base listener without calling it, so this view doesn't react to changed
// translations.
void chatMainUIViewBoxForNotice::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_UPDATE_CHAT_BOX", [this](const Table& m) { updateData(m); });
}

void chatMainUIViewBoxForNotice::initWithData(const Table& data) {
  contentView_ = dynamic_cast<Node*>(data["contentView"].object());
  chatChannel = data["chatChannel"].integer();
  // Must be set before newest() and updateData, which both go by chatSet.
  chatSet = gChatSet::NOTICE;
  if (!chatChannel) return;
  ChatRecord notice = newest();
  bool hasNotice = !notice.table.isEmpty();
  switchTop(hasNotice);
  head_->setVisible(false);
  if (hasNotice)
    updateData({{"chatChannel", chatChannel}, {"chatSet", chatSet}, {"content", notice}});
  initTop();
}

// Tries the picture in steps: an avatar with an image id, then the image id alone, then a frame
// named in the server's message. The server's own imageId goes before that of the record, and its
// avatar is used whenever there is such a message.
void chatMainUIViewBoxForNotice::updateContent_Head(const ChatRecord& record) {
  Table sent = record.serverMsg();
  bool isSent = !sent.isEmpty();
  Value imageId = isSent ? sent["imageId"] : Value();
  if (imageId.isNothing()) imageId = record.imageId();
  Value avatar = isSent ? sent["avatar"] : record.avatarUrl();
  std::string name = sent["imgPlayer"].text();
  // Cleared ahead of all branches, so that a plain frame doesn't keep the key that belonged to the
  // picture before.
  headImage_->fields().set("curlKey", {});
  if (!imageId.isNothing() && !avatar.text().empty()) {
    VornDGetHeadFromManager(&*headImage_, imageId, avatar, false, record.playerId());
  } else if (!imageId.isNothing()) {
    // An image id of 0 stands for a sender who is no player and gets the common NPC picture.
    headImage_->setFrame(imageId.num() == 0 ? kNpc : lordLocalData::getHead(imageId));
  } else if (!name.empty()) {
    headImage_->setFrame(name);
  } else {
    // Without a picture the head isn't added, so the name moves up to the start of the line.
    return;
  }
  add(*head_);
}

// The pages of the kingdom and the area never show a notice at the top.
void chatMainUIViewBoxForNotice::switchTop(bool hasNotice) {
  bool isPlain = chatChannel == gChatChannel::KINGDOM || chatChannel == gChatChannel::AREA;
  node().at("Node_notice").setVisible(hasNotice && !isPlain);
  node().at("Node_normal").setVisible(!hasNotice || isPlain);
}

void chatMainUIViewBoxForNotice::initTop() {
  titleIcon_->setVisible(true);
  if (chatChannel == gChatChannel::AREA) {
    title_->setText(
        langRead::getLangDesFromLang(GameLanguageCopy.empty() ? "en" : GameLanguageCopy));
  } else if (chatChannel != gChatChannel::ALLIANCE) {
    title_->setText(worldMapDefine::getKingdomName(true));
  } else {
    const allianceMgr& alliances = module<allianceMgr>();
    // The alliance's name and icon need a membership and no team status; otherwise the icon is
    // hidden.
    bool isNamed = alliances.hasJoinAlliance() && !worldMapDefine::isInTeamStatus();
    titleIcon_->setVisible(isNamed);
    if (isNamed) title_->setText(alliances.getAllianceProperty("name").text());
    // These two come after the alliance's name because they replace it; if both hold, the later
    // one stays.
    if (worldMapDefine::isInRemains()) title_->setText(i18n("dragonbattle_text_03"));
    if (worldMapDefine::isInCloudPeak()) title_->setText(i18n("Teamfight_text_02"));
  }
  // Only visible parts are centred, so a title without its icon sits in the middle by itself.
  std::vector<Node*> shown;
  if (titleIcon_->isVisible()) shown.push_back(&*titleIcon_);
  shown.push_back(&*title_);
  VornDToCenterEx(shown, kTitleX, VornDFIsRA(), kTitleGap, true);
}
