/*
 * Appoints an alliance officer through the screen and searches it for candidates, comparing what
 * it shows with the post that the member manager holds.
 */
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/memberMgr.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

namespace {

class AllianceOfficerAppointTest : public ClientTest {
 protected:
  // Asks the manager on each call, so the checks before and after the tap each see the post as it
  // then stands.
  OfficerPost post() { return module<memberMgr>().getOfficer()[gAllianceOfficerType::PLANNER]; }
};

TEST_F(AllianceOfficerAppointTest, TheLeaderGivesTheVacantPost) {
  open("allianceOfficerAppoint");
  step(0.3);
  ASSERT_EQ(post().officialuid(), 0);
  const Value applicant = post().applylist()[1];
  const std::string name = module<memberMgr>().getMember(applicant)->uinfo().nickName();
  tap(beside("1,302,202", "Panel_1"));
  step(0.3);
  EXPECT_TRUE(reads("Give " + name + " the post of Planner"));
  tap("OK");
  step(0.5);
  EXPECT_EQ(post().officialuid(), applicant.num());
  EXPECT_FALSE(isShown("btnSearch")) << "the screen has closed";
}

TEST_F(AllianceOfficerAppointTest, FindsCandidatesByPartsOfTheirNames) {
  open("allianceOfficerAppoint");
  auto search = [this](const char* text) {
    dynamic_cast<TextField&>(node("TextField_search")).setText(text);
    tap("btnSearch");
    step(0.3);
  };
  step(0.3);
  search("oZAN");
  EXPECT_TRUE(reads("Ozan Demir"));
  EXPECT_FALSE(reads("Ragnhild"));
  EXPECT_FALSE(reads("Alliance members")) << "a group without a match is left out";
  // Taken as a pattern this would be an unclosed bracket; as plain text it matches no name. The
  // message must then appear and Ragnhild be listed again.
  search("[%");
  EXPECT_TRUE(reads("Nobody has that name."));
  EXPECT_TRUE(reads("Ragnhild"));
}

}  // namespace
