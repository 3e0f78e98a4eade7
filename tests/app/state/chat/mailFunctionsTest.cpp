/*
 * Checks the helpers that turn mail data into readable names: what was attacked, whether a player
 * was the attacker, which hero held the place and which level was fought. The inputs are small
 * hand-made tables with the same nesting the helpers read, and no mail is sent. The expected names
 * are English, so the fixture sets the language before each test.
 */
#include "app/common/language/language.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/chat/mailFunctions.h"
#include "realmTest.h"

namespace {

class MailFunctionsTest : public RealmTest {
  void SetUp() override {
    RealmTest::SetUp();
    VornDSetGameLanguage("en");
  }
};

TEST_F(MailFunctionsTest, NamesWhatWasAttacked) {
  using namespace gMapObjTypeDef;
  // An unlisted sub type such as 99 falls back to a general name, while the npc case expects an
  // empty string.
  const struct {
    int mapType, subMapType, objId;
    const char* name;
  } cases[] = {
      {mapObjTypeCastale, 0, 0, "Royal Palace"},
      {mapObjTypeLegendLord, 2, 0, "Northern Gate"},
      {mapObjTypeLegendLord, 99, 0, "The legend's hall"},
      {mapObjNewTrialCity, 1, 0, "The haunted castle"},
      {mapObjNewTrialCity, 2, 0, "Royal Battery"},
      {mapTypeRomeAncientRuins, 0, 0, "The ancient ruins"},
      {mapObjTypeNpc, 0, 1, ""},
  };
  for (const auto& c : cases) {
    // Both overloads, separate numbers and a table with the same three fields, must agree.
    EXPECT_EQ(mailFunctions::getMapBuildName(c.mapType, c.subMapType, c.objId), c.name);
    const Table target{{"mapType", c.mapType}, {"subMapType", c.subMapType}, {"objId", c.objId}};
    EXPECT_EQ(mailFunctions::getMapBuildName(target), c.name);
  }
}

TEST_F(MailFunctionsTest, TellsTheSidesOfABattleApart) {
  // Wraps one player in a list, since each side of a battle can hold several armies.
  auto side = [](int uid, Table units) {
    return Table::list({Table{{"uinfo", Table{{"id", uid}}}, {"detailInfo", units}}});
  };
  const Table soldiers{{"battleItemType", eWarObj::soldier}, {"battleItemId", 401}};
  const Table hero{{"battleItemType", eWarObj::hero}, {"battleItemId", 1401}};
  const Table battle{{"attackArmyInfo", side(7, {})},
                     {"defenceArmyInfo", side(8, Table::list({soldiers, hero}))}};
  EXPECT_TRUE(mailFunctions::getIsPlayerAttack(7, battle));
  EXPECT_FALSE(mailFunctions::getIsPlayerAttack(8, battle));

  const Table mail{
      {"property", Table{{"data", Table{{"battleInfo", battle}, {"defenderUid", 1}}}}}};
  // The attacker has no units and the defender's hero stands behind a soldier, so the hero has to
  // be found by battleItemType and not by taking the first unit.
  EXPECT_EQ(mailFunctions::getHoldHeroName(mail), "Marshal Idris");
  EXPECT_EQ(mailFunctions::getPveLevelName(mail), "Shore Guards");
}

}  // namespace
