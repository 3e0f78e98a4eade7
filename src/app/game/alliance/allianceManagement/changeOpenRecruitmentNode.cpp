// The setting of which players may join the alliance: everybody or only accepted ones, and the
// castle level and power that they need.
#include <algorithm>
#include <cstdlib>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

// Edits the alliance's recruiting mode and the castle level and power that a new member needs. The
// mode is requested as soon as its button is tapped, while level and power wait in their fields
// for the change button. Both callbacks read the settings back from allianceMgr instead of relying
// on the answer, and the settings message does the same for changes reported later. updateChange
// compares the fields and the mode with needLevel_, needPower_ and initIsOpen, so code that alters
// one of these has to call it afterwards.
constexpr double kLabelWidth = 200;  // the room for a label in the second edition
constexpr double kHighestLevel = 30, kHighestPower = 10'000'000;

// An empty text gives 0, because strtod stops at its terminator at once. If anything is left after
// the number, the result is 0 too, not the leading digits.
double numberOf(const TextField& field) {
  const std::string text = withoutSigns(field.text());
  char* end = nullptr;
  const double number = std::strtod(text.c_str(), &end);
  return *end ? 0 : number;
}

class changeOpenRecruitmentNode : public settingsEditor {
 public:
  void ctor(const Args&) override {
    const allianceMgr& alliance = module<allianceMgr>();
    isOpen_ = initIsOpen = isOpenNow();
    needLevel_ = alliance.getAllianceProperty("joinLevel").num();
    needPower_ = alliance.getAllianceProperty("joinPower").num();
    for (const char* label : {"Text_lv", "Text_power"})
      node().at<Text>(label).setDirectionMark(TextDirectionMark::LRM);
    setChildText(node(), "Text_lv", i18n("common_text_1155", {{"value", ""}}));
    setChildText(node(), "Text_power", i18n("common_text_1156", {{"value", ""}}));
    if (gzym())
      for (const char* label : {"Text_lv", "Text_power"})
        VornDAutoScaleLabel(node().find(label), kLabelWidth);
    level_->setText(thousandsText(needLevel_));
    power_->setText(thousandsText(needPower_));
    level_->onEdit([this](EditEvent) { limit(*level_, kHighestLevel); });
    power_->onEdit([this](EditEvent) { limit(*power_, kHighestPower); });
    bindClick(node().at("Button_touch"), [this] {
      const bool isOpen = !isOpen_;
      module<allianceSetting>()
          .reqModifyRecruitType(std::string(isOpen ? gARecruit::public_ : gARecruit::private_))
          .then(own([this](const Answer&) {
            // The mode is read back, not set to the requested one, so a refused request leaves the
            // switch as it was. initIsOpen keeps its value, so a changed mode alone is enough to
            // enable the change button.
            isOpen_ = isOpenNow();
            showMode();
            updateChange();
          }));
    });
    bindClick(*change_, [this] {
      // Kept from the moment of the tap, because the player may go on typing before the answer
      // comes. What is typed meanwhile still counts as a change.
      const double level = numberOf(*level_), power = numberOf(*power_);
      module<allianceSetting>()
          .reqModifyRecruitCondition(level, power)
          .then(own([this, level, power](const Answer&) {
            const allianceMgr& alliance = module<allianceMgr>();
            // Both values must be in effect before the values for comparison move; if one is not,
            // the fields still count as changed against the old ones.
            if (alliance.getAllianceProperty("joinLevel") != Value(level) ||
                alliance.getAllianceProperty("joinPower") != Value(power))
              return;
            needLevel_ = level;
            needPower_ = power;
            initIsOpen = isOpen_;
            updateChange();
          }));
    });
    // Comes after the fields are filled: an empty field reads as 0 and would look like a change.
    showMode();
    updateChange();
  }

  // Shows the settings again when a change takes effect, which may be after the editor was
  // reopened.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS", [this](const Table&) {
      isOpen_ = isOpenNow();
      showMode();
      renew(*level_, needLevel_, "joinLevel");
      renew(*power_, needPower_, "joinPower");
      updateChange();
    });
  }

 private:
  static bool isOpenNow() {
    return module<allianceMgr>().getAllianceProperty("recruitType") == gARecruit::public_;
  }
  // Updates the field, unless the player has changed its text.
  static void renew(TextField& field, double& shown, const char* property) {
    // With 10 shown and 10 in the field, a new value of 12 replaces the text. If the player has
    // typed 15, that stays, but later comparisons are made with 12.
    const double now = module<allianceMgr>().getAllianceProperty(property).num();
    if (now != shown && numberOf(field) == shown) field.setText(thousandsText(now));
    shown = now;
  }
  // Runs on each edit, so a level of 45 becomes 30 at once, and a text that is no number becomes
  // 0.
  void limit(TextField& field, double most) {
    const std::string text = thousandsText(std::min(numberOf(field), most));
    if (field.text() != text) field.setText(text);
    updateChange();
  }
  void showMode() {
    node().at<Button>("Button_touch").setBright(isOpen_);
    node().at("Sprite_on").setVisible(isOpen_);
    node().at("Sprite_off").setVisible(!isOpen_);
  }
  void updateChange() {
    // Compares numbers, not texts, so typing the old value again disables the button.
    change_->setEnabled(numberOf(*level_) != needLevel_ || numberOf(*power_) != needPower_ ||
                        isOpen_ != initIsOpen);
    if (gzym()) VornDSetButtonGrayTextColor(*change_);
  }

  bool isOpen_ = false, initIsOpen = false;
  double needLevel_ = 0, needPower_ = 0;
  Child<TextField> level_{this, "TextField_lv"}, power_{this, "TextField_power"};
  Child<Button> change_{this, "Button_change"};
};
VIEW_CLASS(changeOpenRecruitmentNode);
VIEW_SAMPLE(changeOpenRecruitmentNode, [] { return Args{}; });

}  // namespace
