/*
 * Shows a public channel's messages and input bar, with one tip for unread messages and one for
 * red packets. The ctor places the parts, and init() then binds them to a channel and starts the
 * requests for its unread state. The unread tip is decided only when both the report about this
 * channel and the list's first scroll update have arrived, in either order. A tap on it jumps to
 * the message if it is stored, and otherwise requests the history up to it.
 */
#include "app/game/chat/chatRooms/chatContentView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/awaitContents.h"
#include "app/state/chat/langRead.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(chatContentView, .isPart = true);
VIEW_SAMPLE(chatContentView, [] {
  startChat();
  return Args{gChatChannel::CAMP};
});

namespace {

constexpr double kWidth = 640, kNoticeHeight = 95, kMoveTime = 0.25;
constexpr double kTitleIconX = 157;
constexpr double kTipHeight = 54, kTipEnd = 28;  // free space at the end of a tip
constexpr double kCountGap = 12, kArrowWidth = 32;
constexpr double kPacketGap = 8, kPacketWidth = 39 * 0.6;
constexpr double kMostPacketText = 56;  // with a wider text, the tip would cover the messages

}  // namespace

void chatContentView::initCfg() {
  tipOffset = 250;
  rpOffset = 310;
}

chatContentView::Tip chatContentView::tip(const char* suffix) {
  // An empty suffix picks the node ending in "text", any other the one ending in "rp". The parts
  // inside carry the suffix itself, so "_rp" finds "chat_tip_bg_rp".
  Node& tip = node().at(std::string("Top_chat_tip_node_") + (*suffix ? "rp" : "text"));
  auto part = [&](const char* name) -> Node& { return tip.at(std::string(name) + suffix); };
  return {&tip, static_cast<Image*>(&part("chat_tip_bg")),
          static_cast<Text*>(&part("chat_tip_text")), &part("chat_tip_icon")};
}

void chatContentView::ctor(const Args&) {
  // Must come before the tips are placed, because it sets the offsets used below. An edition that
  // overrides it therefore moves the tips too.
  initCfg();
  unReadTip_ = tip("");
  packetTip_ = tip("_rp");
  unReadTip_.ground->onClick([this] { goToUnRead(); });
  bindClick(*packetTip_.ground, [this] { openRedPackets(); });
  const double top = Stage::get().display().height;
  for (auto [tip, offset] : {std::pair{&unReadTip_, tipOffset}, std::pair{&packetTip_, rpOffset}}) {
    tip->node->setAnchor(0, 0);
    // The offsets count from the top: on a display 1136 high, an offset of 250 gives y = 886.
    tip->node->setPosition(VornDFPosXForRight(kWidth), top - offset);
    tip->node->setVisible(false);
    tip->ground->setPosition(0, 0);
    tip->ground->setFlipped(VornDFIsRA(), false);
  }
  titleIcon_->setFlipped(VornDFIsRA(), false);
  titleIcon_->setX(VornDFPosXForRight(kTitleIconX));
  bindClick(node().at("btn_top_info"), [this] { openSysContentView(); });
  list_ = chatScrollView::in(*this);
  list_->setNoticeHeight(kNoticeHeight);
  list_->onScrollUpdateFirst([this] { onScrollUpdateFirst(); });
  bottom_ = extendedChild<chatBottomView>(*this, "CCS_chatBottomView_node");
  bottom_->setMaxCharCount(gChatMaxLength::normalChatLength);
  bottom_->setViewType("chatView");
  setOriScrollViewPos();
  initUi();
}

// ---- the channel

void chatContentView::init(int chatChannel, ChatDelegate* chatDelegate) {
  chatChannel_ = chatChannel;
  chatDelegate_ = chatDelegate;
  // Another kind of channel gets no title, list or history here, but its bar and the unread
  // requests are still set up below.
  if (isPublicChatChannel(chatChannel)) {
    if (std::string title = titleOf(chatChannel, false); !title.empty()) title_->setText(title);
    if (chatChannel == gChatChannel::ALLIANCE) showTitleLine(!titleOf(chatChannel, false).empty());
    list_->initWithChatChannel({.place = {chatChannel}});
    list_->setScrollHeightOffset(offsetH);
    // Right after the login the newest messages may still be on their way.
    if (chatMgr<chatDataMgr>().getData({chatChannel})->isEmpty())
      awaitContents(*this, list_->getScroll(), [chatChannel] {
        return chatMgr<chatSendMgr>().requestHistory({.place = {chatChannel}, .startId = 0});
      });
  }
  bottom_->setChatChannel(chatChannel);
  bottom_->setChatDelegate(chatDelegate);
  keepAsking(*this, [chatChannel] { return chatMgr<chatUnReadMgr>().reqUnReadInfo(chatChannel); });
  _isInit_ = true;
  setTrumpetPosX();
}

