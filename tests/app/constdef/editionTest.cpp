/*
 * Checks that the edition is read from a marker file, kept afterwards, and decides which images
 * are used. The name is held for the whole program, and setting it to an empty text makes the next
 * question read the file again. Both tests end that way, so no edition is left behind.
 */
#include <gtest/gtest.h>

#include "app/constdef/edition.h"
#include "engine/system/files.h"
#include "scratchFolder.h"

namespace {

TEST(Edition, IsReadOnceFromTheMarker) {
  ScratchFolder folder;
  std::string before = files::resourceFolder();
  files::setResourceFolder(folder.path());
  struct Case {
    const char* marker;
    const char* name;
    bool isSecond;
  } cases[] = {{R"({"name": "zym"})", "zym", true},
               {R"({"name": "ZYM"})", "ZYM", false},
               {R"({"name": "kest"})", "kest", false},
               {"{}", "err", false},
               {nullptr, "err", false}};
  for (auto& c : cases) {
    c.marker ? files::write(folder.path("_proj.json"), c.marker)
             : files::remove(folder.path("_proj.json"));
    // Must come after the file has changed and before the next question.
    setEdition("");
    EXPECT_EQ(gzym(), c.isSecond) << c.name;
    EXPECT_EQ(VornDProjType(), c.name);
  }
  files::write(folder.path("_proj.json"), cases[0].marker);
  // "err" from the last case is still kept, so the new marker isn't noticed.
  EXPECT_FALSE(gzym());
  files::setResourceFolder(before);
  setEdition("");
}

TEST(Edition, TheSecondHasImagesOfItsOwn) {
  setEdition("kest");
  EXPECT_EQ(resbw("hero_Star.png"), "hero_Star.png");
  setEdition("zym");
  EXPECT_NE(resbw("hero_Star.png"), "hero_Star.png");
  EXPECT_EQ(resbw("no such image"), "no such image");
  setEdition("");
}

}  // namespace
