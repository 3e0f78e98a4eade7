// The ground on which a dress-up screen shows dresses as the world map has them: the player's own
// castle, or troops on a march.
#pragma once

#include "app/scene/worldMap/troopsMatrixPreview.h"
#include "app/scene/worldMap/worldMapBuilding.h"

class dressStage {
 public:
  struct Ground {
    Rect area;  // on the screen
    const char* frame;
    Point castle;    // on the ground
    int castleSkin;  // until a dress is tried on
  };
  // Makes it anew, clear and with its castle hidden, behind all else on the screen.
  void build(Node& screen, const Ground& how);

  struct March {
    Point middle, begin, end;
    double time;  // seconds that they have marched
    Table spans;  // see troopsMatrixPreview
  };
  // Hidden at first.
  void buildArmy(Node& screen, const March& how);

  bool isBuilt() const { return bool(castle_); }
  Node& ground() const { return *ground_; }
  worldMapBuilding& castle() const { return *castle_; }
  Node& army() const { return *army_; }
  bool showsCastle() const { return castle_->isVisible(); }
  bool showsArmy() const { return army_->isVisible(); }
  void show(bool castle, bool army);
  // Lets the castle or the troops try a dress on, by its gDressType.
  void wear(const Value& dressId);

 private:
  Ref<Image> ground_;
  Ref<worldMapBuilding> castle_;
  Ref<Node> army_;
  Ref<troopsMatrixPreview> troops_;
};
