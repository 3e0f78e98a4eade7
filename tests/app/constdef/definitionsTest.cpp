/*
 * Checks the constant tables and small conversions of the definitions: codes must be distinct,
 * ranges ordered, and lookups must go by key. Most checks test a rule that the tables have to
 * keep, so an entry added later is covered as well. Others compare single values, among them keys
 * that must not be found. The last test changes a mask that is shared by the program and sets it
 * back.
 */
#include <gtest/gtest.h>

#include <iterator>
#include <set>

#include "app/common/nodes/hiddenMaskFlag.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/notifyIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/settingDef.h"
#include "app/constdef/statusDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/cloudPeakWarDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/constdef/world/watchTowerDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/constdef/zym_resImgKeyDef.h"
#include "engine/base/value.h"
#include "engine/scene/hiddenMask.h"

namespace {

// Takes the array by reference, so that its length is deduced and the loop sees all entries.
// `insert` reports false for a value that is already in the set, and the failure then names the
// second entry that uses it.
template <class T, std::size_t N>
void expectDistinct(const Definition<T> (&entries)[N]) {
  std::set<T> seen;
  for (const auto& e : entries) EXPECT_TRUE(seen.insert(e.value).second) << e.name;
}

TEST(Definitions, ServerCodesAreDistinct) {
  expectDistinct(gErrDef::entries);
  expectDistinct(gNotifyID::entries);
}

TEST(Definitions, IdRangesCanBeHalved) {
  for (std::size_t i = 0; i < std::size(ID_RANGE); ++i) {
    EXPECT_LE(ID_RANGE[i].START, ID_RANGE[i].END);
    // The ranges must be sorted and must not share an id, because a binary search over them relies
    // on both. Gaps between them are allowed.
    if (i) EXPECT_LT(ID_RANGE[i - 1].END, ID_RANGE[i].START);
  }
}

TEST(Definitions, NodesAndKingdomsBelongToOneKind) {
  // Checks that the spans cover the ids from 1 on without a gap or an overlap: after a span that
  // ends at 10 the next must start at 11. `next` follows the real end of each span, so one wrong
  // border doesn't make all later spans fail. The spans must be passed in the order of their ids.
  const auto expectInARow = [](std::initializer_list<IdSpan> spans) {
    int next = 1;
    for (IdSpan span : spans) {
      EXPECT_EQ(span.START, next);
      EXPECT_LE(span.START, span.END);
      next = span.END + 1;
    }
  };
  {
    using namespace GAME_NODE_ID_ASSIGN;
    // Both records use names such as GAME. The inner block ends the first `using namespace` before
    // the second begins; otherwise these names would be ambiguous.
    expectInARow({LOGIN, GAME, WEB, LEGEND, GLOBAL, PYRAMID, RUINS, DEVIL_VALLEY, CLOUD_PEAK});
  }
  using namespace GAME_KINGDOM_ID_ASSIGN;
  expectInARow({GAME, LEGEND, RUINS, DEVIL_VALLEY, PYRAMID, CLOUD_PEAK});
}

TEST(Definitions, TablesAnswerByKeyAndNotByPlace) {
  EXPECT_EQ(gEscortIntel[gEscortIntelChannel::KINGDOM].TABLE_NAME, "escort_intel_kingdom");
  EXPECT_EQ(gEscortIntel[gEscortIntelChannel::ALLIANCE].TABLE_NAME, "escort_intel_alliance");
  // 18 is a key and not an index. For the same reason `find(0)` finds nothing, though the table
  // has a first row.
  EXPECT_EQ(CLOUDPEAK_DRAGON_ASSETS[18].icon, "ydzz_huolong.png");
  EXPECT_FALSE(CLOUDPEAK_DRAGON_ASSETS.find(0));
  EXPECT_FALSE(gQualityTextColorDef.find(gQualityDef::LEGEND));
}

TEST(Definitions, CompetitionStatesHaveAPhaseAndAtMostOneRound) {
  using namespace gAllianceCompetitionViewState;
  // From 21 and 31 on, the last digit is the round: 25 is the fifth round of preparation, 31 the
  // first of battle. 26 and 36 lie past the fifth round and give 0 in all three tables, as does
  // any lookup of a round outside its phase.
  const struct {
    int state, phase, prepareRound, battleRound;
  } cases[] = {{0, warmUp, 0, 0},   {1, signUp, 0, 0},   {4, warmUp, 0, 0}, {5, ended, 0, 0},
               {21, prepare, 1, 0}, {25, prepare, 5, 0}, {26, 0, 0, 0},     {31, battle, 0, 1},
               {35, battle, 0, 5},  {36, 0, 0, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(gAllianceCompetitionViewMap[c.state], c.phase) << c.state;
    EXPECT_EQ(gACPrepareRound[c.state], c.prepareRound) << c.state;
    EXPECT_EQ(gACBattleRound[c.state], c.battleRound) << c.state;
  }
}

TEST(Definitions, TroopClassesHoldTheirHighestTroops) {
  const struct {
    int type, armyClass;
  } cases[] = {{gArmyType::infantryAk, gArmyClass::infantry},
               {gArmyType::cavalry, gArmyClass::cavalry},
               {gArmyType::crossbow, gArmyClass::archer},
               {gArmyType::siegeVehicles, gArmyClass::charists}};
  for (auto [type, armyClass] : cases) {
    ArmyIdSpan span = eArmyIdRange[armyClass];
    int id = gHightLvArmyId[type];
    EXPECT_TRUE(span.min <= id && id <= span.max) << id;
    // An id raised by 10002000 must lead back to the plain id, which is the one the class ranges
    // contain.
    EXPECT_EQ(armyIdBelowWarLevels(10002000 + id), id);
  }
  EXPECT_FALSE(gHightLvArmyId.find(gArmyType::elite));
}

TEST(Definitions, MapFieldsAreAbbreviatedByPlace) {
  EXPECT_EQ(gMapDataKeyAbbr("class"), "~1");
  EXPECT_EQ(gMapDataKeyAbbr("type"), "~3");
  EXPECT_EQ(gMapDataKeyAbbr("isSafe"), "~10");
  EXPECT_EQ(gMapDataKeyAbbr("betray"), "~67");
  // A short key is "~" and the field's place in this list, counted from 1. Moving a field or
  // inserting one before others therefore changes the short keys of those behind it.
  for (std::string_view key : gMapDataCompressKey)
    EXPECT_EQ(gMapDataAbbrKey(gMapDataKeyAbbr(key)), key);
  // Places outside 1 to 67, a leading zero, a missing number and a full name are all refused with
  // an empty text.
  for (std::string_view none : {"~0", "~01", "~68", "~", "class", ""})
    EXPECT_EQ(gMapDataAbbrKey(none), "") << none;
}

TEST(Definitions, MapPieces) {
  EXPECT_EQ(gGetMapPieceMax(), 76);
  EXPECT_EQ(gGetMapPieceMax(2), 15);
  EXPECT_EQ(gGetMapPieceMax(5), 6);
}

TEST(Definitions, CityTiles) {
  // The index is x * 1000 + y, so y has to stay below 1000. 40007 splits into 40 and 7, also when
  // it comes as text.
  EXPECT_EQ(tileXyToTileIndex(1, 0), 1000);
  EXPECT_EQ(tileXyToTileIndex(0, 999), 999);
  EXPECT_EQ(tileIndexToTileXy(Value("40007")), (CityTile{40, 7}));
  EXPECT_EQ(tileIndexToTileXy(0), (CityTile{0, 0}));
  // 41 by 41 bits are 211 bytes, which Base64 writes as 282 letters and two padding signs.
  EXPECT_EQ(gEmptyRoadStr.size(), 284u);
  // "A" stands for six zero bits in Base64, so the first other character must be the padding at
  // 282.
  EXPECT_EQ(gEmptyRoadStr.find_first_not_of('A'), 282u);
}

TEST(Definitions, SecondEditionImagesAreMappedOnce) {
  EXPECT_EQ(zym_resImgKeyDef("commom_color_yellow.png"), "zym_common_color_yellow.png");
  // The "#" is part of the key: the same name without it has no entry and gives an empty text.
  EXPECT_EQ(zym_resImgKeyDef("#world_common_bg_48.png"), "#zym_shijieditu_zhuchengmingpai.png");
  EXPECT_EQ(zym_resImgKeyDef("world_common_bg_48.png"), "");
}

TEST(Definitions, SettingsTakeOnlyTheirValues) {
  using namespace gSettingKeyType;
  // The first setting takes any number from 0 to 1 but no text, the second only the two states. A
  // missing value and a key without a rule are refused.
  const struct {
    int key;
    Value value;
    bool good;
  } cases[] = {
      {QueueShowSwitch, 0, true},          {QueueShowSwitch, 0.5, true},
      {QueueShowSwitch, 1, true},          {QueueShowSwitch, -1, false},
      {QueueShowSwitch, 2, false},         {QueueShowSwitch, "1", false},
      {QueueShowSwitch, {}, false},        {HideRuneEffect, gStatus::YES, true},
      {HideRuneEffect, gStatus::NO, true}, {HideRuneEffect, 0.5, false},
      {HideRuneEffect, {}, false},         {HideRuneEffect + 1, gStatus::YES, false},
  };
  for (const auto& c : cases)
    EXPECT_EQ(gSettingValueCheck(c.key, c.value), c.good) << c.key << " " << c.value.text();
}

TEST(Definitions, HiddenMask) {
  hiddenMask = 2;
  gHiddenMaskFlag::setFlag(gHiddenMaskFlag::NIGHT);
  EXPECT_EQ(hiddenMask, 3u);
  // Bit 4 isn't set, and clearing it must change nothing. Flipping it instead would turn 3 into 7.
  gHiddenMaskFlag::resetFlag(4);
  EXPECT_EQ(hiddenMask, 3u);
  gHiddenMaskFlag::resetFlag(gHiddenMaskFlag::DAY);
  EXPECT_EQ(hiddenMask, 1u);
  // The mask outlives the test, so it must not stay set for the next ones.
  hiddenMask = 0;
}

}  // namespace
