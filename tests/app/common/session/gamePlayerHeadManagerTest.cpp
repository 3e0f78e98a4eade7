/*
 * Checks how heads get from a key to a picture on a node. A node first shows a built-in frame; the
 * picture is then fetched from a server inside the test or read from the download folder, and its
 * frame is named after its file. The server answers on its own side while the test drives network
 * and stage through runUntil, so the list of requests is guarded by a mutex. Parts of a key's name
 * choose how the server answers.
 */
#include <chrono>
#include <mutex>
#include <thread>

#include "app/common/device/headPictures.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/playerHooks.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/pictures/png.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/render/renderer.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "engine/widgets/button.h"
#include "fakeHttp.h"
#include "jpegFile.h"
#include "loopbackServer.h"
#include "ownHooks.h"
#include "scratchFolder.h"
#include "stageFixture.h"

namespace {

std::string picture(int width, int height) {
  png::Picture picture{width, height, {}};
  // Every byte is 255, so the picture is opaque white; the circle test relies on that brightness.
  picture.pixels.assign(std::size_t(width) * height * 4, 255);
  return png::write(picture);
}

// Each test has pictures of its own, since none is fetched twice in a run.
class HeadTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    // The manager outlives a test, so it is emptied before and after each one.
    VornDCleanHeadManager();
    playerHooks().headFrame = [](const Value& head) { return "head_" + head.text(); };
    playerHooks().isSystemAvatar = [](const std::string& avatar) {
      return avatar.starts_with("/system");
    };
    playerHooks().isSealed = [](const Value& uid) { return uid == 13; };
    sdkHooks().getAvatarURL = [this](const std::string& key) { return server_.url(key); };
    // Built-in heads are looked up by frame name, so frames with these names must exist before a
    // head asks for them.
    for (const char* name : {"head_1401", "head_7", "head_/system/1.png"}) standIn(name);
  }
  void TearDown() override {
    VornDCleanHeadManager();
    sdkHooks().getAvatarURL = addressBefore_;
    StageFixture::TearDown();
  }

  void standIn(const std::string& name) {
    std::uint8_t pixel[4] = {};
    SpriteFrames::get().add(name, Texture::fromPixels(1, 1, pixel));
  }
  // The run's number keeps keys apart when a test is repeated in the same process. The built-in
  // frame for the key is added too, since a node shows it until the picture has arrived.
  std::string key(const std::string& name) {
    std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
    std::string key = "/a/108x108_" + test + std::to_string(run_) + name + ".png";
    standIn("head_" + key);
    return key;
  }
  // The manager is given a bare pointer, so the caller has to hold the returned sprite for as long
  // as it wants to see the picture.
  Ref<Sprite> head(const Value& avatar, bool isBig = false, const Value& uid = {}) {
    Ref<Sprite> sprite = make<Sprite>();
    VornDGetHeadFromManager(sprite.get(), 7, avatar, isBig, uid);
    return sprite;
  }
  std::string fileOf(const std::string& key) { return folder_.path() + "/downloads" + key; }

  void answer(const LoopbackServer::Request& request, LoopbackServer::Connection& connection) {
    {
      std::lock_guard lock(mutex_);
      // A path ends in ".png", so the fifth character from the end is the last letter of the name:
      // "badx.png" adds an x.
      asked_ += request.path.substr(request.path.size() - 5, 1);
    }
    // The whole path is searched, and it contains the name of the running test. A test whose name
    // includes one of these words in lower case would get the wrong kind of answer.
    if (request.path.find("bad") != std::string::npos) {
      connection.answer(200, "<html>no picture</html>");
    } else if (request.path.find("half") != std::string::npos) {
      // Far fewer than the 1000 bytes announced are sent, so the transfer itself fails.
      connection.write("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + picture(9, 9));
    } else if (request.path.find("cut") != std::string::npos) {
      // Only the picture itself shows that the answer is incomplete.
      std::string whole = picture(120, 160);
      connection.write("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" +
                       whole.substr(0, whole.size() / 2));
    } else if (request.path.find("photo") != std::string::npos) {
      connection.answer(200, JpegFile{300, 120}.bytes());
    } else if (request.path.find("slow") != std::string::npos) {
      std::string whole = picture(120, 160);
      connection.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(whole.size()) +
                       "\r\n\r\n" + whole.substr(0, 60));
      // The pause splits the picture, so other heads can be asked for while it is still under way.
      connection.wait(0.2, server_);
      connection.write(whole.substr(60));
    } else {
      connection.answer(200, picture(120, 160));
    }
  }
  std::string asked() {
    std::lock_guard lock(mutex_);
    return asked_;
  }
  template <class F>
  void runUntil(const F& isDone) {
    // The limit ends a test whose picture doesn't come, and the check at the end reports it as a
    // failure.
    double end = steadyTime() + 20;
    while (!isDone() && steadyTime() < end) {
      Http::current().update();
      Stage::get().frame(1 / 60.0);
      // Gives the server time to answer between two frames.
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_TRUE(isDone());
  }
  void runUntilShown(const Ref<Sprite>& head, const std::string& key) {
    runUntil([&] { return head->frameName() == fileOf(key); });
  }

  inline static int runs_ = 0;
  OwnPlayerHooks hooks_;
  // Initialized before SetUp puts in the test's own address, which TearDown replaces with this one
  // again.
  const Fn<std::string(const std::string&)> addressBefore_ = sdkHooks().getAvatarURL;
  const int run_ = ++runs_;
  ScratchFolder folder_;
  std::mutex mutex_;
  std::string asked_;  // the last letter of each picture's name
  // Declared last and so destroyed first: a request still being answered uses mutex_ and asked_,
  // which must exist until the server is gone.
  LoopbackServer server_{[this](auto& request, auto& connection) { answer(request, connection); }};
};

}  // namespace

