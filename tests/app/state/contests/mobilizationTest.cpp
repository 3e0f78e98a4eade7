// The alliance mobilisation for who is away meanwhile.
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/base/records.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "realmTest.h"

namespace {
using Mobilization = RealmTest;
}

// The player's diggers are driven off 41 minutes after the beginning, and bring what they have.
TEST_F(Mobilization, WhatArmiesBringCountsIfTheTasksWereStillOpen) {
  constexpr int kGathering = 90001;
  for (const auto& [closesIn, counted] : {std::pair{1800, 0}, {3600, 1}}) {
    beginRealmAnew();
    tick(1);  // armies are on their way
    records("mobilization")["activity"]["calculatetime"].table().set(
        "finishTime", serviceFunctions::systemTime() + closesIn);
    const double before = module<taskCtrl>().getTaskCellByDynamicId(kGathering)->current();
    tick(12 * 3600);
    EXPECT_EQ(module<playerMobilizationCtrl>().getActivityStatus().status(),
              gMobilizationActivityStatus::ACTIVITY_CALCULATE);
    EXPECT_EQ(module<taskCtrl>().getTaskCellByDynamicId(kGathering)->current(), before + counted);
  }
}
