/*
 * Tests the utilities beneath the game: delayed calls, the display's measures, sprite frames from
 * files, calls to the phone's own code, and work with files and folders. The timing tests advance
 * a stage by hand and compare a log of the calls, so both the moment and the order count. The file
 * tests work in scratch folders.
 */
#include <gmock/gmock.h>

#include "app/common/device/delayedCalls.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/device/display.h"
#include "app/common/device/utilFiles.h"
#include "app/common/strings/logger.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/pictures/png.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "fakeNative.h"
#include "scratchFolder.h"
#include "stageFixture.h"

namespace {

class UtilEngineTest : public StageFixture {
 protected:
  // Logs the index of each call, with "last" in front of the last one.
  Fn<void(bool, int)> note() {
    return [this](bool last, int index) {
      log_ += (last ? "last" : "") + std::to_string(index) + " ";
    };
  }
  std::string log_;
};

}  // namespace

TEST_F(UtilEngineTest, CallsLater) {
  // Without a delay the function runs within the call itself.
  util::delayCall([&] { log_ += "now "; }, 0);
  EXPECT_EQ(log_, "now ");
  util::delayCall([&] { log_ += "half "; });
  // This one waits for the next frame even with a delay of 0.
  util::delayCallWithArgs(0, [&](const Args& args) { log_ += args[1].text() + " "; }, {1, "next"});
  EXPECT_EQ(log_, "now ");
  step(1.0 / 60);
  EXPECT_EQ(log_, "now next ");
  step(0.6);
  EXPECT_EQ(log_, "now next half ");
}

// A second divided into intervals of 0.25 gives four calls, the last of them marked. With
// `preCallback` the first one comes at once instead of after an interval, but the number stays
// four.
TEST_F(UtilEngineTest, SpreadsCallsOverATime) {
  struct Case {
    double time, interval;
    bool preCallback;
    const char* early;  // the log after a tenth of a second
    const char* late;
  } cases[] = {{1, 0.25, false, "", "1 2 3 last4 "},
               {1, 0.25, true, "1 ", "1 2 3 last4 "},
               {1, 1, false, "", "last1 "},
               {1, 0, true, "last1 ", "last1 "},
               {0.2, 0.5, false, "", "1 "}};
  // An interval of 0 gives a single call at once, marked as the last. An interval longer than the
  // whole time still gives one call, but without the mark.
  for (auto& c : cases) {
    log_.clear();
    Ref<Node> node = make<Node>();
    scene_->addChild(node);
    util::scheduleInDuration(*node, note(), c.time, c.interval, c.preCallback);
    step(0.1);
    EXPECT_EQ(log_, c.early) << c.time << c.interval;
    step(2);
    EXPECT_EQ(log_, c.late) << c.time << c.interval;
    // Nothing may keep running on the node after the last call.
    EXPECT_FALSE(node->hasActions());
  }
}

TEST_F(UtilEngineTest, PicturesBecomeFramesOfTheirName) {
  ScratchFolder folder;
  // 3 * 2 pixels of four bytes each make the 24 bytes.
  png::Picture picture{3, 2, std::vector<std::uint8_t>(24, 255)};
  files::write(folder.path("a/utilPicture.png"), png::write(picture));
  Ref<SpriteFrame> frame = display::addSpriteFrame(folder.path("a/utilPicture.png"));
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->size, (Size{3, 2}));
  // The frame is registered under the file's name without its folder.
  EXPECT_TRUE(spriteFrame("utilPicture.png") == frame);
  // No such file exists, but a frame of that name does, so it is returned and nothing is read.
  EXPECT_TRUE(display::addSpriteFrame("elsewhere/utilPicture.png") == frame);
  LogRecorder log;
  EXPECT_FALSE(display::addSpriteFrame(folder.path("a/none.png")));
}

TEST_F(UtilEngineTest, TheDisplayTakesItsConfiguration) {
  display::resetConfig();
  // Taken before the change, because the fixed width must leave the height and the centre's `cy`
  // as they were.
  double height = display::metrics().height, cy = display::metrics().cy;
  CONFIG_SCREEN_AUTOSCALE = "FIXED_WIDTH";
  DISPLAY_CONFIG_SCREEN_WIDTH = 700;
  CONFIG_SCREEN_HEIGHT = 900;
  display::resetConfig();
  const display::Metrics& m = display::metrics();
  // The centre is half of the configured width, 700 / 2, and the left edge lies as far on the
  // other side of zero.
  EXPECT_EQ(m.cx, 350);
  EXPECT_EQ(m.cy, cy);
  EXPECT_EQ(m.c_left, -350);
  EXPECT_EQ(m.top, height);
  // The configured height of 900 has an effect only here, through its difference from the real
  // height.
  EXPECT_EQ(m.bottom, (900 - height) / 2);
  CONFIG_SCREEN_AUTOSCALE.clear();
  DISPLAY_CONFIG_SCREEN_WIDTH.reset();

  Display before = Stage::get().display();
  Stage::get().setDisplay({.width = 640, .height = 960});
  util::setDesignResolutionSize(320, 100, util::FitPolicy::FixedWidth);
  // The width shrinks from 640 to 320, so the height follows from 960 to 480; the 100 that was
  // passed is ignored.
  EXPECT_EQ(Stage::get().display().height, 480);
  Stage::get().setDisplay(before);
}

