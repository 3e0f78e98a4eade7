// The alliance's technologies: donations fill their stars, then they are researched.
#pragma once

#include <optional>
#include <set>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

struct AllianceTechnology : Record {
  RECORD(AllianceTechnology)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, star)      // full stars at this level
  FIELD(double, point)  // towards the next star
  FIELD(bool, recommend)
  // Whether members can donate: the technology has a higher level, and stars that aren't full yet.
  bool takesDonations() const;
};

struct DonateInfo : Record {
  RECORD(DonateInfo)
  static constexpr int kMost = 20;
  FIELD(int, donateCount)                 // donations available
  FIELD(int, donateGlodCount)             // gold donations made today
  FIELD(double, donateResCountCheckTime)  // when the wait for the next available donation began
};

class allianceScience : public PlayerModule {
 public:
  std::optional<AllianceTechnology> getScienceData(ScienceId id) const;
  // What the technology adds at present: a share, or a number of territory flags.
  double getBonus(int id) const;
  Table getScienceGroup() const;  // lists of technologies by the number of each open group
  List<AllianceTechnology> getRecommendList() const;
  List<AllianceTechnology> getReadyResearchItemList() const;
  struct NextGroup {
    Table ids;
    int needLv = 0;  // the sum of all technologies' levels at which the group opens
  };
  NextGroup getNextGroupSciIDList() const;
  int getCurSciTotalLv() const;
  struct GroupLv {
    int lv = 0, max = 0;
  };
  GroupLv getCurSciTotalGroupLv(int group) const;
  bool takesDonations() const;  // whether any open technology takes donations
  std::optional<DonateInfo> getDonateInfo() const;
  // The number of gold donations made today, including those that aren't answered yet. Each makes
  // the next one more expensive.
  int goldDonations() const;
  // The seconds that research takes, usually and during the current activity.
  struct Times {
    double time = 0, activityTime = 0;
  };
  Times getScienceTechTime(ScienceId id) const;
  double getDonateHonorAdd() const;
  double getDonateScoreAdd() const;
  // For SCIENCE_RESEARCH_QUEUE, the running research, with its technology in data.sciid.
  std::optional<Queue> queryQueue(int queue) const;

  // ---- requests
  // MESSAGE_ALLIANCE_DONATE_INIT_BACK
  static constexpr Note<void(PlayerId uid)> reqGetAllianceScience{
      "allianceScience.reqGetAllianceScience"};
  Request reqDonateSci(int id, int type);  // gAScienceDonateNewType
  static constexpr Order<void()> reqCleanDonateSciCD{"allianceScience.reqCleanDonateSciCD"};
  static constexpr Order<void(int id, bool isCancel)> reqSetRecommend{
      "allianceScience.reqSetRecommend"};
  static constexpr Order<void(int id)> reqResearchSci{"allianceScience.reqResearchSci"};

  // ---- the order that `reqDonateSci` sends
  static constexpr Order<void(int id, int type)> donate{"allianceScience.reqDonateSci"};

 private:
  std::set<int> givenGold_;  // technologies whose gold donations are under way
  int expectedGold_ = 0;     // today's gold donations, counting those under way
};
