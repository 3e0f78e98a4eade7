#include "app/game/city/research/researchQueue.h"

#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/scene/secondTap.h"

namespace researchQueue {

std::optional<Queue> running(int qtype) { return module<queueCtrl>().queryQueue(qtype); }

bool isFree(const Queue& queue) {
  return queue.getRemainTime() <= module<technologyCtrl>().getFreeSpeedUpTime();
}

double percentDone(const Queue& queue) {
  const double total = queue.totaltime();
  return total > 0 ? (total - queue.getRemainTime()) * 100 / total : 100;
}

void finishFree(int qtype) { module<queueCtrl>().speedUpQueueReq(qtype, SPEEDUP_TYPE::FREE); }

Offer offer(const Queue& queue) {
  if (module<queueCtrl>().isNeedReqHelp(queue.qtype()))
    return {"zym_common_btn_claim_small.png", i18n("common_text_193")};
  return {"zym_common_btn_green_long.png", i18n("common_text_018")};
}

void takeOffer(const Queue& queue, const Fn<void(const Offer& next)>& show) {
  if (isSecondTap()) return;  // the button may already show the next offer in place of "Help"
  if (!module<queueCtrl>().isNeedReqHelp(queue.qtype()))
    return void(openPanel("commonSpeedUpByItemBox", {queue.qtype()}));
  show({"zym_common_btn_green_long.png", i18n("common_text_018")});
  module<allianceHelp>().reqHelpQueue(queue.qtype());
}

std::string freeTip() {
  const double minutes = std::floor(module<technologyCtrl>().getFreeSpeedUpTime() / 60);
  return i18n_html("accelerate_text_02", {{"time1", minutes}},
                   {{"time1", inColor("#006401")}, {"__default", inColor("#414141")}});
}

bool isLuckyDay() {
  return module<luckyDayActivityCtrl>().getCurEffectType() ==
         gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH;
}

std::string luckyText() {
  const luckyDayActivityCtrl& day = module<luckyDayActivityCtrl>();
  const std::string share = percentText(day.getDiscount());
  return i18n("common_text_2659",
              {{"des", i18n("common_text_2662", {{"count", share}})},
               {"time", VornDConvertSecondToString(day.getCurEffectLeftTime())}});
}

}  // namespace researchQueue
