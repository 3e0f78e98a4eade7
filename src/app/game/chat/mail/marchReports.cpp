// When the report of the player's own march arrives, a tip shows how the march has ended.
#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/state/player/ownUid.h"

namespace {

bool isOfOwnMarch(const Mail& mail) {
  switch (mail.property().mailType()) {
    case gMailType::BATTLE_REPORT:
      return mailTexts::isOwnAttack(mail);
    case gMailType::SCOUT_REPORT:
      return true;
    case gMailType::RESOURCE_HELP_REPORT:
      return mail.property().sender() == ownUid();
  }
  return false;
}

double newestMail() {
  double newest = 0;
  for (const Mail& mail : module<mailMgr>().getMails())
    newest = std::max(newest, double(mail.getID()));
  return newest;
}

const FeatureEntry<AtLogin> ends({[](Context& flow) {
  flow.v.set("known", newestMail());
  flow.registerMsg("MESSAGE_GREEN_POINT_UPDATE", [](Context& flow, const Table& m) {
    if (m["type"] != Value(GREEN_POINT_NOTICE_TYPE::MAIL)) return;
    const double known = flow.v["known"].num();
    flow.v.set("known", newestMail());
    for (const Mail& mail : module<mailMgr>().getMails())
      if (mail.getID() > known && isOfOwnMarch(mail))
        VornDShowMsgTip(VornDHtmlEscape(mailTexts::title(mail)));
  });
}});

}  // namespace