TEST(UtilNative, CallsTheAppOfItsPlatform) {
  // A name with a platform's ending takes precedence on that platform, and the plain one serves
  // elsewhere: "Droid.go" on Android, "Both.run" on iOS.
  util::StaticMethod method{.className = "Both",
                            .className_android = "Droid",
                            .methodName = "go",
                            .methodName_ios = "run",
                            .sig = "(II)V",
                            .argsOrder = {"b", "a"}};
  {
    FakeNative device("android");
    device.answers.set("Droid.go", 5);
    EXPECT_EQ(util::callStaticMethod(Table{{"a", 1}, {"b", 2}}, method).value, 5);
    EXPECT_EQ(device.calls[0].signature, "(II)V");
    // Android takes arguments by position, in the order of `argsOrder`: "b" comes first, so the
    // first argument is 2.
    EXPECT_EQ(device.calls[0].arguments[1], 2);
    util::callStaticMethod(Table{{"x", 7}}, method);
    // A key that `argsOrder` doesn't name is passed all the same.
    EXPECT_EQ(device.calls[1].arguments[1], 7);
    util::callStaticMethod(Table::list({8, 9}), method);
    EXPECT_EQ(device.calls[2].arguments[2], 9);
    util::callStaticMethod({}, method);
    // No arguments remain nothing, rather than an empty list.
    EXPECT_TRUE(device.calls[3].arguments.isNothing());
  }
  FakeNative device("ios");
  util::callStaticMethod(Table{{"a", 1}}, method);
  EXPECT_EQ(device.calls[0].name, "Both.run");
  // On iOS the arguments keep their names.
  EXPECT_EQ(device.calls[0].arguments["a"], 1);

  LogRecorder log;
  // A function handed to the phone is called from outside the game, so its error must be caught
  // before it gets there.
  const Value broken([](const Args& args) -> Value { throw Error(args[0].text()); });
  util::callStaticMethod(Table{{"heard", broken}}, method);
  EXPECT_NO_THROW(device.calls[1].arguments["heard"].call({"a fault"})) << "the phone would crash";
  FakeNative desktop("mac");
  // The desktop has no such code: the call is reported as not done, and nothing is attempted.
  EXPECT_FALSE(util::callStaticMethod({}, method).isDone);
  EXPECT_TRUE(desktop.calls.empty());
}

TEST(UtilFiles, AreCopied) {
  ScratchFolder folder;
  LogRecorder log;
  Log::setLevel(2);
  // The zero byte shows that the copy doesn't stop at the end of a C string. The folders "x/y"
  // don't exist yet, so copying has to create them.
  std::string bytes("a\0b", 3), from = folder.path("from"), to = folder.path("x/y/to");
  files::write(from, bytes);
  EXPECT_TRUE(util::copyfile(from, to));
  EXPECT_EQ(files::read(to), bytes);
  files::write(from, "new");
  // The last argument forbids replacing a file, so the copy is refused with a warning and the old
  // bytes stay.
  EXPECT_FALSE(util::copyfile(from, to, false));
  EXPECT_TRUE(log.has("[SCR:WARNING][fw.util] copyFile() dest file " + to + " is exist."));
  EXPECT_EQ(files::read(to), bytes);
  EXPECT_TRUE(io::copyfile(from, to));
  EXPECT_EQ(files::read(to), "new");
  // A missing source throws, whereas an existing target only returns false.
  EXPECT_THROW(util::copyfile(folder.path("none"), to), Error);
  Log::setLevel(0);
}

TEST(UtilFiles, FoldersComeAndGo) {
  ScratchFolder folder;
  std::string root = folder.path("a/");
  // Creates the folders up to the last slash; what follows it is taken as a file's name and isn't
  // created.
  EXPECT_TRUE(io::mkdir(folder.path("a/b/file.txt")));
  EXPECT_TRUE(files::isFolder(folder.path("a/b")));
  EXPECT_FALSE(files::exists(folder.path("a/b/file.txt")));
  // The folder exists already, which counts as a failure here.
  EXPECT_FALSE(os::mkdir(folder.path("a/b")));
  EXPECT_TRUE(os::mkdir(folder.path("a/.hidden/")));
  for (const char* name : {"1.txt", "b/2.txt", "b/3.png", ".hidden/4.txt"}) {
    files::write(root + name, "x");
  }
  using testing::ElementsAre;
  // Names that start with a dot are left out, and a folder is listed without a slash at its end.
  EXPECT_THAT(os::dir(root), ElementsAre(root + "1.txt", root + "b"));
  // With recursion the files inside a folder are listed in place of the folder.
  EXPECT_THAT(os::dir(root, {.recursion = true}),
              ElementsAre(root + "1.txt", root + "b/2.txt", root + "b/3.png"));
  // In the pattern, "%" makes the dot an ordinary character. "b/2.txt" would match too, but
  // `count` ends the list after one.
  EXPECT_THAT(os::dir(folder.path("a"), {.recursion = true, .match = "%.txt$", .count = 1}),
              ElementsAre(root + "1.txt"));
  // Results are appended to the list that is passed in.
  EXPECT_THAT(os::dir(root + "b", {.match = "png"}, {"first"}),
              ElementsAre("first", root + "b/3.png"));
  files::write(folder.path("plain"), "x");
  // Only folders are removed by this function, so a plain file is refused and remains.
  EXPECT_FALSE(os::rmdir(folder.path("plain")));
  EXPECT_FALSE(os::rmdir(root + "b/."));  // the system refuses a path that ends with a dot
  EXPECT_TRUE(os::rmdir(root));
  EXPECT_FALSE(files::exists(root));
  // A folder that is already gone counts as removed.
  EXPECT_TRUE(os::rmdir(root));
  io::remove(folder.path("plain"));
  // Removing a missing file is no error.
  io::remove(folder.path("plain"));
  EXPECT_FALSE(files::exists(folder.path("plain")));
}
