// A text in its bubble, with its links and pictures.
#pragma once

#include "app/common/widgets/HtmlRichText.h"
#include "app/game/chat/chatRooms/cells/chatContentNode.h"

struct Touch;

class chatTextNode : public chatContentNode {
 public:
  static Size measureSize(const ChatRecord& record);
  // Receives touches that begin on the text, and taps on it, before the bubble does.
  using RichHandle = Fn<void(HtmlRichText& text, const Touch& touch)>;
  void setRichHandle(RichHandle handle) { richHandle_ = std::move(handle); }

 protected:
  void ctor(const Args& params) override;
  void initContent(const ChatRecord& record) override;
  void alignContent() override;

 private:
  void showText(const ChatRecord& record);
  void onTextEvent(const Touch& touch);

  Handle<HtmlRichText> text_;
  RichHandle richHandle_;
};
