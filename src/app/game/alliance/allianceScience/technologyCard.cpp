/*
 * Turns a technology's attributes and the alliance's single research queue into texts, a
 * percentage and a choice of view. isUnderResearch, askResearch and openTechnology all rest on
 * runningResearch, which queries the queue at each call, so nothing is cached between them.
 */
#include "app/game/alliance/allianceScience/technologyCard.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/game/alliance/allianceScience/allianceScienceInfoFullLvView.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/allianceWorks/allianceltCtrl.h"

int maxLevelOf(ScienceId technologyId) {
  return allianceltCtrl::scienceAttr(technologyId, gAScienceInfo::MAXLV).integer();
}

int maxStarsOf(ScienceId technologyId) {
  return allianceltCtrl::scienceAttr(technologyId, gAScienceInfo::MAXSTAR).integer();
}

std::string technologyLevelText(ScienceId technologyId, int lv) {
  return i18n("ZYM_common_text_4987", {{"lv1", lv}, {"lv2", maxLevelOf(technologyId)}});
}

std::string technologyEffectText(ScienceId technologyId, int lv) {
  // An effect of this type holds a fraction: 0.05 is multiplied to 5 before it becomes a
  // percentage. Other types are shown as they are.
  constexpr int kShare = 1;
  const allianceltCtrl::Effect effect = allianceltCtrl::getScienceValue(technologyId, lv);
  return effect.type == kShare ? percentText(effect.value * 100) : Value(effect.value).text();
}

std::optional<Queue> runningResearch() {
  return module<allianceScience>().queryQueue(SCIENCE_RESEARCH_QUEUE);
}

bool isUnderResearch(ScienceId technologyId) {
  const auto research = runningResearch();
  return research && research->data()["sciid"].num() == technologyId.num();
}

double percentDone(const Queue& research) {
  const double total = research.totaltime();
  // With a total of 200 and 50 remaining this gives (200 - 50) * 100 / 200 = 75. A total of zero
  // or less counts as finished, which also avoids dividing by zero.
  return total > 0 ? (total - research.getRemainTime()) * 100 / total : 100;
}

bool askResearch(ScienceId technologyId, Node& button) {
  // The running research is tested first, so while one runs even a member without the rank gets
  // that tip.
  const char* refusal = runningResearch()               ? "common_text_653"
                        : !allianceDesRead::checkRank() ? "common_text_203"
                                                        : nullptr;
  if (refusal) {
    VornDShowMsgTip(i18n(refusal), {}, &button);
    return false;
  }
  module<allianceScience>().reqResearchSci(technologyId.integer());
  return true;
}

void openTechnology(const TechnologyCard& card) {
  const AllianceTechnology technology = card.data();
  const int id = technology.id();
  const bool isFull = technology.lv() >= maxLevelOf(id);
  // A locked group's data holds only the id, so isOpened has to be tested along with the other two
  // conditions.
  if (card.isOpened() && technology.takesDonations() && !isUnderResearch(id))
    return void(openPanel("allianceScienceInfoView", {technology}));
  auto view = VornDCreatePanel("allianceScienceInfoFullLvView").as<allianceScienceInfoFullLvView>();
  // Locked or complete technologies are settled first. What remains is unlocked and below its
  // highest level, and is either being researched or ready for it.
  if (!card.isOpened() || isFull) {
    view->showFullLv(card);
    view->show();
  } else if (isUnderResearch(id)) {
    view->show();  // the clock of the view runs only on stage
    view->showResearching(card);
  } else {
    view->showReadyResearch(card);
    view->show();
  }
}
