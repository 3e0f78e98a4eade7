/*
 * Taps the buttons of daily quests and checks where they lead, in each of the two editions. The
 * first test starts on the world map and expects the way to end in the city with the quest list
 * closed; the second looks at the ring of a building and at the panel that opens.
 */
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/sceneViewDef.h"
#include "engine/widgets/scrollView.h"
#include "gameTest.h"

namespace {

class DailyQuestWaysTest : public GameTest {};

// The row's way from the world map leads home first.
TEST_F(DailyQuestWaysTest, AQuestLeadsFromTheWorldMapToItsScreen) {
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_MAP}});
    step(3);
    ASSERT_TRUE(VornDCurrentSceneShowView("worldMapView")) << edition;
    open("questView");
    step(0.5);
    // Rows count from 0, so this is the fourth quest. The 5 seconds after the tap cover the change
    // of scene as well as the opening of the bag.
    const auto& quests = static_cast<ScrollView&>(node("Top_Size_ScrollView_quests"));
    tap(quests.inner().children()[3]->at("Button_go"));
    step(5);
    EXPECT_FALSE(VornDCurrentSceneShowView("worldMapView")) << edition;
    EXPECT_TRUE(VornDSearchPanelFromManagerByName("bagView")) << edition;
    EXPECT_FALSE(VornDSearchPanelFromManagerByName("questView")) << edition;
  }
}

TEST_F(DailyQuestWaysTest, TrainingAndDonatingLeadToTheirPlaces) {
  const auto go = [&](int row) {
    open("questView");
    step(0.5);
    // Forgetting what was opened so far leaves only the quest's destination for opened().
    forget();
    const auto& quests = static_cast<ScrollView&>(node("Top_Size_ScrollView_quests"));
    tap(quests.inner().children()[row]->at("Button_go"));
    step(2);
  };
  for (const char* edition : {"kest", "zym"}) {
    play({.edition = edition});
    go(0);
    EXPECT_TRUE(reads("Barracks")) << edition;  // its ring
    go(4);
    EXPECT_EQ(opened(), "allianceScienceView") << edition;
  }
}

}  // namespace
