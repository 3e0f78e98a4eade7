// Sends every request that exists, with values that a player can send and with others. Nothing may
// change before the answer or after a refusal. state/base/recordWrites.h checks this in every run
// of the developers' client.
#include <fstream>
#include <set>

#include "app/constdef/gameIDDef.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/order.h"
#include "app/state/base/recordWrites.h"
#include "engine/base/keptTables.h"
#include "engine/base/log.h"
#include "engine/system/json.h"
#include "realmTest.h"

std::vector<std::string> ruleNames();  // defined in realm/base/rule.cpp

namespace {

struct Sent {
  std::string name;
  Args values;
};

// Reads one request per line: its name, and its values as a list.
std::vector<Sent> usualRequests() {
  std::ifstream file("tests/app/realm/requests");
  std::vector<Sent> all;
  for (std::string line; std::getline(file, line);) {
    const std::size_t end = line.find(' ');
    Sent sent{line.substr(0, end), {}};
    const Table values = json::parse(line.substr(end)).table();
    for (int i = 1; i <= 10; ++i) sent.values.push_back(values[i]);
    all.push_back(sent);
  }
  return all;
}

// Takes away all currencies, resources, items and soldiers.
void impoverish() {
  const RealmActs takes;
  for (int id : {gIDDef::GOLD, gIDDef::THIRD_CASH, gIDDef::ALLIANCE_HONOR, gIDDef::ALLIANCE_SCORE})
    playerGoods::gain(id, -playerGoods::count(id));
  for (Table goods : {records("city")["stocks"].table(), records("backpack")["items"].table(),
                      records("army")["troops"].table()})
    goods.clear();
  saveRecords();
}

class EveryRequestTest : public RealmTest {
 protected:
  void beginAnew() {
    beginRealmAnew();
    atOnce_.reset();
    replyWay = [](std::string_view) { return ReplyWay{.seconds = 1}; };
  }
  Answer answerTo(const Sent& sent) {
    std::optional<Answer> end;
    const Request request = send(sent.name.c_str(), Loss::ToldIfTapped, sent.values, 0);
    request.then([&](const Answer& answer) { end = answer; });
    EXPECT_TRUE(request.isRunning()) << sent.name;
    EXPECT_EQ(keptTables::countChanged(), 0u) << sent.name;
    Scheduler::main().step(1.1);
    EXPECT_TRUE(end) << sent.name;
    for (const std::string& error : log_.errors()) ADD_FAILURE() << sent.name << ": " << error;
    log_.clear();
    return end.value_or(Answer());
  }

  void TearDown() override {
    replyWay = {};
    RealmTest::TearDown();
  }

  LogRecorder log_;
};

}  // namespace

TEST_F(EveryRequestTest, WhatAPlayerSendsIsAnswered) {
  stopRealm();  // nothing else changes meanwhile
  std::set<std::string> sent;
  int done = 0, refused = 0;
  for (const Sent& request : usualRequests()) {
    sent.insert(request.name);
    beginAnew();
    ++(answerTo(request).isDone() ? done : refused);
    answerTo(request);  // often refused, because the request has already been carried out
    beginAnew();
    impoverish();
    answerTo(request);
  }
  // Requests that take no values, or that no screen has sent yet.
  for (const std::string& name : ruleNames())
    // The rules of "clerk" exist only for requestTest.cpp.
    if (!sent.contains(name) && !name.starts_with("clerk.")) {
      beginAnew();
      answerTo({name, {}});
    }
  EXPECT_GT(done, 2 * refused);
}
