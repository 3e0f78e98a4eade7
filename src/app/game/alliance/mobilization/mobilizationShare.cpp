/*
 * Turns a member's score into a percentage of the alliance's total, and picks the invitation by
 * edition.
 */
#include "app/game/alliance/mobilization/mobilizationShare.h"

#include <algorithm>
#include <cstdio>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/contests/playerMobilizationCtrl.h"

std::string mobilizationShareText(double score) {
  const double total = module<playerMobilizationCtrl>().getGroupRankInfo()["score"].num();
  char text[16];
  // The share is capped: 300 of 2400 gives "12.50", 50 of 40 gives "100.00". A total of 0 gives
  // "0.00" instead of a division by zero.
  std::snprintf(text, sizeof text, "%.2f", total > 0 ? std::min(1.0, score / total) * 100 : 0);
  return i18n("alliance_task_text_03", {{"percentage", leftToRight(VornDAddPercentSign(text))}});
}

std::string mobilizationInvitation() {
  return i18n(gzym() ? "ZYM_common_text_4773" : "common_text_4774");
}
