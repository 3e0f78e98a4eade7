// What a resource item gives, and how much of the player's shortage it covers.
#pragma once

#include "app/constdef/ids.h"
#include "engine/text/text.h"

struct ResourceYield {
  int id = 0;
  double count = 0;
  explicit operator bool() const { return id != 0; }
};
// Returns an empty yield unless the item gives one resource and nothing else. `countsProtected`
// tells whether this may be a protected resource.
ResourceYield resourceYieldOf(ItemId itemId, bool countsProtected = true);
// Returns the first thing that the item gives, even if it isn't a resource.
ResourceYield firstYieldOf(ItemId itemId);

class ResourceShortage {
 public:
  // Whether protected resources cover a shortage of the unprotected ones.
  explicit ResourceShortage(bool countsProtected) : countsProtected_(countsProtected) {}
  struct Colors {
    Color resNeedNormal, resNotEnough;
  };
  // `needList` contains {rescount, curcount} by resource: how much the player needs in total, and
  // how much they have. The latter is read again from the player's stock.
  void set(const Table& needList) { needList_ = needList; }
  bool isEmpty() const { return needList_.isEmpty(); }
  // Returns how much of the resource the player still lacks; never below 0.
  double missing(const ResourceYield& yield) const;
  // Returns how many of the item make up for the shortage.
  double unitsFor(const ResourceYield& yield) const;
  // Writes how much of the shortage `units` of the item cover; hides the line when nothing is
  // missing.
  void show(Text& line, const ResourceYield& yield, double units, const Colors& colors) const;

 private:
  int resourceOf(const ResourceYield& yield) const;

  Table needList_;
  bool countsProtected_;
};
