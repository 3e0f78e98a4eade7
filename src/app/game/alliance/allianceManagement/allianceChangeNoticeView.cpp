// Where officers write the notice that heads the alliance's log.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/memberMgr.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

// Fills a text field with the alliance's notice and sends the edited text when the save button is
// tapped. The text last put in the field is kept in shown_, so that on a change message the panel
// can tell an untouched field from an edited one. The panel closes when such a message finds the
// field equal to the stored notice, which is also how a successful save ends. Players of too low a
// rank get a message on saving instead.
class allianceChangeNoticeView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("common_text_213"));
    notice_->setAlign(Align(VornDFLabelR()));
    notice_->setPlaceholder(i18n("common_text_194"));
    showNotice();
    bindClick(*save_, [this] { save(); });
  }

  void onMessageListener() override {
    // The message may also be about an earlier change, while the player is already writing another
    // notice. Their text is kept then.
    VornDAddMessage(this, "MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS", [this](const Table&) {
      // With "A" shown and "B" typed, a stored "B" closes the panel. A stored "C" replaces an
      // untouched "A" in the field, but leaves a typed "B" alone.
      if (notice_->text() == notice()) return closePanel();
      if (notice_->text() == shown_) showNotice();
    });
  }

 private:
  static std::string notice() { return module<allianceMgr>().getAllianceProperty("notice").text(); }

  void showNotice() { notice_->setText(shown_ = notice()); }

  void save() {
    if (allianceDesRead::checkRank(gAllianceRank::R4)) {
      // Disabled until the answer arrives, so that a second tap can't send the notice again.
      save_->setEnabled(false);
      module<allianceSetting>().reqModifyNotice(notice_->text()).then(own([this](const Answer&) {
        save_->setEnabled(true);
      }));
      return;
    }
    VornDShowMsgBox(i18n("common_text_203"), i18n("common_text_204"));
    closePanel();
  }

  std::string shown_;
  Child<Button> save_{this, "btnSave"};
  Child<TextField> notice_{this, "textfieldNotice"};
};
VIEW_CLASS(allianceChangeNoticeView);
VIEW_SAMPLE(allianceChangeNoticeView, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R4);
  return Args{};
});

}  // namespace
