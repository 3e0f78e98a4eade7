// Finishes a queue immediately, for gold. The price falls while the box is open.
#include "app/common/dialogs/commonBuyBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/queueCtrl.h"

class commonSpeedUpBox : public commonBuyBox {
 public:
  // {msg, handle, data = the queue's record, tableArgv = {isMaterialFactory}}
  void initData(const Args& data) override {
    const Value& record = data[0];
    queue_ = record["data"];
    isMaterialFactory_ = record["tableArgv"]["isMaterialFactory"].isTrue();
    std::string msg = record["msg"].text();
    commonBuyBox::initData({Table{{"msg", msg.empty() ? i18n("common_text_765") : msg},
                                  {"gold", price()},
                                  {"title", i18n("common_text_speed_up")},
                                  {"costTime", queue_.getRemainTime()}}});
    showPrice();
    handle_ = record["handle"].function();
    btnYes->onClick([this] { speedUp(); });
    node().every(1, [this](double) { tick(); });
  }

  void onExitPanel() override {
    commonBuyBox::onExitPanel();
    std::exchange(handle_, {})({Value(MSGBOX_CALLBACK_CANCEL), Value(&node())});
  }

 private:
  // Updates price and time, and closes the box when the work ends. That can happen early: when
  // allies help, or when the server confirms that the player has cancelled the work.
  void tick() {
    if (isOver()) return closePanel();
    showPrice();
    setRemainTime(queue_.getRemainTime());
  }

  // Whether the work has ended. The queue may already be running for the next work.
  bool isOver() const {
    const auto running = module<queueCtrl>().queryQueue(queue_.qtype());
    return queue_.getRemainTime() <= 0 || !running || running->table != queue_.table;
  }

  bool isFree() const { return module<queueCtrl>().endsFree(queue_.qtype()); }

  double price() const {
    return module<queueCtrl>().getSpeedUpGold(queue_.qtype(), isMaterialFactory_);
  }

  void showPrice() {
    isFree() ? setChildText(node(), "Text_gold", i18n("common_text_free")) : setGoldLabel(price());
  }

  // The box stays until the queue has ended: the request may be refused.
  void speedUp() {
    VornDPlaySound();
    if (isOver()) return closePanel();
    if (price() > 0 && !VornDEnoughGold(price())) return;
    int qtype = queue_.qtype();
    const int kind = isFree() ? SPEEDUP_TYPE::FREE : SPEEDUP_TYPE::GOLD;
    module<queueCtrl>().speedUpQueueReq(qtype, kind).then(own([this, qtype](const Answer& answer) {
      if (!handle_ || (!answer.isDone() && module<queueCtrl>().queryQueue(qtype))) return;
      Function handle = std::exchange(handle_, {});
      Handle<commonSpeedUpBox> alive(this);
      closePanel();
      handle({Value(MSGBOX_CALLBACK_SPEEDUP), Value(&node())});
    }));
  }

  Queue queue_;
  Function handle_;
  bool isMaterialFactory_ = false;
};

VIEW_CLASS(commonSpeedUpBox, .layout = "commonBuyBox");
VIEW_SAMPLE(commonSpeedUpBox, [] {
  return Args{Table{{"data", askModule("queues", "start", {1, 3600})}}};
});
