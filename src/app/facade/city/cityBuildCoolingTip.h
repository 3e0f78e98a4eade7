// The bar over a busy building of the city: what it is doing, the progress, and the time left. The
// city view creates the bar and ends it with the building's queue.
#pragma once

#include "app/common/messages/gameTimerManager.h"
#include "app/state/city/buildingEntity.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

// The bar itself.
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
  // Takes {index, buildEntity, tip, icon}. `tip` and `icon` are only used if `lookOf` knows no text
  // and icon for the building's work.
  void initData(const Table& record);
  void setBuildIndex(int index) { buildIndex = index; }
  void setBuildEntity(const Ref<buildingEntity>& entity) { buildEntity = entity; }
  void beginCooling();
  std::optional<int> qtype() const { return qtype_; }  // the queue that the bar was started for
  void onExit() override;
  void updateTime();
  // Hides the bar. If the work was cancelled, `returned` is the refund, a list of {id, num}, which
  // then floats up from the building.
  void endCooling(const std::optional<Table>& returned = {});

  int buildIndex = 0;
  Ref<buildingEntity> buildEntity;
  bool isFree = false, isResearchFree = false;  // the city view offers to finish for free

 private:
  struct Look {
    std::string tip, icon;
    bool isCooling;  // allies can help with the work, or it can be finished for free
  };
  Look lookOf(const Table& record) const;
  Look lookOfWork(const Table& record) const;
  bool checkAllianceHelp(int index);
  void withdraw(bool& offer, const Queue& queue);
  void sendTopTip(MessageName message) const;

  Table record_;  // as passed to `initData`
  Progress shown_;
  Value work_;  // what the building is making; a change sets the bar up again
  bool isBuildCooling_ = true;
  bool isNeedReqHelp_ = false;
  std::optional<int> qtype_;
  std::string doing_;  // the building's state that the bar shows
  TimerId timeHandler_ = 0;
};
