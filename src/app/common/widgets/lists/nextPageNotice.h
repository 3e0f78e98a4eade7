// The notice under the last row of a list that comes in pages. Pulled up far enough it offers to
// load more, and asks for the next page when the finger lets go.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"

class ScrollView;

// Made over the label, which stands in the list: createView<nextPageNotice>(label).
class nextPageNotice : public View {
 public:
  // The height that the list leaves free below its last row for the notice.
  static constexpr double kRoom = 40;

  // `ask` runs once for each pull, the notice is hidden by then. `pull` is how far beyond its end
  // the list must be drawn.
  void watch(ScrollView& list, Fn<void()> ask, double pull = 50);
  // There is more to come.
  void show();
  void hide() { node().setVisible(false); }
  double room() const { return node().isVisible() ? kRoom : 0; }

 protected:
  void ctor(const Args& params) override { hide(); }

 private:
  Text& label() const { return static_cast<Text&>(node()); }

  bool isArmed_ = false;
};
