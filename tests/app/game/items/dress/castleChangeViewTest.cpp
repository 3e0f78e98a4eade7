// Choosing and buying looks, in the screens of both editions.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/chat/chatMenuHandlerMgr.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/game/items/dress/castleChangeView.h"
#include "app/game/items/dress/zym_castleChangeView.h"
#include "app/realm/dress/wardrobe.h"
#include "app/realm/shared/goods.h"
#include "app/scene/cityBuilding.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "clientTest.h"
#include "engine/widgets/listView.h"
#include "engine/widgets/scrollView.h"

namespace {

class CastleChangeTest : public ClientTest {
 protected:
  // The dress that the screen last told the city to show.
  Value previewed() {
    const auto messages = sent("MESSAGE_CASTLE_PREVIEW");
    return messages.empty() ? Value() : messages.back()["skinID"];
  }
  static Value worn(std::string_view type) { return module<dressCtrl>().getCurDressID(type); }
  // The node that shows a look being tried on: troops for a march's look, otherwise a castle.
  template <class T>
  static T* trying(const Node& parent) {
    for (const Ref<Node>& child : parent.children()) {
      if (T* found = dynamic_cast<T*>(child.get())) return found;
      if (T* found = trying<T>(*child)) return found;
    }
    return nullptr;
  }
};

TEST_F(CastleChangeTest, BuysAndWearsForAWeek) {
  open("castleChangeView", {80510210, true});
  EXPECT_EQ(previewed(), 80510210);
  EXPECT_EQ(text("Text_curDressName"), "Golden Palace");
  EXPECT_EQ(text("Text_gold"), "420");
  EXPECT_FALSE(isShown("Text_Original"));
  playerGoods::pay(gIDDef::GOLD, playerGoods::count(gIDDef::GOLD) - 500);
  tap("Button_buy");
  tap("Buy and wear");
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), 80);
  EXPECT_EQ(worn(gDressType::CASTLE), 80510211);
  EXPECT_EQ(previewed(), 80510210);  // the city still previews the dress that was chosen first
  tap("Button_buy");                 // the time of a worn look can be extended
  tap("Buy and wear");               // without enough gold
  step(0.5);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), 80);
}

TEST_F(CastleChangeTest, TellsOnceThatTheChosenLookShowsOnTheMapAlone) {
  auto tips = [this] {
    const std::vector<std::string> all = texts();
    return std::ranges::count(all, i18n("common_text_4642"));
  };
  open("castleChangeView", {80510210, true});
  step(0.1);
  EXPECT_EQ(tips(), 0);
  open("castleChangeView", {80510370, true});
  step(0.1);
  EXPECT_EQ(tips(), 1);
  step(5);
  VornDSendMessage("MESSAGE_ITEM_CASTLE_CART_CHANGE");  // rebuilds the list
  step(0.1);
  EXPECT_EQ(tips(), 0);
  // In the second edition, this look shows only on the world map, so the tip appears.
  begin({.edition = "zym"});
  open("castleChangeView", {80510210, true});
  step(0.1);
  EXPECT_EQ(tips(), 1);
}

TEST_F(CastleChangeTest, TheLooksBeginWhereTheLanguageDoes) {
  for (const char* language : {"en", "ar"}) {
    begin({.language = language});
    open("castleChangeView", {});
    step(0.5);
    const bool isFromRight = VornDFIsRA();
    const auto& looks = static_cast<ListView&>(node("ListView_dress")).items();
    EXPECT_EQ(looks[1]->worldBox().x < looks[0]->worldBox().x, isFromRight);
    EXPECT_FALSE(isShown("Button_left"));
    EXPECT_EQ(node("Button_right").worldBox().x < 320, isFromRight);
    const Value first = previewed();
    tap("Button_right");
    step(1);
    EXPECT_NE(previewed(), first);
    EXPECT_TRUE(isShown("Button_left"));
  }
}