TEST_F(HeadTest, BuiltInHeadsNeedNoDownload) {
  EXPECT_EQ(head({})->frameName(), "head_7");
  EXPECT_EQ(head("")->frameName(), "head_7");
  EXPECT_EQ(head("/system/1.png")->frameName(), "head_/system/1.png");
  // The hook calls player 13 sealed, so a fixed head is shown in spite of a usable avatar.
  EXPECT_EQ(head(key("a"), false, 13)->frameName(), "head_1401");
  EXPECT_EQ(asked(), "");
}

TEST_F(HeadTest, AKeyThatNamesNoFileInTheFolderIsNoAvatar) {
  FakeHttp http;
  struct Case {
    std::string key;
    bool isBig;
  } cases[] = {{"/a/../../secret.png", false},
               {"//", false},
               {std::string("/a\0.png", 7), false},
               {"/.1x1_./secret.png", true}};  // without the size "1x1_", the folder is ".."
  for (const Case& c : cases) EXPECT_EQ(head(c.key, c.isBig)->frameName(), "head_7") << c.key;
  EXPECT_TRUE(http.asked.empty());
}

TEST_F(HeadTest, PicturesComeOneAfterTheOtherTheLastAskedForFirst) {
  std::string a = key("a"), b = key("b"), c = key("c"), d = key("d");
  std::vector<Ref<Sprite>> heads;
  for (const std::string& avatar : {a, b, c, b, d}) heads.push_back(head(avatar));
  EXPECT_EQ(heads[0]->frameName(), "head_" + a);
  runUntilShown(heads[3], b);
  // The first picture starts at once, and the others wait while it loads. The newest of them goes
  // next, so after a come d, c and b. Asking for b a second time neither moves it forward nor
  // fetches it twice, yet both of its nodes get the picture.
  EXPECT_EQ(asked(), "adcb");
  EXPECT_EQ(heads[0]->frameName(), fileOf(a));
  EXPECT_EQ(heads[1]->frameName(), fileOf(b));
  // The picture has 120 by 160 pixels, but a small head is always shown as 100 by 100.
  EXPECT_EQ(heads[0]->frame()->area, (Rect{0, 0, 100, 100}));
  EXPECT_TRUE(VornDHasHeadFromManager(a));
  EXPECT_EQ(head(a)->frameName(), fileOf(a));

  // After a logout, the picture is read from the device without another download.
  VornDCleanHeadManager();
  EXPECT_FALSE(VornDHasHeadFromManager(a));
  // No request is left on the node, and the manager knows the picture again as soon as this call
  // returns.
  EXPECT_EQ(head(a)->fields()["curlKey"], Value());
  EXPECT_TRUE(VornDHasHeadFromManager(a));
  EXPECT_EQ(asked(), "adcb");
}

