#include <gtest/gtest.h>

#include <map>

#include "app/game/items/warGem/materialChoice.h"

namespace {

constexpr int kKind = 930100, kUniversal = 932100;

struct Bag {
  std::vector<int> stones;  // what a gem of each level is worth, from level 1
  std::map<int, double> owned;
};

materialChoice choiceFor(const Bag& bag, int level) {
  materialChoice choice(
      {[bag](int at) { return at <= int(bag.stones.size()) ? bag.stones[std::size_t(at - 1)] : 0; },
       [bag](int gem) { return bag.owned.contains(gem) ? bag.owned.at(gem) : 0; }});
  choice.setGem(kKind + level, kKind + level + 1);
  return choice;
}

std::string text(const Table& materials) {
  std::string all;
  for (const Value& part : materials.values()) all += part.text() + " ";
  return all;
}

}  // namespace

TEST(MaterialChoiceTest, ChoosesByItself) {
  struct Case {
    const char* name;
    Bag bag;
    int level;
    bool isEnough, hasUniversal;
    const char* request;
  };
  const Case cases[] = {
      {"its own kind", {{1, 2, 4}, {{kKind + 2, 1}}}, 2, true, false, "930102 1 "},
      {"universal gems", {{1, 2, 4, 8}, {{kUniversal + 3, 2}}}, 3, true, true, "932103 1 "},
      {"the highest levels first where its own kind doesn't do",
       {{1, 3, 9}, {{kKind + 1, 5}, {kUniversal + 2, 1}}},
       2,
       true,
       true,
       "932102 1 930101 3 "},
      {"what there is", {{1, 2, 4}, {{kKind + 1, 1}}}, 2, false, false, "930101 1 "},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    materialChoice choice = choiceFor(c.bag, c.level);
    EXPECT_EQ(choice.initAutoMaterialCount(), c.isEnough);
    EXPECT_EQ(choice.isMaterialEnough(), c.isEnough);
    EXPECT_EQ(choice.request().hasUniversal, c.hasUniversal);
    EXPECT_EQ(text(choice.request().materials), c.request);
  }
}

TEST(MaterialChoiceTest, TapsNeverPassTheNeed) {
  materialChoice choice = choiceFor({{1, 2, 6}, {{kKind + 1, 3}, {kKind + 2, 4}}}, 2);
  choice.clear();  // only the gem itself counts: 2 of the 6 needed
  auto add = [&](int gem) {
    const char* refusal = choice.checkMaterialOperatable(gem);
    if (!refusal) choice.addMaterialCount(gem, 1);
    return std::string(refusal ? refusal : "");
  };
  EXPECT_EQ(add(kKind + 1), "");
  EXPECT_EQ(add(kKind + 2), "");
  EXPECT_EQ(add(kKind + 2), "soul_stone_des_08");
  EXPECT_EQ(add(kUniversal + 1), "soul_stone_des_07");
  EXPECT_EQ(add(kKind + 1), "");
  EXPECT_TRUE(choice.isMaterialEnough());
  EXPECT_EQ(add(kKind + 1), "soul_stone_des_06");
  EXPECT_TRUE(choice.subMaterialCount(kKind + 2, 1));
  EXPECT_FALSE(choice.subMaterialCount(kKind + 2, 1)) << "the gem itself stays";
}
