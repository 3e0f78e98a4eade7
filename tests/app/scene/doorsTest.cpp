// Every button that the player can reach from the main screen leads somewhere.
#include <set>

#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/game/city/buildings/buildTipPanel.h"
#include "app/scene/mainUIView.h"
#include "engine/widgets/button.h"
#include "gameTest.h"

namespace {

constexpr const char* kMissing = "This isn't open yet.";

}  // namespace

class DoorsTest : public GameTest {
 protected:
  // Taps each button of a screen, which is opened anew each time. Fails if one leads to a screen
  // that is missing.
  void tapButtons(std::string_view screen) {
    std::set<std::string> known;
    for (std::size_t i = 0;; ++i) {
      VornDRemoveAllPanelFromManager();
      step(0.3);
      Handle<View> view = open(screen);
      step(0.3);
      std::vector<Node*> buttons;
      collect(view->node(), buttons);
      if (i >= buttons.size()) break;
      while (i < buttons.size() && !known.insert(buttons[i]->name()).second) ++i;
      if (i >= buttons.size()) break;
      const std::string name = buttons[i]->name();
      Node& button = *buttons[i];
      tapAt(button.toWorld({button.width() / 2, button.height() / 2}));
      step(0.3);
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
    for (int bid = 100; bid < 340; ++bid) {
      cityBuilding* building = city().getBuildingByBuildId(bid);
      if (!building || building->building().state() == BUILD_STATE::LOCK) continue;
      for (std::size_t i = 0;; ++i) {
        city().select(nullptr);
        city().lookAt(*building, {.seconds = 0});
        const Rect box = building->worldBox();
        // Taps the building, or one in front of it.
        tapAt({box.x + box.width / 2, box.y + box.height / 2});
        step(1);
        if (!isShown("BuildingNameFrame")) break;
        Node* at = &node("BuildingNameFrame");
        while (!at->view<buildTipPanel>()) at = at->parent();
        const auto& buttons = at->view<buildTipPanel>()->buttons();
        while (i < buttons.size() && !known.insert(buttons[i]->getOpName()).second) ++i;
        if (i >= buttons.size()) break;
        const std::string name = buttons[i]->getOpName();
        const Node& button = buttons[i]->button();
        tapAt(button.toWorld({button.width() / 2, button.height() / 2}));
        step(0.3);
        EXPECT_FALSE(reads(kMissing)) << edition << ": " << name;
        VornDRemoveAllPanelFromManager();
        step(0.3);
      }
    }
    EXPECT_GT(known.size(), 20u) << edition;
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

TEST_F(DoorsTest, OfTheMainScreen) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    for (std::size_t i = 0;; ++i) {
      Node* main = &node("items");
      while (!main->view<mainUIView>()) main = main->parent();
      std::vector<Node*> buttons;
      collect(*main, buttons);
      if (i >= buttons.size()) break;
      Node& button = *buttons[i];
      const std::string name = button.name();
      if (name == "btnWorldCity") continue;
      tapAt(button.toWorld({button.width() / 2, button.height() / 2}));
      step(0.2);
      EXPECT_FALSE(reads(kMissing)) << edition << ": " << name;
      VornDRemoveAllPanelFromManager();
      step(0.2);
    }
  }
}
