/*
 * Builds a message row from four cells, for the head, the name, the content and the status, and
 * keeps them while messages change. init() hands the record to each cell and then lays them out by
 * the sizes they have taken. The height and width come from one formula, used both for measuring a
 * row without creating it and for placing a filled one. Later changes either touch a single cell,
 * refill the whole row at once, or only discard its measurements. Taps on the bubble and the
 * status arrive through callbacks set at creation.
 */
#include "app/game/chat/chatRooms/cells/chatGroupBaseNode.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatMenuMgr.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/game/chat/chatRooms/cells/chatMenu.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "app/game/chat/chatRooms/cells/chatStatusNode.h"
#include "engine/widgets/scrollView.h"

namespace {

// Distances between the cells of a row.
constexpr double kNameTop = 15;
double nameGap() { return gzym() ? 26 : 0; }
double nameBottom() { return gzym() ? 1 : 0; }
double contentGap() { return gzym() ? 17 : 0; }
double statusGap() { return gzym() ? 3 : 0; }

struct RowParts {
  Size head;
  double addedH;
  Size name, content;
};
// The name and the content stand above each other beside the head, so the wider one counts, and
// the row is at least as high as the head. With gaps of 0, a head of 100 by 100, an added height
// of 10, a name of 150 by 30 and content of 300 by 80 give a width of 100 + 300 = 400 and a height
// of 10 + 30 + 15 + 80 = 135.
Size rowSize(const RowParts& parts) {
  return {parts.head.width + std::max(parts.name.width + nameGap(), parts.content.width),
          std::max(parts.head.height, parts.addedH + parts.name.height + kNameTop + nameBottom() +
                                          parts.content.height)};
}

}  // namespace

Size chatGroupBaseNode::measureSizeWithContent(const ChatRecord& record, int contentType) {
  chatHeadNode::Measure head = chatHeadNode::measureSize(record.table);
  return rowSize({head.size, head.addedH, chatNodeFactory::measureSize(gChatNodeType::name, record),
                  chatNodeFactory::measureSize(contentType, record)});
}

void chatGroupBaseNode::ctor(const Args&) {
  head_ = createView<chatHeadNode>();
  // A voice message that is still playing is stopped before the tap on the head takes effect.
  head_->setBeforeTap([] {
    auto& voices = chatMgr<chatAudioMgr>();
    if (voices.hasCurPlayAudio()) voices.stopCurPlayAudio();
  });
  name_ = chatNodeFactory::createNode(gChatNodeType::name);
  // The subclass chooses the cell through contentType(). The virtual call reaches it because
  // ctor() is an ordinary method and not the C++ constructor. The chosen cell has to be a
  // chatContentNode, since its bubble is used below.
  content_ = chatNodeFactory::createNode(contentType()).as<chatContentNode>();
  status_ = chatNodeFactory::createNode(gChatNodeType::status).as<chatStatusNode>();
  for (const Ref<Node>& cell : {head_.node(), name_.node(), content_.node(), status_.node()})
    node().addChild(cell, 1);
  content_->bubble().setClickHandle([this] { onClickHandler(); });
  // isLongClick() is asked only here, so its answer can't change with the message.
  if (isLongClick()) content_->bubble().setLongClickHandle([this] { onLongClickHandler(); });
  status_->setHandle([this] { onStatusClickHandler(); });
}

void chatGroupBaseNode::setScroll(ScrollView* scroll) {
  chatBaseNode::setScroll(scroll);
  head_->setScroll(scroll);
  for (chatBaseNode* cell : {name_.get(), static_cast<chatBaseNode*>(content_.get()),
                             static_cast<chatBaseNode*>(status_.get())})
    cell->setScroll(scroll);
}

void chatGroupBaseNode::init(ChatRecord record) {
  // The hooks, the layout and the debug view read data_ instead of the parameter, so it is set
  // first. The cells must be filled before alignContent(), which reads their sizes, and the debug
  // view needs the row size set there.
  data_ = record;
  onBeforeInitCustom();
  awaitDresses();
  head_->init(record.table);
  name_->init(record);
  content_->init(record);
  status_->init(record);
  alignContent();
  initDebugView();
  onAfterInitCustom();
}

// Updates the row as soon as missing pictures of the writer's frame and crown have been downloaded.
void chatGroupBaseNode::awaitDresses() const {
  // Both results are dropped; the calls are made for the downloads they start.
  chatFunctions::getShowAvatarFrameId(data_, true);
  chatFunctions::getShowHeadWearId(data_, true);
}

