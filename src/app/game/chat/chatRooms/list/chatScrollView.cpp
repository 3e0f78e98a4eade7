/*
 * Shows a chat as a scrolling list that has cells just for the rows near the view. Rows count from
 * 1 at the newest, which is at the bottom, and heights are measured upwards. Changes go through
 * `updateAll`: it places the rows, gives cells to the visible ones and later asks for
 * translations. Scrolling only exchanges cells. `isPlacing_` marks movements the list makes
 * itself, so that they aren't taken for scrolling. Pulling the list beyond its upper end requests
 * older messages, which arrive as a message and start another update.
 */
#include "app/game/chat/chatRooms/list/chatScrollView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/tellLoss.h"
#include "engine/scene/action.h"

VIEW_CLASS(chatScrollView, .isPart = true);

namespace {

constexpr double kWidth = 640;
constexpr double kBegin = 10, kEnd = 10;  // free space below the newest row, and above the notice
constexpr double heightEnableNotice = 55;
// The content's `y` is 0 at the bottom and falls as the player scrolls up. Above -50 the list
// counts as being at the bottom.
constexpr double heightBottomAutoScroll = -50;
constexpr double kScrollTime = 0.3, kNavigateTime = 0.2, kFirstLayout = 0.15;
constexpr double kRestInterval = 0.02, kRestDistance = 5, kTraverseDelay = 0.3;
constexpr int kRowsAtOnce = 40;  // rows out of view that are placed per frame

constexpr Color kNoticeByDay{96, 71, 44}, kNoticeByNight{44, 32, 20};

const std::string kLoadingMark(gShowLoadingMark::chat);

void showLoading() { VornDCreatrNewLoading({}, {.mark = kLoadingMark}); }
void closeLoading() { VornDCloseLoading({}, kLoadingMark); }

}  // namespace

Handle<chatScrollView> chatScrollView::in(const View& screen) {
  return VornDGetExtendChildFromCCSByName(&screen.node(), "CCS_chatScrollView_node",
                                          {.isFitted = true, .assertExist = true})
      .as<chatScrollView>();
}

void chatScrollView::ctor(const Args&) {
  // Row `i` reaches from `edges_[i - 1]` to `edges_[i]`, so there is always one more edge than
  // placed rows.
  edges_ = {kBegin};
  scrollSize_ = scroll_->size();
  tableSpare_->attachTo(*scroll_);
  colorNotice();
  newButton_->setVisible(false);
  bindClick(*newButton_, [this] { scrollToBottom(); });
  scroll_->onScroll([this](ScrollEvent event) { scrolled(event); });
}

// ---- the list's chat

void chatScrollView::initWithChatChannel(const HistoryRequest& request, bool ignoreCloseLoading) {
  channelData_ = request;
  place_ = request.place;
  Ref<ChatRows> rows = chatMgr<chatDataMgr>().getData(place_);
  // A chat without stored rows gets an empty list, so `rows_` can be used without a check.
  initWithData(rows ? rows : make<ChatRows>(), ignoreCloseLoading);
  hasMore_ = true;
  showNotice("common_text_074");
  notice_->setVisible(false);
  if (!oriPosY_)
    setRestPlace();  // only the first time, because later the list may be raised above a long text
}

void chatScrollView::initWithData(const Ref<ChatRows>& rows, bool ignoreCloseLoading) {
  // The old chat's cells become spare before the list forgets them, and the new chat can use them
  // again.
  for (Shown& shown : shown_) release(shown);
  shown_.clear();
  rows_ = rows;
  edges_ = {kBegin};
  knownRows_ = 0;
  isPlacing_ = true;
  scroll_->jumpToBottom();  // where the newest message will be
  isPlacing_ = false;
  showLoading();
  // The first layout waits a moment behind the loading mark. With `ignoreCloseLoading` the mark
  // stays, and arriving messages or the end of the history close it.
  node().run(sequence({delay(kFirstLayout), own([this, ignoreCloseLoading] {
                         updateAll();
                         if (!ignoreCloseLoading) closeLoading();
                         notice_->setVisible(true);
                         isScrollUpdatedFirst_ = true;
                         onFirst_();
                       })}));
}

void chatScrollView::setScrollHeightOffset(double offsetH) {
  resizeContentSize({scrollSize_.width, scrollSize_.height + offsetH});
}

void chatScrollView::resizeContentSize(Size size) {
  // Put back after the resize, so that the content stays where it was in relation to the view.
  Point at = scroll_->innerPosition();
  scroll_->setSize(size);
  scroll_->setInnerPosition(at);
}

