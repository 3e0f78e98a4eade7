#include "app/game/events/dailyQuests/dailyAwardTreasure.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/activities/newDailyQuestCtrl.h"

VIEW_CLASS(dailyAwardTreasure);

void dailyAwardTreasure::ctor(const Args&) {
  node().at("icon_yes").setVisible(false);
  setIsShowEffect(false);
  bindCellTap(node().at("btn_icon"), [this] { tapped(); });
}

bool dailyAwardTreasure::isReached() const {
  return record_.score() <= module<newDailyQuestCtrl>().getDailyPoint();
}
bool dailyAwardTreasure::isBought() const {
  return module<newDailyQuestCtrl>().isTreasureClaimed(record_.index());
}

void dailyAwardTreasure::initWithData(const PointTreasure& record) {
  record_ = record;
  showState();
  setIsShowEffect(!record.isReceived() && isReached());
}

void dailyAwardTreasure::showState() {
  node().at("Sprite_Mask").setVisible(!isReached());
  node().at("icon_yes").setVisible(isReached() && isBought());
  setChildText(node(), "Text_Point", Value(record_.score()).text());
}

void dailyAwardTreasure::setIsShowEffect(bool isShown) {
  for (const char* part :
       {"Node_effect_bg", "Node_effect_top", "Particle_1", "Particle_2", "Particle_3"})
    node().at(part).setVisible(isShown);
}

void dailyAwardTreasure::tapped() {
  if (!isReached())
    VornDShowMsgTip(i18n("common_text_2721", {{"score", record_.score()}}));
  else if (isBought())
    VornDShowMsgTip(i18n("common_text_2701"));
  else
    openPanel("dailyAwardTreasureDetail", {record_});
}
