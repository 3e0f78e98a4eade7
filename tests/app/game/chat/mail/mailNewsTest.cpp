/*
 * Plays the whole game on a test clock and checks how the end of a march is told: by Image_result
 * on the map, or by the smaller Image_note. Every test starts from play(), which leaves no march
 * under way. look() or openPanel() then settles what the player has before him, send() starts an
 * army, and step() carries the game past its arrival. What the player sees at that moment decides
 * between result and note, so the view is mostly set up before the army lands.
 */
#include <cmath>

#include "app/MyApp.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/account/login.h"
#include "app/facade/world/navigation.h"
#include "app/realm/items/buffs.h"
#include "app/realm/world/marches.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/base/records.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "gameTest.h"

using namespace gMapMoveLineServerType;

class MailNewsTest : public GameTest {
 protected:
  // Seconds from send() to the arrival. Tests step somewhat beyond it, as with kWay + 2.5 = 5.5,
  // to give the picture time to appear.
  static constexpr double kWay = 3;

  void SetUp() override { play(); }

  // Also called within tests, to begin a case afresh or in another edition.
  void play(ClientRun run = {}) {
    GameTest::play(run);
    // Marches the game starts with could arrive during a test and raise notes of their own. The
    // loop walks a copy because it empties the table itself.
    Table marches = module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.marches;
    for (const Table::Entry& march : marches.copy()) marches.set(march.key, {});
  }