bool chatScrollView::isOwn(const Table& message) const {
  return message["chatChannel"].integer() == place_.chatChannel &&
         message["chatSet"].integer() == place_.chatSet &&
         message["key"].text() == place_.key.text();
}

void chatScrollView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_THEME_CHANGED", [this](const Table&) { colorNotice(); });
  auto hear = [this](MessageName name, Fn<void(const Table&)> act) {
    VornDAddMessage(this, name, [this, act = std::move(act)](const Table& message) mutable {
      if (isOwn(message)) act(message);
    });
  };
  hear("MESSAGE_CHAT_ADD_MESSAGE", [this](const Table& m) {
    if (!m["chatData"].isTable()) return;
    // Both flags must be set before `receiveChatMsg`, whose update decides by them whether the
    // list moves.
    isNeedScroll_ = m["isNeedScroll"].isTrue();
    isBackWard_ = m["isBackWard"].isTrue();
    receiveChatMsg(m["chatData"].table());
  });
  hear("MESSAGE_CHAT_HISTORY_END", [this](const Table&) {
    closeLoading();
    showNotice("common_text_085");
    hasMore_ = false;
    VornDSendMessage("MESSAGE_UPDATE_UNREAD_WHEN_SCROLL", {{"chatChannel", place_.chatChannel}});
  });
  hear("MESSAGE_CHAT_UPDATE_SCROLLVIEW", [this](const Table&) { updateAll(); });
  hear("MESSAGE_CHAT_SCROLL_JUMPTO_TOP", [this](const Table&) {
    isGoingDown_ = false;
    // Every row must be placed first, or the jump would end at the last row placed so far.
    layOutUntil(rows_->size(), 0);
    scroll_->jumpToTop();
    VornDSendMessage("MESSAGE_CHAT_CLOSE_MENU", {{"chatChannel", place_.chatChannel}});
  });
  VornDAddMessage(this, "MESSAGE_CHAT_SCROLL_JUMPTO_BOTTOM", [this](const Table& m) {
    if (m["chatChannel"].integer() == place_.chatChannel) scroll_->jumpToBottom();
  });
  VornDAddMessage(this, "MESSAGE_CHAT_EDITBOX_HEIGHT_CHANGE", [this](const Table& m) {
    if (m["chatChannel"].integer() == place_.chatChannel) riseAbove(m["deltaHeight"].num());
  });
  // Whether a tap hit a visible row of this list.
  auto isTapHere = [this](const Value& chatType, const Value& sender) {
    Ref<Node> tapped = sender.object<Node>();
    return tapped && chatType.isNumber() && chatType.integer() == this->chatType() &&
           (VornDIsGameGuide() || scroll_->showsNode(*tapped));
  };
  VornDAddMessage(this, "MESSAGE_CHAT_SHOW_CHAT_MENU", [isTapHere](const Table& m) {
    if (m["itemData"].isTable() && isTapHere(m["itemData"]["chatType"], m["sender"]))
      chatFunctions::ShowPlayerMenu(m["itemData"]);
  });
  VornDAddMessage(this, "MESSAGE_CHAT_CLICK_ON_AVATAR", [isTapHere](const Table& m) {
    if (isTapHere(m["chatType"], m["sender"]))
      VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO", {{"playerID", m["playerID"]}});
  });
  VornDAddMessage(this, "MESSAGE_CHAT_NAVIGATE_TO_RED_PACKET",
                  [this](const Table&) { navigateToRedPacket(); });
}

void chatScrollView::onExitOther() {
  // Off the screen, the list doesn't receive the answer that the loading mark waits for.
  closeLoading();
  tableSpare_->clear();
  if (isPublicChatChannel(place_.chatChannel) && place_.chatSet == gChatSet::TOTAL)
    chatMgr<chatUnReadMgr>().reqReadChatMsg({place_.chatChannel, place_.chatSet});
}

// ---- places of the rows

void chatScrollView::updateAll() {
  updateScrollSize();
  updateScrollCell();
  traverseNodesOnce();
}

void chatScrollView::updateTime() {
  // A full update includes the cells, so one of the two is enough.
  if (isScrollDirty_) {
    updateAll();
  } else if (areCellsDue_) {
    updateScrollCell();
  }
  isScrollDirty_ = areCellsDue_ = false;
}

