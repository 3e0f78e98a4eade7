// What an item of resources gives, and how far it covers what the player is short of.
#pragma once

#include "engine/text.h"

struct ResourceYield {
  int id = 0;  // 0 for an item that gives no resource alone
  double count = 0;
  explicit operator bool() const { return id != 0; }
};
ResourceYield resourceYieldOf(const Value& itemId);

class ResourceShortage {
 public:
  struct Colors {
    Color enough, tooFew;
  };
  // Records with a `rescount`, by resource: what the player needs in all.
  void set(const Table& needList) { needList_ = needList; }
  bool isEmpty() const { return needList_.isEmpty(); }
  // What is missing of the resource now; never below 0.
  double missing(const ResourceYield& yield) const;
  // How many of the item make up for it.
  double unitsFor(const ResourceYield& yield) const;
  // Tells how much of it so many cover; hides the line when nothing is missing.
  void show(Text& line, const ResourceYield& yield, double units, const Colors& colors) const;

 private:
  Table needList_;
};
