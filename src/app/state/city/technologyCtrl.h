// The player's research.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

struct Technology : Record {
  RECORD(Technology)
  FIELD(int, technologyID)
  FIELD(int, currentLevel)
  FIELD(int, maxLevel)
  FIELD(bool, isOpened)
};

// What the next level of a technology needs and gives. `isContentmented` says whether a condition
// is met.
struct TechnologyDetails : Record {
  RECORD(TechnologyDetails)
  FIELD(Table, build)    // [{bid, consumeLevel, isContentmented}]
  FIELD(Table, tech)     // [{tid, consumeLevel, isContentmented}]
  FIELD(Table, wartool)  // [{rid, consumeResource, currentResource, isContentmented}]
  // Like `wartool`, with `isLuckyContentmented`: whether the player can pay today's price.
  FIELD(Table, resources)
  FIELD(std::string, currentLevelEffect)
  FIELD(std::string, nextLevelEffect)
  FIELD(Table, upgradeIngTechnology)  // its id and level, and during research the next level
  FIELD(double, technologyTime)       // seconds without bonuses
  FIELD(double, cost)                 // gold to finish immediately; only set with `ofNext`
};

class technologyCtrl : public PlayerModule {
 public:
  std::optional<Technology> getTechnoDataByID(TechnologyId tid, const Value& category = {}) const;
  TechnologyDetails getTechnologyDetails(TechnologyId tid, int level, bool ofNext = false) const;
  bool getTechnologyIsOpen(TechnologyId tid, int level = 1) const;
  // The effects of technologies given as [tid, level]: [{id, value}]. The ids are those of
  // kestAttributeltCtrl for the skills of special soldiers, otherwise gTechnologyType.
  Table getTechnologyEffectList(const Table& technologies) const;
  double getTechnologyPower(BuffId buffId) const;  // a fraction, 0.05 is 5 %
  double getFreeSpeedUpTime() const;
  // How many of the seconds must be paid for when research is finished immediately.
  double getPaidTime(double seconds) const;
  double getResearchTime(double seconds, int queueType) const;

  struct Studying {
    std::optional<Technology> technology;
    std::string category;
  };
  Studying studyingTechnology(int queueType = 0) const;  // by default in the college

  struct Recommended {
    std::optional<Table> first, second;
  };
  Recommended getRecommendTechData() const;
  Table getTechTypeName(const Value& technologyType) const;  // {title, bannerPng}

  // What the level costs on an ordinary day: id, count, …
  static Table getResearchCosts(TechnologyId tid, int level);
  static int getQueueType(TechnologyId tid);  // type of the queue that researches the technology

  // ---- requests; answered by MESSAGE_UPDATE_TECHNOLOGY_BACK. MESSAGE_UPDATE_TECHNOLOGY follows
  // every change
  // `condition` is an UPGRADE_CONDITION.
  Request research(int technologyID, int condition, const Value& params = {});
  Request instantResearch(int technologyID, const Value& params = {});
  Request cancleTechnology(int queueType);

  // The order that the functions above send. `ended` is the value of `endedWorks`.
  static constexpr Order<void(int tid, int operateMode, int ended, ShownGold gold,
                              Shown<int> level)>
      study{"technologyCtrl.research"};

 private:
  int level(TechnologyId tid) const;
};
