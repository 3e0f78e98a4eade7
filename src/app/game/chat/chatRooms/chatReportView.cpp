// The player chooses a reason for reporting a message.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatSendMgr.h"
#include "engine/widgets/button.h"

namespace {

struct Reason {
  int type;  // gChatReportType
  const char* label;
};
// The order is that of the rows on the screen. A row's tag is its place here, counted from 1, and
// `send` uses it to find the type, so labels and types must stay paired.
constexpr Reason kReasons[] = {{gChatReportType::ABUSE, "common_text_3660"},
                               {gChatReportType::ATTACK_FAMILY, "common_text_3661"},
                               {gChatReportType::RELIGIOUS_VIOLATION, "common_text_3662"},
                               {gChatReportType::DISCLOSE_ONES_PRIVACY, "common_text_3663"},
                               {gChatReportType::ATTACK_STATE_LEADERS, "common_text_3664"},
                               {gChatReportType::OTHER, "common_text_312"}};
constexpr double kFirstRow = 440, kPitch = 60;

class chatReportView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    bindBtnClose();
    bindClick(*confirm_, [this] { send(); });
    // `send` uses `selected_` without a check, so the button has to stay disabled until `select`
    // has set a row.
    confirm_->setEnabled(false);
    VornDAutoSizeButtonTextScale(confirm_.get(), 0.9, 0.9);
  }

  // `complaint` is the table for chatFunctions::sendComplain, still without the reason; `id`
  // identifies the message.
  void init(const Value& complaint, const Value& id) {
    itemsData = complaint.table();
    chatId = id;
    Node& pattern = node().at("panel_single");
    // The first row is the pattern itself, and the others are clones of it. The rows go down from
    // 440 to 440 - 5 * 60 = 140.
    for (int i = 1; i <= int(std::size(kReasons)); ++i) {
      Ref<Node> row = i == 1 ? Ref<Node>(&pattern) : pattern.clone();
      if (i > 1) node().at("Center_Bg").addChild(row);
      row->setTag(i);
      row->at("btn_select").setTag(i);
      row->setY(kFirstRow - (i - 1) * kPitch);
      setChildText(*row, "text_desc", i18n(kReasons[i - 1].label));
      // When `gzym()` holds, only rows 1, 3 and 5 keep their background, which gives stripes.
      // Otherwise each row has one.
      row->at("Image_bg").setVisible(!gzym() || i % 2 == 1);
      row->at("img_selected").setVisible(false);
      bindClick(*row, [this, &row = *row] { select(row); });
    }
  }
  void initData(const Args& data) override { init(data[0], data[1]); }

 private:
  void select(Node& row) {
    // The old mark is removed before the new one is set, so a second tap on the same row leaves it
    // selected.
    if (selected_) selected_->at("img_selected").setVisible(false);
    selected_ = &row;
    row.at("img_selected").setVisible(true);
    confirm_->setEnabled(true);
  }

  void send() {
    // If the check refuses the message, the panel closes without a tip and nothing is sent.
    if (chatMgr<chatSendMgr>().checkReportMsg(chatId)) {
      VornDShowMsgTip(i18n("common_text_1452"));
      itemsData.set("reportReason", kReasons[selected_->tag() - 1].type);
      // The panel closes right after this call, so the callback holds a copy of the id and doesn't
      // touch the view. If sending fails, the report is forgotten again.
      chatFunctions::sendComplain(itemsData, [id = chatId](bool isSent) {
        if (!isSent) chatMgr<chatSendMgr>().forgetReport(id);
      });
    }
    closePanel();
  }

  Table itemsData;
  Value chatId;
  Weak<Node> selected_;
  Child<Button> confirm_{this, "btn_go"};
};
VIEW_CLASS(chatReportView);
VIEW_OPERATION(chatReportView, init);
VIEW_SAMPLE(chatReportView, [] { return Args{Table{{"bycomplainid", 20007}}, 4711}; });

}  // namespace
