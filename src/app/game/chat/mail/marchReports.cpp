// When the report of the player's own march arrives, a tip shows how the march has ended.
#include "app/common/dialogs/tips.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/mailDef.h"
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

const FeatureEntry<AtLogin> ends({[](Context& flow) {
  flow.registerMsg("MESSAGE_GREEN_POINT_UPDATE", [](Context&, const Table& m) {
    constexpr double kJustNow = 5;  // seconds; older reports came while the player was away
    const auto mail = module<mailMgr>().query(m["mid"]);
    if (mail && isOfOwnMarch(*mail) &&
        mail->property().time() > serviceFunctions::systemTime() - kJustNow)
      VornDShowMsgTip(VornDHtmlEscape(mailTexts::title(*mail)));
  });
}});

}  // namespace
