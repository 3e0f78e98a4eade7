// Stacks some children of a node from the bottom up; hidden ones take up no room.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

class vBox {
 public:
  // `childNames` are listed from top to bottom.
  vBox(Node& node, std::vector<std::string> childNames);
  // Places the children and adjusts the height of the node to them.
  void layout();
  void setTopPadding(double padding) { top_ = padding; }
  void setBottomPadding(double padding) { bottom_ = padding; }

 private:
  Weak<Node> node_;
  std::vector<std::string> names_;
  double top_ = 0, bottom_ = 0;
};
