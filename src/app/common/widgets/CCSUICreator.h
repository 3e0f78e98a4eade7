// Builds a tree of nodes from tables, for screens that describe theirs as data:
//
//   {classname = "Panel", options = {name = "box", width = 300, height = 80},
//    children = {{classname = "Text", options = {text = "Ready", fontSize = 24}}}}
#pragma once

#include "engine/scene/node.h"

class Panel;

class CCSUICreator {
 public:
  // The node with all below it; null without a class name. A class that there isn't is an error.
  static Ref<Node> generateUINode(const Value& description);
  // Makes one node, without name and children.
  static Ref<Node> createUINode(const Value& className, const Table& options);

  // What all nodes take from their options, and what panels and scroll views take besides.
  static void applyCommonAttr(Node* node, const Table& options);
  static void applyPanelAttr(Panel& node, const Table& options);
  // "HT_Left" as an Align, "VT_Top" as a VerticalAlign; numbers stay, other texts give nothing.
  static Value transTextAlign(const Value& value);
};
