#include <gtest/gtest.h>

#include <filesystem>

#include "app/MyApp.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/base/configTable.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/pictures/png.h"
#include "engine/pictures/sprite.h"
#include "engine/system/files.h"
#include "fakeNative.h"
#include "scratchFolder.h"

namespace {

class ReloadTest : public testing::Test {
 protected:
  void SetUp() override {
    before_ = files::resourceFolder();
    files::setResourceFolder(folder_.path("res"));
    write("texts/en/a.json", R"({"word": "old"})");
    write("layouts/a/reloaded.json", R"({"size": [10, 10]})");
    write("config/reloaded.json", R"({"7": {"count": 1}})");
    VornDGetDefaultLanguage();
    VornDSetDefaultLanguage();
    clearLayouts();
  }
  void TearDown() override {
    MyApp::get().shutDown();
    files::setResourceFolder(before_);
    VornDSetDefaultLanguage();
  }
  void write(const std::string& name, const std::string& text) {
    files::write(folder_.path("res/" + name), text);
  }

  ScratchFolder folder_;
  std::string before_;
};

TEST_F(ReloadTest, ChangedDataShowsWithoutARestart) {
  MyApp::get().run(MyApp::Begin::EmptyScene);
  EXPECT_EQ(loadLayout("reloaded")->width(), 10);
  static const ConfigTable table("reloaded"), same("reloaded");
  EXPECT_EQ(table.value(7, "count"), 1);
  EXPECT_EQ(same.value(7, "count"), 1);
  write("config/reloaded.json", R"({"7": {"count": 2}})");
  write("art/pictures/reloaded.png", png::write({1, 1, std::vector<std::uint8_t>(4)}));
  EXPECT_EQ(spriteFrame("reloaded.png")->size.width, 1);
  write("art/pictures/reloaded.png", png::write({2, 1, std::vector<std::uint8_t>(8)}));
  write("texts/en/a.json", R"({"word": "new"})");
  write("layouts/a/reloaded.json", R"({"size": [20, 10]})");
  write("texts/en/.hidden.json", "{");
  EXPECT_EQ(i18n("word"), "old");
  LogRecorder log;
  MyApp::get().callReloadScripts4Dev(false);
  EXPECT_TRUE(log.has("更新文件: texts/en/a.json"));
  EXPECT_TRUE(log.has("更新文件: layouts/a/reloaded.json"));
  EXPECT_FALSE(log.has("hidden.json"));
  EXPECT_EQ(i18n("word"), "new");
  EXPECT_EQ(table.value(7, "count"), 2);
  EXPECT_EQ(same.value(7, "count"), 2);
  EXPECT_EQ(loadLayout("reloaded")->width(), 20);
  EXPECT_EQ(spriteFrame("reloaded.png")->size.width, 2);
}

TEST_F(ReloadTest, OnlyAChangeClosesTheTopPanel) {
  MyApp::get().run(MyApp::Begin::EmptyScene);
  for (int i = 0; i < 2; ++i) VornDCreateBasePanel("reloaded")->show();
  auto touch = [&](std::chrono::hours shift) {
    for (auto& file : std::filesystem::recursive_directory_iterator(folder_.path("res")))
      last_write_time(file, std::filesystem::file_time_type::clock::now() + shift);
  };
  touch(std::chrono::hours(-1));
  MyApp::get().callReloadScripts4Dev();
  EXPECT_EQ(VornDPanelManager().size(), 2u);
  touch(std::chrono::hours(1));
  MyApp::get().callReloadScripts4Dev();
  EXPECT_EQ(VornDPanelManager().size(), 1u);
}

TEST_F(ReloadTest, PlayersHaveNoReload) {
  FakeNative phone;
  MyApp::get().run(MyApp::Begin::EmptyScene);
  write("texts/en/a.json", R"({"word": "new"})");
  MyApp::get().callReloadScripts4Dev();
  EXPECT_EQ(i18n("word"), "old");
}

TEST_F(ReloadTest, ATableWithoutRowsIsNamedAndHoldsNothing) {
  LogRecorder log;
  write("config/shapeless.json", "[1]");
  static const ConfigTable table("shapeless");
  EXPECT_TRUE(table.rows().isEmpty());
  EXPECT_TRUE(log.has("config/shapeless.json: there are no rows"));
}

}  // namespace
