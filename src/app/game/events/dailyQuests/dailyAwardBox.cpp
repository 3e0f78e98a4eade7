#include "app/game/events/dailyQuests/dailyAwardBox.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/utilText.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/text/text.h"

VIEW_CLASS(dailyAwardBox);

dailyAwardBox::Cfg dailyAwardBox::initCfg() const {
  return {"task_0%d.png", {0, 255, 0}, {255, 255, 255}};
}

void dailyAwardBox::ctor(const Args&) {
  for (const char* part : {"imgRight", "Node_effect_box"}) node().at(part).setVisible(false);
  Node &button = node().at("btn_box"), &picture = node().at("img_box");
  button.setSwallowsTouches(false);
  button.onTouch([this, &picture, scale = picture.scale()](const Touch& touch) {
    const bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    picture.setScale(isOver ? scale : scale + 0.05);
    if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
    VornDPlaySound();
    tapped();
  });
}

void dailyAwardBox::initWithData(const PointChest& record) {
  record_ = record;
  setChildText(node(), "text_score", Value(record.goal()).text());
  if (!record.isUpdate()) {
    chgBoxState(record.isReceived());
  } else if (record.isReceived() && !oldReceived_) {
    setIsShowEffect(true);
  }
  oldReceived_ = record.isReceived();
  node().at("img_box").showFrame(string::format(initCfg().icon, {record.index()}));
}

void dailyAwardBox::chgBoxState(bool isClaimed) {
  if (isClaimed) ++receiveRed_;
  for (const char* part : {"imgRight", "Node_effect_box"}) node().at(part).setVisible(isClaimed);
  VornDSetNodeGray(&node().at("img_box"), !isClaimed, true);
  const Cfg cfg = initCfg();
  node().at<Text>("text_score").setTextColor(isClaimed ? cfg.claimed : cfg.unclaimed);
}

void dailyAwardBox::tapped() { openPanel("dailyAwardBoxDetail", {record_}); }
