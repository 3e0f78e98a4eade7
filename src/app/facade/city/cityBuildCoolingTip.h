// The bar over a busy building of the city: what goes on there, how far it is, and how long it
// still takes. The city view makes the bar, and ends it with the building's queue.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/state/city/buildingEntity.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

// The bar itself, which shows what its owner computes.
class buildingProgressTip : public View {
 public:
  struct Progress {
    std::string tip, icon;
    double progress = 0;  // 0 to 1
    std::string loadingBarTexture = "main_progressbar_green.png";
    double remainTime = 0;    // seconds
    std::string armyLv = {};  // the badge of the troops in training
  };
  void ctor(const Args& params) override { level_->setVisible(false); }
  void update(const Progress& data);

 protected:
  Child<Text> time_{this, "textTime"}, tip_{this, "textTip"};
  Child<Image> icon_{this, "iconImg"}, level_{this, "sprite_Lv"};
  Child<LoadingBar> bar_{this, "LoadingBar_bar"};
};

class cityBuildCoolingTip : public buildingProgressTip {
 public:
  // {index, buildEntity, tip, icon}; the last two for buildings without a work of their own.
  void initData(const Table& record);
  void setBuildIndex(int index) { buildIndex = index; }
  void setBuildEntity(const Ref<buildingEntity>& entity) { buildEntity = entity; }
  void beginCooling();
  std::optional<int> qtype() const { return qtype_; }  // of the work that it was begun for
  void onExit() override;
  void updateTime();
  // A work that was given up brings part of its cost back: {id, num} each.
  void endCooling(const std::optional<Table>& returned = {});

  int buildIndex = 0;
  Ref<buildingEntity> buildEntity;
  bool isFree = false, isResearchFree = false;  // offers that the city view has made

 private:
  struct Look {
    std::string tip, icon;
    bool isCooling;  // such a work can be helped with, or be ended for free
    std::string armyLv = {};
  };
  Look lookOf(const Table& record) const;
  Look lookOfWork(const Table& record) const;
  bool checkAllianceHelp(int index);
  void withdraw(bool& offer, const Queue& queue);
  void sendTopTip(MessageName message) const;

  Table record_;  // as it was begun with
  Progress shown_;
  Value work_;  // what the bar names: a workshop begins its next piece by itself
  bool isBuildCooling_ = true;
  bool isNeedReqHelp_ = false;
  std::optional<int> qtype_;
  std::string doing_;  // the entity's state that the bar shows
  TimerId timeHandler_ = 0;
};
