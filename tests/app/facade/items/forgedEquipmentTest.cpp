/*
 * Checks when a forged piece is shown: the two operations answer for the equipment module, and the
 * view notes each id it is given. The flag and the list outlive a test, so they are reset at its
 * start.
 */
#include "app/common/panels/basePanel.h"
#include "app/facade/items/forgedEquipment.h"
#include "app/state/base/moduleOperations.h"
#include "clientTest.h"

namespace {

bool isReady = false;
const ModuleOperation canGet("equipmentCtrl", "canGetEquipment",
                             [](const Args&) { return Value(isReady); });
const ModuleOperation get("equipmentCtrl", "getEquipment", [](const Args&) {
  return Value(Table{{"id", 7}});
});

std::vector<int> shown;

class equipForgeSuccessView : public basePanel {
 public:
  void initData(const Args& data) override { shown.push_back(data[0]["id"].integer()); }
};
VIEW_CLASS(equipForgeSuccessView, .layout = "commonPromptBox");

}  // namespace

TEST_F(ClientTest, AForgedPieceShowsOnceItsScreenHasHadItsTime) {
  shown.clear();
  isReady = false;
  VornDGetEquip();
  EXPECT_TRUE(shown.empty());

  isReady = true;
  Handle<View> screen = open("commonPromptBox");
  VornDGetEquip(2, screen.get());
  // Of the two seconds asked for, 1.5 are too few; one more makes 2.5.
  step(1.5);
  EXPECT_TRUE(shown.empty());
  step(1);
  EXPECT_EQ(shown, std::vector<int>{7});

  VornDGetEquip(2, screen.get());
  screen.as<basePanel>()->closePanel();
  step(3);
  EXPECT_EQ(shown.size(), 1u) << "the screen has gone";
  // Without a screen to wait for, the piece shows at once, with no step.
  VornDGetEquip(2);
  EXPECT_EQ(shown.size(), 2u);
  isReady = false;
}
