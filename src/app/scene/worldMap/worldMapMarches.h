// The armies under way: their lines, and the troops that walk along them.
#pragma once

#include <vector>

#include "app/constdef/ids.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/state/world/marchQueue.h"

class worldMapMarches : public Node {
 public:
  explicit worldMapMarches(int kingdom);  // shows the marches to places in that kingdom
  const char* kind() const override { return "worldMapMarches"; }

  struct March {
    long long id;
    Point home, target;
    double start, end;  // server time
    double share;       // share of the whole way that a returning march covers
    bool isReturning;
    Color color;
    // The light around the troop if its lord wears a march dress; mostly null.
    const mapPictures::Picture* light;
    Point at = {};  // where the troop is now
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

  int farKingdom_;  // the kingdom whose marches are shown; 0 for the player's own
  std::vector<March> marches_, last_;  // `last_` is from the previous refresh
  std::vector<Vertex> vertices_;
  Rect seen_;
  double zoom_ = 1;
  double clock_ = 0;  // the difference between the scheduler's time and the server's
};
