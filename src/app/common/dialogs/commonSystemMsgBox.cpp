// A message from the system rather than the game. It stays open, even after an answer.
#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/language/i18n.h"
#include "app/constdef/panelDef.h"

class commonSystemMsgBox : public commonPromptBox {
 public:
  enum Style { kForcedUpdate = 1 };

  void setViewType(int style) { style_ = style; }

  // {msg, yes, no, title, handle_yes, handle_no}. With the style kForcedUpdate, the box has its own
  // message and buttons.
  void initData(const Args& data) override {
    const Value& record = data[0];
    MsgBoxContent content{record["msg"].text(), record["yes"].text(), record["no"].text()};
    content.data.title = record["title"].text();
    if (style_ == kForcedUpdate) {
      content.msg = i18n("common_text_1437", {{"des", i18n("common_text_699")}});
      content.yes = i18n("common_text_900");
      content.no = i18n("common_text_1029");
    }
    content.data.canNotClose = content.data.canNotBtnClose = true;
    Function yes = record["handle_yes"].function(), no = record["handle_no"].function();
    content.handle = [yes, no](int result) {
      if (result == MSGBOX_CALLBACK_YES) yes({Value(result)});
      if (result == MSGBOX_CALLBACK_NO) no({Value(result)});
    };
    commonPromptBox::initData(content);
  }

 private:
  int style_ = kForcedUpdate;
};

VIEW_CLASS(commonSystemMsgBox, .layout = "commonPromptBox");
VIEW_OPERATION(commonSystemMsgBox, setViewType);
VIEW_SAMPLE(commonSystemMsgBox, [] { return Args{Table()}; });
