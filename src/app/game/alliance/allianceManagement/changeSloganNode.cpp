// Shows the alliance's slogan, or a field to edit it.
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

class changeSloganNode : public settingsEditor {
 public:
  void ctor(const Args&) override {
    field_->setAlign(Align(VornDFLabelR()));
    bindClick(*edit_, [this] {
      showField(true);
      field_->setText(slogan_->text());
    });
    // The text stays in the field until it is in effect.
    bindClick(*save_, [this] {
      module<allianceSetting>().reqModifyManifesto(field_->text()).then(own([this](const Answer&) {
        if (field_->text() == slogan()) showSlogan();
      }));
    });
    showSlogan();
  }

  // Leaves an open field alone, because every change of a setting is reported here, even while the
  // player is writing.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS", [this](const Table&) {
      if (!field_->isVisible()) showSlogan();
    });
  }

 private:
  static std::string slogan() {
    return module<allianceMgr>().getAllianceProperty("manifesto").text();
  }
  void showSlogan() {
    VornDAutoFitLabel(*slogan_)->setAutoFitString(slogan());
    showField(false);
  }
  void showField(bool isEditing) {
    slogan_->setVisible(!isEditing);
    field_->setVisible(isEditing);
    edit_->setEnabled(!isEditing);
    save_->setEnabled(isEditing);
    if (!gzym()) return;
    for (Button* button : {&*edit_, &*save_}) VornDSetButtonGrayTextColor(*button);
  }

  Child<Button> save_{this, "btnSave"}, edit_{this, "btnEdit"};
  Child<Text> slogan_{this, "textSlogan"};
  Child<TextField> field_{this, "textfieldEdit"};
};
VIEW_CLASS(changeSloganNode);
VIEW_SAMPLE(changeSloganNode, [] { return Args{}; });

}  // namespace