TEST_F(CastleChangeTest, TheTriedMarchIsSeenOnEveryScreen) {
  for (const char* language : {"en", "ar"})
    for (double height : {853, 960, 1000, 1136, 1386}) {
      SCOPED_TRACE(std::string(language) + " " + std::to_string(height));
      begin({.language = language, .height = height});
      const Handle<View> screen = open("castleChangeView", {80530020, true});
      step(1);
      const Node* troops = trying<troopsMatrixPreview>(screen->node());
      ASSERT_TRUE(troops && !troops->children().empty());
      const Ref<Node> light = troops->children().front();
      for (const char* other : {"Button_cart", "Button_bag", "Button_Illustration", "Image_infoBg"})
        EXPECT_FALSE(light->worldBox().intersects(node(other).worldBox())) << other;
    }
}

TEST_F(CastleChangeTest, WearsFromTheWardrobe) {
  open("castleChangeView", {});
  tap("Button_bag");
  EXPECT_EQ(previewed(), 80510211);  // the first in the list, which begins with the highest id
  EXPECT_EQ(text("Text_curDressDes"), "21:00:00");
  step(60);
  EXPECT_TRUE(text("Text_curDressDes").starts_with("20:59:0"));
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_uesing");
  tap("OK");
  step(0.5);
  replies({});
  EXPECT_TRUE(isShown("Button_uesing") || isShown("Text_using"));
  tap(node("node_btnMenu_2").at("Button_seclet"));
  EXPECT_EQ(text("Text_curDressName"), "Royal Banner");
  EXPECT_TRUE(isShown("Text_using"));
}

TEST_F(CastleChangeTest, TheWardrobeSaysWhichLooksAreOwnedForEver) {
  open("castleChangeView", {80510010, false});
  EXPECT_EQ(text("Text_curDressDes"), "Permanent");
  open("castleChangeView", {DEFAULT_CASTLE, false});
  EXPECT_FALSE(isShown("Text_curDressDes"));
}

// Only one control is shown, whatever the previous dress offered.
TEST_F(CastleChangeTest, OffersWhatFits) {
  struct {
    int dress;
    const char* control;
  } const cases[] = {{80510010, "Text_useing"},  // worn permanently, so no week of it is sold
                     {80510120, "Text_have"},
                     {80510100, "Button_Acquisition"},  // the look's item is in the bag
                     {80520040, "Button_buy"},
                     {80510370, ""}};  // neither owned nor sold
  auto screen = open("castleChangeView", {}).as<castleChangeView>();
  for (auto [dress, control] : cases) {
    screen->jumpToDressByID(dress, true);
    step(0.1);
    std::string shown;
    for (const char* name : {"Text_have", "Text_useing", "Button_buy", "Button_Acquisition"})
      if (isShown(name)) shown += name;
    EXPECT_EQ(shown, control) << dress;
    if (module<dressCtrl>().ownsForEver(dress)) EXPECT_EQ(text("Text_dayTime"), "Permanent");
  }
}

TEST_F(CastleChangeTest, WhatLiesInTheBagIsUsedBeforeMoreIsBought) {
  open("castleChangeView", {80510201, true});  // two items for this look are in the bag
  for (const char* next : {"Button_Acquisition", "Button_buy"}) {
    tap("Button_Acquisition");
    tap("OK");
    step(0.5);
    EXPECT_TRUE(isShown(next));
  }
}

// The player taps "buy" again while the first answer is on its way, and confirms after it has
// arrived.
TEST_F(CastleChangeTest, ALookThatWasJustBoughtForEverIsNotPaidForAgain) {
  open("castleChangeView", {80520040, true});
  drag(node("ScrollView_info"), {0, 200});
  step(1);
  tap("Button_more");
  tap("Permanent");
  const double gold = playerGoods::count(gIDDef::GOLD);
  replies({.seconds = 2});
  const InGame game(*this);
  tap("Button_buy");
  tap("Buy and wear");
  tap("Button_buy");
  step(3);
  tap("Buy and wear");
  step(3);
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 1600);
}

TEST_F(CastleChangeTest, TheChosenTimeStaysWhenTheListIsDrawnAnew) {
  open("castleChangeView", {80510210, true});
  drag(node("ScrollView_info"), {0, 200});
  step(1);
  tap("Button_more");
  tap("30 d");
  VornDSendMessage("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK");
  tap("Button_buy");
  EXPECT_TRUE(reads("Golden Palace (30 days)"));
}

