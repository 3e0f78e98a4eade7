/*
 * Checks the alliance's rank permission screen by comparing the marks it shows with the
 * permissions that permissionCtrl holds, which can differ while a save is under way. A test opens
 * the screen, calls edit() to start, touch() to flip a rank's mark and edit() again to save.
 * Delayed or refused replies reveal what is shown before the answer.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "clientTest.h"
#include "engine/widgets/scrollView.h"

namespace {

class AllianceMemberRankInfoViewTest : public ClientTest {
 protected:
  bool holds(int permission, int rank) {
    return module<permissionCtrl>()
        .getPermissionCfg(permission)
        .data()
        .byId(rank)["status"]
        .isTrue();
  }
  Node& row(int permission) {
    // Tells just two permissions apart: any value but VIEW_LIMTEAMINFO yields the research row.
    const char* text = permission == gAPermission::VIEW_LIMTEAMINFO
                           ? "See the team pages of members"
                           : "Recommend research";
    return *beside(text, "Image_line").parent();
  }
  // One button both starts and saves the editing, so calls come in pairs; the list ends at the top
  // for touch().
  void edit() {
    ScrollView& list = dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_rank"));
    list.jumpToBottom();
    step(0.2);
    tap("Button_change");
    step(0.2);
    list.jumpToTop();
    step(0.2);
  }
  void touch(int permission, int rank) {
    tap(row(permission).at("Image_bg_" + std::to_string(rank)));
    step(0.2);
  }
};

TEST_F(AllianceMemberRankInfoViewTest, TheRightToSeeTeamPagesAlsoHoldsForHigherRanks) {
  open("allianceMemberRankInfoView");
  step(0.2);
  edit();
  const int pages = gAPermission::VIEW_LIMTEAMINFO;
  touch(pages, 4);
  // Ranks 4 and 5 go off first, so the touch on 3 must bring all three back.
  touch(pages, 5);
  EXPECT_FALSE(row(pages).at("Image_check_4").isVisible());
  touch(pages, 3);
  for (int rank = 3; rank <= 5; ++rank)
    EXPECT_TRUE(row(pages).at("Image_check_" + std::to_string(rank)).isVisible()) << rank;
  EXPECT_FALSE(holds(pages, 3)) << "nothing is sent before it is saved";
  edit();
  EXPECT_TRUE(holds(pages, 3));
  EXPECT_TRUE(reads("Saved"));
}

TEST_F(AllianceMemberRankInfoViewTest, AChangeStaysInSightUntilItIsKnownWhetherItHolds) {
  const int permission = gAPermission::RECOMMENT_SCIENCE;
  for (const bool isRefused : {true, false}) {
    open("allianceMemberRankInfoView");
    step(0.2);
    edit();
    touch(permission, 4);
    // edit() uses about 0.4 s of the 3 s, so the first checks precede the answer and step(3)
    // passes it.
    replies({.seconds = 3, .refusal = isRefused ? gErrDef::Err_CONDITION_NOT_REACH : ""});
    edit();
    const Node& check = row(permission).at("Image_check_4");
    EXPECT_FALSE(check.isVisible()) << "it looks as if it were refused";
    EXPECT_FALSE(reads("Saved"));
    step(3);
    EXPECT_EQ(check.isVisible(), isRefused);
    EXPECT_EQ(reads("Saved"), !isRefused);
  }
}

TEST_F(AllianceMemberRankInfoViewTest, OnlyWhatHasChangedIsToldInTheLog) {
  // The unchanged pass comes first: without begin() in between, the changed one's record would
  // still be the newest.
  for (const bool isChanged : {false, true}) {
    open("allianceMemberRankInfoView");
    step(0.2);
    edit();
    if (isChanged) touch(gAPermission::RECOMMENT_SCIENCE, 4);
    edit();
    const AllianceLogGroup today = module<allianceLog>().getLogList()[1];
    const AllianceLogRecord newest = today.data()[1];
    EXPECT_EQ(newest.tp() == gALogType::MODIFY_PERMISSION, isChanged);
  }
}

TEST_F(AllianceMemberRankInfoViewTest, AChangeStaysInSightAlsoWhenAnEarlierOneIsSavedMeanwhile) {
  const int permission = gAPermission::RECOMMENT_SCIENCE;
  open("allianceMemberRankInfoView");
  step(0.2);
  replies({.seconds = 4});
  // The second save follows about a second after the first, so rank 5 is still unanswered when
  // rank 4 settles, and that answer must not bring its mark back.
  for (int rank : {4, 5}) {
    edit();
    touch(permission, rank);
    edit();
  }
  while (holds(permission, 4)) step(0.1);
  ASSERT_TRUE(holds(permission, 5)) << "still under way";
  EXPECT_FALSE(row(permission).at("Image_check_5").isVisible());
  step(4);
  EXPECT_FALSE(holds(permission, 5));
  EXPECT_FALSE(row(permission).at("Image_check_5").isVisible());
}

}  // namespace
