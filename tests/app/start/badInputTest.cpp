// Missing or broken resources are reported by name, and the client goes on.
#include <filesystem>

#include "app/common/language/language.h"
#include "app/common/panels/panelFactory.h"
#include "app/start/screenOpener.h"
#include "clientTest.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/text/text.h"

namespace {

// Each test names the one resource folder that it will damage. That folder is a real copy, while
// the others are symbolic links to the client's own resources, so a test must write only below the
// folder that it has named.
class BadInputTest : public ClientTest {
 protected:
  // Sets up the client's resources with a copy of one folder, which the test can damage.
  void copyResources(const std::string& spoiled) {
    namespace fs = std::filesystem;
    files::makeFolders(folder_.path("res"));
    for (const files::Entry& entry : files::list(before_)) {
      const std::string from = before_ + "/" + entry.name, to = folder_.path("res/" + entry.name);
      if (entry.name == spoiled)
        fs::copy(from, to, fs::copy_options::recursive);
      else
        fs::create_symlink(from, to);
    }
    files::setResourceFolder(folder_.path("res"));
  }
  // The original folder must be back before the language is set again, because that loads the
  // texts anew. Otherwise the next test would start with texts from the damaged copy.
  void TearDown() override {
    files::setResourceFolder(before_);
    VornDSetDefaultLanguage();
    ClientTest::TearDown();
  }
  // Returns how many errors since the last call contain `name`.
  long told(std::string_view name) {
    // errors() hands over what has gathered since its last call, so a second told() no longer sees
    // the messages that the first one counted.
    return std::ranges::count_if(errors(), [&](auto& e) { return e.find(name) != e.npos; });
  }

  // Set when the fixture is constructed, before copyResources() switches folders, so it keeps the
  // original path for the links and for TearDown().
  const std::string before_ = files::resourceFolder();
};

}  // namespace

TEST_F(BadInputTest, AScreenWithoutItsLayoutStaysShut) {
  copyResources("layouts");
  const std::string file = folder_.path("res/layouts/allianceHome/allianceGiftView.json");
  Node* button = Stage::get().scene()->add(make<Node>(), 1000);
  button->setSize(50, 50);
  button->onClick([] { openPanel("allianceGiftView"); });
  // The contents stand for JSON that breaks off, valid JSON without any nodes, and, as the empty
  // text, a file that doesn't exist.
  for (const char* content : {"{\"children\": [", "{}", ""}) {
    *content ? files::write(file, content) : files::remove(file);
    // Layouts that were read earlier must be forgotten after the file has changed, or the screen
    // would open from the intact one.
    clearLayouts();
    tap(*button);
    EXPECT_GT(told("allianceGiftView"), 0) << content;
    EXPECT_TRUE(texts().empty());
    EXPECT_FALSE(openScreen("allianceGiftView"));
    // Drops the remaining messages, so that the next round counts only its own.
    errors();
  }
  open("commonPromptBox");
  EXPECT_FALSE(texts().empty());
}

TEST_F(BadInputTest, SoDoesOneThatLacksANode) {
  copyResources("layouts");
  const std::string file = folder_.path("res/layouts/allianceHome/allianceGiftView.json");
  std::string layout = *files::read(file);
  // Turns the first "Panel_hidden" into "OtherPanel_hidden". The JSON stays valid, and only the
  // node's name is missing.
  layout.insert(layout.find("Panel_hidden"), "Other");
  files::write(file, layout);
  clearLayouts();
  EXPECT_FALSE(openScreen("allianceGiftView"));
  EXPECT_EQ(told("\"allianceGiftView\" has no \"Panel_hidden\""), 1);
  EXPECT_TRUE(texts().empty());
}

TEST_F(BadInputTest, SoDoesOneThatLacksALayoutInside) {
  copyResources("layouts");
  files::remove(folder_.path("res/layouts/common/commonProgressBar.json"));
  clearLayouts();
  EXPECT_FALSE(openScreen("allianceGiftView"));
  EXPECT_GT(told("commonProgressBar"), 0);
}

// Unlike a missing node or inner layout, a missing row layout doesn't stop the screen: it opens
// with its other texts and reports the row by name.
TEST_F(BadInputTest, AListWithoutItsRowsStaysEmpty) {
  copyResources("layouts");
  files::remove(folder_.path("res/layouts/allianceHome/allianceGiftSingle.json"));
  clearLayouts();
  open("allianceGiftView");
  EXPECT_GT(told("allianceGiftSingle"), 0);
  EXPECT_TRUE(reads("Claim all"));
}

TEST_F(BadInputTest, AMissingTableOfTextsIsNamed) {
  copyResources("texts");
  files::remove(folder_.path("res/texts/en/alliance.json"));
  VornDSetDefaultLanguage();
  EXPECT_EQ(told("texts/en/alliance.json"), 1);
}

TEST_F(BadInputTest, ABadFontIsNamedOnceAndAnotherStandsIn) {
  copyResources("fonts");
  files::write(folder_.path("res/fonts/Broken.ttf"), "no font");
  const Size usual = measureText("Gold", {});
  // Broken.ttf exists but holds no font, and Missing.ttf doesn't exist. Each is asked for with and
  // without its folder, yet only one error may name it, so both spellings count as the same font
  // and the failure is remembered.
  for (std::string name : {"Broken.ttf", "Missing.ttf"}) {
    EXPECT_EQ(measureText("Gold", {.font = "fonts/" + name}), usual);
    EXPECT_EQ(measureText("Gold", {.font = name}), usual);
    EXPECT_EQ(told(name), 1);
  }
}
