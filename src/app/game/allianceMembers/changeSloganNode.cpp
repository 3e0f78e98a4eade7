// The alliance's slogan: shown, or in a field to change it.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/game/allianceMembers/settingsEditor.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

// Switches between a label and a text field, with showField as the one place that sets the mode.
class changeSloganNode : public settingsEditor {
 public:
  void ctor(const Args&) override {
    save_->setTitle(i18n("common_text_195"));
    edit_->setTitle(i18n("common_text_244"));
    field_->setAlign(Align(VornDFLabelR()));
    slogan_->setText(module<allianceMgr>().getAllianceProperty("manifesto").text());
    showField(false);
    bindClick(*edit_, [this] {
      showField(true);
      // The field is filled from the label, not from the alliance's property, so a second edit
      // starts from the text that was saved last in this view.
      field_->setText(slogan_->text());
    });
    bindClick(*save_, [this] {
      showField(false);
      // The label takes the new text at once, without waiting for an answer to the request.
      slogan_->setText(field_->text());
      module<allianceSetting>().reqModifyManifesto(field_->text());
    });
  }

 private:
  // Label and field are never visible together, and only the button that leaves the current mode
  // is enabled, so nothing can be saved before editing starts.
  void showField(bool isEditing) {
    slogan_->setVisible(!isEditing);
    field_->setVisible(isEditing);
    edit_->setEnabled(!isEditing);
    save_->setEnabled(isEditing);
  }

  Child<Button> save_{this, "btnSave"}, edit_{this, "btnEdit"};
  Child<Text> slogan_{this, "textSlogan"};
  Child<TextField> field_{this, "textfieldEdit"};
};
VIEW_CLASS(changeSloganNode);
VIEW_SAMPLE(changeSloganNode, [] { return Args{}; });

}  // namespace
