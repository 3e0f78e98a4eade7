/*
 * Fills one list with a channel's notices and another with its red packets, both through
 * showStream(). The sheet of notices waits above the page: init() puts it there, and onShow() and
 * onHide() slide it in and out. Its list is filled only after a short delay. The screen of red
 * packets shows its list at once and drops the stored messages of its set when it closes.
 */
#include "app/game/chat/chatRooms/chatNoticePages.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/chat/chatThemeMgr.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/game/chat/chatRooms/commonChatBg.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(chatSysContentView, .isPart = true);
VIEW_SAMPLE(chatSysContentView, [] {
  startChat();
  return Args{gChatChannel::KINGDOM};
});
VIEW_PHASE(chatSysContentView, night, [] {
  startChat();
  chatMgr<chatThemeMgr>().changeToChatTheme(gChatTheme::dark);
  return Args{gChatChannel::KINGDOM};
});
VIEW_CLASS(chatRedPacketView);
VIEW_SAMPLE(chatRedPacketView, [] {
  startChat();
  return Args{gChatChannel::ALLIANCE, gChatSet::RED_PACKET};
});

namespace {

constexpr double kAboveBackground = 100;
constexpr double kSlideTime = 0.2, kBindDelay = 0.21;
// How much taller the lists of notices and of red packets are than a channel's list.
constexpr double kNoticesHigher = 25, kPacketsHigher = 150;

void growList(chatScrollView& list, double height) {
  Size size = list.getScroll().size();
  list.resizeContentSize({size.width, size.height + height});
}

// Shows the chat's stored messages. If they don't fill a page, immediately requests messages from
// before the login.
void showStream(chatScrollView& list, const ChatPlace& place) {
  // Worked out before the list is set up, since both calls below depend on the same answer. With a
  // page of 20, 12 stored messages lead to a request and 20 don't.
  const bool needsMore =
      chatMgr<chatDataMgr>().getData(place)->size() < gChatPageSize(place.chatChannel);
  list.initWithChatChannel({.place = place}, needsMore);
  if (needsMore) list.requestFirst();
}

}  // namespace

void chatSysContentView::ctor(const Args&) {
  node().setAnchor(0, 0);
  list_ = chatScrollView::in(*this);
  growList(*list_, kNoticesHigher);
  // A panel 900 high is hidden at y = 1000.
  hiddenHeight_ = node().at("Size_Panel_ChatBg").height() + kAboveBackground;
  bindClick(node().at("Button_toggle"), [this] { onHide(); });
}

void chatSysContentView::init(int chatChannel) {
  node().setPosition(0, hiddenHeight_);
  // The delay is slightly longer than the slide of 0.2 seconds, so a sheet shown right after
  // init() arrives before its list is filled.
  node().run(sequence({delay(kBindDelay), own([this, chatChannel] {
                         showStream(*list_, {chatChannel, gChatSet::NOTICE});
                       })}));
}

void chatSysContentView::slideTo(double y) { node().run(moveTo(kSlideTime, {0, y})); }
void chatSysContentView::onShow() {
  isOpen_ = true;
  slideTo(0);
}
void chatSysContentView::onHide() {
  // Changes when the slide begins, so isOpen() is already false while the sheet is still moving
  // out.
  isOpen_ = false;
  noteOldScreen();
  slideTo(hiddenHeight_);
}

// ---- red packets

void chatRedPacketView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_4097"));
  extendedChild<commonChatBg>(*this, "CCS_commonChatBg_node")->updateTheme();
  list_ = chatScrollView::in(*this);
  growList(*list_, kPacketsHigher);
}

void chatRedPacketView::init(int chatChannel, int chatSet) {
  place_ = {chatChannel, chatSet};
  showStream(*list_, place_);
}

void chatRedPacketView::onExitPanel() {
  // Without a channel, as before init(), there is no stored set to drop.
  if (!place_.chatChannel) return;
  auto& store = chatMgr<chatDataMgr>();
  store.cleanDataNode(place_.chatChannel, place_.chatSet);
  store.cleanData(place_.chatChannel, place_.chatSet);
  chatMgr<chatUnReadMgr>().renewUnReadInfo(place_.chatChannel);
}
