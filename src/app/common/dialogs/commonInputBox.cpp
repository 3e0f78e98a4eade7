// Asks for a text.
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

class commonInputBox : public touchBaseView {
 public:
  // {title, default text, description, maximum length in characters, handler of the text,
  // noUseDefault}. With `noUseDefault` the default text is only shown as a hint.
  void initData(const Args& data) override {
    showTitle(*this, data[0].text());
    std::string text = data[1].text();
    detail_->setText(data[2].text());
    field_->setMaxLength(data[3].integer());
    handler_ = data[4].function();
    bool isHint = data[5].isTrue();
    field_->setPlaceholder(isHint ? text : i18n("common_text_input_hint"));
    field_->setText(isHint ? "" : text);
  }

 protected:
  void ctor(const Args&) override {
    isHaveTextField = true;
    ok_->setTitle(i18n("common_text_204"));
    ok_->onClick([this] {
      VornDPlaySound();
      Function handler = handler_;
      std::string text = field_->text();
      closePanel();
      handler({Value(text)});
    });
  }

 private:
  Child<Text> detail_{this, "Text_detail"};
  Child<TextField> field_{this, "EditBox_input"};
  Child<Button> ok_{this, "Button_ok"};
  Function handler_;
};

VIEW_CLASS(commonInputBox);
VIEW_SAMPLE(commonInputBox, [] {
  return Args{i18n("common_text_notice"), "", i18n("common_text_sample"), 20};
});
