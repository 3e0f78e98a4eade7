#include "app/constdef/errDef.h"
#include "clientTest.h"

using QuietNotesTest = ClientTest;

// The client tells the server by itself what the player has seen. If that fails, the player gets no
// message.
TEST_F(QuietNotesTest, APlayerWhoOnlyLooksIsNotToldOfAFailure) {
  for (auto [screen, button] : {std::pair{"allianceCounterAttackView", "Button_close"},
                                {"wargemBagView", "Button_close"},
                                {"bagView", "Button_shop"}}) {
    SCOPED_TRACE(screen);
    open(screen);
    step(0.5);
    bool isAsked = false;
    replyWay = [&](std::string_view) {
      isAsked = true;
      return ReplyWay{.refusal = gErrDef::Err_SERVICE_EXCEPTION};
    };
    tap(button);
    step(0.5);
    EXPECT_TRUE(isAsked);
    EXPECT_FALSE(reads("The server is busy"));
    replies({});
    step(5);
  }
}
