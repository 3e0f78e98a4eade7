/*
 * Shows a message's network state as an icon and its unread state as a dot, in a fixed square.
 * `init` derives both from the record, and the two setters can update them later without a new
 * `init`. A transparent button over the icon is visible for a lost message and runs the handler
 * given to `setHandle`.
 */
#include "app/game/chat/chatRooms/cells/chatStatusNode.h"

#include "app/constdef/edition.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/scene/action.h"
#include "engine/widgets/button.h"

CHAT_CELL(chatStatusNode, gChatNodeType::status);

namespace {

constexpr Point kMiddle{chatStatusNode::kSide / 2, chatStatusNode::kSide / 2};
constexpr double kTranslatingSeconds = 0.25;

}  // namespace

void chatStatusNode::ctor(const Args&) {
  setCellSize({kSide, kSide});
  icon_ = node().add(make<Sprite>("chat_refresh.png"));
  icon_->setPosition(kMiddle);
  redPoint_ =
      node().add(make<Sprite>(gzym() ? "zym_liangtian_bg_dianliang.png" : "chat_redpoint.png"));
  redPoint_->setY(gzym() ? 50 : kMiddle.y);
  button_ = node().add(make<Button>("common_transparent.png", "common_transparent.png"), 1);
  button_->setSize({kSide, kSide});
  button_->setPosition(kMiddle);
  button_->setPressZoom(false);
  button_->setSwallowsTouches(false);
  button_->onClick([this] { handle_(); });
}

void chatStatusNode::init(ChatRecord record) {
  // The record is stored first, because `setReadStatus` takes the message's direction from it.
  data_ = record;
  setNetStaus(record.netStatus());
  setReadStatus(record.readStatus());
  showOutline(isDebug(record), {0, 255, 255});
}

void chatStatusNode::setNetStaus(int netStatus) {
  std::string_view status = gChatNetStatus2NodeStatus(netStatus);
  // The icon may still be spinning, or stand at an angle, from the state it showed before.
  icon_->stopActions();
  icon_->setRotation(0);
  icon_->setVisible(status != gChatNodeStatus::normal);
  button_->setVisible(status == gChatNodeStatus::warning);
  if (status == gChatNodeStatus::loading) {
    icon_->setFrame("chat_refresh.png");
    icon_->run(repeatForever(rotateBy(1, 360)));
  } else if (status == gChatNodeStatus::warning) {
    icon_->setFrame("chat_resend.png");
  } else if (status == gChatNodeStatus::translating) {
    icon_->run(repeatForever(
        animate({{"icon_translation_ar.png", "icon_translation_en.png"}, kTranslatingSeconds})));
  }
}

// Shows the dot while the message is unread, at the edge next to the bubble.
void chatStatusNode::setReadStatus(int readStatus) {
  redPoint_->setVisible(readStatus == gChatReadStatus::unread);
  double half = redPoint_->width() / 2;
  // A dot 20 wide gets x = 65 - 10 = 55 for a message on the right, and x = 10 otherwise.
  redPoint_->setX(data_.direction() == gChatDirection::right ? kSide - half : half);
}
