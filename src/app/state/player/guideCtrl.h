// What the guide for new players has already shown, in either edition.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class guideCtrl : public PlayerModule {
 public:
  // `guideModule` is a gGuideModule.
  bool isGuideNotCompleted(const Value& guideModule) const {
    return records("guide")["unfinishedModules"].table().byId(guideModule).isTrue();
  }
  static constexpr Note<void(const Value& guideModule)> completeModule{"guideCtrl.completeModule"};
  // Lets the guide of that module start. Returns false if it was already shown.
  bool updateGuideModule(const Value& guideModule);
  // `step` is a gGuideStep.
  static constexpr Note<void(const Value& step)> CompleteGuideStep{"guideCtrl.CompleteGuideStep"};
  bool isStepComplete(const Value& step) const {
    return !records("guide")["unfinishedSteps"].table().byId(step).isTrue();
  }
  int version() const { return records("guide")["guideVersion"].integer(); }
};

// The data of `guideCtrl` under the names that the second edition uses.
class kestNewGuideCtrl : public PlayerModule {
 public:
  int getGuideVersion() const { return module<guideCtrl>().version(); }
  bool isGuideStepComplete(const Value& step) const {
    return module<guideCtrl>().isStepComplete(step);
  }
};
