// Wherever a player can tap from the main screen, something is behind it.
#include <set>

#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/buildings/buildTipPanel.h"
#include "engine/widgets/button.h"
#include "gameTest.h"

namespace {

constexpr const char* kMissing = "This isn't open yet.";

}  // namespace

class DoorsTest : public GameTest {
 protected:
  // What is missing behind the buttons of a screen, each tapped on the screen as it opens.
  void tapButtons(std::string_view screen) {
    for (std::size_t i = 0;; ++i) {
      VornDRemoveAllPanelFromManager();
      step(0.3);
      Handle<View> view = open(screen);
      step(0.5);
      std::vector<Node*> buttons;
      collect(view->node(), buttons);
      if (i >= buttons.size()) break;
      const std::string name = buttons[i]->name();
      Node& button = *buttons[i];
      tapAt(button.toWorld({button.width() / 2, button.height() / 2}));
      step(0.5);
      EXPECT_FALSE(reads(kMissing)) << screen << ": " << name;
    }
    VornDRemoveAllPanelFromManager();
    step(0.3);
  }
  static void collect(const Node& node, std::vector<Node*>& buttons) {
    for (const Ref<Node>& child : node.children()) {
      if (!child->isVisible()) continue;
      if (dynamic_cast<Button*>(child.get()) && child->isTouchEnabled())
        buttons.push_back(child.get());
      collect(*child, buttons);
    }
  }
};

TEST_F(DoorsTest, OfTheCity) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    std::set<std::string> known;
    for (int slot = 0; slot < 200; ++slot) {
      cityBuilding* building = city().buildingInSlot(slot);
      if (!building || building->building().state() == BUILD_STATE::LOCK) continue;
      for (std::size_t i = 0;; ++i) {
        VornDGotoCityBuild({{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                            {"bid", building->building().bid()}});
        step(1.5);
        if (!isShown("BuildingNameFrame")) break;
        Node* at = &node("BuildingNameFrame");
        while (!at->view<buildTipPanel>()) at = at->parent();
        const auto& buttons = at->view<buildTipPanel>()->buttons();
        while (i < buttons.size() && !known.insert(buttons[i]->getOpName()).second) ++i;
        if (i >= buttons.size()) break;
        const std::string name = buttons[i]->getOpName();
        tap(buttons[i]->button());
        step(0.5);
        EXPECT_FALSE(reads(kMissing)) << edition << ": " << name;
        VornDRemoveAllPanelFromManager();
        step(0.5);
      }
    }
  }
}

TEST_F(DoorsTest, OfTheMenus) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    for (const char* screen : {"allianceMainView", "eventUIShowView", "lordView", "bagView",
                               "allianceJoinView", "materialFactoryView", "vipCenterViewV2"})
      tapButtons(screen);
  }
}
