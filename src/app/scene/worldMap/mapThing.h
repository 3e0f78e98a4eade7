// A thing on the world map, as the map draws it.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/world/mapPictures.h"
#include "app/state/world/realmMap.h"

struct MapThing {
  // The player's relation to the thing's owner, which decides the colours.
  enum class Side { Nobody, Own, Alliance, Ally, Friend, Enemy, Other };

  explicit MapThing(const MapObject& object);
  bool covers(int tileX, int tileY) const {
    return tileX >= x && tileY >= y && tileX < x + size && tileY < y + size;
  }
  bool isCity() const;
  bool isMonster() const;   // including bosses
  bool isResource() const;  // armies can gather from it
  // Whether the thing shows a name, as players' cities do; others only show a level.
  bool hasName() const;
  Color color() const;

  MapObject object;
  int x, y, size, type, level;
  Side side;
  bool isSafe;   // under protection
  Point middle;  // the middle of the thing's ground, on the map's plane
  const mapPictures::Picture* picture;
};

MapThing::Side sideOf(PlayerId uid, AllianceId aid);
Color colorOf(MapThing::Side side);
// The object's name as players read it: "[HBL] Aylin", "Corn Field".
std::string nameOf(const MapObject& object);
