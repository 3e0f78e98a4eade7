// Shortens a queue with the player's items, or ends it for gold.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/itemUseView.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"

class commonSpeedUpByItemBox : public itemUseView {
 public:
  // The queue's type, and a function that gets MSGBOX_CALLBACK_SPEEDUP after each use.
  void initData(const Args& data) override {
    qtype_ = data[0].integer();
    if (data[1].isFunction()) setHandle(data[1].function());
    refresh();
    tick();
    node().every(1, [this](double) { tick(); });
  }

  void setHandle(const Function& handle) { handle_ = handle; }

  void onMessageListener() override {
    itemUseView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_ITEM_SPEED_UP_BACK", [this](const Table& used) {
      if (used["qtype"].num() != qtype_) return;
      tick();
      handle_({Value(MSGBOX_CALLBACK_SPEEDUP), Value(&node())});
    });
  }

 protected:
  void ctor(const Args& params) override {
    itemUseView::ctor(params);
    bar_ = createView<commonProgressBar>(progress_.get());
    des_->setText(i18n("common_text_speed_up_des"));
    goldButton_->onClick([this] {
      VornDPlaySound();
      if (!module<queueCtrl>().queryQueue(qtype_)) return tick();
      if (const double gold = price(); gold <= 0 || VornDEnoughGold(gold)) finish();
    });
  }

  // Items that only serve this kind of work come first, because the general ones are useful
  // elsewhere, too.
  Table items() override {
    Table own, general;
    for (const Value& id : backpackltCtrl::ids().values())
      if (backpackltCtrl::isSpeedUpFor(id, qtype_))
        (backpackltCtrl::getSpeedUpType(id) == 0 ? general : own).push(id);
    for (const Value& id : general.values()) own.push(id);
    return own;
  }
  std::string title() const override { return i18n("common_text_speed_up"); }
  bool hasHeader() const override { return true; }
  Value useExtra() const override { return Table{{"qtype", qtype_}}; }

  // Uses the item. If the rest of the work is free, finishes the work without it.
  void use(int itemId) override {
    if (module<queueCtrl>().endsFree(qtype_)) return finish();
    order(itemId);
  }

 private:
  double price() const { return module<queueCtrl>().getSpeedUpGold(qtype_); }

  void finish() {
    const int kind = price() > 0 ? SPEEDUP_TYPE::GOLD : SPEEDUP_TYPE::FREE;
    module<queueCtrl>().speedUpQueueReq(qtype_, kind).then(own([this](const Answer&) { tick(); }));
  }

  void tick() {
    auto queue = module<queueCtrl>().queryQueue(qtype_);
    if (!queue) return closePanel();
    double left = queue->getRemainTime(), total = std::max(queue->totaltime(), left);
    progress_->setVisible(true);
    bar_->setProgressDate({total, total - left});
    bar_->setProgressText(VornDConvertSecondToString(left));
    const double gold = price();
    showGoldButton(i18n("common_text_finish_now"),
                   gold > 0 ? thousandsText(gold) : i18n("common_text_free"));
  }

  int qtype_ = 0;
  Function handle_;
  Handle<commonProgressBar> bar_;
};

VIEW_CLASS(commonSpeedUpByItemBox, .layout = "itemUseView");
VIEW_OPERATION(commonSpeedUpByItemBox, setHandle);
VIEW_SAMPLE(commonSpeedUpByItemBox, [] {
  return Args{askModule("queues", "start", {1, 7200})["qtype"]};
});
