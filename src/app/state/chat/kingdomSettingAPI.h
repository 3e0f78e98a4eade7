// The castle levels that players need to write in chats, on boards and in mails.
#pragma once

namespace kingdomSettingAPI {

struct Permission {
  bool isAllowed;
  int level;  // the castle level that is needed
};
Permission canChatInWorld();
Permission canChatInAlliance();
Permission canUseKingdomBugle();
Permission canSendChatMail();
Permission canLeaveMsgInAlliance();

}  // namespace kingdomSettingAPI
