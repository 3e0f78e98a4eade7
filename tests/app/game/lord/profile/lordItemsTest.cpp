// The items that change a player's name or portrait.
#include "app/common/dialogs/loading.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/realm/shared/goods.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int kNewName = 500101, kNewFace = 500201;

// Opens the screen that uses an item and remembers how many the player held, so that a test can
// tell whether exactly one was spent.
class LordItemsTest : public ClientTest {
 protected:
  void openFor(const char* screen, int item) {
    playerGoods::gain(item, 1);
    // Counted after the gain, so held_ includes the new item and a single use leaves held_ - 1.
    held_ = module<backpackCtrl>().getItemCount(item);
    open(screen, {Table{{"id", item}, {"count", 1}}});
    step(0.3);
  }
  void write(const std::string& name) {
    auto& field = dynamic_cast<TextField&>(node("TextField_rename"));
    field.openKeyboard();
    // The field is emptied first because insert adds to what is there, and the names of two cases
    // would run together.
    field.setText("");
    field.insert(name);
  }
  LordBase lord() { return module<lordInfoCtrl>().getBaseInfo(); }
  double held_ = 0;
};

TEST_F(LordItemsTest, OnlyAFreeAndPlainNameCanBeTaken) {
  openFor("lordRenameView", kNewName);
  const std::string taken = module<realmWorld>().lords()[3].uinfo().nickName();
  // Each verdict is a part of the warning, looked up with find. The player's own name is refused
  // as it stands but free in other capitals, so he can change its case alone. The same invisible
  // character, U+200C, is refused between Latin letters and accepted between Persian ones.
  const std::pair<std::string, const char*> cases[] = {
      {"Al", "too short"},
      {"(Al)", "brackets"},
      {"Alma ", "end with a space"},
      {taken, "can't be used"},
      {"Aylin", "can't be used"},
      {"AYLIN", "is free"},  // the player's own name
      {"Łucja", "is free"},
      {"ليلى", "is free"},
      // Invisible characters; some scripts need one of them between their letters.
      {"Al\u200Bma", "can't be used"},
      {"\u202EamlA", "can't be used"},
      {"Al\u200Cma", "can't be used"},
      {"می\u200Cنو", "is free"}};
  for (const auto& [name, verdict] : cases) {
    write(name);
    EXPECT_NE(text("Text_warn").find(verdict), std::string::npos)
        << name << ": " << text("Text_warn");
  }
  write("Zenobia");
  // The refusal comes with the answer to the order, after the name has been typed, so the screen
  // must let the player try another.
  replies({.refusal = gErrDef::Err_NICKNAME});
  tap("Button_rename");
  step(0.5);
  EXPECT_TRUE(isShown("TextField_rename")) << "the screen stays usable after a refusal";
  replies({});
  write("Zenobia II");
  tap("Button_rename");
  step(0.5);
  EXPECT_FALSE(isShown("TextField_rename"));
  EXPECT_EQ(lord().nickName(), "Zenobia II");
}

TEST_F(LordItemsTest, AnotherFaceTakesTheItem) {
  openFor("lordChangeHeadView", kNewFace);
  // A portrait that the player doesn't have yet: 2, or 3 if he already has 2. With his present one
  // the checks below would prove nothing.
  const int other = lord().imageId() == 2 ? 3 : 2;
  // The cells carry the id of their portrait as their tag.
  for (const Ref<Node>& cell : node("Node_portraits").children())
    if (cell->tag() == other) tap(cell->at("Button_head"));
  tap("Button_use");
  step(0.5);
  EXPECT_EQ(lord().imageId(), other);
  EXPECT_EQ(module<realmWorld>().own().uinfo().iconID(), other) << "others see it too";
  EXPECT_EQ(module<backpackCtrl>().getItemCount(kNewFace), held_ - 1);
  EXPECT_FALSE(isShown("Node_portraits"));
}

// The answer to an earlier order arrives after the screen has been reopened.
TEST_F(LordItemsTest, ALateAnswerLeavesTheNextChoiceOpen) {
  for (const auto& [screen, item, use] : {std::tuple{"lordRenameView", kNewName, "Button_rename"},
                                          {"lordChangeHeadView", kNewFace, "Button_use"}}) {
    SCOPED_TRACE(screen);
    openFor(screen, item);
    if (item == kNewName)
      write("Zenobia");
    else
      tap(node("Node_portraits").children()[4]->at("Button_head"));
    // The answer takes 4 seconds. The screen is closed and opened again after 1 second, and the 5
    // seconds that follow carry the test past the answer.
    replies({.seconds = 4});
    tap(use);
    step(1);
    VornDCloseLoading();
    VornDRemoveAllPanelFromManager();
    open(screen, {Table{{"id", item}, {"count", 1}}});
    step(5);
    // One item less proves that the late answer has arrived, and the button that is still shown
    // proves that it didn't close the new screen.
    EXPECT_EQ(module<backpackCtrl>().getItemCount(item), held_ - 1);
    EXPECT_TRUE(isShown(use));
    replies({});
  }
}

TEST_F(LordItemsTest, APhoneMaySendAPictureOnceItsReviewAllows) {
  FakeNative phone("android");
  openFor("lordChangeHeadView", kNewFace);
  tap("Button_own");
  // The client's part ends with this call to the phone. What the phone's menu would answer is then
  // handed in by callFromNative.
  EXPECT_EQ(phone.sdkCalls().back().name, "UserSDKManager.popSelectAvatarMenu");
  callFromNative("userSDKManager_popSelectAvatarMenuSuccess",
                 R"({"isSuccess":true,"status":10,"uploadTime":1700000000})");
  step(0.3);
  EXPECT_TRUE(reads("You can send another picture"));
}

}  // namespace
