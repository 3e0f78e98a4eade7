#include "app/game/alliance/allianceMembers/memberListPanel.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/game/alliance/allianceMembers/memberLists.h"
#include "app/state/alliance/allianceMgr.h"

void memberListPanel::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS", "MESSAGE_ALLIANCE_OPERATION",
                    "MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED", "MESSAGE_LORDINFO_SHAPE"},
                   [this](const Table& message) { refresh(message); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", [this](const Table& message) {
    if (isOwnAid_) onMemberUpdate(message);
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_MEMBER_LIST_CLOSE",
                  [this](const Table&) { closePanel(); });
}
