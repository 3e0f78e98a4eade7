// The languages that an alliance can speak, in two columns of check boxes, of which at most one is
// checked.
//
//   LanguageCells languages_;
//   …
//   languages_.fill(panel, {.top = 600, .row = 70}, own, [this](int language) { … });
#pragma once

#include <vector>

#include "app/facade/players/changeAllianceLanguageSingle.h"

class LanguageCells {
 public:
  struct Place {
    double top = 0;  // upper edge of the first row, in the parent
    double row = 0;  // height of a row
  };
  void fill(Node& parent, Place place, int language, Fn<void(int language)> chosen);
  // The number of rows needed for all languages.
  static int rows();
  static constexpr int kNone = -1;
  void choose(int language);
  bool isEmpty() const { return cells_.empty(); }

 private:
  std::vector<Handle<changeAllianceLanguageSingle>> cells_;
};