TEST_F(CastleChangeTest, TheDescriptionOfALookStaysInPlaceWhenItemsArrive) {
  for (auto [edition, screen] :
       {std::pair{"kest", "castleChangeView"}, {"zym", "zym_castleChangeView"}}) {
    begin({.edition = edition});
    open(screen, {80510210, true});
    step(0.5);
    auto& info = static_cast<ScrollView&>(node("ScrollView_info"));
    info.jumpToBottom();
    const double place = info.offset().y;
    playerGoods::gain(200101, 1);
    step(0.5);
    EXPECT_EQ(info.offset().y, place) << edition;
  }
}

TEST_F(CastleChangeTest, GivesTheCityBack) {
  open("castleChangeView", {});
  forget();
  tap("Button_close");
  step(0.5);
  ASSERT_EQ(sent("MESSAGE_CASTLE_SKIN_CHANGE").size(), 1u);
  EXPECT_TRUE(sent("MESSAGE_CASTLE_SKIN_CHANGE")[0]["isEnd"].isTrue());
  EXPECT_EQ(sent("MESSAGE_CASTLE_PREVIEW_END").size(), 1u);
  ASSERT_EQ(sent("MESSAGE_MAINCITYVIEW_OFFSET_BUILD").size(), 1u);
  EXPECT_EQ(sent("MESSAGE_MAINCITYVIEW_OFFSET_BUILD")[0]["scale"], 0.9);
}

// The castle in the city shows the dress being tried on, and keeps one that was bought.
TEST_F(CastleChangeTest, ShowsTheDressInTheCity) {
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}});
    g_gameFlow::getObject()->invoke("startGamePlay");
    step(0.5);
    VornDRemoveAllPanelFromManager();  // closes the offers shown at the start
    auto castle = askCity("getBuildingByBuildId", {BUILDID::CASTLE}).object<cityBuilding>();
    ASSERT_TRUE(castle);
    auto look = [&] { return dynamic_cast<Sprite&>(*castle->children().front()).frameName(); };
    EXPECT_EQ(look(), "city_castle_2.png");
    const double zoom = askCity("getMapScale").num();
    open(gzym() ? "zym_castleChangeView" : "castleChangeView", {});
    step(0.5);
    EXPECT_TRUE(castle->isShown());
    VornDSendMessage("MESSAGE_CASTLE_PREVIEW", {{"skinID", 80510200}});
    EXPECT_EQ(look(), "city_castle_6.png");
    tap("Button_close");
    step(0.5);
    EXPECT_EQ(look(), "city_castle_2.png");
    if (gzym()) EXPECT_NEAR(askCity("getMapScale").num(), zoom, 1e-6);
    EXPECT_FALSE(g_debugNight.has_value());
  }
}

TEST_F(CastleChangeTest, TheCastleStandsAboveTheScreenWhoeverOpensIt) {
  const auto tapEvent = [] {
    clientEventMgr::singleClickEvent(gActivityTimeActivityID::GORGEOUS_CASTLE_ACTIVITY, "test");
  };
  const auto tapSharedLook = [] {
    const Table content{{"values", Table{{"ItemID", 80510211}}}};
    chatMgr<chatMenuHandlerMgr>().onMenuCommonView(
        ChatRecord(Table{{"dataType", gChatDataType::dataType_dress_share},
                         {"serverMsg", Table{{"content", content}}}}));
  };
  const struct {
    const char* edition;
    void (*open)();
  } ways[] = {{"zym", tapEvent}, {"kest", tapEvent}, {"kest", tapSharedLook}};
  for (const auto& [edition, openLooks] : ways) {
    begin({.edition = edition});
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}});
    g_gameFlow::getObject()->invoke("startGamePlay");
    step(0.5);
    VornDRemoveAllPanelFromManager();  // closes the offers shown at the start
    // This message moves the view to a building in either edition's city.
    VornDSendMessage("MESSAGE_ZYM_CITY_GOTO", {{"bid", BUILDID::HARBOR}});
    step(1);
    openLooks();
    step(2);
    auto castle = askCity("getBuildingByBuildId", {BUILDID::CASTLE}).object<cityBuilding>();
    ASSERT_TRUE(castle);
    const Rect at = castle->worldBox();
    EXPECT_GT(at.y, 1136 / 2.0) << edition;
    EXPECT_TRUE((Rect{0, 0, 640, 1136}).contains({at.x + at.width / 2, at.top()})) << edition;
  }
}

