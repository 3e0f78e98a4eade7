#include "app/constdef/languageDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "clientTest.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/scrollView.h"

namespace {

class AllianceOptionsViewTest : public ClientTest {
 protected:
  bool isChosen(std::string_view label, const char* box) {
    return dynamic_cast<CheckBox&>(beside(label, box)).isSelected();
  }
};

TEST_F(AllianceOptionsViewTest, OneOfEachIsChosenUntilTheyAreCleared) {
  open("allianceOptionsView");
  EXPECT_TRUE(isChosen("All languages", "CheckBox_language"));
  tap(beside("Français", "CheckBox_language"));
  EXPECT_TRUE(isChosen("Français", "CheckBox_language"));
  EXPECT_FALSE(isChosen("All languages", "CheckBox_language"));
  EXPECT_TRUE(isChosen("Has room", "CheckBox_others"));
  dynamic_cast<ScrollView&>(node("Top_Size_ScrollView_language")).jumpToBottom();
  tap("Button_no");
  EXPECT_FALSE(isChosen("Français", "CheckBox_language"));
  EXPECT_FALSE(isChosen("Has room", "CheckBox_others"));
}

TEST_F(AllianceOptionsViewTest, OfficersChangeTheAlliancesLanguage) {
  open("changeAllianceLanguageNode");
  EXPECT_TRUE(isChosen("All languages", "CheckBox_language"));
  tap(beside("Français", "CheckBox_language"));
  EXPECT_FALSE(isChosen("All languages", "CheckBox_language"));
  EXPECT_EQ(module<allianceMgr>().getAllianceProperty("language"), gLanguage::FR);
}

}  // namespace
