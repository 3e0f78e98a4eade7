/*
 * Checks how a price is put on a buy button, which file an opening scene is loaded from, how a
 * gift is told to be paid in gems, and which windows the first purchase opens. Each test first
 * arranges what the functions read, through a fake phone, replaced module operations or a record,
 * and then looks at results and widgets.
 */
#include "app/facade/native/regionalVariants.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "clientTest.h"
#include "engine/widgets/button.h"

using RechargePricesTest = ClientTest;

TEST_F(RechargePricesTest, TheRegionalEditionPaysInThirdCash) {
  Ref<Button> buy = make<Button>();
  buy->setSize({200, 60});
  EXPECT_EQ(VornDSetRechargePriceString(*buy, "$4.99"), 0);
  EXPECT_EQ(buy->titleText(), "$4.99");
  EXPECT_EQ(VornDGetGuideSceneCsbByChannel("OpeningAnimation/scene_003.csb"),
            "OpeningAnimation/scene_003.csb");

  // The fake phone lasts to the end of the test, so all later calls see the channel "vantix" and
  // take the regional branch.
  FakeNative phone("android");
  phone.answers.set("TargetConfigure.getChannel", "vantix");
  EXPECT_EQ(VornDSetRechargePriceString(*buy, 1500), -78);
  EXPECT_EQ(buy->titleText(), "");
  Ref<Text> price = buy->fields()["priceNode"].object<Text>();
  ASSERT_TRUE(price);
  // The number 1500 gets a thousands separator. The text is searched and not compared, as more may
  // stand around the amount.
  EXPECT_NE(price->text().find("1,500"), std::string::npos);
  // With the third argument true the text goes back to the title, and the price node from the call
  // before must be hidden.
  EXPECT_EQ(VornDSetRechargePriceString(*buy, "Free", true), -78);
  EXPECT_EQ(buy->titleText(), "Free");
  EXPECT_FALSE(price->isVisible());
  EXPECT_EQ(VornDGetGuideSceneCsbByChannel("OpeningAnimation/scene_003.csb"),
            "OpeningAnimation/scene_003_vi.csb");
  EXPECT_EQ(VornDGetGuideSceneCsbByChannel("OpeningAnimation/scene_014.csb"),
            "OpeningAnimation/scene_014.csb");
}

TEST_F(RechargePricesTest, CastleGiftsArePaidInMoneyOrGems) {
  // Static, so that the lambda without captures can read it and sees each later change.
  static int version;
  EXPECT_FALSE(VornDIsSparPrivilegeGift(8501));
  ModuleOperation versions("privilegeGiftCtrl", "getGiftVersion",
                           [](const Args&) { return Value(version); });
  ModuleOperation gift("privilegeGiftRead", "getRechargeGiftByID", [](const Args& args) {
    return args[0] == 1 ? Value(Table{{"isSpar", 1}}) : Value();
  });
  ModuleOperation kind("privilegeGiftCtrl", "IsDollarGiftType",
                       [](const Args&) { return Value(true); });
  version = 3;
  EXPECT_TRUE(VornDIsSparPrivilegeGift(1));
  // Gift 2 has no record, which counts as not paid in gems.
  EXPECT_FALSE(VornDIsSparPrivilegeGift(2));
  version = 0;  // now the kind of gift counts, not the gift's record
  EXPECT_FALSE(VornDIsSparPrivilegeGift(1));
}

TEST_F(RechargePricesTest, TheFirstPurchaseHasTasksOfItsOwn) {
  // The two calls differ in the record set between them, and together they must open exactly these
  // windows.
  VornDShowFirstRechargeTask();
  records("premiumStore").set("dollars", 0);
  VornDShowFirstRechargeTask();
  EXPECT_EQ(opened(), "rechargeAccountFirstContinousTaskList rechargeAccountFirstContinousMain");
}
