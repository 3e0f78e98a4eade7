// A notice of a chat room in its frame, as the older rows show it.
#pragma once

#include "app/state/chat/chatRecords.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class chatSystemInfoBox : public View {
 public:
  // Shows a notice of a chat room. Other records are ignored.
  void initWithData(const ChatRecord& record);
  double getItemWidth() const { return itemWidth; }
  double getItemHeight() const { return itemHeight; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  double itemWidth = 600, itemHeight = 90;
  Image* frame_ = nullptr;
  Text* label_ = nullptr;
};
