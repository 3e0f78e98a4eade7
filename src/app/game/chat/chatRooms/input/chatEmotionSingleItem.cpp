/*
 * Shows one emoticon that sends itself on a tap, and a page that lays such items out in a grid.
 * The page creates the items and hands them their data and the delegate. An item looks up its
 * group's settings both to draw itself and to send, so without those settings it does neither.
 * When a download finishes whose key matches the item's resource, the item draws itself again.
 */
#include "app/game/chat/chatRooms/input/chatEmotionSingleItem.h"

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/edition.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"

VIEW_CLASS(chatEmotionSingleItem, .isPart = true);
VIEW_CLASS(chatEmotionSinglePage, .isPart = true);

namespace {

constexpr double kWidth = 94, kStillSideInSecond = 73;
constexpr double kRise = 15;  // how far the items are above the middle of their row
constexpr const char* kClear = "common_transparent.png";

}  // namespace

Ref<Node> chatEmotionSingleItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node
                     : loadLayout(target.layout.empty() ? className() : target.layout);
}

void chatEmotionSingleItem::ctor(const Args&) {
  node().at("ImgBg").setVisible(false);
  // The touch also reaches what lies beneath, and `isTap` below keeps a drag that starts on an
  // emoticon from sending it.
  image_->setSwallowsTouches(false);
  image_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) send();
  });
}

void chatEmotionSingleItem::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_FILE_DOWNLOAD_SUCCESS_BY_KEY", [this](const Table& m) {
    if (!data_.reskey().empty() && m["key"].text() == data_.reskey()) updateEmoticon();
  });
}

void chatEmotionSingleItem::initWithData(const Emoticon& data, ChatDelegate* delegate) {
  data_ = data;
  chatDelegate_ = delegate;
  updateEmoticon();
}

void chatEmotionSingleItem::updateEmoticon() {
  auto group = chatDesRead::getEmotionListCfg(data_.packageid());
  if (!group) return;
  Size size = image_->size();
  // Scales to a width of 94 and keeps the proportions: 47 x 50 becomes 94 x 100. An image without
  // a width gets a square.
  size = {kWidth, size.width > 0 ? size.height * kWidth / size.width : kWidth};
  if (group->emoticontype() == gChatEmoticonType::animation) {
    image_->setImages(kClear);
  } else if (data_.img().empty()) {
    // With no image name yet, the current picture and its size stay as they are.
    return;
  } else {
    image_->setImages(data_.img());
    if (gzym()) size = {kStillSideInSecond, kStillSideInSecond};
  }
  image_->setSize(size);
}

void chatEmotionSingleItem::send() {
  auto group = chatDesRead::getEmotionListCfg(data_.packageid());
  if (!group || !chatDelegate_) return;
  chatDelegate_->chatSendOneMessage({.messageType = gChatTypeDef::chat_content_expression,
                                     .message = data_.id(),
                                     .packetId = group->packagename()});
}

// ---- a page of emoticons

Ref<Node> chatEmotionSinglePage::makeNode(const ViewTarget& target) {
  return target.node ? target.node
                     : loadLayout(target.layout.empty() ? className() : target.layout);
}

void chatEmotionSinglePage::initWithData(const Page& page) {
  // A second call without `cleanData` in between changes nothing, even if it brings other data.
  if (std::exchange(isDataInited_, true)) return;
  content_->removeAllChildren();
  const Size cell{content_->width() / page.col, content_->height() / page.row};
  for (int i = 0; i < std::min(page.data.size(), page.row * page.col); ++i) {
    int column = i % page.col, row = i / page.col;
    if (VornDFIsRA()) column = page.col - 1 - column;
    auto item = createView<chatEmotionSingleItem>();
    // `i` counts cells from 0, but the list counts from 1.
    item->initWithData(page.data[i + 1], page.chatDelegate);
    item->node().setSize(cell);
    item->node().setAnchor(0, 0.5);
    // Rows are filled from the top. With a height of 200 and two rows, their items are centred at
    // 165 and 65, which includes the rise of 15.
    item->node().setPosition(column * cell.width,
                             content_->height() - (row + 0.5) * cell.height + kRise);
    item->node().setSwallowsTouches(false);
    content_->addChild(item.node());
  }
}

void chatEmotionSinglePage::cleanData() {
  isDataInited_ = false;
  content_->removeAllChildren();
}
