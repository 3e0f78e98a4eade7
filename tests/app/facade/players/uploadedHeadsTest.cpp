// The portraits that players have uploaded, tested in the whole client with its realm and its SDK.
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordLocalData.h"
#include "clientTest.h"
#include "engine/pictures/sprite.h"

namespace {

class UploadedHeadsTest : public ClientTest {
 protected:
  // The storage, the beta hook and the head manager outlive a test, so they are put back here even
  // if an assertion ended the test early.
  ~UploadedHeadsTest() override {
    setStorage("");
    sdkHooks().isBeta = wasBeta_;
    VornDCleanHeadManager();
  }
  static void setStorage(const char* storage) {
    Table(gSvrConfig()).set("debugAvatarStorage", storage);
  }
  // Asks for a picture that is new in this run, and returns its key.
  std::string ask(const Value& uid = {}) {
    // Counts across all tests of the run, so that no picture kept from an earlier request can
    // answer in place of a new one.
    static int count = 0;
    std::string key = "/a/108x108_" + std::to_string(++count) + ".png";
    VornDCleanHeadManager();
    VornDGetHeadFromManager(head_.get(), 7, key, false, uid);
    return key;
  }

  Ref<Sprite> head_ = make<Sprite>();
  // Copied when the test object is made, before a test body can replace the hook.
  const Fn<bool()> wasBeta_ = sdkHooks().isBeta;
};

TEST_F(UploadedHeadsTest, EachPlatformKnowsWhereTheyAre) {
  ask();
  EXPECT_TRUE(http_.asked.empty());  // the desktop has no storage until one is set
  setStorage("heads.example/test/");
  std::string key = ask();
  ASSERT_EQ(http_.asked.size(), 1u);
  EXPECT_EQ(http_.asked[0].request.url, "https://heads.example/test" + key);

  FakeNative phone("android");
  phone.answers.set("UserSDKManager.getAvatarURL", "https://phones.example/a.png");
  key = ask();
  ASSERT_EQ(http_.asked.size(), 2u);
  // On the phone the native side names the address, and the storage set above no longer counts.
  EXPECT_EQ(http_.asked[1].request.url, "https://phones.example/a.png");
  EXPECT_EQ(phone.calls[0].arguments[1], key);
  // In JNI's notation: takes one String and returns a String.
  EXPECT_EQ(phone.calls[0].signature, "(Ljava/lang/String;)Ljava/lang/String;");
}

TEST_F(UploadedHeadsTest, ThePictureOfASealedAccountIsNotFetched) {
  setStorage("heads.example");
  std::vector<Member> lords = module<realmWorld>().lords();
  // Marks the realm's record. The manager is handed just the uid and has to find the mark itself.
  lords[1].uinfo().table.set("isSealed", true);
  ask(lords[1].minfo().uid());
  EXPECT_TRUE(http_.asked.empty());
  EXPECT_EQ(head_->frameName(), lordLocalData::getHead(1401));
  ask(lords[2].minfo().uid());
  // Another lord's picture is fetched, so it was the seal and not the setup that held the first
  // one back.
  EXPECT_EQ(http_.asked.size(), 1u);
}

TEST_F(UploadedHeadsTest, OnlyTestersAreToldOfAFailure) {
  setStorage("heads.example");
  // False comes first, as a message shown to the tester could still stand in the next round.
  for (bool isBeta : {false, true}) {
    sdkHooks().isBeta = [=] { return isBeta; };
    ask();
    ASSERT_FALSE(http_.asked.empty());
    http_.asked.back().answer({.status = 404});
    step(0.5);
    EXPECT_EQ(reads("The download failed."), isBeta);
  }
}

}  // namespace