TEST_F(HeadTest, PicturesOnTheDeviceAreReadBesideTheFrames) {
  std::string a = key("a");
  files::write(fileOf(a), picture(120, 160));
  Ref<Sprite> kept = head(a), reused = head(a);
  // The file is there, but reading it takes a while, and until then the built-in frame stands in.
  EXPECT_EQ(kept->frameName(), "head_" + a);
  // The second request asks for the built-in head, so the picture that arrives later must not
  // replace it.
  VornDGetHeadFromManager(reused.get(), 7);
  runUntilShown(kept, a);
  EXPECT_EQ(reused->frameName(), "head_7");
  EXPECT_EQ(asked(), "");
}

TEST_F(HeadTest, ANodeShowsOnlyWhatItAskedForLast) {
  std::string a = key("a"), b = key("b");
  Ref<Sprite> changed = head(a), back = head(a), gone = head(a), other = head(a);
  // A frame set from outside also counts as newer than the request, and the manager has to leave
  // it alone.
  other->setFrame("head_1401");
  VornDGetHeadFromManager(changed.get(), 7, b);
  VornDGetHeadFromManager(back.get(), 7);
  // This was the last reference, so the picture arrives for a node that no longer exists.
  gone = nullptr;
  freeRetired();
  runUntilShown(changed, b);
  // Waits for the first picture as well, since the checks below prove nothing before it has come.
  runUntil([&] { return VornDHasHeadFromManager(a); });
  EXPECT_EQ(back->frameName(), "head_7");
  EXPECT_EQ(other->frameName(), "head_1401");
}

TEST_F(HeadTest, AFailureHoldsUpNobodyAndIsNotRepeated) {
  LogRecorder log;
  std::string bad = key("badx"), half = key("halfy"), cut = key("cutv"), good = key("z");
  Ref<Sprite> first = head(bad), second = head(half), third = head(cut), fourth = head(good);
  // The head with the key half was the second one asked for, so it comes last, after bad, good and
  // cut: x, z, v, y. Its error shows that the queue got past every failure.
  runUntil([&] { return log.has("download avatar error " + half); });
  EXPECT_EQ(asked(), "xzvy");
  EXPECT_EQ(first->frameName(), "head_" + bad);
  EXPECT_EQ(fourth->frameName(), fileOf(good));
  for (const std::string& broken : {bad, half, cut}) {
    // A broken answer must leave no file, or it would later be taken for a picture on the device.
    EXPECT_FALSE(files::exists(fileOf(broken)));
    EXPECT_TRUE(log.has("download avatar error " + broken));
  }
  // Asking for the broken key again sends nothing, so w is the one letter added.
  Ref<Sprite> again = head(bad), next = head(key("w"));
  runUntilShown(next, key("w"));
  EXPECT_EQ(asked(), "xzvyw");
}

// The server sends a JPEG under a name ending in ".png", so the content must decide how it is
// read. The slow picture was asked for first and is complete by the time the photo shows.
TEST_F(HeadTest, PhotosAreShownWhateverTheirNameSays) {
  std::string photo = key("photoa"), slow = key("slowb");
  Ref<Sprite> first = head(slow), second = head(photo);
  runUntilShown(second, photo);
  EXPECT_EQ(second->frame()->area, (Rect{0, 0, 100, 100}));
  EXPECT_EQ(first->frameName(), fileOf(slow));
}

