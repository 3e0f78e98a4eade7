// Records which parts of the new player's guide are finished.

#include "app/realm/base/rule.h"
#include "app/state/player/guideCtrl.h"

namespace {

const Rule completeModule(guideCtrl::completeModule, [](const Value& guideModule) -> Answer {
  records("guide")["unfinishedModules"].table().setById(guideModule, {});
  return {};
});

const Rule completeStep(guideCtrl::CompleteGuideStep, [](const Value& step) -> Answer {
  records("guide")["unfinishedSteps"].table().setById(step, {});
  return {};
});

}  // namespace
