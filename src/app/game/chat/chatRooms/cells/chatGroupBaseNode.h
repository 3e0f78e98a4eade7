// A message in the list: the writer's head and name, the content in its bubble, and the status of
// the message. The subclasses differ in what the bubble contains and in what a tap on it does.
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

  void showMenu();

 protected:
  void ctor(const Args& params) override;
  // Returns the size of a row whose bubble contains a cell of that gChatNodeType.
  static Size measureSizeWithContent(const ChatRecord& record, int contentType);

  virtual int contentType() const = 0;
  // Called before the cells are filled, and after they have been placed.
  virtual void onBeforeInitCustom() {}
  virtual void onAfterInitCustom() {}
  // Called for a tap on the bubble, and also for a long press unless `isLongClick` returns true.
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
