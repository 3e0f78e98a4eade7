#pragma once

#include "app/scene/worldMap/worldMapPlaceLabel.h"
#include "engine/scene/view.h"

class worldMapFaceToDistance : public View {
 public:
  void ctor(const Args& params) override;
  // `way` leads from the middle of the screen to the city; `tiles` is the distance.
  void pointTo(Point way, int tiles);
  bool covers(const Node& other) const;

 private:
  Child<Node> place_{this, "Node_place"};
  Child<Node> arrow_{this, "Node_arrow"};
  Child<Node> label_{this, "Node_label"};
  Ref<worldMapPlaceLabel> distance_;
};
