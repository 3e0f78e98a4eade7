// The three lanes on the battlefield: the alliance's soldiers march up, and those of the chosen
// lane are lit. When they have arrived, the surrounding flow receives {name = "prepare_end"}.
#pragma once

#include "app/common/tabMachine/context.h"
#include "app/facade/battle/soldierFigures.h"

class battleACSelectRoad : public Context {
 public:
  explicit battleACSelectRoad(const Ref<Node>& field) : field_(field) {}

  void selectIndex(int lane);
  void cheerByIndex(int lane);

 protected:
  Tab steps() override;

 private:
  void setUp(int lane);

  struct Lane {
    Node* road = nullptr;
    Ref<soldierFigures> soldiers;
  };
  Ref<Node> field_;
  Lane lanes_[3];
};
