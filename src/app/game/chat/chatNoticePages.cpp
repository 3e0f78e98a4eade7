/*
 * Runs two pages around a chatScrollView: a notice sheet that slides down into view and back up,
 * and a panel with the packets of a channel. Both set the list's height in `ctor` and bind it to a
 * place in `init`, where they request entries if the store has none for it. On exit the panel
 * clears its place in the store and asks for the channel's unread state again, while the sheet
 * just moves out of view.
 */
#include "app/game/chat/chatNoticePages.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/chat/chatStart.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "engine/scene/action.h"

VIEW_CLASS(chatSysContentView, .isPart = true);
VIEW_SAMPLE(chatSysContentView, [] {
  startChat();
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
constexpr double kSheetEdges = 64;      // of the sheet, with its button
constexpr double kPacketsHigher = 150;  // than the list of a channel

void setListHeight(chatScrollView& list, double height) {
  list.resizeContentSize({list.getScroll().width(), height});
}

}  // namespace

void chatSysContentView::ctor(const Args&) {
  node().setAnchor(0, 0);
  list_ = chatScrollView::in(*this);
  const double sheet = node().at("Size_Panel_ChatBg").height();
  setListHeight(*list_, sheet - kSheetEdges);
  // The hidden position is 100 points more than the sheet's own height, so a sheet of 600 waits at
  // y 700.
  hiddenHeight_ = sheet + kAboveBackground;
  bindClick(node().at("Button_toggle"), [this] { onHide(); });
}

void chatSysContentView::init(int chatChannel) {
  node().setPosition(0, hiddenHeight_);
  // The list is bound after 0.21 seconds, slightly longer than a slide, so a slide started right
  // after `init` has ended before the cells are built.
  node().run(sequence({delay(kBindDelay), own([this, chatChannel] {
                         ChatPlace place{chatChannel, gChatSet::NOTICE};
                         list_->initWithChatChannel({.place = place});
                         if (chatMgr<chatDataMgr>().getData(place)->isEmpty()) list_->requestMore();
                       })}));
}

void chatSysContentView::slideTo(double y) { node().run(moveTo(kSlideTime, {0, y})); }
void chatSysContentView::onShow() { slideTo(0); }
void chatSysContentView::onHide() { slideTo(hiddenHeight_); }

// ----

void chatRedPacketView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_854"));
  list_ = chatScrollView::in(*this);
  setListHeight(*list_, list_->getScroll().height() + kPacketsHigher);
}

void chatRedPacketView::init(int chatChannel, int chatSet) {
  place_ = {chatChannel, chatSet};
  list_->initWithChatChannel({.place = place_});
  if (chatMgr<chatDataMgr>().getData(place_)->isEmpty()) list_->requestMore();
}

void chatRedPacketView::onExitPanel() {
  // A channel of 0 means that no place was set, so there is nothing to clear.
  if (!place_.chatChannel) return;
  auto& store = chatMgr<chatDataMgr>();
  store.cleanDataNode(place_.chatChannel, place_.chatSet);
  store.cleanData(place_.chatChannel, place_.chatSet);
  chatMgr<chatUnReadMgr>().reqUnReadInfo(place_.chatChannel);
}
