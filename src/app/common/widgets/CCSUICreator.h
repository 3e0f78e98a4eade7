// Builds a tree of nodes from tables, for screens that are described as data:
//
//   {classname = "Panel", options = {name = "box", width = 300, height = 80},
//    children = {{classname = "Text", options = {text = "Ready", fontSize = 24}}}}
#pragma once

#include "engine/scene/node.h"

class Panel;

class CCSUICreator {
 public:
  // Creates the node and everything below it; null without a class name. An unknown class is an
  // error.
  static Ref<Node> generateUINode(const Value& description);
  // Creates a single node, without its name and children.
  static Ref<Node> createUINode(const Value& className, const Table& options);

  // Apply the options that all nodes have, and those that panels and scroll views have in addition.
  static void applyCommonAttr(Node* node, const Table& options);
  static void applyPanelAttr(Panel& node, const Table& options);
  // Converts "HT_Left" to an Align and "VT_Top" to a VerticalAlign. Numbers are returned unchanged,
  // other texts give nothing.
  static Value transTextAlign(const Value& value);
};