// ---- the second edition's screens

TEST_F(CastleChangeTest, WhatALookBringsIsReadOnEveryScreen) {
  for (double height : {853, 960, 1136, 1386}) {
    SCOPED_TRACE(height);
    begin({.edition = "zym", .height = height});
    open("zym_castleChangeView", {});
    const Rect line = node("Text_buffName").worldBox(), seen = node("ScrollView_info").worldBox();
    EXPECT_GE(line.y, seen.y);
    EXPECT_LE(line.top(), seen.top());
    EXPECT_FALSE(node("Text_tabName").worldBox().intersects(node("Panel_strip").worldBox()));
  }
}

TEST_F(CastleChangeTest, ATriedLookIsAsLargeAsOnTheMap) {
  begin({.edition = "zym"});
  auto screen = open("zym_castleChangeView", {80510250}).as<zym_castleChangeView>();
  const double size = trying<worldMapBuilding>(screen->node())->scaleX();
  VornDSendMessage("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK");
  EXPECT_EQ(trying<worldMapBuilding>(screen->node())->scaleX(), size) << "also after a new item";

  const auto plateOf = [&](int nameplate) {
    screen->jumpToDressByID(nameplate);
    return trying<worldMapBuilding>(screen->node())->image_nameBgSkin->height();
  };
  EXPECT_LT(plateOf(80520000), plateOf(80520010)) << "the plain nameplate has no ornaments";
}

TEST_F(CastleChangeTest, ATriedEffectDoesNotStayAroundTheNameplates) {
  begin({.edition = "zym"});
  auto screen = open("zym_castleChangeView", {80570020}).as<zym_castleChangeView>();
  const auto parts = [&] { return trying<worldMapBuilding>(screen->node())->children().size(); };
  const std::size_t withEffect = parts();
  tap("Nameplates");
  step(0.1);
  EXPECT_EQ(parts(), withEffect - 1);
}

TEST_F(CastleChangeTest, FiltersWhatIsOwned) {
  begin({.edition = "zym"});
  open("zym_castleChangeView", {});
  EXPECT_EQ(previewed(), 80510010);  // the worn look comes first
  module<dressCtrl>().restoreAchiDress(DEFAULT_CASTLE);
  open("zym_castleChangeView", {});
  EXPECT_EQ(previewed(), DEFAULT_CASTLE) << "so does the classic one";
  tap("Image_Show");
  tap("Not owned yet");
  EXPECT_EQ(previewed(), 80510370);
  EXPECT_TRUE(isShown("Button_obtain"));
  forget();
  tap("Button_obtain");
  EXPECT_EQ(opened(), "castleExchangeDressView(8051037)");
}

// A look that is put on moves to the front of the owned looks, and must stay the chosen one.
TEST_F(CastleChangeTest, TheLookThatHePutsOnStaysChosen) {
  begin({.edition = "zym"});
  open("zym_castleChangeView", {});
  tap("Image_Show");
  tap("Owned");
  tap("Button_right");
  step(1);
  const Value chosen = previewed();
  tap("Button_Acquisition");
  tap("OK");
  step(0.5);
  EXPECT_EQ(worn(gDressType::CASTLE), chosen);
  EXPECT_EQ(previewed(), chosen);
  EXPECT_TRUE(isShown("Text_useing"));

  playerGoods::gain(gIDDef::GOLD, 10000);
  tap("Button_more");
  tap("30 d");
  tap("Button_buy");
  tap("Button_yes");
  step(0.5);
  EXPECT_TRUE(text("Text_time").starts_with("30d")) << "he sees how long it lasts now";
}

