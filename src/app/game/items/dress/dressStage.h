// The land behind a dress-up screen, where the player sees a look as on the world map: on the
// castle with its nameplate, or on marching troops. While the stage shows the city, it is
// transparent, and the city behind the screen is visible. A band may sweep over the stage while it
// changes.
#pragma once

#include "app/constdef/ids.h"
#include "app/constdef/player/dressDef.h"
#include "app/scene/worldMap/troopsMatrixPreview.h"
#include "app/scene/worldMap/worldMapBuilding.h"

// Moves the city behind a dress-up screen of the first edition back to the castle.
void showCastleAgain();

class dressStage : public Node {
 public:
  enum Content { Nothing, Castle, Troops };
  struct Places {
    const char* ground;  // the picture that is tiled
    Point castle;
    // Where the troops are, and where their march begins and ends, relative to `troops`.
    Point troops, begin, end;
    double scale = 1;       // the scale of the troops
    Value castleSkin = {};  // initial skin; by default the one that the player wears
    Table spans = {};       // progress of the march, see troopsMatrixPreview
  };

  // Covers the top `height` points of the screen. `band` is to the left of the screen until it is
  // needed.
  dressStage(double height, Node* band);
  const char* kind() const override { return "dressStage"; }
  void build(const Places& places);

  bool isWorld() const { return isWorld_; }
  worldMapBuilding& castle() const { return *castle_; }
  // Changes immediately, instead of when the band has reached the middle.
  void setChangesAtOnce() { halfSweep_ = 0; }
  // Turns off the lights around a look that is tried on.
  void setPlain() { isPlain_ = true; }
  // Sweeps over to the map or the city. If the stage already shows that side, only its content
  // changes.
  void changeWorld(bool toWorld, Content content);
  // Sets a handler that is called when a sweep begins.
  void onSweep(Fn<void(bool toWorld)> handler) { sweeps_ = std::move(handler); }

  void wearNameplate(DressId dressId);
  void wearCastle(DressId dressId);
  // Shows marching troops with the look. If that is the classic look, `classicMarch` (a
  // gDressSubType) says which troops are shown.
  void wearMarch(DressId dressId, int classicMarch = gDressSubType::NONE);
  // Shows an effect around the classic castle.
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