void chatGroupBaseNode::alignContent() {
  Size head = head_->node().size();
  double addedH = head_->addedH();
  Size name{name_->width, name_->height}, content{content_->width, content_->height};
  // Must precede the placing, which uses the new `width` and `height`.
  setCellSize(rowSize({head, addedH, name, content}));
  bool isRight = data_.direction() == gChatDirection::right;
  // `distance` is measured from the edge where the head is.
  auto place = [&](Node& cell, double cellWidth, double distance, double y) {
    // Mirrors the row for messages on the right. In a row 400 wide, a name 150 wide at distance
    // 100 gets x = 100 on the left side and 400 - 100 - 150 = 150 on the right.
    cell.setPosition(isRight ? width - distance - cellWidth : distance, y);
  };
  // The cells are stacked from the top down. In a row 135 high with an added height of 10, a name
  // 30 high and content 80 high, the name lies at 135 - 10 - 30 - 15 = 80 and the content at 0, if
  // nameBottom() is 0.
  double nameY = height - addedH - name.height - kNameTop;
  double contentY = nameY - nameBottom() - content.height;
  place(head_->node(), head.width, 0, height - head.height);
  place(name_->node(), name.width, head.width + nameGap(), nameY);
  double contentX = head.width + contentGap();
  place(content_->node(), content.width, contentX, contentY);
  place(status_->node(), status_->width, contentX + content.width + statusGap(),
        contentY + content.height / 2 - status_->height / 2);
}

// ---- changes of the message

void chatGroupBaseNode::updateNetStatus() { status_->setNetStaus(data_.netStatus()); }
void chatGroupBaseNode::updateReadStatus() { status_->setReadStatus(data_.readStatus()); }
void chatGroupBaseNode::onThemeUpdate() { name_->onThemeUpdate(); }

// Measures and fills the row again at once. The old measurements must go first, and the record
// gets the new size only after init() has worked it out. Unless told otherwise, it then sends a
// message with the channel, the set and the key of this row for the scroll view's update.
void chatGroupBaseNode::reInit(bool ignoreUpdateScroll) {
  ChatMeasures::of(data_).forget();
  init(data_);
  data_.itemWidth(width);
  data_.itemHeight(height);
  if (ignoreUpdateScroll) return;
  VornDSendMessage(
      "MESSAGE_CHAT_UPDATE_SCROLLVIEW",
      {{"chatChannel", data_.chatChannel()}, {"chatSet", data_.chatSet()}, {"key", data_.key()}});
}

// Discards the row's measurements, so that the list fills the row again at its next layout.
void chatGroupBaseNode::onNotifyFileDownloaded(std::string_view, int) {
  chatDataMgr::resetMetaInfo(data_);
  data_.itemWidth(0);
  data_.itemHeight(0);
  ChatMeasures& measures = ChatMeasures::of(data_);
  measures.contentSize.reset();
  measures.bottomTipSize = {};
  measures.markDirty = true;
}

void chatGroupBaseNode::onNotifyKeyFileDownloaded(std::string_view key, int fileType) {
  onNotifyFileDownloaded(key, fileType);
}

// ---- taps

void chatGroupBaseNode::onClickHandler() {
  VornDPlaySound();
  showMenu();
}

void chatGroupBaseNode::onLongClickHandler() { VornDPlaySound(); }

void chatGroupBaseNode::onStatusClickHandler() {
  VornDPlaySound();
  chatMgr<chatSendMgr>().handleNodeStatusClick(data_);
}

void chatGroupBaseNode::showMenu() {
  std::vector<int> menus = chatMgr<chatMenuMgr>().getMenus(data_);
  // A message without menu entries opens nothing.
  if (menus.empty()) return;
  auto place = content_->bubble().getMenuWorldPos();
  // A tall message may begin above the visible part of the list.
  if (scroll()) place.worldPos.y = std::min(place.worldPos.y, scroll()->worldBox().top());
  openChatMenu(
      {.menus = menus, .worldPos = place.worldPos, .alignv = place.alignv, .customData = data_});
}

void chatGroupBaseNode::initDebugView() {
  constexpr const char* kName = "debugText";
  bool isShown = isDebug(data_);
  showOutline(isShown, {255, 0, 0});
  // The row may be filled many times, so the text of the last filling is removed first, even if
  // none is shown now.
  if (Node* old = node().child(kName)) old->removeFromParent();
  if (!isShown) return;
  // The cast drops the decimals that std::to_string would print for a double.
  auto number = [](double value) { return std::to_string((long long)value); };
  auto text = make<Text>(
      "chatId:" + number(data_.chatId()) + ",\ntype:" + number(data_.nodeType()) +
      "\ndir:" + number(data_.direction()) + "\nbubbleId:" + number(data_.bubbleId()) + "," +
      number(data_.showBubbleId()) + "," + number(data_.oriBubbleId()) +
      "\na,hId:" + number(data_.avatarFrameId()) + "," + number(data_.headWearId()) + "\n");
  bool isLeft = data_.direction() == gChatDirection::left;
  text->setName(kName);
  text->setAlign(isLeft ? Align::Left : Align::Right);
  text->setAnchor(isLeft ? 0 : 1, 0.5);
  // The text starts at the edge away from the head and runs outwards from there, so it doesn't
  // cover the row.
  text->setPosition(isLeft ? width : 0, height / 2);
  node().addChild(text, 1);
}
