// Draws everything that stands on the map: the woods, and the realm's objects. Only what lies near
// the visible part of the map is gathered and drawn.
#pragma once

#include <vector>

#include "app/scene/worldMap/worldMapWoods.h"

class worldMapThings : public Node {
 public:
  explicit worldMapThings(const VornDTMXTiledMap& ground);
  const char* kind() const override { return "worldMapThings"; }

  void setObjects(const std::vector<MapObject>& objects);
  const std::vector<MapThing>& things() const { return things_; }
  // The things on or near the screen, the farthest first, as indices into `things()`.
  const std::vector<int>& shown() const { return shown_; }

  // Call when the camera has moved. `seen` is the part of the map on the screen, `lod` a
  // gWorldLODDef.
  void show(const Rect& seen, double zoom, int lod);

  // The thing that stands on a tile, or null.
  const MapThing* at(int tileX, int tileY) const;
  // The thing at a point of the map; if there are several, the one nearest to the viewer.
  const MapThing* under(Point inMap) const;
  bool isShown(const MapThing& thing) const;

  void draw(Canvas& canvas) override;

 private:
  struct Standing {
    float depth;
    int thing;  // -1 for a plant
    MapPlant plant;
  };
  struct Range {
    // The limits of x + y and of x - y, in tiles of the ground.
    int fromSum, toSum, fromDifference, toDifference;
    int lod;
    friend bool operator==(const Range&, const Range&) = default;
  };
  void gather(const Rect& seen);
  void showEffects();
  void addPicture(const mapPictures::Picture& picture, Point at, double scale, double stretch = 1,
                  Color color = {});
  void addLevel(const MapThing& thing);

  worldMapWoods woods_;
  Ref<Node> effects_;
  std::vector<MapThing> things_;
  std::vector<int> shown_;
  std::vector<MapPlant> plants_;
  std::vector<Standing> standing_;
  std::vector<Vertex> vertices_;
  Range range_{};
  double zoom_ = 1;
  int lod_ = 0;
  bool isStale_ = true;
};