double chatScrollView::measured(ChatRecord record) const {
  // Two zeros mean that the row hasn't been measured. The result is kept in the record, so later
  // layouts don't measure it again.
  if (record.itemWidth() == 0 && record.itemHeight() == 0) {
    Size size = chatNodeFactory::measureSize(record.nodeType(), record);
    record.itemWidth(size.width);
    record.itemHeight(size.height);
  }
  return record.itemHeight();
}

// Places the rows, at least as far as `row` and as far as `height`.
void chatScrollView::layOutUntil(int row, double height) {
  // The number of edges is also the next row to place. Rows of 60 and 80 turn {10} into {10, 70,
  // 150}, and get the positions 10 and 70.
  int before = int(edges_.size());
  for (int i = before; i <= rows_->size() && (i <= row || edges_.back() < height); ++i) {
    ChatRecord record = (*rows_)[i];
    record.itemPosY(edges_.back());
    edges_.push_back(edges_.back() + measured(record));
  }
  if (int(edges_.size()) != before) layOut();
}

// Sets the height of the content, which ends with the last row that has been placed. The notice
// that offers older messages goes above that row.
void chatScrollView::layOut() {
  double end = edges_.back(), height = end + heightNotice_, at = end;
  if (height < viewHeight()) {  // a short chat is aligned to the top
    // With a view of 500, a notice of 40 and rows that end at 150, everything rises by 310. The
    // rows then end at 460, where the notice begins.
    double rise = viewHeight() - height;
    for (double& edge : edges_) edge += rise;
    for (int i = 1; i < int(edges_.size()); ++i) (*rows_)[i].itemPosY(edges_[i - 1]);
    height = viewHeight();
    at = height - heightNotice_;
  }
  notice_->setY(at);
  if (scroll_->innerSize().height == height + kEnd) return;
  Point position = scroll_->innerPosition();
  // `updateScrollSize` may have set the flag already, so its former value is restored instead of
  // false.
  const bool wasPlacing = std::exchange(isPlacing_, true);
  scroll_->setInnerSize({kWidth, height + kEnd});
  scroll_->setInnerPosition(position);
  isPlacing_ = wasPlacing;
}

void chatScrollView::layOutRest() {
  // Stops when all rows are placed or the store has changed. In the second case `updateScrollSize`
  // has to place the rows anew, and starts this again if some remain.
  if (int(edges_.size()) > rows_->size() || knownRows_ != rows_->size()) {
    node().cancel(std::exchange(rest_, 0));
  } else if (!scroll_->isScrolling() && !scroll_->isDragged()) {
    layOutUntil(int(edges_.size()) + kRowsAtOnce, 0);
  }
}

void chatScrollView::updateScrollSize() {
  isPlacing_ = true;
  // The topmost visible row keeps its place in the view.
  const Shown* top = nullptr;
  for (const Shown& shown : shown_) {
    // A record may have been given another cell since. Such a cell no longer shows where the row
    // is.
    const bool isThere = shown.record.itemNode() == shown.cell.get();
    if (isThere && (!top || shown.record.itemPosY() > top->record.itemPosY())) top = &shown;
  }
  double topBefore = top ? top->record.itemPosY() : 0, before = scroll_->innerPosition().y;
  // Places as many rows as before, plus the new ones. With 60 of 100 rows placed and 3 added, this
  // is 63. It is 0 for a list that hasn't been laid out yet.
  int placed = knownRows_ ? int(edges_.size()) - 1 + std::max(0, rows_->size() - knownRows_) : 0;
  knownRows_ = rows_->size();
  edges_ = {kBegin};
  for (Shown& shown : shown_) {
    // Taking the mark back means that a changed message is set up again once.
    if (std::exchange(ChatMeasures::of(shown.record).markDirty, false)) shown.cell->reInit(true);
  }
  // Without rows `layOutUntil` adds no edge and doesn't call `layOut`, but the notice and the
  // content's height are still needed.
  if (rows_->isEmpty()) layOut();
  // Reaches one view's height beyond the visible part, so that there are rows to scroll into.
  layOutUntil(placed, viewHeight() + std::max(0.0, -before) + viewHeight());
  if (!rest_ && int(edges_.size()) <= rows_->size())
    rest_ = node().every(0, [this](double) { layOutRest(); });
  for (const Shown& shown : shown_) placeCell(shown);
  // The free space below a short chat may have changed, and with it how far the list must rise.
  if (covered_ > 0) riseAbove(covered_);

  // Older messages are added above the visible rows and heights count from the bottom, so the
  // content can keep its `y`.
  bool isOlder = isHistoryMsg_ && !isBackWard_, goesDown = false;
  double y = before;
  if (!isOlder) {
    // Follows new messages if the list is at the bottom, is on its way there or was told to go,
    // but not while it is moving to a sought message.
    goesDown = !sought_ && (before > heightBottomAutoScroll || isNeedScroll_ || isGoingDown_);
    if (goesDown) {
      isNeedScroll_ = false;
      newNumber_ = 0;
      VornDSendMessage("MESSAGE_CHAT_CLOSE_MENU", {{"chatChannel", place_.chatChannel}});
    }
    // If a new message of 60 moves the top row from 300 to 360, the content goes down by 60 and
    // the row stays in place on the screen.
    if (top) y -= top->record.itemPosY() - topBefore;
    updateNewNumber();
  }
  if (scroll_->innerPosition().y != y) scroll_->setInnerPosition({0, y});
  isPlacing_ = false;
  // Comes after `isPlacing_` is cleared, because the scrolling has to bring in cells through
  // `scrolled`.
  if (goesDown) scrollToBottom();
  // New messages may have moved the message that the list is scrolling to.
  if (sought_) navigateToChatId(sought_);
}

