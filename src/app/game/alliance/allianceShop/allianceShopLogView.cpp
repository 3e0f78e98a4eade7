// Who bought what in the alliance's shop.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "app/state/base/keepAsking.h"
#include "app/state/items/itemDesRead.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

// kPitch and kZymPitch are the distances from row to row in the two editions; kTop is the space
// above the first row.
constexpr double kTop = 4, kPitch = 58, kZymPitch = 43;

}  // namespace

// Shows one of two logs, chosen by currency. initData requests it, and updateScrollWithData then
// shows either the list or the notice that it is empty. The rows are built once, from the sample
// row in the layout.
class allianceShopLogView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_836"));
    bindClick(node().at("Button_ok"), own([this] { closePanel(); }));
    // Both stay hidden until an answer arrives, so that the notice does not claim an empty log
    // while it is still loading.
    list_->setVisible(false);
    empty_->setVisible(false);
  }

  // `type` is the currency of the shop's page from which the player opened the log.
  void initData(const Args& type) override {
    // Any currency but the honour selects ITEMSHOP. textOf reads the same field later, so the
    // sentences match the log requested.
    recordType_ = type[0].num() == gIDDef::ALLIANCE_HONOR ? gAllianceStoreRecordType::STORE
                                                          : gAllianceStoreRecordType::ITEMSHOP;
    keepAsking(*this, [this] {
      VornDCreatrNewLoading(this);
      return module<allianceStore>()
          .reqStoreRecord(recordType_)
          .then(own([this](const Answer& answer) {
            // Closed for every answer, before its result is checked, so that a failed request does
            // not leave the loading sign behind. A failure changes nothing else.
            VornDCloseLoading(this);
            if (answer.isDone()) updateScrollWithData(answer.data["log"].table());
          }));
    });
  }

 private:
  void updateScrollWithData(const Table& log) {
    empty_->setVisible(log.isEmpty());
    list_->setVisible(!log.isEmpty());
    // A later answer may still switch between list and notice, but it must not get further: the
    // sample row has left the layout by then and could not be found again.
    if (log.isEmpty() || isFilled_) return;
    isFilled_ = true;
    const double pitch = gzym() ? kZymPitch : kPitch;
    // The layout's own row is the pattern. It is taken out of the list, and the row maker below
    // keeps hold of it to clone it.
    Ref<Node> pattern(&node().at("Image_logBg"));
    const Rect box = pattern->box();
    pattern->removeFromParent();
    rows_ = createView<pagedList>(list_.get());
    rows_->init(
        {.row = {box.width, pitch}, .left = box.x, .head = kTop + box.height - pitch},
        [pattern](int) { return pattern->clone(); },
        [this, log](int index, Node& row) {
          row.at("Image_logBg1").setVisible(gzym() && index % 2 == 1);
          // Rows count from 0 but the log's entries from 1, so row 0 shows log[1].
          fill(row, log[index + 1].table());
        });
    rows_->show(log.size());
    list_->jumpToTop();
  }

  void fill(Node& row, const Table& entry) {
    // An entry can lie slightly ahead of the clock; its age is then 0 and not negative.
    const double ago = std::max(0.0, serviceFunctions::systemTime() - entry["time"].num());
    Text& time = row.at<Text>("Text_time");
    time.setText(VornDConverSecondToDate(ago, false, true));
    Text& text = row.at<Text>("Text_log");
    text.setText(textOf(entry));
  }

  std::string textOf(const Table& entry) const {
    const std::string item = itemDesRead::getName(entry["id"]);
    // Only the first edition has a sentence for entries made by the system, and it names no buyer.
    // In the other edition they fall through to the sentences below.
    if (!gzym() && entry["system"].isTrue())
      return i18n("allianceShop_autoReturn_desc", {{"var1", item}, {"var2", entry["count"]}});
    const bool isStore = recordType_ == gAllianceStoreRecordType::STORE;
    return i18n(isStore ? "common_text_1953" : "common_text_1960",
                {{"name", entry["name"]}, {"item", item}, {"count", entry["count"]}});
  }

  int recordType_ = gAllianceStoreRecordType::ITEMSHOP;
  // Set with the first log that has entries, and not reset afterwards.
  bool isFilled_ = false;
  Handle<pagedList> rows_;
  Child<ScrollView> list_{this, "ScrollView_log"};
  Child<Node> empty_{this, "Text_notice"};
};

VIEW_CLASS(allianceShopLogView, .height = 960);
VIEW_SAMPLE(allianceShopLogView, [] { return Args{gIDDef::ALLIANCE_HONOR}; });
VIEW_PHASE(allianceShopLogView, stocking, [] { return Args{gIDDef::ALLIANCE_SCORE}; });
