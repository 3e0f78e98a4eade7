/*
 * Shows a chat room notice centred in a frame that grows with its text. The constructor builds
 * frame and label with provisional sizes; initWithData() measures the text, then sizes the frame
 * and the row from it, so getItemHeight() should be read afterwards.
 */
#include "app/game/chat/chatRooms/older/chatSystemInfoBox.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/labels.h"
#include "app/constdef/chat/chatDataDef.h"

VIEW_CLASS(chatSystemInfoBox);

namespace {

constexpr double kMaxText = 400;
constexpr double kWider = 32, kHigher = 12, kRowHigher = 20;

}  // namespace

Ref<Node> chatSystemInfoBox::makeNode(const ViewTarget& target) {
  bool isGiven = target.node || !target.layout.empty();
  return isGiven ? View::makeNode(target) : make<Node>(classKey());
}

void chatSystemInfoBox::ctor(const Args&) {
  frame_ = node().add(make<Image>("frame_mailinfo_10.png"));
  frame_->setCapInsets({10, 10, 72, 14});
  frame_->setSize({160, 34});
  frame_->setPosition(itemWidth / 2, 40);
  label_ = frame_->add(make<Text>());
  label_->setVerticalAlign(VerticalAlign::Center);
  label_->setAlign(Align(VornDFLabelR()));
}

void chatSystemInfoBox::initWithData(const ChatRecord& record) {
  // An ignored record leaves the earlier text and height in place.
  if (record.dataType() != gChatDataType::dataType_chatroom_sys_op) return;
  // Undoes the wrapping of an earlier notice, so that the width measured below is that of a single
  // line.
  setOneLine(*label_);
  label_->setText(record.content());
  if (double width = label_->width(); width > kMaxText || width == 0)
    VornDGetAutoHeightLabel(*label_, kMaxText);
  // A label of 200 by 24 gives a frame of 232 by 36 and a row 56 high.
  frame_->setSize({label_->width() + kWider, label_->height() + kHigher});
  label_->setPosition(frame_->width() / 2, frame_->height() / 2);
  itemHeight = frame_->height() + kRowHigher;
  frame_->setPosition(itemWidth / 2, itemHeight / 2);
}
