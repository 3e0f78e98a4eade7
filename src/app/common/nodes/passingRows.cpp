/*
 * Drops taps that follow too soon after another tap in the same scroll view.
 */
#include "app/common/nodes/passingRows.h"

#include "app/common/nodes/clicks.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kPause = 0.4;

Weak<Node> restingList;

bool isResting(const Node& button) {
  for (Node* n = button.parent(); n; n = n->parent()) {
    if (!dynamic_cast<ScrollView*>(n)) continue;
    // The pause belongs to the nearest scroll view, not the button, so it also holds for a button
    // that has just moved in.
    if (restingList.get() == n) return true;
    restingList = Weak<Node>(n);
    n->after(kPause, [] { restingList = {}; });
    return false;
  }
  // Outside a scroll view, every tap counts.
  return false;
}

}  // namespace

void bindPassingTap(Node& button, Fn<void()> act) {
  bindCellTap(button, [&button, act = std::move(act)] {
    if (!isResting(button)) act();
  });
}
