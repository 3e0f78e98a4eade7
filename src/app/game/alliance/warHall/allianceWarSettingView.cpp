// Which marches the war hall and the watch tower filter out: those of lords below a certain level
// or power.
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/textFields.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/world/allianceWarSettingCtrl.h"
#include "engine/widgets/checkBox.h"

namespace {

// Levels above 30 are shown as war levels; each of them is ten levels.
constexpr int kPlainLevels = 30, kSteps = 10, kMostLevel = 40;
// Limits in characters for the two text fields. The power field's limit also counts whatever
// thousandsText puts between the digits.
constexpr int kLevelLetters = 2, kPowerLetters = 11;
constexpr Color kOff{123, 123, 123};

// Turns the level on the screen into the level that is stored. Up to 30 both are the same; 35
// gives (35 - 30) * 10 + 30 = 80, and the highest, 40, gives 130.
int warLvToNormalLv(int shown) {
  return shown <= kPlainLevels ? shown : (shown - kPlainLevels) * kSteps + kPlainLevels;
}
// The way back, rounded down to a whole war level: 80 and 87 both give 35, and 31 to 39 give 30. A
// stored 87 that is shown and saved again therefore becomes 80.
int normalLvToWarLv(int stored) {
  return stored <= kPlainLevels ? stored : (stored - kPlainLevels) / kSteps + kPlainLevels;
}

// Counts characters of UTF-8 text, not bytes: bytes of the form 10xxxxxx continue a character and
// are skipped.
int lettersIn(const std::string& text) {
  return int(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}

// Reads the digits and skips everything else, so "250,000" gives 250000 and an empty text gives 0.
// A minus sign or a decimal point is dropped too: "1.5" gives 15.
double digitsOf(const std::string& text) {
  double number = 0;
  for (char c : text)
    if (c >= '0' && c <= '9') number = number * 10 + (c - '0');
  return number;
}

}  // namespace

// The widgets hold the player's choices while the screen is open. initView fills them from
// allianceWarSettingCtrl, and nothing is written back until Button_setting is clicked.
class allianceWarSettingView : public touchBaseView {
 public:
  // Where the screen was opened from: 1 is the watch tower, 2 the war hall. The settings are the
  // same for both.
  void setViewType(int viewType) { this->viewType = viewType; }

