/*
 * Opens several screens and taps the words beside a check box, expecting the tap to flip the box.
 */
#include "clientTest.h"
#include "engine/widgets/checkBox.h"

using CheckBoxTest = ClientTest;

TEST_F(CheckBoxTest, TheWordsBesideABoxTickIt) {
  for (const auto& [screen, box, words] :
       {std::tuple{"merchanteItemBuyPopBox", "CheckBox_noTip", "Text_noTip"},
        {"allianceWarSettingView", "CheckBox_single", "Text_single"},
        {"allianceWarSettingView", "CheckBox_power", "Text_power"},
        {"allianceTeamAttrView", "CheckBox_check", "Text_check_tip"},
        {"optionsView", "CheckBox_night", "Text_night"}}) {
    begin();
    open(screen);
    step(0.5);
    Node& label = node(words);
    // The box is looked up anew on each call, and the result is compared with the state before the
    // tap, so no row relies on how its box starts.
    const auto isTicked = [&, box = box] {
      return dynamic_cast<CheckBox&>(node(box)).isSelected();
    };
    const bool wasTicked = isTicked();
    tap(label);
    EXPECT_NE(isTicked(), wasTicked) << screen << " " << words;
  }
}
