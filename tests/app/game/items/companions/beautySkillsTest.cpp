// Skills, names and the tribute shop of the companions.
#include "app/realm/shared/goods.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "clientTest.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

class BeautySkillsTest : public ClientTest {
 protected:
  Beauty her(int id) { return module<beautyCtrl>().getBeautyMgr().getBeauty(id); }
};

}  // namespace

TEST_F(BeautySkillsTest, ABookTeachesASkill) {
  open("beautySkillView", {2});
  step(0.1);
  tap("Button_learn");
  step(0.2);
  EXPECT_TRUE(reads("Golden Fields"));
  const double books = module<backpackCtrl>().getItemCount(500702);
  tap(beside("2", "Button_skill"));
  EXPECT_TRUE(reads("Love of Books"));
  tap("Button_learn");
  step(0.1);
  tap("OK");
  step(0.5);
  EXPECT_EQ(module<backpackCtrl>().getItemCount(500702), books - 1);
  const auto answers = sent("MESSAGE_UI_BEAUTY_SKILL_VIEW_REFRESH");
  ASSERT_EQ(answers.size(), 1u);
  const int slot = answers[0]["data"]["order"].integer();
  EXPECT_EQ(her(2).getSkillList().byId(slot), 202);
  EXPECT_EQ(opened("beautySkillLearnSuccess").size(), 1u);
  EXPECT_TRUE(module<backpackCtrl>().getNewBeautySkillItems().isEmpty());
}

TEST_F(BeautySkillsTest, TheLastPlaceTakesTheEighthRow) {
  open("beautySkillView", {3});
  step(0.1);
  tap("Button_learn");
  step(0.1);
  EXPECT_TRUE(reads("no skill yet"));
  EXPECT_TRUE(opened("beautySkillLearnView").empty());
  auto rows = [&] {
    int count = 0;
    for (const std::string& text : texts()) count += text.find("Opens at") != text.npos;
    return count;
  };
  EXPECT_EQ(rows(), 11);
  tap("OK");
  tap("Button_close");
  Table skills = her(3).getSkillList();
  skills.setById(11, 113);
  her(3).skills(skills);
  open("beautySkillView", {3});
  step(0.1);
  EXPECT_EQ(rows(), 9);
  EXPECT_TRUE(reads("Great Signal Horn"));
}

TEST_F(BeautySkillsTest, ANameIsTestedAsItIsWritten) {
  struct Case {
    const char* name;
    const char* says;
    bool isRight;
  };
  open("beautyRenameView", {1});
  step(0.1);
  auto& field = static_cast<TextField&>(node("TextField_rename"));
  for (const Case& c : {Case{"Al", "Letters needed: 3", false},
                        {"(Alina", "bracket", false},
                        {"Alina ", "can't be used", false},
                        {"アアアアアアア", "too long", false},
                        {"Алина", "5 letters left", true},
                        {"Alina", "15 letters left", true}}) {
    field.setText("");
    field.insert(c.name);
    EXPECT_TRUE(reads(c.says)) << c.name;
    EXPECT_EQ(static_cast<Button&>(node("Button_rename")).isEnabled(), c.isRight) << c.name;
  }
  tap("Button_rename");  // the first new name is free
  step(0.2);
  EXPECT_EQ(her(1).getName(), "Alina");
  EXPECT_EQ(her(1).getRenameCount(), 1);

  const double gold = playerGoods::count(1001);
  open("beautyRenameView", {1});
  step(0.1);
  static_cast<TextField&>(node("TextField_rename")).insert("Katja");
  tap("Button_rename");
  step(0.1);
  EXPECT_EQ(her(1).getName(), "Alina");
  tap("OK");
  step(0.2);
  EXPECT_EQ(her(1).getName(), "Katja");
  EXPECT_EQ(playerGoods::count(1001), gold - 200);

  playerGoods::pay(1001, gold - 200 - 199);
  open("beautyRenameView", {1});
  step(0.1);
  static_cast<TextField&>(node("TextField_rename")).insert("Vera");
  tap("Button_rename");
  tap("OK");
  step(0.2);
  EXPECT_TRUE(isShown("TextField_rename")) << "a coin too few: the name isn't lost";
}