TEST_F(HeadTest, TheLargePictureIsAnnounced) {
  std::string a = key("a");
  Table heard;
  VornDAddMessage(scene_.get(), "MESSAGE_LORDINFO_BIG_HEAD",
                  [&](const Table& message) { heard = message; });
  Ref<Sprite> small = head(a);
  runUntilShown(small, a);
  Ref<Sprite> big = head(a, true);
  // A large head isn't put on the node when it arrives. The node keeps the built-in frame, and a
  // message tells that the picture can now be asked for.
  EXPECT_EQ(big->frameName(), "head_" + a);
  runUntil([&] { return heard["avatar"] == a; });
  EXPECT_EQ(heard["ret"], true);
  EXPECT_TRUE(VornDHasHeadFromManager(a, true));
  // Once loaded, the large picture keeps its full size, unlike the small one cut to 100 by 100.
  EXPECT_EQ(head(a, true)->frame()->size, (Size{120, 160}));
  // The listener writes to the local variable heard, so it has to be removed before the test
  // returns.
  VornDRemoveMessageByTarget(scene_.get());
}

TEST_F(HeadTest, AnImageCanShowACircle) {
  if (!Renderer::openOffscreen()) GTEST_SKIP() << "no device to draw with";
  std::string a = key("a");
  files::write(fileOf(a), picture(200, 200));
  Ref<Image> image = make<Image>();
  image->setSize({100, 100});
  image->setPosition(320, 568);
  image->fields().set("circleRadius", 0.5);
  scene_->addChild(image);
  VornDSetHeadToManager(a, fileOf(a));
  // The second round shows that asking again replaces the round picture inside the image instead
  // of adding another child.
  for (int i = 0; i < 2; ++i) {
    VornDGetHeadFromManager(image.get(), 7, a);
    runUntil([&] { return headPictures::find(fileOf(a)) != nullptr; });
  }
  EXPECT_EQ(image->children().size(), 1u);
  EXPECT_EQ(image->size(), (Size{100, 100}));
  Renderer::get()->drawFrame();
  png::Picture seen = Renderer::get()->picture();
  auto brightness = [&](double x, double y) {
    double scale = seen.width / Stage::get().display().width;
    // Rows of the picture run from the top down while the stage's y runs upwards, so the row is
    // mirrored. Each pixel has four bytes, and the first is enough to tell white from black.
    int column = int(x * scale), row = seen.height - 1 - int(y * scale);
    return int(seen.pixels[(std::size_t(row) * seen.width + column) * 4]);
  };
  EXPECT_EQ(brightness(320, 568), 255);
  EXPECT_EQ(brightness(365, 568), 255);
  // The circle has a radius of 50. The point 45 to the side lies inside it; this one is 42 away
  // both ways, about 59 from the middle, so it is outside the circle though still within the
  // square.
  EXPECT_EQ(brightness(362, 610), 0);  // the picture's corners are cut off
}

TEST_F(HeadTest, AButtonKeepsTheHeadWhenPressed) {
  Ref<Button> button = make<Button>("lordhead_1.png");
  VornDGetHeadFromManager(button.get(), 7);
  std::string head = button->frame()->name;
  EXPECT_NE(head, "lordhead_1.png");
  // Pressing and releasing changes a button's frame, and the release mustn't bring back the
  // picture it was made with.
  button->setHighlighted(true);
  button->setHighlighted(false);
  EXPECT_EQ(button->frame()->name, head);
}

TEST_F(HeadTest, OtherNodesShowNothing) {
  LogRecorder log;
  Ref<Node> node = make<Node>();
  // A plain node has no frame to set, so the request ends in a log line that names its type.
  VornDGetHeadFromManager(node.get(), 7);
  EXPECT_TRUE(log.has("不支持的类型：Node"));
  VornDDumpHeadMgr();
  EXPECT_TRUE(log.has("头像类数据 = {"));
}
