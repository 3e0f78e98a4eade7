// A page with a title. The client shows the text of a page itself; an address opens in the system's
// browser.
#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/language/i18n.h"
#include "app/constdef/panelDef.h"
#include "engine/system/native.h"

class gameWebView : public commonPromptBox {
 public:
  // {address, title, text}, passed here or on creation.
  void initData(const Args& page) override {
    // With no arguments the box stays unfilled, so it can be created first and given its page
    // later.
    if (!page.empty()) showPage(page[0].text(), page[1].text(), page[2].text());
  }

 protected:
  void ctor(const Args& params) override {
    commonPromptBox::ctor(params);
    // The qualified call keeps this from reaching an override: a commonMaintainView created
    // without arguments stays unfilled until its own initData or loadWeb runs.
    gameWebView::initData(params);
  }

  void showPage(const std::string& address, const std::string& title, const std::string& html) {
    MsgBoxContent content;
    // Without text the address itself is the message, shown plain. With address "A" and text "B"
    // the message is B as rich text, and A serves only the button.
    content.msg = html.empty() ? address : html;
    content.isRichText = !html.empty();
    content.data.title = title;
    if (!address.empty()) content.yes = i18n("common_text_open_page");
    content.data.canNotBtnClose = true;
    // The handler copies the address because the answer can come after showPage has returned.
    content.handle = [address](int result) {
      if (result == MSGBOX_CALLBACK_YES) Native::current().openAddress(address);
    };
    commonPromptBox::initData(content);
  }
};

VIEW_CLASS(gameWebView, .layout = "commonPromptBox");
VIEW_SAMPLE(gameWebView, [] {
  return Args{"", i18n("common_text_notice"), "<b>" + i18n("common_text_sample") + "</b>"};
});

class commonMaintainView : public gameWebView {
 public:
  // The arguments are ignored, and the empty address leaves the yes title unset.
  void initData(const Args&) override {
    showPage("", i18n("common_text_maintenance"), i18n("common_text_maintenance_des"));
  }
  // Shows the same notice, but a non-empty address adds the button that opens it.
  void loadWeb(const std::string& address) {
    showPage(address, i18n("common_text_maintenance"), i18n("common_text_maintenance_des"));
  }
};

VIEW_CLASS(commonMaintainView, .layout = "commonPromptBox");
VIEW_OPERATION(commonMaintainView, loadWeb);
VIEW_SAMPLE(commonMaintainView, [] { return Args{0}; });

// A message from the server: {title, content}.
class commonServerTip : public commonPromptBox {
 public:
  // Unpacks the record that init, also registered as an operation, takes directly.
  void initData(const Args& data) override { init(data[0].table()); }
  void init(const Table& record) {
    MsgBoxContent content{record["content"].text(), i18n("common_text_204")};
    content.data.title = record["title"].text();
    content.isRichText = true;
    commonPromptBox::initData(content);
  }
};

VIEW_CLASS(commonServerTip, .layout = "commonPromptBox");
VIEW_OPERATION(commonServerTip, init);
VIEW_SAMPLE(commonServerTip, [] {
  return Args{Table{{"title", i18n("common_text_maintenance")},
                    {"content", i18n("common_text_maintenance_des")}}};
});
