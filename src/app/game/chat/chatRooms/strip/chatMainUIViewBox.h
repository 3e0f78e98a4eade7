// The newest message of a channel on one line: who wrote it, and as much of it as fits.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "app/constdef/chat/chatDef.h"
#include "app/state/chat/chatRecords.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class chatMainUIViewBox : public baseView {
 public:
  // {chatChannel}
  virtual void initWithData(const Table& data);
  // {chatChannel, chatSet, content: a ChatRecord or nothing}
  void updateData(const Table& data);
  int getChatChannel() const { return chatChannel; }
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  virtual void showDefaultTip();
  // Adds what comes before the name.
  virtual void updateContent_Head(const ChatRecord& record) {}
  // Shows the parts added by `add`, in their order, and hides the others.
  void reArrangeNodes();
  void add(Node& part) { line_.push_back(&part); }
  void clearLine() { line_.clear(); }
  ChatRecord newest() const;

  int chatChannel = 0, chatSet = 0;
  double limitWidth = 480;
  Child<Text> text_{this, "text_content"};
  Child<Text> name_{this, "text_name"};
  Child<Sprite> spriteVip_{this, "spriteVip"};

 private:
  void onTranslationChanged(const Table& message);
  void addWriter(const ChatRecord& record);
  void addContent(const ChatRecord& record);
  void addEquipment(const ChatRecord& record);
  void addPacket(const ChatRecord& record);
  // Adds the text, cut to the remaining width. Returns false if it had to be cut.
  bool addText(const std::string& text);
  double widthLeft() const;

  ChatRecord curData;
  std::vector<Node*> line_;
  Child<Node> area_{this, "layout_content"};
  Child<Image> icon_{this, "img_content"};
  Child<Text> equip_{this, "text_equip"};
};
