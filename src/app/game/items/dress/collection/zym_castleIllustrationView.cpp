#include <set>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/items/dress/collection/castleIllustrationView.h"
#include "app/state/dress/dressltCtrl.h"

class zym_castleIllustrationView : public castleIllustrationView {
 protected:
  void nameTab(Button& button, const DegreeTab& tab) override {
    setChildText(button, "text_tab", i18n(tab.text));
    VornDAutoScaleLabel(button.find("text_tab"), tab.width);
  }

  // Moves the mask over the chosen tab. The mask repeats the tab's text.
  void showChosen(const DegreeTab& tab) override {
    Node& mask = node().at("Node_tab_mask");
    mask.setPosition(node().at(tab.button).position());
    setChildText(mask, "text_tab_mask", i18n(tab.text));
    VornDAutoScaleLabel(mask.find("text_tab_mask"), tab.width);
  }

  Grid grid() const override {
    return {.right = 200,
            .across = 210,
            .top = 6,
            .down = 240,
            .mirror = 610,
            .empty = {175, 175, 175}};
  }

  void grayCard(Node& card, bool isGray) override {
    for (const char* part : {"btnSingle", "sprite_castleDress", "Image_1"})
      VornDSetNodeGray(card.find(part), isGray, true);
  }

  // Also counts the looks that have run out since the book was opened, so that its points don't
  // fall while the player reads it.
  std::vector<int> countedForPoints(const std::vector<int>& owned) override {
    for (int dress : owned) counted_.insert(dressltCtrl::skinOf(dress));
    return {counted_.begin(), counted_.end()};
  }

 private:
  std::set<int> counted_;  // the skins that the player has had since the book was opened
};

VIEW_OVERLAY(castleIllustrationView);
