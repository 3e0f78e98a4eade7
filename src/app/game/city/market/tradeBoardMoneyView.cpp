// The gold that the auction has returned, to be collected one by one or all together.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/game/city/market/auctionText.h"
#include "app/state/base/awaitContents.h"
#include "app/state/shop/salesRoomAgCtrl.h"

// Asks for the records page by page. The first answer creates the list's contents and later ones
// replace its table, while the button for collecting everything follows the module's own count.
class tradeBoardMoneyView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_059"));
    VornDAutoSizeButtonTextScale(all_.get(), 0.9, 0.9);
    // Hidden until an answer tells whether there is gold to collect.
    showAll(false);
    bindClick(*all_, [] { module<salesRoomAgCtrl>().sendReceiveGold(); });
    // The row from the layout serves as a template for `rowOf`. The reference has to be taken
    // before the row leaves its parent, as it keeps the node alive from then on.
    row_ = &node().at("Panel_row");
    row_->removeFromParent();
    list_ = createView<ctGridScroll>(&node().at("ScrollView_list"));
    node().at("Text_none").setVisible(false);  // until the list has arrived
    awaitContents(*this, node().at("ScrollView_list"),
                  [] { return module<salesRoomAgCtrl>().sendGoldLogMsg(1); });
  }

  void onMessageListener() override {
    // Only the button is updated here; the rows stay as they are until a page of records arrives.
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN",
                    [this](const Table&) { refreshGold(); });
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD",
                    [this](const Table& m) { showPage(m); });
  }

 private:
  void showPage(const Table& m) {
    Table shown;
    // Entries not marked "show" are dropped, so a page that has only such entries counts as empty
    // and brings up `Text_none`.
    for (const Value& entry : m["datalog"].table().values())
      if (entry["show"].isTrue()) shown.push(Table{{"data", entry}});
    next_ = m["idx"].integer();
    hasMore_ = m["wget"].isTrue();
    // The list is set up once, with its scroll listener. The listener reads `next_` and `hasMore_`
    // when the player reaches the bottom, so it uses the values of the latest answer.
    if (isListed_) {
      list_->setNewTable(shown);
    } else {
      isListed_ = true;
      list_->init(shown, [this](const Value& entry, int) { return rowOf(entry); },
                  {520, gzym() ? 132.0 : 122.0});
      list_->begin2Run();
      list_->addEventListener([this](ScrollEvent event) {
        if (event == ScrollEvent::BounceBottom && hasMore_)
          module<salesRoomAgCtrl>().sendGoldLogMsg(next_);
      });
    }
    refreshGold();
    node().at("Text_none").setVisible(shown.isEmpty());
  }

  Ref<Node> rowOf(const ReturnedGold& entry) {
    Ref<Node> row = row_->clone();
    row->at("Image_itemBg").showFrame(publicRead::getBg(gIDDef::GOLD));
    row->at("Image_item").showFrame(publicRead::getIcon(gIDDef::GOLD));
    setChildText(*row, "Text_num", thousandsText(entry.gold()));
    setChildText(
        *row, "Text_des",
        i18n("common_text_3367", {{"item", auctionText::item(entry.item(), entry.num())}}));
    setChildText(*row, "Text_time", auctionText::time(entry.time()));
    Button& gain = row->at<Button>("Button_gain");
    gain.setTitle(i18n("common_text_1146"));
    // The tap comes long after this method has returned, so the entry is captured by value.
    bindCellTap(gain, [entry] { module<salesRoomAgCtrl>().sendReceiveOneGold(entry); });
    return row;
  }

  // Depends on all the gold not yet collected, not only on the rows that are shown.
  void refreshGold() { showAll(module<salesRoomAgCtrl>().getNotReceiveGold() > 0); }

  void showAll(bool isThere) {
    all_->setVisible(isThere);
    all_->setEnabled(isThere);
  }

  Ref<Node> row_;
  Handle<ctGridScroll> list_;
  // The index to ask for next, taken from each answer.
  int next_ = 1;
  bool hasMore_ = false, isListed_ = false;
  Child<Button> all_{this, "Button_all"};
};

VIEW_CLASS(tradeBoardMoneyView);
VIEW_SAMPLE(tradeBoardMoneyView, [] { return Args{}; });
