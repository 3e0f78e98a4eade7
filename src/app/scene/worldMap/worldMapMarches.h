// The armies under way: their lines, and the troops that walk along them.
#pragma once

#include <vector>

#include "app/constdef/ids.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/state/world/marchQueue.h"

class worldMapMarches : public Node {
 public:
  explicit worldMapMarches(int kingdom);  // those that head for places there
  const char* kind() const override { return "worldMapMarches"; }

  struct March {
    long long id;
    Point home, target;
    double start, end;  // server time
    double share;       // of the way that the march still has to go
    bool isReturning;
    Color color;
    const mapPictures::Picture* light;  // around the troop, when its lord wears one; mostly null
    Point at = {};                      // where the troop is now
  };
  const std::vector<March>& marches() const { return marches_; }
  const March* find(MarchId id) const;
  // The troop that a finger points at, or null.
  const March* under(Point inMap) const;

  void show(const Rect& seen, double zoom);
  void draw(Canvas& canvas) override;

 private:
  void refresh();
  void move();
  double now();

  int farKingdom_;                     // 0 for the player's own
  std::vector<March> marches_, last_;  // `last_` of the refresh before
  std::vector<Vertex> vertices_;
  Rect seen_;
  double zoom_ = 1;
  double clock_ = 0;  // from the scheduler's time to the server's
};
