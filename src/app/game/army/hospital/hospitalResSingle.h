// A resource that healing costs, and how much of it the player has.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"

class hospitalResSingle : public basePanel {
 public:
  // `cost`: {resid, rescount, curcount}; `needList` holds such a table for each resource.
  void showCost(const Table& cost, const Table& needList);
  void updateResource(const Table& needList);
  int resid() const { return cost_["resid"].integer(); }

  void ctor(const Args& params) override;

 private:
  Table cost_, needs_;
};
