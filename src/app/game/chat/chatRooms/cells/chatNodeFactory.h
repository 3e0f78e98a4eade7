// Creates the cells of chat messages by their gChatNodeType, measures messages in advance, and
// keeps cells that were scrolled away for reuse.
//
//   CHAT_CELL(chatDateNode, gChatNodeType::date);     in the class's .cpp
//
// The class needs a static `Size measureSize(const ChatRecord&)`, which works without a cell.
#pragma once

#include <initializer_list>
#include <map>
#include <vector>

#include "app/constdef/chat/chatNodeDef.h"
#include "app/game/chat/chatRooms/cells/chatBaseNode.h"

// The cells that a list doesn't need at the moment. They are attached to the list's scroll view, so
// that the parts of a message can find them too.
class ChatNodeCaches : public Object {
 public:
  // Returns null for a cell that isn't in a list.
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
  // Returns a spare cell, or a new one, which the caller adds to its parent. A spare cell still
  // shows its last message. VIP badges are kept separately for each level, which is their `tag`.
  static Taken getNode(int nodeType, ChatNodeCaches* caches, int tag = 0);
  // Hides the cell and keeps it for reuse. Does nothing without caches.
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
