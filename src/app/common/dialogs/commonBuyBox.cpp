/*
 * Adds a price row and an optional countdown to the message box. The base class asks `lines` for
 * the rows each time it arranges the box, so a hidden countdown takes up no space. At the end of
 * the countdown the box closes without an answer.
 */
#include "app/common/dialogs/commonBuyBox.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"

VIEW_CLASS(commonBuyBox);
VIEW_OPERATION(commonBuyBox, setHandle);
VIEW_OPERATION(commonBuyBox, setBtnBuy);
VIEW_OPERATION(commonBuyBox, setGoldLabel);
VIEW_OPERATION(commonBuyBox, setRemainTime);
VIEW_SAMPLE(commonBuyBox, [] {
  return Args{Table{{"msg", i18n("common_text_sample")},
                    {"gold", 1200},
                    {"title", i18n("common_text_204")},
                    {"costTime", 90}}};
});

void commonBuyBox::ctor(const Args& params) {
  commonPromptBox::ctor(params);
  time_->setVisible(false);
}

void commonBuyBox::initData(const Args& data) {
  const Value& record = data[0];
  setGoldLabel(record["gold"].num());
  // Kept on the node because the handler receives the node and can read it there.
  node().fields().set("parameter", record["parameter"]);
  // The record's `title` fills the content's second field, `yes`: it labels the buy button, and
  // the box gets neither a heading nor a second button.
  commonPromptBox::initData(MsgBoxContent{record["msg"].text(), record["title"].text()});
  if (double seconds = record["costTime"].num(); seconds > 0) setRemainTime(seconds);
}

void commonBuyBox::setHandle(const Function& handle) {
  commonPromptBox::setHandle([handle](int result, commonPromptBox& box) {
    handle({Value(result), Value(&box.node())});
  });
}

void commonBuyBox::setBtnBuy(bool canBuy) { btnYes->setEnabled(canBuy); }

void commonBuyBox::setUseToolStyle(const Value& icon) {
  if (icon.isText()) goldIcon_->setFrame(icon.view());
}

void commonBuyBox::setGoldLabel(double gold) { gold_->setText(thousandsText(gold)); }

void commonBuyBox::setRemainTime(double seconds) {
  time_->setVisible(seconds > 0);
  Handle<timerLabel> timer = VornDCreateTimerLabel(*time_);
  timer->setTimeEndListener(own([this] { closePanel(); }));
  timer->beginTime(seconds);
  arrange();
}

std::vector<Node*> commonBuyBox::lines() {
  std::vector<Node*> all = commonPromptBox::lines();
  // The list runs from bottom to top, so the price lies directly above the buttons and the time
  // above the price.
  all.insert(all.begin(), {&*price_, &*time_});
  return all;
}