void chatScrollView::riseAbove(double covered, double seconds) {
  if (!oriPosY_) setRestPlace();
  covered_ = covered;
  // A short chat has free space below its rows, which may be covered first. If 200 are covered and
  // the rows start 150 higher than usual, the list rises by 50.
  const double y = *oriPosY_ + std::max(0.0, covered - (edges_.front() - kBegin));
  if (y == std::exchange(goal_, y)) return;  // the list is already there, or on its way
  node().stopAction(rise_);
  rise_ = node().run(moveTo(seconds, {node().x(), y}));
}

// ---- cells

// Returns the first row that reaches above `y`.
int chatScrollView::firstRowAbove(double y) const {
  auto above = std::ranges::upper_bound(edges_, y);
  // With edges {10, 70, 150}, a `y` of 70 gives row 2, which starts there. A `y` below all the
  // rows gives row 1.
  return std::max(1, int(above - edges_.begin()));
}

void chatScrollView::placeCell(const Shown& shown) {
  double x =
      shown.record.direction() == gChatDirection::left ? 0 : scrollSize_.width - shown.cell->width;
  shown.cell->node().setPosition(x, shown.record.itemPosY());
}

void chatScrollView::release(Shown& shown) {
  // The record may already belong to another cell, whose reference must stay.
  if (shown.record.itemNode() == shown.cell.get()) shown.record.itemNode(nullptr);
  // Uses the type the cell was taken with, so it is stored among the spare cells of that type.
  chatNodeFactory::addNode(*shown.cell, shown.nodeType, tableSpare_.get());
}

void chatScrollView::showRow(ChatRecord record) {
  auto [cell, isNew] = chatNodeFactory::getNode(record.nodeType(), tableSpare_.get());
  if (isNew) {
    scroll_->addChild(cell.node());
    cell->setScroll(scroll_.get());
  }
  record.itemNode(cell.get());
  cell->init(record);
  shown_.push_back({record, cell, record.nodeType()});
  placeCell(shown_.back());
}

// Whether this list has a cell for the record. The record may still refer to a cell of another
// list, which has closed.
bool chatScrollView::isShown(const ChatRecord& record) const {
  const ChatRow* row = record.itemNode();
  return row && std::ranges::any_of(shown_, [row](const Shown& s) { return s.cell.get() == row; });
}

void chatScrollView::updateScrollCell() {
  // The store may have added rows without telling the list.
  if (knownRows_ != rows_->size()) return updateAll();
  double low = std::max(0.0, offsetY()), high = low + viewHeight();
  layOutUntil(0, high + viewHeight());
  // Cells that left the view are released first, so that the rows below can use them again.
  std::erase_if(shown_, [&](Shown& shown) {
    double y = shown.record.itemPosY();
    bool isSeen = y + shown.record.itemHeight() >= low && y <= high &&
                  shown.record.itemNode() == shown.cell.get();
    if (!isSeen) release(shown);
    return !isSeen;
  });
  for (int i = firstRowAbove(low); i < int(edges_.size()) && edges_[i - 1] <= high; ++i) {
    ChatRecord record = (*rows_)[i];
    if (!isShown(record)) showRow(record);
    // A row counts as read once its lower edge is in view. One that is cut off at the bottom isn't
    // marked here.
    if (edges_[i - 1] >= low) record.table.set("isRead", true);
  }
  // True when the list is pulled more than 55 beyond its upper end: for content of 1000 in a view
  // of 500, from 555 on. The flag then lets the bounce back request older messages.
  if (low > scroll_->innerSize().height - viewHeight() + heightEnableNotice) {
    fromLoadText_ = true;
    if (hasMore_) showNotice("common_text_084");
  }
  VornDSendMessage("MESSAGE_UPDATE_UNREAD_WHEN_SCROLL", {{"chatChannel", place_.chatChannel}});
}

