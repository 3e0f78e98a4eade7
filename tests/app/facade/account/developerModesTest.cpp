/*
 * Checks that an invitation code switches the developer mode on only after the server's answer has
 * confirmed it.
 */
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/facade/account/developerModes.h"
#include "clientTest.h"

class DeveloperModesTest : public ClientTest {
 protected:
  bool isOn() { return VornDConfigGet("System:GmMode~bool").isTrue(); }
};

TEST_F(DeveloperModesTest, OnlyTheServersWordOpensOne) {
  Table(gSvrConfig()).set("insideNewArea", "https://inside.example");
  VornDInvitateCallback("QX:open");
  EXPECT_TRUE(reads("failed"));
  VornDInvitateCallback("qx:open");
  // The count of 1 also shows that the code in capitals sent no request.
  ASSERT_EQ(http_.asked.size(), 1u);
  // Status 200 isn't enough: a page from elsewhere lacks the expected field.
  http_.asked.back().answer({.status = 200, .body = "<html>Welcome to the airport</html>"});
  EXPECT_FALSE(isOn());
  VornDInvitateCallback("qx:open");
  http_.asked.back().answer({.status = 200, .body = R"({"isDeveloper": true})"});
  EXPECT_TRUE(isOn());
  // Closing takes effect without an answer.
  VornDInvitateCallback("qx:close");
  EXPECT_FALSE(isOn());
  Table(gSvrConfig()).set("insideNewArea", "");
}
