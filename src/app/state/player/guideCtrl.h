// What the new player's guide has shown already, in either edition.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class guideCtrl : public PlayerModule {
 public:
  // A gGuideModule.
  bool isGuideNotCompleted(const Value& guideModule) const {
    return records("guide")["unfinishedModules"].table().byId(guideModule).isTrue();
  }
  void completeModule(const Value& guideModule);
  // Starts that guide; false when it was shown already.
  bool updateGuideModule(const Value& guideModule);
  // A gGuideStep.
  void CompleteGuideStep(const Value& step);
  bool isStepComplete(const Value& step) const {
    return !records("guide")["unfinishedSteps"].table().byId(step).isTrue();
  }
  int version() const { return records("guide")["guideVersion"].integer(); }
};

// The same as the second edition asks for it.
class kestNewGuideCtrl : public PlayerModule {
 public:
  int getGuideVersion() const { return module<guideCtrl>().version(); }
  bool isGuideStepComplete(const Value& step) const {
    return module<guideCtrl>().isStepComplete(step);
  }
};