bool chatScrollView::isDataOutSideVisible(const ChatRecord& record) const {
  // A message without a height is too far up to have been placed yet.
  if (record.itemHeight() == 0) return true;
  // Looks only upwards. Rows below the view don't count as outside.
  return record.itemPosY() > std::max(0.0, offsetY()) + viewHeight();
}

// ---- translations of visible messages

void chatScrollView::traverseNodesOnce() {
  // The calls share a key for the channel, so several updates in quick succession lead to one look
  // at the visible rows.
  VornDDelayCallOnce("TraverseNodesKey_" + std::to_string(place_.chatChannel), own([this] {
                       if (isOnStage()) traverseNodes();
                     }),
                     kTraverseDelay);
}

void chatScrollView::traverseNodes() {
  auto& translations = chatMgr<chatTranslateMgr>();
  std::vector<ChatRecord> unread;
  for (const Shown& shown : shown_)
    if (!isDataOutSideVisible(shown.record) &&
        shown.record.dataType() == gChatDataType::dataType_text &&
        translations.needAutoTranslate(shown.record) &&
        !translations.isReqTranslating(shown.record))
      unread.push_back(shown.record);
  if (!unread.empty())
    translations.reqTranslate(std::string(gChatChannel2From(place_.chatChannel)), unread, true,
                              place_.key);
}

// Waits until the content has almost stopped moving, then translates what is visible.
void chatScrollView::awaitRest() {
  node().cancel(settling_);
  settling_ = node().every(kRestInterval, [this](double) {
    double y = scroll_->innerPosition().y;
    // Less than 5 between two looks, 0.02 seconds apart, counts as rest. `lastY_` is renewed each
    // time, also when the list is still fast.
    bool isSlow = std::abs(y - std::exchange(lastY_, y)) < kRestDistance;
    if (!isSlow) return;
    node().cancel(std::exchange(settling_, 0));
    traverseNodesOnce();
  });
}

// ---- scrolling

void chatScrollView::scrolled(ScrollEvent event) {
  if (isPlacing_) return;
  // A player who takes hold of the list, or any event other than scrolling, ends the way down, so
  // the next update doesn't pull the list to the bottom for that reason.
  if (event != ScrollEvent::Scrolling || scroll_->isDragged()) isGoingDown_ = false;
  switch (event) {
    case ScrollEvent::Scrolling:
      updateScrollCell();
      return checkBottom();
    case ScrollEvent::BounceBottom:
      newNumber_ = 0;
      return updateNewNumber();
    case ScrollEvent::BounceTop:
      if (!fromLoadText_) return;
      if (hasMore_) showNotice("common_text_074");
      // Cleared before the request, so that one pull asks once.
      fromLoadText_ = false;
      return requestMore();
    case ScrollEvent::Stopped:
      // While the list moved back, the notice may have changed to "Let go to load more" again.
      if (std::exchange(fromLoadText_, false) && hasMore_) showNotice("common_text_074");
      [[fallthrough]];
    case ScrollEvent::Ended:
      awaitRest();
      return checkBottom();
    default:
      return;
  }
}

void chatScrollView::checkBottom() {
  if (scroll_->innerPosition().y <= heightBottomAutoScroll) return;
  newNumber_ = 0;
  updateNewNumber();
}

void chatScrollView::updateNewNumber() {
  newButton_->setVisible(newNumber_ > 0);
  if (newNumber_ > 0) newLabel_->setText(std::to_string(newNumber_));
}

void chatScrollView::scrollToBottom() {
  // Rows may arrive during the scroll, while the list is still far from the bottom. The flag makes
  // `updateScrollSize` continue to the new end.
  isGoingDown_ = true;
  scroll_->scrollToBottom(kScrollTime);
}

void chatScrollView::colorNotice() {
  notice_->setTextColor(gCurrentChatTheme == gChatTheme::dark ? kNoticeByNight : kNoticeByDay);
}

void chatScrollView::showNotice(const char* key) { notice_->setText(i18n(key)); }

// ---- new and older messages

