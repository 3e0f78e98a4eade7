#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/realm/shared/queues.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "gameTest.h"

class FinishedWorksTest : public GameTest {
 protected:
  enum class End { Seen, Missed, GivenUp };

  bool isTold(int qtype, const Table& data, const std::string& words, End end) {
    constexpr double kWork = 60, kAway = 600;
    const Queue work = queues::start(qtype, kWork, data);
    if (end == End::Seen) queues::shorten(qtype, kWork);
    if (end == End::Missed) clock_.step(kAway);
    if (end == End::GivenUp) queues::cancel(work);
    step(1.5);
    return reads(words);
  }
};

TEST_F(FinishedWorksTest, AWordTellsWhatIsFinishedWhileThePlayerIsThere) {
  for (const char* edition : {"kest", "zym"})
    for (const End end : {End::GivenUp, End::Missed, End::Seen}) {
      play({.edition = edition});
      const bool isSeen = end == End::Seen;
      const Building college = *playerCity().findMeant(BUILDID::COLLEGE, {}, {});
      const int next = college.lv() + 1;
      EXPECT_EQ(isTold(buildLogic::getIdleBuildQueue().qtype,
                       {{"bid", college.bid()},
                        {"build_type", college.bid()},
                        {"iid", college.iid()},
                        {"blv", next},
                        {"optype", BUILD_OPERATE_TYPE::UPGRADE}},
                       "College: Level " + std::to_string(next), end),
                isSeen);
      step(4);
      EXPECT_EQ(isTold(gQueueTypeDef::technology_upgrade_queue, {{"technologyID", 23001}},
                       "Your scholars have finished their research.", end),
                isSeen);
      step(4);
      EXPECT_EQ(isTold(gQueueTypeDef::barracks_queue,
                       {{"bid", BUILDID::BARRACKS}, {"armyid", 405}, {"armycount", 1200}},
                       "Your new soldiers are ready.", end),
                isSeen);
    }
}
