// The notice below the last row of a list that is loaded in pages. When pulled up far enough it
// offers to load more, and it requests the next page when the player lets go.
#pragma once

#include "engine/scene/view.h"
#include "engine/text/text.h"

class ScrollView;

// Created for a label inside the list: createView<nextPageNotice>(label).
class nextPageNotice : public View {
 public:
  // The height that the list leaves free for the notice below its last row.
  static constexpr double kRoom = 40;

  // Calls `ask` once for each pull, after hiding the notice. If `keepsPull` is set, a pull counts
  // even if the player pushes the list back before letting go.
  void watch(ScrollView& list, Fn<void()> ask, bool keepsPull = false);
  // Shows the notice. Call this only if there are more pages.
  void show();
  void hide() { node().setVisible(false); }
  double room() const { return node().isVisible() ? kRoom : 0; }

 protected:
  void ctor(const Args& params) override { hide(); }

 private:
  Text& label() const { return static_cast<Text&>(node()); }

  bool isArmed_ = false;
};
