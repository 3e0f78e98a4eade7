// What the new player's guide has shown.

#include "app/realm/base/rule.h"

namespace {

const Rule completeModule("guideCtrl.completeModule", [](int guideModule) -> Answer {
  records("guide")["unfinishedModules"].table().setById(guideModule, {});
  return {};
});

const Rule completeStep("guideCtrl.CompleteGuideStep", [](int step) -> Answer {
  records("guide")["unfinishedSteps"].table().setById(step, {});
  return {};
});

}  // namespace
