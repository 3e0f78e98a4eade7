// How long a dress should last. The selected duration is shown in a header, which opens a list of
// the others.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/view.h"

std::string dressTimeText(double lifetime);  // "Permanent", "7 d"

class dressDurations : public View {
 public:
  // Lists the durations of a skin, and selects the first one without a sound. The header contains
  // Text_dayTime and Button_more. `chosen` is called with the seconds, 0 for ever. The view's own
  // node is the list.
  void fill(Node& header, const Node& row, const Value& skin, Fn<void(double lifetime)> chosen);
  bool isOpen() const { return node().isVisible(); }
  void open();
  void close() { node().setVisible(false); }
  void choose(double lifetime);

 private:
  Ref<Node> header_;
  std::vector<Ref<Node>> rows_;
  std::vector<double> lifetimes_;
  Fn<void(double)> chosen_;
};