 protected:
  int viewType = 2;

  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("set_title_01"));
    for (auto [label, key] :
         {std::pair{"Text_single", "set_title_03"}, std::pair{"Text_mass", "common_text_292"},
          std::pair{"Text_level", "set_title_04"}, std::pair{"Text_power", "set_title_05"},
          std::pair{"Text_moveline", "set_title_06"}, std::pair{"Text_info", "set_title_02"}})
      setChildText(node(), label, i18n(key));
    VornDSetTextWidthHeight(&node().at<Text>("Text_moveline"), {380, 60});
    for (CheckBox* box : {&*single_, &*mass_})
      box->onSelect([this](bool) {
        VornDPlaySound();
        enableConditions();
      });
    moveline_->onSelect([](bool) { VornDPlaySound(); });
    level_.box->onSelect([this](bool isOn) { switched(level_, power_, isOn); });
    power_.box->onSelect([this](bool isOn) { switched(power_, level_, isOn); });
    for (auto [box, words] : {std::pair{&*single_, "Text_single"},
                              {&*mass_, "Text_mass"},
                              {&*level_.box, "Text_level"},
                              {&*power_.box, "Text_power"}})
      box->hearWords(node().at(words));
    editLevel();
    editPower();
    Button& save = node().at<Button>("Button_setting");
    save.setTitle(i18n("common_text_204"));
    // The settings are read from the widgets, so they are saved before the panel closes.
    bindClick(save, [this] {
      updateSetting();
      closePanel();
    });
    initView();
  }

 private:
  // One threshold: the box that turns it on, the panel that is greyed while it is off, and the
  // field with its number.
  struct Condition {
    Condition(View* view, const char* box, const char* panel, const char* field)
        : box(view, box), panel(view, panel), field(view, field) {}
    Child<CheckBox> box;
    Child<Node> panel;
    Child<TextField> field;
  };

  // Both turn calls come before enableConditions: turn opens a field by its own box alone, and
  // enableConditions then closes it again if neither single nor mass marches are filtered.
  void initView() {
    const allianceWarSettingCtrl& settings = module<allianceWarSettingCtrl>();
    single_->setSelected(settings.isFilerSingle());
    mass_->setSelected(settings.isFilerMass());
    moveline_->setSelected(settings.isFilerMoveLine());
    turn(level_, settings.isFilerLevel());
    turn(power_, settings.isFilerPower());
    level_.field->setText(std::to_string(normalLvToWarLv(settings.getFilerLevel())));
    power_.field->setText(thousandsText(settings.getFilerPower()));
    enableConditions();
  }

  // Shows the conditions only while something is filtered.
  void enableConditions() {
    const bool isOn = single_->isSelected() || mass_->isSelected();
    for (Condition* condition : {&level_, &power_}) {
      for (Node* part : {static_cast<Node*>(&*condition->box), &*condition->panel})
        part->setVisible(isOn);
      condition->box->setEnabled(isOn);
      // A field takes input while its own box is ticked and something is filtered.
      condition->field->setTouchEnabled(isOn && condition->box->isSelected());
    }
    moveline_->setEnabled(isOn);
    // Hidden in either case, but the value of moveline_ is still loaded by initView and saved by
    // updateSetting.
    node().at("Panel_moveline").setVisible(false);
  }

  void turn(Condition& condition, bool isOn) {
    condition.box->setSelected(isOn);
    condition.field->setTouchEnabled(isOn);
    condition.panel->setColor(isOn ? Color{} : kOff);
  }

  // Keeps at least one of the two conditions on. With level on and power off, unticking level
  // makes isLast true, so level is turned on again and a tip tells the player.
  void switched(Condition& condition, const Condition& other, bool isOn) {
    VornDPlaySound();
    const bool isLast = !isOn && !other.box->isSelected();
    turn(condition, isOn || isLast);
    if (isLast) VornDShowMsgTip(i18n("set_title_08"));
  }

  // Taken from the text at each call, so an empty field counts as 0.
  int shownLevel() const { return int(digitsOf(level_.field->text())); }

  void editLevel() {
    TextField& field = *level_.field;
    field.setMaxLength(kLevelLetters);
    field.setInputMode(InputMode::Phone);
    field.setAlign(Align(VornDFLabelR()));
    // There are two ways to keep the level at 40 or below. Without gzym() the text is corrected at
    // each change, so typing 45 shows 40 at once. With gzym() the text is left alone while the
    // player types and is corrected when editing ends.
    VornDRegisterScriptEditBoxHandler(field, [this](EditEvent event, TextField& field) {
      const int level = shownLevel();
      const bool isEnd = event == EditEvent::Ended || event == EditEvent::Return;
      // Empties a field that shows 0, so that the new number doesn't follow a zero.
      if (event == EditEvent::Began && gzym() && level < 1) field.setText("");
      if (event == EditEvent::Changed && !gzym())
        field.setText(std::to_string(std::min(level, kMostLevel)));
      if (!isEnd || !gzym()) return;
      if (level > kMostLevel) VornDShowMsgTip(i18n("common_text_4743"));
      // The level is captured by value, so the delayed correction uses the number read when
      // editing ended, whatever the field holds by then.
      node().after(0.1, [this, level] {
        level_.field->setText(std::to_string(std::min(level, kMostLevel)));
      });
    });
  }

  void editPower() {
    TextField& field = *power_.field;
    field.setMaxLength(kPowerLetters);
    field.setInputMode(InputMode::Phone);
    field.setAlign(Align(VornDFLabelR()));
    VornDRegisterScriptEditBoxHandler(field, [](EditEvent event, TextField& field) {
      // A formatted number longer than the field's limit is emptied when editing begins, and the
      // player enters it anew.
      if (event == EditEvent::Began && lettersIn(field.text()) > kPowerLetters) field.setText("");
      if (event == EditEvent::Ended || event == EditEvent::Return)
        field.setText(thousandsText(digitsOf(field.text())));
    });
  }

  void updateSetting() {
    WarFilter filter;
    filter.single(single_->isSelected());
    filter.mass(mass_->isSelected());
    filter.level(level_.box->isSelected());
    filter.power(power_.box->isSelected());
    filter.moveline(moveline_->isSelected());
    // Limited once more, because with gzym() the field can hold a number above 40 until the
    // delayed correction has run. An entry of 99 is saved as level 40, which is stored as 130.
    filter.levelNum(warLvToNormalLv(std::min(shownLevel(), kMostLevel)));
    filter.powerNum(digitsOf(power_.field->text()));
    module<allianceWarSettingCtrl>().updateSetting(filter);
    VornDShowMsgTip(i18n("common_text_4131"));
  }

  Child<CheckBox> single_{this, "CheckBox_single"};
  Child<CheckBox> mass_{this, "CheckBox_mass"};
  Child<CheckBox> moveline_{this, "CheckBox_moveline"};
  Condition level_{this, "CheckBox_level", "Panel_level", "editbox_level"};
  Condition power_{this, "CheckBox_power", "Panel_power", "editbox_power"};
};

VIEW_CLASS(allianceWarSettingView, .height = 960);
VIEW_OPERATION(allianceWarSettingView, setViewType);
VIEW_SAMPLE(allianceWarSettingView, [] {
  // With single and mass on, the sample shows the conditions, which are hidden otherwise.
  module<allianceWarSettingCtrl>().updateSetting(Table{
      {"single", true}, {"mass", true}, {"level", true}, {"levelNum", 12}, {"powerNum", 250000}});
  return Args{};
});
