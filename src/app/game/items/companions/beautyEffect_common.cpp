// A layer of light or cloth over the whole screen, from the layout that the caller names.
#include "app/common/panels/basePanel.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kDesignHeight = 960;

class beautyEffect_common : public basePanel {
 protected:
  void ctor(const Args&) override {
    const double height = Stage::get().display().height;
    for (const char* name : {"Top_Size_node_1", "Top_node_2", "Bottom_node_2"})
      if (Node* group = node().find(name))
        for (const Ref<Node>& child : group->children()) child->setSize(child->width(), height);
    for (const char* name : {"Top_node_3", "Top_Size_node_2"})
      if (Node* group = node().find(name))
        for (const Ref<Node>& child : group->children()) raise(*child, height - kDesignHeight);
  }

 private:
  // Moves the child's content up by changing its anchor. The child's position stays the same.
  static void raise(Node& child, double by) {
    const double own = child.height();
    if (own > 0) child.setAnchor(child.anchor().x, (child.anchor().y * own - by) / own);
  }
};
VIEW_CLASS(beautyEffect_common, .layout = "beautyEffect_5", .isPart = true);

}  // namespace
