#include "app/realm/contests/prizes.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/chat/mailDef.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/mails.h"
#include "app/state/overall/publicRead.h"

void givePrizes(const std::string& reason, const std::vector<Prize>& prizes) {
  if (prizes.empty()) return;
  std::string content = reason;
  for (const Prize& prize : prizes) {
    playerGoods::gain(prize.id, prize.count);
    content += "\n" + i18n("common_text_1000", {{"name", publicRead::getName(prize.id)},
                                                {"msg", thousandsText(prize.count)}});
  }
  mails::add(Table{{"property", Table{{"sender", 0},
                                      {"mailType", gMailType::ACTIVITY_NOTICE},
                                      {"isRead", false},
                                      {"data", Table{{"title", reason}, {"content", content}}}}}});
}
