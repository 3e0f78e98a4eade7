// How long a dress is to last: the chosen time stands in a header, and the others drop down from
// it.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/view.h"

std::string dressTimeText(double lifetime);  // "Permanent", "7 d"

class dressDurations : public View {
 public:
  // Offers the times of a skin, and chooses the first without a sound. The header holds
  // Text_dayTime and Button_more; `chosen` hears the seconds, 0 is for ever. The list's own node is
  // the view's.
  void fill(Node& header, const Node& row, const Value& skin, Fn<void(double lifetime)> chosen);
  bool isOpen() const { return node().isVisible(); }
  void open();
  void close() { node().setVisible(false); }
  void choose(double lifetime);
  // By the player himself, since it shows this skin.
  bool isChosen() const { return isChosen_; }

 private:
  Ref<Node> header_;
  std::vector<Ref<Node>> rows_;
  std::vector<double> lifetimes_;
  Value skin_;
  bool isChosen_ = false;
  Fn<void(double)> chosen_;
};
