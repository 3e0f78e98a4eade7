#include "app/game/city/cityBuffs/citybuffProgressBar.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/state/contests/conquestWarCtrl.h"

VIEW_CLASS(citybuffProgressBar);

void citybuffProgressBar::ctor(const Args&) {
  timer_ = VornDCreateTimerLabel(*time_);
  time_->setText(VornDConvertSecondToString(0));
}

void citybuffProgressBar::resetSize(double width, double height) {
  for (Node* part : {static_cast<Node*>(&*bar_), &*ground_}) part->setSize(width, height);
}

void citybuffProgressBar::setVisible(bool isVisible) {
  for (Node* part : {static_cast<Node*>(&*bar_), &*ground_, static_cast<Node*>(&*time_)})
    part->setVisible(isVisible);
}

void citybuffProgressBar::run(double total, Fn<double()> secondsLeft) {
  if (secondsLeft() <= 0) return setVisible(false);
  setVisible(true);
  timer_->setTimeLast([this, total](const std::string& time, double left) {
    bar_->setPercent(total > 0 ? std::min(100.0, left / total * 100) : 100);
    return i18n("common_text_421", {{"time", time}});
  });
  timer_->setTimeEndListener([this] { setVisible(false); });
  timer_->beginTimeNode(std::move(secondsLeft));
}

void citybuffProgressBar::countDown(double seconds, double total) {
  const double end = serviceFunctions::systemTime() + seconds;
  run(total, [end] { return end - serviceFunctions::systemTime(); });
}

void citybuffProgressBar::initData(const CityBuff& buff) {
  run(buff.getProperty("time").num(), [effect = buff.property().effect()] {
    const std::optional<CityBuff> now = module<buffCtrl>().queryCityBuff(effect);
    return now ? now->getRemainTime() : 0;
  });
}

void citybuffProgressBar::initKingBattleData() {
  countDown(module<conquestWarCtrl>().getConquestWarWinBuffLefttime().value_or(0),
            CONQUESTWAR_WIN_BUFF_LASTTIME);
}

void citybuffProgressBar::initCastleAppearance(double remain, double allTime) {
  countDown(remain, allTime);
}

void citybuffProgressBar::initRemainsWarBuff(const Table& buffData) {
  const double end = buffData["endTime"].num(), begin = buffData["beginTime"].num();
  const auto left = [end] { return std::max(0.0, end - serviceFunctions::systemTime()); };
  if (left() <= 0) return;
  run(begin > 0 ? std::max(1.0, end - begin) : 1, left);
  timer_->setTimeEndListener([] { VornDSendMessage("MESSAGE_SERVER_REMAINS_WAR_BUFF_REFRESH"); });
}
