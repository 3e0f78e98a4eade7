#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "gameTest.h"

class HelpNoticesTest : public GameTest {};

TEST_F(HelpNoticesTest, AlliesHelpIsToldWhereItCoversNoScreen) {
  auto isTold = [this] {
    VornDSendMessage("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS",
                     {{"helper", "Haruka"}, {"saved", 90}});
    step(0.5);
    return reads("Haruka has helped you");
  };
  EXPECT_TRUE(isTold());
  step(6);
  openPanel("mailView");
  EXPECT_FALSE(isTold());
}