// Returns the title of the channel's page. The alliance's page has none if the player has no
// alliance or fights for a team.
std::string chatContentView::titleOf(int chatChannel, bool isWrapped) const {
  if (chatChannel == gChatChannel::AREA)
    return langRead::getLangDesFromLang(GameLanguageCopy.empty() ? "en" : GameLanguageCopy);
  if (chatChannel != gChatChannel::ALLIANCE) return worldMapDefine::getKingdomName(true);
  if (worldMapDefine::isInRemains()) return i18n("dragonbattle_text_03");
  if (worldMapDefine::isInCloudPeak()) return i18n("Teamfight_text_02");
  const allianceMgr& alliance = module<allianceMgr>();
  if (!alliance.hasJoinAlliance() || worldMapDefine::isInTeamStatus()) return {};
  std::string name = alliance.getAllianceProperty("name").text();
  return isWrapped ? mailFunctions::getWrappedName(alliance.getAllianceProperty("abbr"), name)
                   : name;
}

void chatContentView::showTitleLine(bool isShown) {
  title_->setVisible(isShown);
  titleIcon_->setVisible(isShown);
}

void chatContentView::initTop(int chatChannel) {
  if (!isPublicChatChannel(chatChannel)) return;
  if (std::string title = titleOf(chatChannel, true); !title.empty()) title_->setText(title);
}

void chatContentView::openSysContentView(bool) {
  // The sheet is created and bound to chatChannel_ on the first opening only, so init() has to
  // come before. Later openings slide the same sheet in again.
  if (!sysContentView_) {
    sysContentView_ = createView<chatSysContentView>();
    node().addChild(sysContentView_.node(), 2);
    sysContentView_->init(chatChannel_);
  }
  sysContentView_->onShow();
}

bool chatContentView::closeSysContentView() {
  if (!sysContentView_ || !sysContentView_->isOpen()) return false;
  sysContentView_->onHide();
  return true;
}

void chatContentView::onOffsetUI(double offsetY, double duration) {
  bottom_->node().stopActions();
  bottom_->node().run(moveTo(kMoveTime, {bottom_->node().x(), offsetY}));
  // The list has to clear the bar as well as what lies below it: with an offset of 300 and a bar
  // grown by 20, it gets 320.
  list_->riseAbove(offsetY + bottom_->growth(), duration);
}

void chatContentView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_UPDATE_TIP", [this](const Table& m) {
    if (m["chatChannel"].integer() != chatChannel_) return;
    // Set before updateUnReadTip(), which does nothing while the flag is false.
    isUnReadTipBack_ = true;
    updateUnReadTip();
    updateRedPacketTip();
    chatMgr<chatUnReadMgr>().reqReadChatMsg({chatChannel_});
  });
  VornDAddMessage(this, "MESSAGE_UPDATE_UNREAD_WHEN_SCROLL", [this](const Table& m) {
    if (m["chatChannel"].integer() == chatChannel_) updateUnReadTipWhenScroll();
  });
}

// ---- unread messages

void chatContentView::onScrollUpdateFirst() {
  // Makes up for a report that came before the list was ready, when updateUnReadTip() had to give
  // up. Once the tip has been decided, scroll updates no longer pass through here.
  if (isUnReadTipBack_ && !isUnReadTipInitFirst_) updateUnReadTip();
}

void chatContentView::updateUnReadTip() {
  if (!isUnReadTipBack_ || !list_->isScrollUpdatedFirst()) return;
  auto unRead = chatMgr<chatUnReadMgr>().getUnReadInfo(chatChannel_);
  if (!unRead || !needShowUnReadNum(*unRead)) {
    unReadTip_.node->setVisible(false);
  } else if (!isChatTipClick_) {
    resizeTextTip(unRead->num);
    // Takes the icon's current place as its rest, so resizeTextTip() has to come first. That also
    // puts an icon caught in the middle of a bounce back in its proper place.
    bounceIcon();
    unReadTip_.node->setVisible(true);
  }
  // Also set when the tip stays hidden: what counts is that the decision was made, not how it
  // turned out.
  isUnReadTipInitFirst_ = true;
}

// Scrolling can only hide the tip. Once hidden, it isn't brought back by scrolling away from the
// message again.
void chatContentView::updateUnReadTipWhenScroll() {
  if (!unReadTip_.node->isVisible()) return;
  auto unRead = chatMgr<chatUnReadMgr>().getUnReadInfo(chatChannel_);
  if (!unRead || !needShowUnReadNum(*unRead)) unReadTip_.node->setVisible(false);
}

