// A message in the list: the writer's head and name, what he says in its bubble, and what became of
// it on the way. Its classes differ in what stands in the bubble and in what a tap on it does.
#pragma once

#include "app/facade/players/chatHeadNode.h"
#include "app/game/chat/chatRooms/cells/chatContentNode.h"

class chatStatusNode;

class chatGroupBaseNode : public chatBaseNode {
 public:
  void init(ChatRecord record) override;
  void setScroll(ScrollView* scroll) override;

  void updateNetStatus() override;
  void updateReadStatus() override;
  void onThemeUpdate() override;
  void reInit(bool ignoreUpdateScroll = false) override;
  void onNotifyFileDownloaded(std::string_view file, int fileType) override;
  void onNotifyKeyFileDownloaded(std::string_view key, int fileType) override;

  // The menu of what can be done with the message; without anything to do none opens.
  void showMenu();

 protected:
  void ctor(const Args& params) override;
  // The size of a row whose bubble holds that gChatNodeType.
  static Size measureSizeWithContent(const ChatRecord& record, int contentType);

  virtual int contentType() const = 0;
  // Before the cells are filled, and when they stand.
  virtual void onBeforeInitCustom() {}
  virtual void onAfterInitCustom() {}
  // A tap on the bubble; a long press does the same where `isLongClick` doesn't say otherwise.
  virtual void onClickHandler();
  virtual bool isLongClick() const { return false; }
  virtual void onLongClickHandler();

  chatContentNode& content() const { return *content_; }
  ChatRecord data_;

 private:
  void onStatusClickHandler();
  void awaitDresses() const;
  void alignContent();
  void initDebugView();

  Handle<chatHeadNode> head_;
  Handle<chatBaseNode> name_;
  Handle<chatContentNode> content_;
  Handle<chatStatusNode> status_;
};