void chatScrollView::receiveChatMsg(const Table& batch) {
  isHistoryMsg_ = batch["isHistoryMsg"].isTrue();
  // Counted before the update, which sets the number back to 0 if the list follows the new
  // messages.
  if (!isHistoryMsg_) newNumber_ += batch["data"].table().size();
  updateAll();
  // The older rows are in place now, so the search for a red packet is repeated. If it finds none,
  // it requests the next page, and so on.
  if (isHistoryMsg_ && std::exchange(isReqRedPacket_, false))
    VornDSendMessage("MESSAGE_CHAT_NAVIGATE_TO_RED_PACKET");
  closeLoading();
  VornDCloseLoading(scroll_.get());  // the loading mark of an empty list
}

void chatScrollView::requestFirst() {
  keepAsking(*this, [this, isAgain = false]() mutable {
    HistoryRequest page = channelData_;
    // The first request isn't quiet, but its repetitions are.
    page.isQuiet = std::exchange(isAgain, true);
    return chatMgr<chatSendMgr>().requestHistory(page);
  });
}

void chatScrollView::requestMore() {
  if (!hasMore_) return showNotice("common_text_085");
  if (!place_.chatChannel) return;
  showLoading();
  // The list sends this request once it has bounced back: too long after the player's touch for a
  // loss to be reported without `tellLoss`.
  tellLoss(chatMgr<chatSendMgr>().requestHistory(channelData_))
      .then(own([this](const Answer& answer) {
        fromLoadText_ = false;
        // Without an answer no rows will come to search, so the search for a red packet is given
        // up.
        if (!answer.isDone()) isReqRedPacket_ = false;
        if (hasMore_) showNotice("common_text_074");
      }));
}

// ---- finding a message

// Scrolls so that height `y` of the content is at the upper edge of the view.
void chatScrollView::scrollToHeight(double y) {
  isGoingDown_ = false;
  double range = scroll_->innerSize().height - viewHeight();
  // 0 percent is the upper end and 100 the lower one. With content of 1500 and a view of 500, a
  // `y` of 1000 gives 50.
  double percent = range > 0 ? (1 - (y - viewHeight()) / range) * 100 : 0;
  scroll_->scrollToPercent(std::clamp(percent, 0.0, 100.0), kNavigateTime);
}

void chatScrollView::navigateToChatId(long long chatId) {
  ChatRecord record = chatMgr<chatDataMgr>().getExistDataByChatId(
      place_.chatChannel, place_.chatSet, place_.key, chatId);
  // An unknown message must return here, before touches are switched off below.
  if (record.table.isEmpty()) return;
  layOutUntil(rows_->size(), 0);
  // While this is set, updates don't go to the bottom but call this method again, which aims at
  // the message's new place and restarts the wait.
  sought_ = chatId;
  scroll_->setTouchEnabled(false);
  scrollToHeight(record.itemPosY() + record.itemHeight());
  node().cancel(arrival_);
  arrival_ = node().after(kNavigateTime, own([this] {
                            sought_ = 0;
                            scroll_->setTouchEnabled(true);
                          }));
}

std::optional<ChatRecord> chatScrollView::hasRedPacketOutSideVisible() const {
  std::string self = chatFunctions::getSelfId().text();
  // Goes from the newest row upwards, so it finds the nearest unread packet above the view that is
  // from someone else and hasn't expired.
  for (const ChatRecord& row : *rows_)
    if (row.dataType() == gChatDataType::dataType_red_packet && !row.table["isRead"].isTrue() &&
        row.customData()["uinfo"]["id"].text() != self &&
        !chatFunctions::getIsRPExpiredByTime(row.customData()["redPacketInfo"]["sendTime"]) &&
        isDataOutSideVisible(row))
      return row;
  return {};
}

void chatScrollView::navigateToRedPacket() {
  int current = chatMgr<chatDataMgr>().getChatChannel().integer();
  if (isPublicChatChannel(current) && current != place_.chatChannel) return;
  layOutUntil(rows_->size(), 0);
  // Brings the middle of the packet to the middle of the view. A packet of 100 at 2000 in a view
  // of 500 gives an upper edge of 2300, so the view shows 1800 to 2300.
  if (auto packet = hasRedPacketOutSideVisible())
    return scrollToHeight(packet->itemPosY() + packet->itemHeight() / 2 + viewHeight() / 2);
  isGoingDown_ = false;
  scroll_->scrollToTop(kNavigateTime);
  // Set before the request, so that `receiveChatMsg` resumes the search when the older messages
  // arrive.
  isReqRedPacket_ = true;
  requestMore();
}
