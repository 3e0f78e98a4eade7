// The names of cities and buildings, below each of them.
#pragma once

#include <vector>

#include "app/scene/worldMap/worldMapThings.h"

class worldMapNames : public Node {
 public:
  const char* kind() const override { return "worldMapNames"; }

  // Call when the map shows other things than before.
  void reset();
  // Shows the names of all things in view. A label is made when it is first needed, and kept.
  void show(const worldMapThings& things, double zoom, int lod);

 private:
  std::vector<Ref<Node>> plates_;  // the plate of each thing on the map, in the order of the things
  std::vector<int> shown_;
};
