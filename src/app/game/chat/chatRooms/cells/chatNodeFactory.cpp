/*
 * Maps node types to their cell classes and recycles the cells that a list has put aside. The
 * `CHAT_CELL` objects enter their classes in the map during start-up, and creating and measuring
 * look them up there. A list attaches its caches to its scroll view; `addNode` puts hidden cells
 * in, and `getNode` takes them out again before it resorts to a new one.
 */
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"

#include "engine/base/error.h"
#include "engine/widgets/scrollView.h"

namespace {

std::map<int, const ChatCellClass*>& classes() {
  // The map is made on first use, because the `CHAT_CELL` objects of different source files
  // register in no fixed order.
  static std::map<int, const ChatCellClass*> all;
  return all;
}

const ChatCellClass& classOf(int nodeType) {
  if (nodeType == 0) throw Error("nodeType不能为空----");
  auto found = classes().find(nodeType);
  if (found == classes().end())
    throw Error("chatNodeFactory nodeType = " + std::to_string(nodeType) + "未定义");
  return *found->second;
}

// Without a tag, the type itself is the key.
int keyOf(int nodeType, int tag) { return tag ? gChatNodeTypeTag(nodeType) + tag : nodeType; }

const Key kCaches("tableSpare");

}  // namespace

ChatCellClass::ChatCellClass(std::initializer_list<int> nodeTypes, Create create, Measure measure)
    : create(create), measure(measure) {
  for (int type : nodeTypes) classes()[type] = this;
}

ChatNodeCaches* ChatNodeCaches::of(ScrollView* scroll) {
  return scroll ? scroll->field(kCaches).object<ChatNodeCaches>().get() : nullptr;
}

void ChatNodeCaches::attachTo(ScrollView& scroll) { scroll.fields().set(kCaches, Ref(this)); }

chatNodeFactory::Taken chatNodeFactory::getNode(int nodeType, ChatNodeCaches* caches, int tag) {
  if (caches) {
    auto& waiting = caches->cells_[keyOf(nodeType, tag)];
    if (!waiting.empty()) {
      Handle<chatBaseNode> cell = std::move(waiting.back());
      waiting.pop_back();
      cell->node().setVisible(true);
      return {cell, false};
    }
  }
  return {createNode(nodeType), true};
}

void chatNodeFactory::addNode(chatBaseNode& node, int nodeType, ChatNodeCaches* caches, int tag) {
  if (!caches) return;
  node.node().setVisible(false);
  auto& waiting = caches->cells_[keyOf(nodeType, tag)];
  // A cell that was put in twice would later be handed out for two messages at once.
  for (const auto& cell : waiting)
    if (cell.get() == &node) return;
  waiting.push_back(Handle<chatBaseNode>(&node));
}

Handle<chatBaseNode> chatNodeFactory::createNode(int nodeType) {
  return classOf(nodeType).create();
}

Size chatNodeFactory::measureSize(int nodeType, const ChatRecord& record) {
  return classOf(nodeType).measure(record);
}
