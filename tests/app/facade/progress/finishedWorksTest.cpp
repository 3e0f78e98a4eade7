#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "gameTest.h"

class FinishedWorksTest : public GameTest {
 protected:
  bool isTold(int qtype, const Table& data, const std::string& words, bool isGivenUp) {
    const Queue work = queues::start(qtype, 60, data);
    isGivenUp ? queues::cancel(work) : queues::shorten(qtype, 60);
    step(0.5);
    return reads(words);
  }
};

TEST_F(FinishedWorksTest, AWordTellsWhatIsFinishedButNotWhatIsGivenUp) {
  for (const char* edition : {"kest", "zym"})
    for (bool isGivenUp : {true, false}) {
      play({.edition = edition});
      const Building college = *playerCity().findMeant(BUILDID::COLLEGE, {}, {});
      const int next = college.lv() + 1;
      EXPECT_EQ(isTold(buildLogic::getIdleBuildQueue().qtype,
                       {{"bid", college.bid()},
                        {"build_type", college.bid()},
                        {"iid", college.iid()},
                        {"blv", next},
                        {"optype", BUILD_OPERATE_TYPE::UPGRADE}},
                       "College: Level " + std::to_string(next), isGivenUp),
                !isGivenUp);
      step(4);
      EXPECT_EQ(isTold(gQueueTypeDef::technology_upgrade_queue, {{"technologyID", 23001}},
                       "Your scholars have finished their research.", isGivenUp),
                !isGivenUp);
      step(4);
      EXPECT_EQ(isTold(gQueueTypeDef::barracks_queue,
                       {{"bid", BUILDID::BARRACKS}, {"armyid", 405}, {"armycount", 1200}},
                       "Your new soldiers are ready.", isGivenUp),
                !isGivenUp);
    }
}
