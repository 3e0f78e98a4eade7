// The alliance's technologies: donations fill their stars, then they are researched.
#pragma once

#include <optional>
#include <set>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

struct AllianceTechnology : Record {
  RECORD(AllianceTechnology)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, star)      // full stars of the level
  FIELD(double, point)  // towards the next star
  FIELD(bool, recommend)
  bool takesDonations() const;  // until its stars are full, below its highest level
};

struct DonateInfo : Record {
  RECORD(DonateInfo)
  static constexpr int kMost = 20;
  FIELD(int, donateCount)                 // donations at hand
  FIELD(int, donateGlodCount)             // made for gold today
  FIELD(double, donateResCountCheckTime)  // server time from which the next donation is possible
};

class allianceScience : public PlayerModule {
 public:
  std::optional<AllianceTechnology> getScienceData(ScienceId id) const;
  double getBonus(int id) const;  // what it adds now: a share, or so many flags
  Table getScienceGroup() const;  // lists of technologies by the number of each open group
  List<AllianceTechnology> getRecommendList() const;
  List<AllianceTechnology> getReadyResearchItemList() const;
  struct NextGroup {
    Table ids;
    int needLv = 0;  // all levels together
  };
  NextGroup getNextGroupSciIDList() const;
  int getCurSciTotalLv() const;
  struct GroupLv {
    int lv = 0, max = 0;
  };
  GroupLv getCurSciTotalGroupLv(int group) const;
  bool takesDonations() const;  // whether any open technology does
  std::optional<DonateInfo> getDonateInfo() const;
  // Made for gold today, with those that aren't answered yet: the next one costs more.
  int goldDonations() const;
  // Seconds of a research, and under the activity that runs.
  struct Times {
    double time = 0, activityTime = 0;
  };
  Times getScienceTechTime(ScienceId id) const;
  double getDonateHonorAdd() const;
  double getDonateScoreAdd() const;
  // SCIENCE_RESEARCH_QUEUE: the research that runs, data.sciid.
  std::optional<Queue> queryQueue(int queue) const;

  // ---- requests
  Request reqGetAllianceScience(long long uid = 0);  // MESSAGE_ALLIANCE_DONATE_INIT_BACK
  Request reqDonateSci(int id, int type);            // gAScienceDonateNewType
  Request reqCleanDonateSciCD();
  Request reqSetRecommend(int id, bool isCancel);
  Request reqResearchSci(int id);

 private:
  std::set<int> givenGold_;  // technologies whose donations for gold are under way
  int expectedGold_ = 0;     // donations made once those are
};
