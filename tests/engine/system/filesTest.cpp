/*
 * Checks reading, writing, listing, renaming and removing on real files in a scratch folder that
 * each test gets afresh. The fixture points the resource folder into it and puts the former one
 * back, because the resource folder and the search paths are shared by the whole process. The
 * cases look at the result of a call and also at what is left on the disk after it.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/system/files.h"
#include "scratchFolder.h"

namespace {

class Files : public testing::Test {
 protected:
  void SetUp() override {
    before_ = files::resourceFolder();
    files::setResourceFolder(folder_.path("res"));
  }
  void TearDown() override {
    // Search paths outlive the fixture object, so one left behind would change where the next test
    // finds its resources.
    files::clearSearchPaths();
    files::setResourceFolder(before_);
  }
  ScratchFolder folder_;
  std::string before_;
};

TEST_F(Files, ResourcesAreFoundThroughTheSearchPathsInOrder) {
  ASSERT_TRUE(files::write(folder_.path("res/art/a.txt"), "plain"));
  ASSERT_TRUE(files::write(folder_.path("res/second/art/a.txt"), "second"));
  ASSERT_TRUE(files::write(folder_.path("loaded/art/a.txt"), "loaded"));
  EXPECT_EQ(files::read("art/a.txt"), "plain");
  files::addSearchPath("second");
  // A relative search path counts from the resource folder, an absolute one stands as it is. Both
  // come before the resource folder itself, so "second" wins now and "loaded" follows once
  // res/second is gone.
  files::addSearchPath(folder_.path("loaded"));
  EXPECT_EQ(files::read("art/a.txt"), "second");
  EXPECT_EQ(files::fullPath("art/a.txt"), folder_.path("res/second/art/a.txt"));
  files::remove(folder_.path("res/second"));
  EXPECT_EQ(files::read("art/a.txt"), "loaded");
  EXPECT_EQ(files::read(folder_.path("res/art/a.txt")), "plain");
  EXPECT_EQ(files::fullPath("art/none.txt"), "");
  EXPECT_FALSE(files::exists(""));
  EXPECT_FALSE(files::read("art"));  // a folder has no bytes
}

TEST_F(Files, AWriteThatFailsLeavesTheOldFile) {
  // The length 6 is given because the bytes contain a zero, at which a plain C string would end.
  std::string bytes("a\0b\r\n\xff", 6), path = folder_.path("deep/er/file");
  ASSERT_TRUE(files::write(path, bytes));
  EXPECT_EQ(files::read(path), bytes);
  EXPECT_GT(files::modificationTime(path), 1e9);
  // A file can't replace a folder that isn't empty.
  EXPECT_FALSE(files::write(folder_.path("deep"), "x"));
  EXPECT_FALSE(files::write(path + "/below", "x"));
  EXPECT_EQ(files::read(path), bytes);
  EXPECT_EQ(files::list(folder_.path("deep/er")).size(), 1u);
  EXPECT_EQ(files::list(folder_.path()).size(), 1u);  // no unfinished file stays behind
}

TEST_F(Files, APathWithAZeroByteIsNotTakenForItsBeginning) {
  std::string kept = files::writablePath("folder/kept");
  // Cut at its zero byte, this path would name the folder that holds `kept`.
  std::string cut = files::writablePath("folder") + '\0' + ".png";
  ASSERT_TRUE(files::write(kept, "x"));
  EXPECT_FALSE(files::write(cut, "y"));
  EXPECT_FALSE(files::remove(cut));
  EXPECT_EQ(files::read(kept), "x");
}

TEST_F(Files, ADeviceOrPipeTakesTheBytesAndStays) {
  std::string pipe = folder_.path("pipe");
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  // Opened for both ends, the pipe has a reader before the write starts, and O_NONBLOCK lets the
  // read below return at once if nothing came.
  int reader = open(pipe.c_str(), O_RDWR | O_NONBLOCK);
  EXPECT_TRUE(files::write(pipe, "abc"));
  char bytes[4] = {};
  EXPECT_EQ(read(reader, bytes, 3), 3);
  EXPECT_STREQ(bytes, "abc");
  close(reader);
  struct stat status;
  ASSERT_EQ(stat(pipe.c_str(), &status), 0);
  EXPECT_TRUE(S_ISFIFO(status.st_mode));
}

TEST_F(Files, ListsRenamesAndRemoves) {
  files::write(folder_.path("b"), "123");
  files::makeFolders(folder_.path("a/inner"));
  auto entries = files::list(folder_.path());
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_TRUE(entries[0].name == "a" && entries[0].isFolder);
  EXPECT_TRUE(entries[1].name == "b" && !entries[1].isFolder && entries[1].size == 3);
  EXPECT_TRUE(files::rename(folder_.path("b"), folder_.path("a/c")));
  EXPECT_FALSE(files::rename(folder_.path("b"), folder_.path("a/d")));
  EXPECT_TRUE(files::remove(folder_.path("a")));
  // Removing what is already gone counts as success.
  EXPECT_TRUE(files::remove(folder_.path("a")));
  EXPECT_TRUE(files::list(folder_.path()).empty());
  EXPECT_TRUE(files::list("nowhere").empty());
}

}  // namespace
