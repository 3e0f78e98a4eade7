// Gives each test a fresh realm and a stopped clock, and collects the messages that arrive.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/edition.h"
#include "app/realm/base/rule.h"
#include "app/state/base/playerModule.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"

class RealmTest : public testing::Test {
 protected:
  void SetUp() override {
    setEdition("kest");
    beginRealmAnew();
    startRealm();
  }
  void TearDown() override {
    VornDRemoveMessageByTarget(listener_.get());
    beginRealmAnew();
    setEdition("");
    Scheduler::main().step(0);
    Scheduler::main().clear();
    beginRealmAnew();  // a timer that has just run may have filled the realm again
    freeRetired();
  }

  void listen(MessageName name) {
    VornDAddMessage(listener_.get(), name, [this](const Table& m) { heard_.push_back(m); });
  }
  // Runs one frame, in which replies arrive.
  void tick(double seconds = 0) {
    clock_.step(seconds);
    Scheduler::main().step(seconds);
  }
  // Returns the last message of that name since the last call; an empty one if none came.
  Table reply(MessageName name) {
    tick();
    Table last;
    for (const Table& m : heard_)
      if (m["msg"] == name.text()) last = m;
    heard_.clear();
    return last;
  }

  SteppedClock clock_;
  std::optional<ActsAtOnce> atOnce_{std::in_place};  // the test's requests take effect immediately
  Ref<Object> listener_ = make<Listener>();
  std::vector<Table> heard_;

 private:
  struct Listener : Object {};
};
