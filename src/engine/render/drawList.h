// The drawing steps of a tree of nodes, in order. A node is drawn after its children with a
// negative z and before the others. The members of a group are drawn directly after the group's
// anchor, and nodes with a `globalZ` above 0 come last.
#pragma once

#include <vector>

#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

class DrawList {
 public:
  enum class Step : std::uint8_t { BeginClip, Draw, AfterChildren, EndClip };
  struct Item {
    Node* node;
    Transform transform;  // from the node to the target's pixels
    Color tint;
    Step step;
    int group;
  };

  void collect(Node& root, const Transform& toPixels);
  const std::vector<Item>& items() const { return items_; }

 private:
  struct Tint {
    float r = 1, g = 1, b = 1, a = 1;
  };
  void visit(Node& node, const Transform& parent, const Tint& cascaded, int group);
  void add(Node& node, const Transform& transform, Color tint, Step step, int group);
  void gatherGroups();

  struct Layer {
    double order;
    std::vector<Item> items;
  };
  std::vector<Item> items_;
  std::vector<Item>* target_ = &items_;
  std::vector<Layer> layers_;
  bool hasAnchors_ = false;
};
