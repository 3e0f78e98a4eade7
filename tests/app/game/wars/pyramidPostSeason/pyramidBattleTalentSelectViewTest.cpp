/*
 * Activates one talent on the selection screen, then has the request for a second one refused and
 * picks a third, which shows that a refused request doesn't keep the player from choosing on.
 */
#include "clientTest.h"
#include "engine/widgets/button.h"

class PyramidTalentTest : public ClientTest {};

TEST_F(PyramidTalentTest, TwoCanBeActive) {
  open("pyramidBattleTalentSelectView/none");
  step(0.1);
  EXPECT_TRUE(reads("Desert Wind"));
  EXPECT_FALSE(reads("Cheering Crowd"));
  tap("Button_Confirm");
  step(0.1);
  EXPECT_EQ(text("Button_Confirm"), "Active");
  tap("Strong Walls");
  EXPECT_EQ(text("Text_Skill_Desc"), "Your walls withstand 25% more.");
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  tap("Button_Confirm");
  step(0.1);
  replies({});
  tap("Sharp Blades");
  EXPECT_EQ(text("Text_Skill_Name"), "Sharp Blades") << "a refusal leaves nothing blocked";
}