TEST_F(BeautySkillsTest, APlayerWhoSendsASecondNameAtOnceIsAskedBeforePaying) {
  auto write = [this](const char* name) {
    open("beautyRenameView", {1});
    static_cast<TextField&>(node("TextField_rename")).insert(name);
  };
  replies({.seconds = 2});
  write("Alina");
  tap("Button_rename");
  write("Katja");
  step(2.5);
  tap("Button_rename");
  EXPECT_TRUE(reads("This costs gold."));

  begin();
  const double gold = playerGoods::count(1001);
  replies({.seconds = 2});
  write("Alina");
  tap("Button_rename");
  step(0.5);
  write("Katja");
  tap("Button_rename");
  EXPECT_TRUE(reads("This costs gold.")) << "before the first answer, too";
  tap("OK");
  step(2.5);
  EXPECT_EQ(her(1).getName(), "Katja");
  EXPECT_EQ(playerGoods::count(1001), gold - 200);

  for (const ReplyWay& failure :
       {ReplyWay{.isLost = true}, ReplyWay{.seconds = 2, .refusal = gErrDef::Err_NICKNAME}}) {
    begin();
    replies(failure);
    write("Alina");
    tap("Button_rename");
    write("Katja");
    step(31);
    replies({});
    tap("Button_rename");
    step(0.2);
    EXPECT_EQ(her(1).getName(), "Katja") << "the first has failed: this one is free";
  }
}

TEST_F(BeautySkillsTest, TributeIsBoughtAndBroughtAnew) {
  open("beautyTributeView");
  step(0.2);
  const double gold = playerGoods::count(1001), present = playerGoods::count(500602);
  tap(beside("60", "Button_buy"));
  step(0.2);
  EXPECT_EQ(playerGoods::count(1001), gold - 60);
  EXPECT_EQ(playerGoods::count(500602), present + 2);
  EXPECT_FALSE(isShown("Button_tribute"));
  EXPECT_EQ(text(node("Button_tribute_fast").at("Text_cost")), "40");
  tap("Button_tribute_fast");
  step(0.2);
  tap("Button_yes");
  step(0.2);
  EXPECT_EQ(playerGoods::count(1001), gold - 60 - 40);  // the day's second delivery costs 40
  EXPECT_EQ(module<beautyCtrl>().getTodayQuickCount(), 2);
  clock_.step(5 * 3600 + 20 * 60);
  step(3);
  EXPECT_TRUE(isShown("Button_tribute"));
  EXPECT_TRUE(reads("free of charge"));
  tap("Button_tribute");
  step(0.2);
  EXPECT_FALSE(isShown("Button_tribute"));
  EXPECT_EQ(playerGoods::count(1001), gold - 60 - 40);
}

TEST_F(BeautySkillsTest, TributePricesFollowGoldAndLateAnswers) {
  playerGoods::pay(1001, playerGoods::count(1001) - 100);
  open("beautyTributeView");
  step(0.2);
  auto color = [&] { return static_cast<Text&>(beside("400", "Text_cost")).textColor(); };
  const Color tooMuch = color();
  playerGoods::gain(1001, 5000);
  step(0.1);
  EXPECT_FALSE(color() == tooMuch);

  replies({.seconds = 3});
  tap("Button_tribute_fast");
  tap("Button_yes");
  step(0.5);
  tap("Button_tribute_fast");
  EXPECT_EQ(text("Text_gold"), "40");
  step(3);
  EXPECT_EQ(text("Text_gold"), "60") << "the first has come";
}

// The next goods move up when the answer comes, which may be just before the next tap.
TEST_F(BeautySkillsTest, QuickTapsAtOnePlaceBuyOneTribute) {
  for (const double answer : {0.0, 1.0}) {
    begin();
    open("beautyTributeView");
    step(0.2);
    replies({.seconds = answer});
    const double gold = playerGoods::count(1001);
    const Rect box = beside("60", "Button_buy").worldBox();
    const Point at{box.x + box.width / 2, box.y + box.height / 2};
    tapAt(at);
    step(answer + 0.1);
    for (int i = 0; i < 3; ++i) {
      tapAt(at);
      step(0.3);
    }
    step(answer + 1);
    EXPECT_EQ(playerGoods::count(1001), gold - 60) << answer;
    tapAt(at);  // buys what is there now
    step(answer + 0.1);
    EXPECT_LT(playerGoods::count(1001), gold - 60) << answer;
  }
}

TEST_F(BeautySkillsTest, ABookBoughtMeanwhileCanBeLearntFrom) {
  open("beautySkillLearnView", {1});
  step(0.2);
  const int book = 500703;
  playerGoods::gain(book, 7 - playerGoods::count(book));
  step(0.2);
  EXPECT_TRUE(reads("7"));
}
