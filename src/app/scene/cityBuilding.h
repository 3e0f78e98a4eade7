// One building of the city on its plot, with places above it where other features hang their marks.
#pragma once

#include <array>

#include "app/constdef/ids.h"
#include "app/facade/city/cityBadges.h"
#include "app/state/city/cityBase.h"
#include "engine/pictures/sprite.h"

class cityBuilding : public Node {
 public:
  // The places for marks, from the plot upwards. Marks lie above all buildings, and move with this
  // one.
  enum class Slot { Work, Level, Progress, Bubble, Arrival, Name };

  // `marks` is the layer above the buildings.
  cityBuilding(const Building& building, Point place, Node& marks);
  const char* kind() const override { return "cityBuilding"; }

  const Building& building() const { return building_; }
  bool is(BuildingId bid, PlotId iid = {}) const;
  // Returns the node of that slot. It is created when first asked for, and is empty at first.
  Node& slot(Slot slot);
  // Whether anything hangs in that slot.
  bool has(Slot slot) const {
    const Ref<Node>& place = slots_[int(slot)];
    return place && !place->children().empty();
  }

  // Shows a dress on the castle and an effect around it. Pass nothing to remove either.
  void wear(DressId dressId, DressId effectId);
  // Taps on `mark` count as taps on this building, even where a neighbour lies below it.
  void takeTapsAt(Node& mark);
  void refresh();
  void setSelected(bool isSelected);
  void setIsCanUpgrade(bool isPossible) {
    if (level_) level_->setIsCanUpgrade(isPossible);
  }
  void showName(bool isShown);
  // The middle of the building's picture, in points of the city's map.
  Point middle() const;
  void moveTo(Point place);
  // Removes the building with all its marks.
  void remove();

  bool hits(Point world) const override;

 private:
  void showLevel();
  void showUsual();  // shows the building without a dress

  Building building_;
  Ref<Sprite> picture_;
  Ref<Sprite> effect_;        // the effect around the castle
  Ref<Node> marks_, labels_;  // all labels lie above all marks
  std::array<Ref<Node>, int(Slot::Name) + 1> slots_;
  Handle<cityBuildLvTip> level_;
  Ref<Node> name_;
  Ref<Node> lock_;
  int shownLevel_ = -1;
  bool isDressed_ = false;
};
