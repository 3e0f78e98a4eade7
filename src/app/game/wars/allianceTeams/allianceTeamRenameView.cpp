// Renames one of the player's teams. Shows what is wrong with a name while the player types.
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/writing.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/chat/shieldedWordsltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int kMostBytes = 12, kFewestBytes = 3;
constexpr Color kNeutral{190, 170, 140}, kWrong{190, 40, 40};
constexpr Color kEnabled{255, 255, 255}, kDisabled{175, 175, 175}, kPlaceholder{145, 145, 145};

// Returns the reason why a text can't be a team's name, or "" if it can.
std::string faultOf(const std::string& name) {
  // Counts bytes, not characters. A Chinese character takes three in UTF-8, so one is enough for a
  // name and four fill it.
  const int bytes = int(name.size());
  if (bytes > kMostBytes) return i18n("common_text_4431");
  if (bytes < kFewestBytes) return i18n("common_text_1442", {{"num", kFewestBytes}});
  // The check for the fewest bytes has already refused an empty name, so `front` has a character
  // to read.
  if (name.front() == '(') return i18n("common_text_367");
  // A name that trimming would alter has blanks at an end, and is refused instead of being trimmed
  // silently.
  if (ascii::trimmed(name) != name || !VornDIsUtf8String(name) ||
      shieldedWordsltCtrl::isNameShieldWord(name))
    return i18n("notice_0071");
  return "";
}

// Each edit runs `check`, which takes the reason from `faultOf` and updates the mark, the warning
// and the button together. An empty reason stands for a valid name.
class allianceTeamRenameView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("armyattr_text_29"));
    setChildText(node(), "Text_tip", i18n("armyattr_text_30"));
    if (gzym()) setChildText(node(), "Text_Name", i18n("common_text_2148"));
    field_->setPlaceholder(i18n("lordskill_text_14"));
    field_->setPlaceholderColor(kPlaceholder);
    field_->setTextColor(kEnabled);
    field_->setAlign(Align(VornDFLabelR()));
    field_->setMaxLength(kMostBytes);
    field_->onEdit([this](EditEvent) { check(); });
    mark_->setVisible(false);
    // Before the first edit there is only a neutral hint with the number of letters that fit, and
    // no mark, so the empty field doesn't look like a mistake.
    showWarning(i18n("common_text_364", {{"count", lettersThatFit("", kMostBytes)}}), kNeutral);
    bindClick(*rename_, [this] {
      // Checks the text again at the tap, so the request is sent only for a name that passes now.
      if (!check()) return;
      module<allianceLimitTeamAttrCtrl>().reqRename(
          Table{{"pageNum", pageNum_}, {"pageName", field_->text()}});
      // Closes without waiting for the answer. The team screen changes its tab when the rename
      // message arrives.
      closePanel();
    });
  }

  void initData(const Args& pageNum) override {
    pageNum_ = pageNum[0].integer();
    node().at("CCS_commonItemUse_rename").setVisible(false);
    rename_->setTitle(i18n("common_text_363"));
    // The button stays disabled until an edit gives a valid name.
    setRenameEnabled(false);
  }

 private:
  bool check() {
    const std::string name = field_->text(), fault = faultOf(name);
    const bool isValid = fault.empty();
    mark_->setVisible(true);
    mark_->showFrame(isValid ? "common_choose_right.png" : "common_choose_wrong.png");
    showWarning(
        isValid ? i18n("common_text_364", {{"count", lettersThatFit(name, kMostBytes)}}) : fault,
        isValid ? kNeutral : kWrong);
    setRenameEnabled(isValid);
    return isValid;
  }

  void showWarning(const std::string& text, Color color) {
    warning_->setText(text);
    warning_->setTextColor(color);
  }

  void setRenameEnabled(bool isEnabled) {
    rename_->setEnabled(isEnabled);
    rename_->setTitleColor(isEnabled ? kEnabled : kDisabled);
  }

  int pageNum_ = 0;
  Child<Text> warning_{this, "Text_warn"};
  Child<TextField> field_{this, "TextField_rename"};
  Child<Node> mark_{this, "Image_yesno"};
  Child<Button> rename_{this, "Button_rename"};
};
// Borrows the layout of another view, so the node names used above must exist in `lordRenameView`.
VIEW_CLASS(allianceTeamRenameView, .layout = "lordRenameView", .height = 960);
VIEW_SAMPLE(allianceTeamRenameView, [] { return Args{2}; });

}  // namespace
