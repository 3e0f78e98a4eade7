// A text message, with the actions of its links and pictures.
#pragma once

#include "app/game/chat/chatRooms/cells/chatExtraNode.h"
#include "app/game/chat/chatRooms/cells/chatGroupBaseNode.h"

class HtmlRichText;

class chatGroupTextNode : public chatGroupBaseNode {
 public:
  static Size measureSize(const ChatRecord& record);

 protected:
  void ctor(const Args& params) override;
  int contentType() const override;
  void onBeforeInitCustom() override;
  void onAfterInitCustom() override;
  void onClickHandler() override;

 private:
  static void prepare(const ChatRecord& record);
  void onRichEventHandler(HtmlRichText& text, const Touch& touch);
  // Handles a tap on a link or picture in the text. Returns false if the tap does nothing there and
  // counts for the whole message.
  bool onRichClickHandler(const Value& element);
  void onRichLink_coordinate(const Value& element);
  void logBuildHelp() const;

  Handle<chatExtraNode> extra_;
  bool isClickOnRichText_ = false;  // the text has handled the tap, so the bubble ignores it
};
