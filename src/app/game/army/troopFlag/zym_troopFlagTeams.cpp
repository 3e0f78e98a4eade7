// The second edition's formation editor, with a paper look and without the slider for all kinds
// together.
#include "app/common/effects/drawingNodes.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowCentering.h"
#include "app/game/army/troopFlag/troopFlagTeams.h"

// Changes the looks through the base class's hooks; loading, counting and choosing heroes stay in
// the base class.
class zym_troopFlagTeams : public troopFlagTeams {
 protected:
  Look look() const override { return {117, 10, {0, 100, 0}, {38, 13, 0}, {150, 40}}; }

  // The base version is not called, so a setup step added there doesn't take effect here.
  void afterInitUi() override {
    constexpr double kGap = 160;
    VornDSetArrFillType({node().find("Image_11"), node().find("Image_50")}, Image::Fill::Tile);
    VornDToCenter(node().find("Node_Center_Hero_Artifact"), kGap, VornDFIsRA(), true);
  }

  void refreshHeroView() override {
    for (int slot = 1; slot <= kSlots; ++slot) {
      showSlot(slot);
      // Slots count from 1 but the arrays from 0. An id of 0 is an empty slot, whose text is grey
      // instead of brown. The colour is set after showSlot has filled the item.
      heroItems_[slot - 1]->setNameDefaultColor(selectedHeroList_[slot - 1] ? Color{60, 20, 0}
                                                                            : Color{70, 70, 70});
    }
  }

  void showEmpty(bool isEmpty) override {
    troopFlagTeams::showEmpty(isEmpty);
    node().at("Center_Image_95").setVisible(isEmpty);
  }
};

VIEW_OVERLAY(troopFlagTeams);
