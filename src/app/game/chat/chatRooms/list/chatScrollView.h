// The messages of one chat, with the newest at the bottom. The list shares its records with the
// store; only visible ones have cells.
//
// A screen's layout contains the node CCS_chatScrollView_node, from which
// `chatScrollView::in(*this)` makes the list.
#pragma once

#include <optional>
#include <vector>

#include "app/common/panels/baseView.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

class chatScrollView : public baseView {
 public:
  static Handle<chatScrollView> in(const View& screen);

  // The height of the notice above the oldest message, which offers to load more.
  void setNoticeHeight(double height) { heightNotice_ = height; }
  // Shows a chat. `request` is used to load its history.
  void initWithChatChannel(const HistoryRequest& request, bool ignoreCloseLoading = false);
  // Shows other records. With `ignoreCloseLoading` the caller closes the loading mark.
  void initWithData(const Ref<ChatRows>& rows, bool ignoreCloseLoading = false);
  void setScrollHeightOffset(double offsetH);
  // Resizes the view. What is visible at its bottom stays there.
  void resizeContentSize(Size size);
  // `requestFirst` requests the newest page, repeatedly until it arrives; `requestMore` requests a
  // page of older messages.
  void requestFirst();
  void requestMore();
  void navigateToChatId(long long chatId);
  bool isDataOutSideVisible(const ChatRecord& record) const;
  // Moves the list up when its lowest `covered` points are covered. A short chat moves less,
  // because it is aligned to the top and has free space below.
  void riseAbove(double covered, double seconds = 0);
  // Takes the list's present place as the one where nothing is covered.
  void setRestPlace() { oriPosY_ = node().y(); }
  // The newest red packet above the view that the player may still claim.
  std::optional<ChatRecord> hasRedPacketOutSideVisible() const;
  ScrollView& getScroll() const { return *scroll_; }

  // Mark the cells or the whole list for an update, which the next call of `updateTime` carries
  // out.
  void lazyUpdateScrollCell() { areCellsDue_ = true; }
  void lazyUpdateScroll() { isScrollDirty_ = true; }
  void updateTime();

  bool hasMore() const { return hasMore_; }  // there may be older messages
  bool isScrollUpdatedFirst() const { return isScrollUpdatedFirst_; }
  // `call` runs when the list has been filled for the first time.
  void onScrollUpdateFirst(Fn<void()> call) { onFirst_ = std::move(call); }

  void onMessageListener() override;
  void onExitOther() override;

 protected:
  void ctor(const Args& params) override;

 private:
  struct Shown {
    ChatRecord record;
    Handle<chatBaseNode> cell;
    int nodeType;
  };
  bool isOwn(const Table& message) const;
  int chatType() const { return gChatChannel2ChatTypeUI(place_.chatChannel); }

  void updateAll();
  void updateScrollSize();
  void layOut();
  void layOutUntil(int row, double height);
  void layOutRest();
  double offsetY() const { return -scroll_->innerPosition().y; }
  double viewHeight() const { return scroll_->height(); }
  double measured(ChatRecord record) const;
  int firstRowAbove(double y) const;

  void updateScrollCell();
  bool isShown(const ChatRecord& record) const;
  void showRow(ChatRecord record);
  void release(Shown& shown);
  void placeCell(const Shown& shown);

  void traverseNodesOnce();
  void traverseNodes();
  void awaitRest();
  void scrolled(ScrollEvent event);
  void checkBottom();
  void updateNewNumber();
  void scrollToBottom();
  void scrollToHeight(double y);
  void receiveChatMsg(const Table& message);
  void navigateToRedPacket();
  void showNotice(const char* key);
  void colorNotice();

  Child<ScrollView> scroll_{this, "Size_scrollView"};
  Child<Text> notice_{this, "Text_notice"};
  Child<Node> newButton_{this, "btn_new_number"};
  Child<Text> newLabel_{this, "txt_new_number"};

  HistoryRequest channelData_;
  ChatPlace place_;
  Ref<ChatRows> rows_ = make<ChatRows>();
  Ref<ChatNodeCaches> tableSpare_ = make<ChatNodeCaches>();
  std::vector<Shown> shown_;
  // The lower edges of the rows that have been placed, from the newest on, and then the upper edge
  // of the last one. Other rows are placed as they come near the view, or little by little.
  std::vector<double> edges_;
  int knownRows_ = 0;  // number of rows at the last layout
  TimerId rest_ = 0, settling_ = 0, arrival_ = 0;
  double lastY_ = 0;

  Size scrollSize_;
  double heightNotice_ = 40;
  // The list's y while nothing is covered, and the y to which the list has last been moved.
  std::optional<double> oriPosY_, goal_;
  double covered_ = 0;
  int rise_ = 0;  // the action that moves the list to `goal_`
  bool hasMore_ = true;
  bool fromLoadText_ = false;  // the list has been pulled far enough to load more
  // About the last batch of messages: whether it came from the history, whether it leads back to
  // newer messages, and whether the list must scroll down to it.
  bool isHistoryMsg_ = true, isBackWard_ = false, isNeedScroll_ = false;
  bool isReqRedPacket_ = false;  // looks for a red packet in the next page
  bool isGoingDown_ = false;     // scrolling to the newest message
  long long sought_ = 0;         // id of the message that the list scrolls to, or 0
  bool isPlacing_ = false;       // the list is moved by code, not scrolled
  bool isScrollUpdatedFirst_ = false, isScrollDirty_ = false, areCellsDue_ = false;
  int newNumber_ = 0;
  Fn<void()> onFirst_;
};
