// Shows the message that greets new members, or a field to edit it.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/game/alliance/allianceManagement/settingsEditor.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int maxCharLength = 300;  // from this length on, a warning is shown
constexpr double kLabelWidth = 515, kInnerWidth = 525;

class changeAllianceWelcomMsg : public settingsEditor {
 public:
  void ctor(const Args&) override {
    field_->setAlign(Align(VornDFLabelR()));
    field_->onEdit([this](EditEvent) {
      tip_->setVisible(int(serviceFunctions::convertStringToArray(field_->text()).size()) >=
                       maxCharLength);
    });
    bindClick(*edit_, [this] {
      showField(true);
      field_->setText(welcome());
    });
    bindClick(*cancel_, [this] { showWelcome(); });
    // The text stays in the field until it is in effect.
    bindClick(*save_, [this] {
      module<allianceSetting>().reqModifyWelcomeMsg(written()).then(own([this](const Answer&) {
        if (written() == welcome()) showWelcome();
      }));
    });
    showWelcome();
  }

  // Leaves an open field alone, because every change of a setting is reported here, even while the
  // player is writing.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS", [this](const Table&) {
      if (!field_->isVisible()) showWelcome();
    });
  }

 private:
  // An empty message would restore the default one.
  std::string written() const { return field_->text().empty() ? " " : field_->text(); }
  static std::string welcome() {
    return module<allianceMgr>().getAllianceProperty("welcome").text();
  }

  void showWelcome() {
    showField(false);
    showText(welcome().empty() ? i18n("Alliance_Welcome_mail_06") : welcome());
  }

  // Aligns a short text to the top of the view; a long one scrolls.
  void showText(const std::string& text) {
    label_->setText(text);
    const double height = VornDGetAutoHeightLabelNew(*label_, kLabelWidth);
    list_->setInnerSize({kInnerWidth, height});
    label_->setY(std::max(height, list_->height()));
    list_->jumpToTop();
  }

  void showField(bool isEditing) {
    list_->setVisible(!isEditing);
    field_->setVisible(isEditing);
    edit_->setVisible(!isEditing);
    cancel_->setVisible(isEditing);
    save_->setEnabled(isEditing);
    VornDSetButtonGrayTextColor(*save_);
    tip_->setVisible(false);
  }

  Child<Button> save_{this, "btnSave"}, edit_{this, "btnEdit"}, cancel_{this, "Button_cancel"};
  Child<Text> label_{this, "textSlogan"}, tip_{this, "Text_num_tip"};
  Child<TextField> field_{this, "Slogan"};
  Child<ScrollView> list_{this, "ScrollView_2"};
};
VIEW_CLASS(changeAllianceWelcomMsg);
VIEW_SAMPLE(changeAllianceWelcomMsg, [] { return Args{}; });

}  // namespace