bool chatContentView::needShowUnReadNum(const chatUnReadMgr::UnRead& unRead) const {
  if (!unRead.chatId || !list_->hasMore() || unRead.num <= 0) return false;
  // A message that isn't stored can't be in the list, so it surely still has to be reached.
  if (!chatMgr<chatDataMgr>().hasExistData(chatChannel_, gChatSet::TOTAL, {}, unRead.chatId))
    return true;
  for (const ChatRecord& row : *chatMgr<chatDataMgr>().getData({chatChannel_}))
    if (row.chatId() == unRead.chatId && !gFakeDataTypeMap(row.dataType()))
      return list_->isDataOutSideVisible(row);
  return false;
}

void chatContentView::goToUnRead() {
  unReadTip_.node->setVisible(false);
  // Set before the jump or the request, so that a report arriving in the meantime can't show the
  // tip again.
  isChatTipClick_ = true;
  auto& unReadMgr = chatMgr<chatUnReadMgr>();
  const auto unRead = unReadMgr.getUnReadInfo(chatChannel_);
  if (!unRead) return;
  if (chatMgr<chatDataMgr>().hasExistData(chatChannel_, gChatSet::TOTAL, {}, unRead->chatId))
    return list_->navigateToChatId(unRead->chatId);
  // If the request isn't done, the flag is cleared and the tip decided anew, so that the player
  // can tap it again. After a successful one the tip stays hidden.
  unReadMgr.requestAllHistoryData({chatChannel_}, *unRead).then(own([this](const Answer& page) {
    if (page.isDone()) return;
    isChatTipClick_ = false;
    updateUnReadTip();
  }));
}

void chatContentView::updateRedPacketTip() {
  auto unRead = chatMgr<chatUnReadMgr>().getUnReadInfo(chatChannel_);
  // Unlike the unread tip, this one depends neither on the place of the list nor on an earlier
  // tap.
  const bool isShown = unRead && unRead->hasRedPacket;
  packetTip_.node->setVisible(isShown);
  if (isShown) resizeRPTip();
}

void chatContentView::openRedPackets() {
  openPanel("chatRedPacketView", {chatChannel_, gChatSet::RED_PACKET});
}

// ---- the tips grow with their texts, from the edge of the screen inwards

void chatContentView::resizeTextTip(int count) {
  auto& [node, ground, text, icon] = unReadTip_;
  text->setText(std::to_string(count));
  // A count 30 wide gives 12 + 30 + 12 + 32 + 28 = 114.
  const double width = kCountGap + text->width() + kCountGap + kArrowWidth + kTipEnd,
               side = VornDFIsRA() ? 1 : -1;
  node->setSize(width, kTipHeight);
  ground->setSize({width, kTipHeight});
  // The side is -1, or 1 in a mirrored layout, so that the parts run inwards from the edge. A
  // count 30 wide gets x = -(12 + 15) = -27.
  text->setPosition(side * (kCountGap + text->width() / 2), 0);
  // Two gaps and the whole text come before the icon: for a count 30 wide, x = -(24 + 30 + 16) =
  // -70.
  icon->setPosition(side * (2 * kCountGap + text->width() + kArrowWidth / 2), 1);
}

void chatContentView::resizeRPTip() {
  auto& [node, ground, text, icon] = packetTip_;
  text->setText(i18n("common_text_1794"));
  // Only shrinks a text, never enlarges it: one 80 wide gets the scale 56 / 80 = 0.7, one 40 wide
  // keeps 1.
  text->setScale(std::min(1.0, kMostPacketText / text->width()));
  // The width of a text doesn't include its scale, hence the product. A text 80 wide at 0.7 counts
  // as 56, and the tip becomes 8 + 56 + 8 + 23.4 + 28 = 123.4 wide.
  const double textWidth = text->width() * text->scaleX(),
               width = kPacketGap + textWidth + kPacketGap + kPacketWidth + kTipEnd,
               side = VornDFIsRA() ? 1 : -1;
  node->setSize(width, kTipHeight);
  ground->setSize({width, kTipHeight});
  text->setPosition(side * (kPacketGap + textWidth / 2), 0);
  icon->setPosition(side * (2 * kPacketGap + textWidth + kPacketWidth / 2), 0);
}

void chatContentView::bounceIcon() {
  Node& icon = *unReadTip_.icon;
  const Point rest = icon.position();
  icon.stopActions();
  // One round waits a second, then moves three times between 4 above and 2 below the rest place: 1
  // + 3 * 0.6 + 0.1 = 2.9 seconds in all.
  std::vector<Action> steps{delay(1)};
  for (int i = 0; i < 3; ++i) {
    steps.push_back(moveTo(0.4, rest + Point{0, 4}));
    steps.push_back(moveTo(0.2, rest - Point{0, 2}));
  }
  // Without this step the icon would spend the pause of the next round 2 below its place.
  steps.push_back(moveTo(0.1, rest));
  icon.run(repeatForever(sequence(steps)));
}
