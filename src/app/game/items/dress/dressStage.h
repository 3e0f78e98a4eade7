// The land behind a dress screen, where the player sees a look as on the world map: his castle with
// its nameplate, or troops on the march. While the stage shows the city, it is clear, and the city
// behind the screen can be seen. A band may sweep over the stage while it changes.
#pragma once

#include "app/constdef/ids.h"
#include "app/scene/worldMap/troopsMatrixPreview.h"
#include "app/scene/worldMap/worldMapBuilding.h"

// Turns the first edition's city behind a dress screen back to its castle.
void showCastleAgain();

class dressStage : public Node {
 public:
  enum Content { Nothing, Castle, Troops };
  struct Places {
    const char* ground;  // the picture that is laid out like tiles
    Point castle;
    Point troops, begin, end;  // of the march, from `troops`
    double scale = 1;          // of the troops
    Value castleSkin = {};     // at first; without one that which the player wears
    Table spans = {};          // how far the troops are, see troopsMatrixPreview
  };

  // Covers the top of the screen, that high. `band` rests left of the screen.
  dressStage(double height, Node* band);
  const char* kind() const override { return "dressStage"; }
  void build(const Places& places);

  bool isWorld() const { return isWorld_; }
  worldMapBuilding& castle() const { return *castle_; }
  // Changes at once, and not when the band has reached the middle.
  void setChangesAtOnce() { halfSweep_ = 0; }
  // No lights around what is tried on.
  void setPlain() { isPlain_ = true; }
  // Sweeps over to the other side; where the stage shows that side already, only what stands on it
  // changes.
  void changeWorld(bool toWorld, Content content);
  // Hears of each sweep as it begins.
  void onSweep(Fn<void(bool toWorld)> handler) { sweeps_ = std::move(handler); }

  void wearNameplate(DressId dressId);
  void wearCastle(DressId dressId);
  void wearMarch(DressId dressId);
  // An effect around the classic castle.
  void wearEffect(DressId dressId);
  void show(Content content);

 private:
  void quieten();

  Ref<Node> band_;
  Ref<worldMapBuilding> castle_;
  Ref<Node> troops_;
  Ref<troopsMatrixPreview> march_;
  Ref<Node> plateEffect_, castleEffect_;
  Fn<void(bool)> sweeps_;
  double halfSweep_;  // seconds
  bool isWorld_ = false;
  bool isPlain_ = false;
};