// The bag holds an item that brings the look for a week. The player buys the look for a month, then
// for another.
TEST_F(CastleChangeTest, ALookThatIsBoughtIsSeenInPlaceOfItsItem) {
  begin({.edition = "zym"});
  playerGoods::gain(gIDDef::GOLD, 10000);
  open("zym_castleChangeView", {});
  tap("Image_Show");
  tap("Owned");
  for (int months = 1; months <= 2; ++months) {
    while (previewed() != 80510201 && isShown("Button_right")) {
      tap("Button_right");
      step(1);
    }
    tap("Button_obtain");
    tap("30 d");
    tap("Button_buy");
    tap("Button_yes");
    step(0.5);
    EXPECT_EQ(previewed(), 80510202) << months;
    EXPECT_TRUE(isShown("Text_useing")) << months;
    VornDRemoveTopPanelFromManager();
  }
}

TEST_F(CastleChangeTest, AllLooksAreListedOnceThePlayerOwnsTheLastOne) {
  begin({.edition = "zym"});
  for (int nameplate : {80520010, 80520030}) wardrobe::gain(nameplate);
  open("zym_castleChangeView", {80520020});
  tap("Image_Show");
  tap("Not owned yet");
  EXPECT_EQ(text("Text_selectShow"), "Not owned yet");
  module<shopCtrl>().buyInDressShop(dressShopltCtrl::getShopId(80520041), 1, true);
  step(0.1);
  EXPECT_EQ(text("Text_selectShow"), "All");
  EXPECT_EQ(previewed(), 80520041);
  EXPECT_TRUE(isShown("Text_useing"));
}

TEST_F(CastleChangeTest, OffersOneActionForEachDress) {
  begin({.edition = "zym"});
  struct {
    int dress;
    const char* actions;
  } const cases[] = {{80510010, "Text_useing "},                       // worn permanently
                     {80520020, "Text_useing Node_use Button_more "},  // worn for a limited time
                     {80510120, "Button_uesing "},                     // owned permanently
                     {80510210, "Button_Acquisition Button_more "},    // owned for a limited time
                     {80570010, "Button_Acquisition "},                // earned for a limited time
                     {80510000, "Button_uesing "},                     // the classic castle
                     {80510250, "Button_obtain "}};
  auto screen = open("zym_castleChangeView", {}).as<zym_castleChangeView>();
  for (auto [dress, actions] : cases) {
    screen->jumpToDressByID(dress);
    step(0.1);
    std::string shown;
    for (const char* name : {"Text_useing", "Node_use", "Button_uesing", "Button_Acquisition",
                             "Button_obtain", "Button_more"})
      if (isShown(name)) shown += std::string(name) + " ";
    EXPECT_EQ(shown, actions) << dress;
  }
}

// The player has the look for another 21 hours, and buys more time.
TEST_F(CastleChangeTest, ALookThatLastsLongerNowSaysSo) {
  begin({.edition = "zym"});
  playerGoods::gain(gIDDef::GOLD, 10000);
  open("zym_castleChangeView", {80510211});
  tap("Button_more");
  for (const char* time : {"30 d", "Permanent"}) {
    tap(time);
    tap("Button_buy");
    tap("Button_yes");
    step(0.5);
    EXPECT_TRUE(isShown("Text_useing"));
    if (time == std::string_view("30 d")) EXPECT_EQ(text("Text_time"), "30d 21:00:00");
  }
  EXPECT_FALSE(isShown("Text_time"));
  EXPECT_FALSE(isShown("Button_buy")) << "there is nothing more to buy of it";
  open("castleIllustrationView");
  step(0.5);
  EXPECT_TRUE(beside("Golden Palace", "sprint_have").isShown());
}

TEST_F(CastleChangeTest, EarnedEffectsTellTheirSource) {
  begin({.edition = "zym"});
  open("zym_castleChangeView", {80570020});
  forget();
  tap("Button_obtain");
  EXPECT_EQ(opened(), "castleSourceView(8057002,20000001)");
}

}  // namespace
