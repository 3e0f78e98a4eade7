#include "app/common/tabMachine/engineTabMachine.h"
#include "app/common/tabMachine/g_t.h"
#include "app/state/base/playerModule.h"
#include "app/state/realm/realmTest.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

namespace {

struct Clerk : PlayerModule {
  void reqDouble(int number) { answer({{"twice", number * 2}}); }
  void reqMore() { answer("MESSAGE_GUIDE_CHECK_MODULE", {{"err", "full"}}); }
  void reqNothing() {}
  void reqBroken() { throw Error("broken request"); }
};

}  // namespace

TEST_F(RealmTest, AFlowEndsWithTheReplyToItsRequest) {
  LogRecorder log;
  auto clerk = make<Clerk>();
  struct Case {
    Tab request;
    Args args;
    const char* twice;
    std::string_view err;
  };
  const Case cases[] = {
      {clerk->tabRequest(&Clerk::reqDouble), {21}, "42", gErrDef::Err_None},
      {clerk->tabRequest(&Clerk::reqMore), {}, "", "full"},
      {clerk->tabRequest(&Clerk::reqNothing), {}, "", ""},
      {clerk->tabRequest(&Clerk::reqBroken), {}, "", ""},
  };
  for (const Case& c : cases) {
    Table reply;
    auto machine = make<engineTabMachine>();
    machine->installTab(
        {{"s1", [&](Context& flow) { flow.call(c.request, "s2", {"reply"}, c.args); }},
         {"s3", [&](Context& flow) { reply = flow.v["reply"].table(); }}});
    machine->start();
    clerk->reqDouble(1);  // another's, which isn't the answer
    tick();
    EXPECT_FALSE(machine->isRunning());
    EXPECT_EQ(reply["twice"].text(), c.twice);
    EXPECT_EQ(reply["err"].text(), c.err);
  }
  EXPECT_TRUE(log.has("broken request"));
}
