// The castle levels from which players may write in the kingdom's chats, boards and mails.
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
