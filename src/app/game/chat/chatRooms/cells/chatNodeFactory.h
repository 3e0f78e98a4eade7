// Makes the cells of chat messages by their gChatNodeType, tells how large they will be, and keeps
// those that were scrolled away for the next message.
//
//   CHAT_CELL(chatDateNode, gChatNodeType::date);     in the class's .cpp
//
// The class has a static `Size measureSize(const ChatRecord&)`, which needs no cell.
#pragma once

#include <initializer_list>
#include <map>
#include <vector>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/game/chat/chatRooms/cells/chatBaseNode.h"

// The cells that a list has no use for now. The list's scroll view holds them, so that a message's
// parts find them too.
class ChatNodeCaches : public Object {
 public:
  // Null for a cell that lies in no list.
  static ChatNodeCaches* of(ScrollView* scroll);
  void attachTo(ScrollView& scroll);
  void clear() { cells_.clear(); }

 private:
  friend struct chatNodeFactory;
  std::map<int, std::vector<Handle<chatBaseNode>>> cells_;
};

struct chatNodeFactory {
  struct Taken {
    Handle<chatBaseNode> node;
    bool isNew;
  };
  // A cell that waits, or a new one, which the caller adds to its parent. It still shows its last
  // message. Cells of a type that come in levels wait apart, by `tag`.
  static Taken getNode(int nodeType, ChatNodeCaches* caches, int tag = 0);
  // Hides the cell and keeps it. Without caches nothing happens.
  static void addNode(chatBaseNode& node, int nodeType, ChatNodeCaches* caches, int tag = 0);
  static Handle<chatBaseNode> createNode(int nodeType);
  static Size measureSize(int nodeType, const ChatRecord& record);
};

struct ChatCellClass {
  using Create = Handle<chatBaseNode> (*)();
  using Measure = Size (*)(const ChatRecord& record);
  ChatCellClass(std::initializer_list<int> nodeTypes, Create create, Measure measure);
  Create create;
  Measure measure;
};

#define CHAT_CELL(Class, ...)                                                  \
  VIEW_CLASS(Class);                                                           \
  static const ChatCellClass chatCell_##Class(                                 \
      {__VA_ARGS__}, [] { return Handle<chatBaseNode>(createView<Class>()); }, \
      [](const ChatRecord& record) -> Size { return Class::measureSize(record); })
