// The land behind a dress screen, where the player sees a look as on the world map: his castle with
// its nameplate, or troops on the march. While the stage shows the city, it is clear, and the city
// behind the screen can be seen. A band that sweeps over the stage hides the change.
#pragma once

#include "app/scene/worldMap/troopsMatrixPreview.h"
#include "app/scene/worldMap/worldMapBuilding.h"

class dressStage : public Node {
 public:
  enum Content { Nothing, Castle, Troops };
  struct Places {
    const char* ground;  // the picture that is laid out like tiles
    Point castle;
    Point troops, begin, end;  // of the march, from `troops`
    double scale = 1;          // of the troops
  };

  // Covers the top of the screen, that high. `band` rests left of the screen.
  dressStage(double height, Node& band);
  const char* kind() const override { return "dressStage"; }
  void build(const Places& places);

  bool isWorld() const { return isWorld_; }
  // Sweeps over to the other side; where the stage shows that side already, only what stands on it
  // changes.
  void changeWorld(bool toWorld, Content content);
  // Hears of each sweep as it begins.
  void onSweep(Fn<void(bool toWorld)> handler) { sweeps_ = std::move(handler); }

  void wearNameplate(const Value& dressId);
  void wearCastle(const Value& dressId);
  void wearMarch(const Value& dressId);

 private:
  void show(Content content);
  void quieten();

  Ref<Node> band_;
  Ref<worldMapBuilding> castle_;
  Ref<Node> troops_;
  Ref<troopsMatrixPreview> march_;
  Ref<Node> plateEffect_, castleEffect_;
  Fn<void(bool)> sweeps_;
  bool isWorld_ = false;
};
