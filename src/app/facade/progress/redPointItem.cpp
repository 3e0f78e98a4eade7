#include "app/facade/progress/redPointItem.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/facade/progress/redPoints.h"

VIEW_CLASS(redPointItem);

void redPointItem::initData(const Value& redPointName) {
  name_ = redPointName;
  showCount(0);
}

void redPointItem::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE", [this](const Table& message) {
    if (message["type"] == name_) showCount(message["count"].num());
  });
}

void redPointItem::showCount(double count) {
  node().setVisible(count > 0);
  if (Node* badge = node().find("Image_badge")) VornDShowRedPoint(*badge, count);
}