  // An army that arrives soon.
  static void send(long long uid, int queueType, CityTile to, int soldiers,
                   const Table& data = {}) {
    // The list and totalCount below must agree on the number of soldiers.
    const Table army = Table::list({Table{{"id", 404}, {"num", soldiers}}});
    // The march looks nearly done: of a way of 600 seconds just kWay, 3 seconds, is left. The uid
    // is the owner's, which decides whether the news is the player's own.
    marches::add(Table{{"queueType", queueType},
                       {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
                       {"statusEndTime", serviceFunctions::systemTime() + kWay},
                       {"moveTime", 600},
                       {"data", data},
                       {"from", Table{{"army", army}, {"totalCount", soldiers}}}},
                 uid, to);
  }
  static CityTile monster() { return monsterNextTo(playerCity().getCurCityPos()); }
  // Demanding a way above 0 leaves out a monster on the place itself, so monsterNextTo(one) yields
  // a different target than one. Without any monster the tile is that of an empty MapObject.
  static CityTile monsterNextTo(CityTile place) {
    MapObject nearest;
    double least = 1e9;
    for (const MapObject& object : module<realmMap>().objects()) {
      const double way = std::hypot(object.x() - place.x, object.y() - place.y);
      if (object.objType() == gMapObjTypeDef::mapObjTypeNpc && way > 0 && way < least)
        nearest = object, least = way;
    }
    return {nearest.x(), nearest.y()};
  }
  // Gives the first lord other than the player whose alliance is the same as his, or differs, as
  // isAlly asks. If there is none, the Member is empty.
  static Member lord(bool isAlly) {
    const Member own = module<realmWorld>().own();
    for (const Member& other : module<realmWorld>().lords())
      if (other.minfo().uid() != own.minfo().uid() &&
          (other.minfo().aid() == own.minfo().aid()) == isAlly)
        return other;
    return {};
  }
  // The second that follows lets the map get there before an army is sent.
  void look(CityTile at) {
    VornDGotoWorldMapPoint(Table{{"x", at.x}, {"y", at.y}}, false);
    step(1);
  }
};

TEST_F(MailNewsTest, WhoLooksAtTheFightSeesItsEndAndOthersGetANote) {
  // Two editions, one of them in Arabic, times five places make ten games.
  for (const ClientRun& run : {ClientRun{.edition = "kest"}, {.edition = "zym", .language = "ar"}})
    for (const char* where : {"there", "there, called to a rally", "elsewhere on the map",
                              "in the city", "in the bag"}) {
      SCOPED_TRACE(where + std::string(" ") + std::string(run.edition));
      play(run);
      const CityTile target = monster();
      // Matches both cases that begin with "there": the call to a rally lies over the map, but the
      // player still counts as looking at the fight.
      const bool isThere = std::string_view(where).starts_with("there");
      if (isThere) look(target);
      if (where == std::string("there, called to a rally"))
        openPanel("allianceWarJijieTip", {Table::list({Table{{"name", "Ann"}}})});
      // Still on the map, but 60 tiles off, so that the target is out of sight.
      if (where == std::string("elsewhere on the map")) look({target.x + 60, target.y});
      if (where == std::string("in the bag")) openPanel("bagView");
      send(ownUid(), moveLineTypeKillNpc, target, 200000);
      step(kWay + 2.5);
      EXPECT_EQ(isShown("Image_result"), isThere);
      EXPECT_EQ(isShown("Image_note"), !isThere);
      step(6);
      EXPECT_FALSE(isShown("Image_result") || isShown("Image_note"));
      // It was told once.
      gametop::EnterGame();
      waitForGame();
      EXPECT_FALSE(isShown("Image_result") || isShown("Image_note"));
    }
}

TEST_F(MailNewsTest, WhoTouchesTheMapDuringOneEndHearsOfTheOtherByANote) {
  play({.edition = "zym"});
  // The second monster is the one nearest to the first, so both fights lie close together and end
  // at about the same time.
  const CityTile one = monster(), other = monsterNextTo(one);
  look(one);
  for (const CityTile& target : {one, other}) send(ownUid(), moveLineTypeKillNpc, target, 200000);
  step(kWay + 3.2);  // the other army may arrive a second later
  EXPECT_TRUE(isShown("Image_result"));
  EXPECT_FALSE(isShown("Image_note"));
  // A touch on the map ends the result early, and the note that was held back until then comes
  // out.
  tapAt({320, 300});
  step(1);
  EXPECT_FALSE(isShown("Image_result"));
  EXPECT_TRUE(isShown("Image_note"));
}

// Of the damage to the building another mail tells.
TEST_F(MailNewsTest, NoNoteTellsTheEndOfAFightBeforeItIsSeen) {
  // Takes the first building held by an alliance other than the player's, and stops after one
  // army.
  for (const MapObject& object : module<realmMap>().objects()) {
    if (object.objType() != gMapObjTypeDef::mapObjTypeAllianceBuild || !object.aid() ||
        object.aid() == module<realmWorld>().own().minfo().aid())
      continue;
    const CityTile palace{object.x(), object.y()};
    look(palace);
    send(ownUid(), moveLineTypeAttackAllianceBuild, palace, 900000);
    break;
  }
  // Looks every tenth of a second, for at most 10 seconds, so that even a brief note ahead of the
  // result would be caught.
  for (int i = 0; i < 100 && !isShown("Image_result"); ++i) {
    EXPECT_FALSE(isShown("Image_note"));
    step(0.1);
  }
  step(4);
  EXPECT_TRUE(isShown("Image_note"));
}

TEST_F(MailNewsTest, WhatHappensDuringALoginIsToldAfterIt) {
  send(ownUid(), moveLineTypeKillNpc, monster(), 200000);
  VornDShowLoginView();
  // Six seconds pass while the login view is up, so the army, due after three, arrives during the
  // login.
  clock_.step(2 * kWay);
  step(1.5);
  waitForGame();
  EXPECT_TRUE(isShown("Image_note"));
}

TEST_F(MailNewsTest, WhatWasCutShortIsToldByANoteOnce) {
  // Sends an army and returns as soon as the named picture is up, so the caller can interrupt it
  // at its start. A failed ASSERT leaves just this lambda, not the test.
  const auto fight = [this](const char* until) {
    send(ownUid(), moveLineTypeKillNpc, monster(), 200000);
    for (int i = 0; i < 100 && !isShown(until); ++i) step(0.1);
    ASSERT_TRUE(isShown(until));
  };
  look(monster());
  fight("Image_result");
  // The panel covers the map and cuts the result short, so the note takes over.
  openPanel("bagView");
  step(1);
  EXPECT_TRUE(isShown("Image_note"));
  // Clears the panel and waits until the note is gone, so that a note after the login would be a
  // repeated one.
  VornDRemoveAllPanelFromManager();
  step(5);

  VornDShowLoginView();  // the connection is gone
  waitForGame();
  EXPECT_FALSE(isShown("Image_note"));
  // A login interrupts first a note, then a result. Both times the news comes back as a note after
  // the login, and then is over.
  for (const char* until : {"Image_note", "Image_result"}) {
    SCOPED_TRACE(until);
    // Needed for the result alone. Without it the player is not looking at the monster after the
    // login, and the fight ends in a note.
    if (until == std::string_view("Image_result")) look(monster());
    fight(until);
    step(0.5);
    VornDShowLoginView();
    EXPECT_FALSE(isShown("Image_note")) << "it would lead into the game";
    waitForGame();
    EXPECT_TRUE(isShown("Image_note"));
    step(5);
    EXPECT_FALSE(isShown("Image_note"));
  }
}

TEST_F(MailNewsTest, WhatHappensWhileThePhoneSleepsIsToldByANote) {
  look(monster());
  send(ownUid(), moveLineTypeKillNpc, monster(), 200000);
  // A second piece of news for the same sleep, which must be told as well as the fight.
  send(lord(true).minfo().uid(), moveLineTypeArmyHelp, playerCity().getCurCityPos(), 1);
  MyApp::get().setInFront(false);
  // Both armies are due after 3 seconds, so they arrive long before the game is in front again.
  // Though the map still shows the monster, the fight is told by a note.
  clock_.step(900);
  MyApp::get().setInFront(true);
  step(2.5);
  EXPECT_TRUE(isShown("Image_note"));
  EXPECT_FALSE(isShown("Image_result")) << "it is long over";
  EXPECT_TRUE(reads("Reinforcements from"));
}

TEST_F(MailNewsTest, ANoteLeadsToItsMail) {
  send(ownUid(), moveLineTypeKillNpc, monster(), 200000);
  step(kWay + 2.5);
  tap("Image_note");
  EXPECT_TRUE(isShown("Node_report"));
  step(1);
  EXPECT_FALSE(isShown("Image_note"));
}

// It has buttons, and leaves soon.
TEST_F(MailNewsTest, ANoteNeverCoversTheCallToARally) {
  // The call comes before or after the note, with or without a panel beneath, which makes four
  // games.
  for (const bool isCallFirst : {true, false})
    for (const bool isPanelOpen : {true, false}) {
      play();
      if (isPanelOpen) openPanel("bagView");
      const auto call = [] {
        openPanel("allianceWarJijieTip", ViewSample::find("allianceWarJijieTip")->args());
      };
      send(ownUid(), moveLineTypeKillNpc, monster(), 200000);
      // The army lands at second 3. The call opens at second 2, ahead of the note, or at 5.5, when
      // the note is already there. Both orders are measured at second 6.
      step(kWay - 1);
      if (isCallFirst) call();
      step(3.5);
      if (!isCallFirst) call();
      step(0.5);
      const Node &note = node("Image_note"), &paper = node("Image_bg");
      // Compared in world coordinates, since the two nodes have different parents' frames: the
      // note's edge at its full height must stay below the paper's edge at 0.
      EXPECT_LT(note.toWorld({0, note.height()}).y, paper.toWorld({0, 0}).y)
          << isCallFirst << isPanelOpen;
    }
}

TEST_F(MailNewsTest, OthersFightsAreTheirOwnAffair) {
  look(monster());
  send(lord(true).minfo().uid(), moveLineTypeKillNpc, monster(), 200000);
  // Five looks, from 1.2 to 6 seconds, cover the time before and after the arrival at 3.
  for (int i = 0; i < 5; ++i) {
    step(1.2);
    EXPECT_FALSE(isShown("Image_result") || isShown("Image_note"));
  }
}

TEST_F(MailNewsTest, WhatFriendsAndEnemiesDoIsToldWhenTheyArrive) {
  const CityTile home = playerCity().getCurCityPos();
  // The city is used without a check, so the lord asked for must have one on the map.
  const auto cityOf = [](const Member& lord) {
    const auto city = module<realmMap>().city(lord.minfo().uid());
    return CityTile{city->x(), city->y()};
  };
  const long long ally = lord(true).minfo().uid(), enemy = lord(false).minfo().uid();
  // Of 5,000 food a tax rate of 100 leaves 4,500, so the rate counts in thousandths: 5,000 less
  // 500. All cases carry these goods, but the amount is checked for the two resource marches
  // alone.
  const Table goods{
      {"data", Table{{"resourceList", Table::list({Table{{"id", gIDDef::FOOD}, {"num", 5000}}})}}},
      {"taxRate", 100}};
  const struct {
    const char* what;
    long long uid;
    int queueType;
    CityTile to;
    const char* told;
  } cases[] = {
      {"an ally's goods", ally, moveLineTypeResourceHelp, home, "Resources from"},
      {"own goods", ownUid(), moveLineTypeResourceHelp, cityOf(lord(true)),
       "Your resources reached"},
      {"own soldiers", ownUid(), moveLineTypeArmyHelp, cityOf(lord(true)), "Your soldiers reached"},
      {"an ally's soldiers", ally, moveLineTypeArmyHelp, home, "Reinforcements from"},
      {"scouts", ownUid(), moveLineTypeScout, cityOf(lord(false)), "Scouts report"},
      {"a raid", enemy, moveLineTypeAttackLord, home, "You held out against"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    send(c.uid, c.queueType, c.to, 1, goods);
    step(kWay + 2);
    EXPECT_TRUE(reads(c.told));
    // What the player receives has a plus sign, what he gave away has none.
    if (c.queueType == moveLineTypeResourceHelp)
      EXPECT_TRUE(reads(c.uid == ally ? "+4,500" : "4,500"));
    // Lets the note go before the next case, whose text must not be found in an old one.
    step(6);
  }
  // Added after the cases, because the raid among them has to be met by the city itself and not by
  // a shield.
  cityBuffs::add(gBuffEffect::PEACE_SHIELD, 3600, 0);
  send(enemy, moveLineTypeAttackLord, home, 20000);
  step(kWay + 2);
  EXPECT_TRUE(reads("Your shield held off"));
}

// Its alarm has rung in the city for minutes.
TEST_F(MailNewsTest, WhoHearsTheRaidersComeHearsThatHisCityHeld) {
  module<romeActivityCtrl>().setState(gAllianceRomeActivityState::RUNNING);
  step(1);
  // Set once the activity runs, this brings the next attack a second from now, and the four
  // seconds below reach past it.
  records("romeActivity").set("nextAttackTime", serviceFunctions::systemTime() + 1);
  step(4);
  EXPECT_TRUE(reads("You held out against"));
  const List<Mail> mails = module<mailMgr>().getMails();
  // The list counts from 1, so its size is the index of the last mail. That mail is already marked
  // as read, though the player has not opened it.
  EXPECT_TRUE(mails[mails.size()].property().isRead());
}

TEST_F(MailNewsTest, AlliesHelpIsToldWhereItCoversNoScreen) {
  auto isTold = [this] {
    VornDSendMessage("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS",
                     {{"helper", "Haruka"}, {"saved", 90}});
    step(0.5);
    return reads("Haruka has helped you");
  };
  EXPECT_TRUE(isTold());
  // The first note must be gone, or reads() would still find its text with the mail view open.
  step(6);
  openPanel("mailView");
  EXPECT_FALSE(isTold());
}
