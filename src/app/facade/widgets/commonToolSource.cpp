// Where an item can be had: from the bag, from the shop.
#include "app/common/i18n.h"
#include "app/common/numberText.h"
#include "app/facade/widgets/itemUseView.h"
#include "app/state/itemDesRead.h"
#include "app/state/playerGoods.h"

// Fills the frame of itemUseView with a single item. The id and the needed amount have to be set
// before refresh, which reads both.
class commonToolSource : public itemUseView {
 public:
  // {id, needCount}
  void initData(const Args& data) override {
    id_ = data[0]["id"];
    needed_ = data[0]["needCount"].num();
    refresh();
  }

 protected:
  Table items() override { return Table::list({id_}); }
  std::string title() const override { return itemDesRead::getName(id_); }
  bool hasHeader() const override { return true; }
  void refresh() override {
    // The base refreshes first, so that the text set below stays.
    itemUseView::refresh();
    std::string have = thousandsText(playerGoods::count(id_));
    // Owning 2 with 3 needed reads "2/3"; with nothing needed only the owned count is shown.
    if (needed_ > 0) have += "/" + thousandsText(needed_);
    des_->setText(itemDesRead::getDes(id_) + "\n" + i18n("common_text_owned", {{"count", have}}));
  }

 private:
  Value id_;
  double needed_ = 0;
};

VIEW_CLASS(commonToolSource, .layout = "itemUseView");
VIEW_SAMPLE(commonToolSource, [] { return Args{Table{{"id", 300202}, {"needCount", 3}}}; });
