// From which castle level on the kingdom lets a player speak.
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
