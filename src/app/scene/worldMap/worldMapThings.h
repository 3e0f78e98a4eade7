// Draws all that stands on the map: the woods, and what the realm tells of. It only knows what lies
// within the part of the map that is shown.
#pragma once

#include <vector>

#include "app/scene/worldMap/worldMapWoods.h"

class worldMapThings : public Node {
 public:
  explicit worldMapThings(const VornDTMXTiledMap& ground);
  const char* kind() const override { return "worldMapThings"; }

  void setObjects(const std::vector<MapObject>& objects);
  const std::vector<MapThing>& things() const { return things_; }
  // Those that are seen, the farthest first: places in `things()`.
  const std::vector<int>& shown() const { return shown_; }

  // The camera has moved: what is seen of the map, and how near (gWorldLODDef).
  void show(const Rect& seen, double zoom, int lod);

  // What stands on a tile; null when nothing does.
  const MapThing* at(int tileX, int tileY) const;
  // What a finger points at: the nearest to the viewer.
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
    int fromSum, toSum, fromDifference, toDifference;  // of x + y and x - y, by tiles of the ground
    int lod;
    friend bool operator==(const Range&, const Range&) = default;
  };
  void gather(const Rect& seen);
  void addPicture(const mapPictures::Picture& picture, Point at, double scale, double stretch = 1,
                  Color color = {});
  void addLevel(const MapThing& thing);

  worldMapWoods woods_;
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
