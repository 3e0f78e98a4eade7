// A window onto a map that is larger than the screen. One finger moves the map and lets it glide
// on, two fingers zoom, and code can make it fly to a place.
#pragma once

#include <array>

#include "engine/scene/node.h"
#include "engine/scene/touch.h"

class mapPane : public Node, public DragArea {
 public:
  mapPane();
  const char* kind() const override { return "mapPane"; }

  // The node for everything on the map, in the map's own coordinates.
  Node& map() const { return *map_; }
  // The part of the map that may be seen.
  void setArea(const Rect& area) { area_ = area; }
  void setZoomRange(double least, double most);

  double mapZoom() const { return map_->scale(); }
  // Zooms about a point of the pane, which stays where it is.
  void zoomAbout(double zoom, Point at);
  // Brings a place on the map to a point of the pane. A zoom of 0 keeps the present one. `below` is
  // the height of what covers the bottom of the pane; the map needn't continue behind that.
  void show(Point inMap, Point at, double zoom = 0, double below = 0);
  void flyTo(Point inMap, Point at, double zoom, double seconds, Fn<void()> arrived = {},
             double below = 0);
  void stop();
  bool isMoving() const { return motion_ != Motion::None || fingers_[0].id >= 0; }

  Point toMap(Point inPane) const { return (inPane - map_->position()) * (1 / mapZoom()); }
  Point fromMap(Point inMap) const { return map_->position() + inMap * mapZoom(); }
  Rect seen() const;  // the part of the map in view
  // Called when the map has moved or its zoom has changed.
  void onMove(Fn<void()> handler) { moved_ = std::move(handler); }

  DragArea* dragArea() override { return this; }
  bool takesDrag(const Touch& touch) override;
  void pressed(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released(const Touch& touch, bool wasDragged) override;
  bool turned(Point at, double notches) override;

 protected:
  void onExit() override;

 private:
  enum class Motion { None, Gliding, Flying };
  struct Finger {
    int id = -1;
    Point at;  // in the pane
  };
  struct Step {
    double time = -1;
    Point way;
  };
  struct Flight {
    Point place, from, to;  // a place on the map, and where in the pane it starts and ends
    double zoomFrom = 1, zoomTo = 1;
    double time = 0, duration = 0;
    Fn<void()> arrived;
    double belowFrom = 0, belowTo = 0;
  };

  Finger* finger(int id);
  void place(Point position, double zoom, double below = 0);
  void pinch(const Finger& moving, Point to);
  void begin(Motion motion);
  void move(double seconds);
  void glide(double seconds);
  void fly(double seconds);
  Point releaseSpeed() const;

  Ref<Node> map_;
  Rect area_;
  double leastZoom_ = 1, mostZoom_ = 1;
  double below_ = 0;
  std::array<Finger, 2> fingers_;
  std::array<Step, 8> steps_;  // the latest steps of a drag
  int nextStep_ = 0;
  Motion motion_ = Motion::None;
  TimerId timer_ = 0;
  Point speed_;
  Flight flight_;
  Fn<void()> moved_;
};
