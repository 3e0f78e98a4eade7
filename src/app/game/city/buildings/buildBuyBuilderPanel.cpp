// Hires the second builder for as long as the work needs.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/scene/arrangement.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

constexpr int kBuilderItem = 500501;
constexpr double kItemTime = 28800;  // seconds of hire for each item
constexpr int kDaysOfUnit = 2;
constexpr double kLeft = 200, kRight = 440, kMiddle = 320;

}  // namespace

class buildBuyBuilderPanel : public touchBaseView {
 public:
  void initData(const Args& data) override {  // the seconds that the work takes
    endTimer();
    buildTime_ = std::max(1.0, data[0].num());
    timer_ = VorndCreateTimer(this, [this](double) { openTimeUp(); });
    openTimeUp();
  }
  // Calls `handle` with MSGBOX_CALLBACK_YES when the builder has been hired, and without a value
  // when the player closes the panel. If the player chooses to use items, the second edition calls
  // it with MSGBOX_CALLBACK_NO, and the first edition doesn't call it.
  void setHandle(const Function& handle) { handle_ = handle; }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_BUILDER_OPEN", [this](const Table&) { builderCame(); });
  }

 protected:
  void ctor(const Args& params) override;

 private:
  double hireLeft() const;
  int terms() const;  // the number of two-day terms that the player buys
  double price() const { return terms() * gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD; }
  void openTimeUp();
  void buy();
  void builderCame() {
    exitView({MSGBOX_CALLBACK_YES});
    closePanel();
  }
  void useItems();
  void endTimer() {
    if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  }
  void exitView(const Args& result) {
    endTimer();
    if (Function handle = std::exchange(handle_, {})) handle(result);
  }

  Child<Text> message_{this, "Text_msg"}, gold_{this, "Text_gold"};
  Child<Node> buy_{this, "CCS_commonItemUse_buy"};
  Child<Button> item_{this, "Button_useTool"};
  Function handle_;
  double buildTime_ = 1;
  TimerId timer_ = 0;
};

VIEW_CLASS(buildBuyBuilderPanel);
VIEW_OPERATION(buildBuyBuilderPanel, setHandle);
VIEW_SAMPLE(buildBuyBuilderPanel, [] { return Args{259200}; });

void buildBuyBuilderPanel::ctor(const Args&) {
  showTitle(*this, i18n("common_text_843"));
  setCloseCallBack([this] {
    exitView({});
    return false;
  });
  const bool hasItems = module<backpackCtrl>().getItemCount(kBuilderItem) > 0, isRA = VornDFIsRA();
  item_->setVisible(hasItems);
  item_->setX(isRA ? kLeft : kRight);
  buy_->setX(!hasItems ? kMiddle : isRA ? kRight : kLeft);
  buy_->at<Text>("Text_title").setText(i18n("common_text_282"));
  Node& price = buy_->at("Node_price");
  Arrangement row = price.arrangement();
  row.gap.width = gzym() ? 2 : 10;
  price.setArrangement(row);
  bindClick(*buy_, own([this] { buy(); }));
  bindClick(*item_, own([this] { useItems(); }));
}

double buildBuyBuilderPanel::hireLeft() const {
  const auto hire = playerCity().queryQueue(gQueueTypeDef::charge_build_queue);
  return hire ? std::max(0.0, hire->getRemainTime()) : 0;
}

// At least one: the player may extend a hire that already covers the work.
int buildBuyBuilderPanel::terms() const {
  return std::max(
      1, int(std::ceil((buildTime_ - hireLeft()) / gConstValue::OPEN_BUILD_CHARGE_QUEUE_TIME)));
}

void buildBuyBuilderPanel::openTimeUp() {
  const double left = hireLeft();
  const int days = terms() * kDaysOfUnit;
  message_->setText(left > 0 ? i18n("common_text_861",
                                    {{"day", days}, {"time", VornDConvertSecondToString(left)}})
                             : i18n("common_text_842", {{"day", days}, {"gold", price()}}));
  gold_->setText(thousandsText(price()));
  if (left <= 0) endTimer();
}

void buildBuyBuilderPanel::buy() {
  if (!VornDEnoughGold(price())) return;
  VornDCreatrNewLoading(this);
  playerCity().openChargeQueueReq(terms());
}

void buildBuyBuilderPanel::useItems() {
  const int owned = int(module<backpackCtrl>().getItemCount(kBuilderItem));
  const int best = std::min(int(std::ceil(buildTime_ / kItemTime)), owned);
  openPanel("itemSingleUse", {Table{{"id", kBuilderItem}, {"count", owned}, {"bestNum", best}}});
  endTimer();
  if (gzym()) exitView({MSGBOX_CALLBACK_NO});
  closePanel();
}
