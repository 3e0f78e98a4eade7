// The friends who helped to open the chest, and an explanation of the chest.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/state/activities/fbTreasureCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

// The constructor prepares the list, and initData() fills it, so it can be called again with a new
// history.
class faceTreasureHistory : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_836"));
    list_ = createView<pagedList>(&node().at("ScrollView_list"));
    Node& row = node().at("Image_item");
    // The list gets one function that makes a row and one that fills it. Rows are clones of
    // Image_item, which is captured by reference and so must live as long as the list.
    list_->init(
        {.row = row.size(), .left = 2.5}, [&row](int) { return row.clone(); },
        [this](int index, Node& row) { refreshSingle(row, index); });
  }

  void initData(const Args& data) override {
    history_ = data[0].table().values();
    // Entries with the same time keep the order in which they came: times 5, 9, 5 become 9, 5, 5,
    // with the first 5 still ahead.
    std::ranges::stable_sort(history_, std::greater<>(),
                             [](const Value& entry) { return entry["time"].num(); });
    node().at("Text_noDetails").setVisible(history_.empty());
    list_->show(int(history_.size()));
  }

 private:
  // The index refers to the sorted history_, so the sorting must be done before the list is shown.
  void refreshSingle(Node& row, int index) const {
    const Value& entry = history_[index];
    // A clone starts with the visibility of its template, so the row is switched on explicitly.
    row.setVisible(true);
    setChildText(row, "Text_time", VornDConvertTimeToDate(entry["time"].num(), false, true));
    setChildText(row, "Text_content", i18n("common_text_2255", {{"name", entry["name"]}}));
  }

  std::vector<Value> history_;  // the newest first
  Handle<pagedList> list_;
};
VIEW_CLASS(faceTreasureHistory);
VIEW_SAMPLE(faceTreasureHistory, [] { return Args{module<fbTreasureCtrl>().getData().history()}; });
// With an empty table, the note that there are no details is shown.
VIEW_PHASE(faceTreasureHistory, empty, [] { return Args{Table()}; });

class faceTreasureMask : public touchBaseView {
 public:
  void ctor(const Args&) override { setBackGround(127.5); }
};
VIEW_CLASS(faceTreasureMask);
VIEW_SAMPLE(faceTreasureMask, [] { return Args{}; });

// Not used by any screen.
class faceTreasurePrice : public basePanel {};
VIEW_CLASS(faceTreasurePrice);
VIEW_SAMPLE(faceTreasurePrice, [] { return Args{}; });

}  // namespace
