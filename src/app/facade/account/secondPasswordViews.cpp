// The panels in which the player sets and enters the security code.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/state/player/settingCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

namespace {

constexpr int kDigits = 6;

// The size counts bytes and only ASCII digits pass: "012345" is a code, while "12345", "12a456"
// and six full-width digits are not. Leading zeros matter, which is why the code stays text and
// isn't converted to a number.
bool isCode(const std::string& text) {
  return text.size() == kDigits &&
         std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

}  // namespace

// Shared base of the two panels, which use the same layout and so need the same four nodes. It
// sets up the fields and the button; a derived ctor must call this one and then add its texts, and
// confirm() decides what the button does.
class secondPasswordView : public touchBaseView {
 protected:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("securitycode_title"));
    for (TextField* field : {&*code_, &*again_}) {
      field->setMaxLength(kDigits);
      field->setInputMode(InputMode::Numeric);
      field->setInputFlag(InputFlag::Password);
    }
    ok_->onClick([this] {
      VornDPlaySound();
      confirm();
    });
  }
  virtual void confirm() = 0;

  Child<Text> des_{this, "Text_des"};
  Child<TextField> code_{this, "EditBox_code"};
  Child<TextField> again_{this, "EditBox_again"};
  Child<Button> ok_{this, "Button_ok"};
};

// Lets the player set a code.
class gameSecondPasswordView : public secondPasswordView {
 protected:
  void ctor(const Args& params) override {
    secondPasswordView::ctor(params);
    des_->setText(i18n("securitycode_set"));
    code_->setPlaceholder(i18n("securitycode_new"));
    again_->setPlaceholder(i18n("securitycode_again"));
  }

  void confirm() override {
    std::string code = code_->text();
    // The length is checked before the two fields are compared, so a code that is too short is
    // reported as such even if both fields agree.
    if (!isCode(code)) return (void)VornDShowMsgTip(i18n("securitycode_six"));
    if (code != again_->text()) return (void)VornDShowMsgTip(i18n("securitycode_differ"));
    // The loading mark goes up before the request, and answered() takes it down again.
    VornDCreatrNewLoading(this);
    module<settingCtrl>().reqSetSecondaryPassword(code).then(
        own([this](const Answer& answer) { answered(answer); }));
  }

 private:
  // A refusal leaves the panel open; the player is told why.
  void answered(const Answer& answer) {
    // This comes before the check of the answer, since a refusal would otherwise leave the loading
    // mark over a panel that stays open.
    VornDCloseLoading(this);
    if (!answer.isDone()) return;
    VornDShowMsgTip(i18n("securitycode_done"));
    closePanel();
  }
};
VIEW_CLASS(gameSecondPasswordView, .layout = "secondPasswordView");
VIEW_SAMPLE(gameSecondPasswordView, [] { return Args(); });

// Asks for the code. The callback is always called, with nothing if the player doesn't enter one.
class gameSecondPasswordConfirmView : public secondPasswordView {
 public:
  void setCallBack(const Function& callBack) { callBack_ = callBack; }

  // Every way of closing the panel ends here, so this is where cancelling is reported. The
  // callback is taken out of the member before it is called, which keeps it from running a second
  // time.
  void onExitPanel() override {
    secondPasswordView::onExitPanel();
    std::exchange(callBack_, {})({});
  }

 protected:
  void ctor(const Args& params) override {
    secondPasswordView::ctor(params);
    des_->setText(i18n("securitycode_enter"));
    // The layout's second field serves only to repeat a new code; here the code is compared with
    // the stored one instead.
    again_->setVisible(false);
  }

  void confirm() override {
    std::string code = code_->text();
    // A wrong code leaves the panel open and the callback in place, so the player can try again or
    // cancel.
    if (!module<settingCtrl>().isSecondaryPassword(code))
      return (void)VornDShowMsgTip(i18n("securitycode_wrong"));
    // The callback has to leave the member before closePanel(), because onExitPanel() would
    // otherwise report a cancelled entry first. It is called from a local variable after the panel
    // has closed, with the code that was copied above.
    Function callBack = std::exchange(callBack_, {});
    closePanel();
    callBack({Value(code)});
  }

 private:
  Function callBack_;
};
VIEW_CLASS(gameSecondPasswordConfirmView, .layout = "secondPasswordView");
VIEW_OPERATION(gameSecondPasswordConfirmView, setCallBack);
VIEW_SAMPLE(gameSecondPasswordConfirmView, [] { return Args(); });
