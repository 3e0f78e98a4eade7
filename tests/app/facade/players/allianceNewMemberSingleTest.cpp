/*
 * Opens the row of a member for the player or for a stranger and reads back the name's colour, the
 * texts and the sizes. The records come from the realm of the test client, so a test changes them
 * first and shows the row afterwards.
 */
#include "app/common/language/i18n.h"
#include "app/facade/players/allianceNewMemberSingle.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"

namespace {

class AllianceNewMemberSingleTest : public ClientTest {
 protected:
  // Looked up anew each time, yet a change made through one result is seen through the next.
  Member own() { return module<realmWorld>().own(); }
  Handle<memberRow> show(const Value& record, const Value& aid) {
    return open("allianceNewMemberSingle", {nullptr, record, aid}).as<memberRow>();
  }
  // The colour is part of the text's markup, so the hex code is searched for.
  bool isGreen() { return text("Text_name").find("#006400") != std::string::npos; }
};

TEST_F(AllianceNewMemberSingleTest, ThePlayersNameIsGreenAsAMemberOrWithTheAbbreviation) {
  show(own(), own().minfo().aid());
  EXPECT_TRUE(isGreen());
  // Without an alliance id the row still knows its owner, but the name turns green only with the
  // abbreviation.
  Handle<memberRow> row = show(own().uinfo(), {});
  EXPECT_FALSE(isGreen());
  EXPECT_TRUE(isShown("Sprite_owner"));
  row->showAbbr(true);
  EXPECT_TRUE(isGreen());
  EXPECT_TRUE(reads("HBL"));
}

TEST_F(AllianceNewMemberSingleTest, LongNamesAndPowersShrink) {
  own().uinfo().nickName("<b>" + std::string(60, 'W'));
  own().uinfo().totalFc(1234567890123.0);
  show(own(), own().minfo().aid());
  // Markup in a name has to be escaped, or it would be read as a tag.
  EXPECT_TRUE(reads("&lt;b"));
  EXPECT_NEAR(node("Text_name").box().right(), 567, 1);
  EXPECT_NEAR(node("Text_power").box().width, 134, 1);
  EXPECT_EQ(node("Image_1").scaleX(), node("Text_power").scaleX());
}

TEST_F(AllianceNewMemberSingleTest, StrangersAreNeverAwayButMayBeOnAnotherMap) {
  // A deep copy, so that the foreign kingdom isn't written into the player's own record.
  Member stranger = own().table.deepCopy();
  stranger.uinfo().sourceKid(4711);
  own().uinfo().mapId(3);
  show(stranger, 3106);
  EXPECT_FALSE(isShown("Text_state"));
  EXPECT_FALSE(isShown("Text_online"));
  tap("Text_name");
  EXPECT_TRUE(reads(i18n("common_text_3302")));
}

}  // namespace
