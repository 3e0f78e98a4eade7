/*
 * Checks the list of mails and their reader: a report passes its own battle on to the result
 * screen, and new mails don't move what is being read. Mails are added to the realm while the
 * screen is open, and the next step brings them into the list.
 */
#include "app/realm/shared/mails.h"
#include "app/state/battles/mailMgr.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

class MailViewTest : public ClientTest {
 protected:
  static void arrive(int count) {
    for (int i = 0; i < count; ++i)
      mails::add(
          Table{{"property", Table{{"sender", 1200273}, {"mailType", 5}, {"data", Table()}}}});
  }
};

TEST_F(MailViewTest, AReportHandsOverItsOwnBattle) {
  open("mailView");
  step(0.1);
  constexpr const char* kTitle = "[IRM] Camille Roux defeated you";  // not the newest one
  EXPECT_TRUE(beside(kTitle, "Image_new").isVisible());
  tap(kTitle);
  step(0.1);
  EXPECT_EQ(text("Text_mailTitle"), kTitle);
  // Drops the screens recorded so far, so that only the one opened by the button is counted.
  forget();
  tap("Button_details");
  ASSERT_EQ(opened("battleResultView").size(), 1u);
  const Value data = opened("battleResultView")[0][0]["mail"]["property"]["data"];
  EXPECT_EQ(data["playerInfo1"]["uinfo"]["nickName"], "Camille Roux");
  open("mailView");
  step(0.1);
  EXPECT_FALSE(beside(kTitle, "Image_new").isVisible()) << "he has read it";
}

TEST_F(MailViewTest, MailsThatArriveAreListedAndLeaveTheReaderHisPlace) {
  open("mailView");
  auto& list = static_cast<ScrollView&>(node("Top_Size_ScrollView_mails"));
  const double before = list.innerSize().height;
  arrive(3);
  step(0.1);
  EXPECT_GT(list.innerSize().height, before);
  // A reader at the top stays at the top, where the new mails appear.
  EXPECT_EQ(list.offset().y, 0);
  list.setOffset({0, 200});
  arrive(2);
  step(0.1);
  // Two new mails, each 104 high, push the older ones down by 208. The offset follows from 200 to
  // 408, so the same mail stays in view.
  EXPECT_EQ(list.offset().y, 200 + 2 * 104);
}
