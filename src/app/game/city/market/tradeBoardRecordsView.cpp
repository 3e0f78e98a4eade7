// The outcome of the player's bids.
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/game/city/market/auctionText.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/keepAsking.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "engine/widgets/windowedList.h"

// Keeps the records in `records_` and lets a windowed list draw them. Scrolling to the bottom asks
// for the next page, and news about the auction asks for the last shown page again.
class tradeBoardRecordsView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2813"));
    // The template is held before it is taken out of the panel, which would otherwise release it.
    // Rows are clones of it.
    row_ = &node().at("Panel_row");
    row_->removeFromParent();
    // The windowed list asks for rows itself and passes an index, by which `fill` finds the
    // record.
    rows_ = make<WindowedList>(
        *list_, [this](int) { return row_->clone(); },
        [this](int index, Node& row) { fill(index, row); });
    list_->onScroll([this](ScrollEvent event) {
      if (event == ScrollEvent::BounceBottom && hasMore_)
        module<salesRoomAgCtrl>().sendLogMsg(next_);
    });
    node().at("Text_none").setVisible(false);  // until the list has arrived
    awaitContents(*this, *list_, [] { return module<salesRoomAgCtrl>().sendLogMsg(1); });
  }

  void onMessageListener() override {
    // Somebody has bid more, or an offer has ended.
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN", [this](const Table&) {
      // The start is fixed when the message comes, so a page that arrives in the meantime doesn't
      // alter this request.
      keepAsking(*this, [start = shown_] { return module<salesRoomAgCtrl>().sendLogMsg(start); });
    });
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN_RECORD",
                    [this](const Table& m) { showPage(m); });
  }

 private:
  void showPage(const Table& m) {
    hasMore_ = m["wget"].isTrue();
    // Moves on only if the answer reaches further. From 1 and 1, an answer with 21 gives 1 and 21,
    // and the next with 41 gives 21 and 41. Reloading from 21 brings 41 again and changes neither,
    // so a refresh doesn't skip a page.
    if (m["idx"].integer() > next_) shown_ = std::exchange(next_, m["idx"].integer());
    // Each answer contains all earlier pages as well, because bids in the meantime have moved the
    // records.
    records_.clear();
    for (const Value& record : m["datalog"].table().values()) records_.emplace_back(record);
    const double rowHeight = gzym() ? 86 : 93;
    list_->setInnerSize({list_->width(), rowHeight * double(records_.size())});
    std::vector<RowSlot> slots;
    // One slot for each record, from the top down: three records at 93 need a height of 279 and
    // stand at 279, 186 and 93. `records_` must be complete before the slots are set, as `fill`
    // reads it by the slot's index.
    for (int i = 0; i < int(records_.size()); ++i)
      slots.push_back({{list_->width() / 2, list_->innerSize().height - i * rowHeight}});
    rows_->setSlots(slots);
    node().at("Text_none").setVisible(records_.empty());
  }

  void fill(int index, Node& row) {
    const AuctionRecord& record = records_[index];
    // Every second row is striped: the first, third and so on in the second edition, the others
    // elsewhere.
    row.at("Image_stripe").setVisible(index % 2 == (gzym() ? 0 : 1));
    setChildText(row, "Text_des", judgeByType(record));
    if (gzym()) setChildText(row, "Text_time", auctionText::time(record.time()));
  }

  // Builds one set of parameters for all outcomes; the type of the record only selects the text.
  static std::string judgeByType(const AuctionRecord& record) {
    const Table other = record.otherInfo();
    Table params{{"item", auctionText::item(record.item(), record.num())},
                 {"gold", thousandsText(record.myGold())},
                 {"lord", other["nickName"]},
                 {"num", other["kid"]}};
    // The second edition has a separate label for the time.
    params.set("time", gzym() ? std::string() : auctionText::time(record.time()));
    switch (record.logType()) {
      case gSalesRoomLogType::SELF_FIRST_PRICE:
        return i18n("common_text_2828", params);
      case gSalesRoomLogType::MORE_THAN_MY_PRICE:
        return i18n("common_text_2816", params);
      case gSalesRoomLogType::MORE_THAN_OTHER_PRICE:
        return i18n("common_text_2827", params);
      case gSalesRoomLogType::SELF_GET_ITEM:
        return i18n("common_text_2826", params);
      case gSalesRoomLogType::OTHER_GET_ITEM:
        return i18n("common_text_2817", params);
    }
    // A type not listed above leaves the row's text empty, but the row keeps its place.
    return {};
  }

  // Replaced as a whole by each answer; its size equals the number of slots.
  std::vector<AuctionRecord> records_;
  Ref<Node> row_;
  Ref<WindowedList> rows_;
  int shown_ = 1, next_ = 1;  // first record of the last page shown, and of the next page
  bool hasMore_ = false;
  Child<ScrollView> list_{this, "ScrollView_list"};
};

VIEW_CLASS(tradeBoardRecordsView);
VIEW_SAMPLE(tradeBoardRecordsView, [] { return Args{}; });
