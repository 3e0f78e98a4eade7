// The auction of the market: its offers with their bids, and the gold that comes back.
#include <algorithm>
#include <map>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/game/city/market/auctionText.h"
#include "app/game/city/market/tradeBoardViewSingle.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/widgets/windowedList.h"

namespace {

constexpr int kActivity = gActivityTimeActivityID::SALESROOM_ACTIVITY;
constexpr double kRowHeight = 216;
constexpr double kTimeWidth = 500;

salesRoomAgCtrl& auction() { return module<salesRoomAgCtrl>(); }

}  // namespace

class tradeBoardView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("common_text_2768"));
    resting_->setVisible(false);
    Button& gain = node().at<Button>("Button_gain");
    gain.setTitle(i18n("common_text_059"));
    VornDAutoSizeButtonTextScale(&gain, 0.9, 0.9);
    setChildText(node(), "Text_gold", "0");
    bindClick(node().at("Top_Button_help"), [] {
      VornDShowHelpMsgTip(i18n("common_text_2829"), {.title = i18n("common_text_2768")});
    });
    bindClick(node().at("Button_record"),
              [] { VornDCreatePanel("tradeBoardRecordsView")->show(); });
    bindClick(gain, [] { VornDCreatePanel("tradeBoardMoneyView")->show(); });
    time_ = VornDCreateTimerLabel(node().at("Text_time"));
    rows_ = make<WindowedList>(
        *list_,
        [this](int) {
          auto row = createView<tradeBoardViewSingle>();
          row->setBuyHandl([this](const AuctionBid& bid) { popBuyWindow(bid); });
          return row.node();
        },
        [this](int index, Node& row) {
          auto& single = row.as<tradeBoardViewSingle>();
          single.setUid(module<lordInfoCtrl>().getBaseInfo().uid());
          single.initData(offers_[index]);
        });
    req4Products();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN", [this](const Table& m) {
      updateScrollData();
      // Another player has made a bid in the meantime.
      if (m["err"] == gErrDef::Err_ILLEGAL_PARAMS) VornDShowMsgTip(i18n("common_text_3110"));
    });
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN_CLOSE",
                    [this](const Table&) { closePanel(); });
    VornDAddMessage(this, "MESSAGE_MARKET_TRADEBOARDRETURN_CLOSELOADING",
                    [this](const Table&) { VornDCloseLoading(this); });
    VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_COMMONEVENT_REFRESH", [this](const Table&) {
      if (!module<activityShowCtrl>().isActivityOpen(kActivity)) closePanel();
    });
  }

  void onExitPanel() override {
    takeBackQuestion();
    VornDSendMessage("MESSAGE_SERVER_CLOSE_GUIDE");
  }

 private:
  void req4Products() {
    VornDCreatrNewLoading(this);
    keepAsking(*this, [] { return auction().sendInitMsg(); });
  }

  void updateScrollData() {
    VornDCloseLoading(this);
    judgeTime();
    const std::map<int, tradeBoardViewSingle::Draft> drafts = this->drafts();
    offers_.clear();
    if (!isOpen_) takeBackQuestion();
    if (isOpen_)
      for (const AuctionOffer& offer : auction().getAllItemsInfo()) offers_.push_back(offer);
    std::vector<RowSlot> kept = rows_->slots();
    kept.resize(std::min(kept.size(), offers_.size()));
    rows_->moveSlots(kept);
    resting_->setVisible(!isOpen_);
    list_->setInnerSize({list_->width(), kRowHeight * double(offers_.size())});
    std::vector<RowSlot> slots;
    for (int i = 0; i < int(offers_.size()); ++i)
      slots.push_back({{list_->width() / 2, list_->innerSize().height - i * kRowHeight}});
    rows_->setSlots(slots);
    goOnWith(drafts);
    setChildText(node(), "Text_gold", thousandsText(auction().getNotReceiveGold()));
  }

  // Returns the bids that the player is typing, by offer, so that they are kept while other players
  // bid and offers end.
  std::map<int, tradeBoardViewSingle::Draft> drafts() const {
    std::map<int, tradeBoardViewSingle::Draft> drafts;
    for (int index : rows_->shownRows()) {
      const auto& row = rows_->row(index)->as<tradeBoardViewSingle>();
      drafts[row.shopID()] = row.draft();
    }
    return drafts;
  }
  void goOnWith(const std::map<int, tradeBoardViewSingle::Draft>& drafts) {
    for (int index : rows_->shownRows()) {
      auto& row = rows_->row(index)->as<tradeBoardViewSingle>();
      if (const auto draft = drafts.find(row.shopID()); draft != drafts.end())
        row.goOnWith(draft->second);
    }
    // Closes the keyboard if the offer that the player was typing for is gone.
    if (TextField* field = Keyboard::get().field(); field && !field->isShown())
      field->closeKeyboard();
  }

  void judgeTime() {
    const salesRoomAgCtrl::Phase phase = auction().getTimeAndStatus();
    const bool isRunning = phase.status == gSalesRoomStatus::WILL_END_STATUS;
    const double left = std::max(0.0, phase.time - serviceFunctions::systemTime());
    if (isRunning) {
      isOpen_ = true;
      time_->setTimeEndListener({});
    } else if (phase.status == gSalesRoomStatus::WILL_BEGIN_STATUS) {
      isOpen_ = false;
      time_->setTimeEndListener([this, left] {
        if (left > 0) req4Products();
      });
    }
    if (isOpen_) {
      VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE",
                       {{"guideModule", gGuideModule::AUCTION_INSIDE}});
      VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                       {{"step", gGuideModuleStepCfg_zym::AUCTION_INSIDE}});
    }
    time_->setTimeLast([key = isRunning ? "common_text_607" : "common_text_2818"](
                           const std::string& time, double) {
      return i18n(key, {{"time", time}});
    });
    if (left > 0) time_->beginTime(left);
    if (gzym()) placeClock();
  }

  void placeClock() {
    Text& label = node().at<Text>("Text_time");
    Node& clock = node().at("Image_clock");
    const double beside = (std::min(label.width(), kTimeWidth) + clock.width()) / 2 + 10;
    clock.setX(VornDFIsRA() ? beside : -beside);
  }

  void takeBackQuestion() {
    if (box_) box_->removeFromParent();
  }

  void popBuyWindow(const AuctionBid& bid) {
    takeBackQuestion();
    const std::string item = auctionText::item(bid.itemID, bid.itemNum);
    box_ = VornDShowMsgBox(i18n("common_text_2812",
                                {{"item", item}, {"gold", thousandsText(Value(bid.price).num())}}),
                           i18n("common_text_054"), i18n("common_text_185"),
                           own([this, bid](int answer) {
                             box_ = {};
                             if (answer == MSGBOX_CALLBACK_YES) send(bid);
                           }),
                           {.align = Align::Center})
               .node()
               .get();
  }

  void send(const AuctionBid& bid) {
    VornDCreatrNewLoading(this);
    auction().sendAddPlusMsg(bid.id, Value(bid.price).num()).then(own([this](const Answer& answer) {
      if (!answer.isDone()) updateScrollData();
    }));
  }

  bool isOpen_ = false;
  std::vector<AuctionOffer> offers_;
  Ref<WindowedList> rows_;
  Handle<timerLabel> time_;
  Weak<Node> box_;  // the box that asks before a bid
  Child<Node> resting_{this, "Center_Text_resting"};
  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
};

VIEW_CLASS(tradeBoardView);
VIEW_SAMPLE(tradeBoardView, [] { return Args{}; });
VIEW_PHASE(tradeBoardView, waiting, [] {
  auction().setStatus(gSalesRoomStatus::WILL_BEGIN_STATUS);
  return Args{};
});
