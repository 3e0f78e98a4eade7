/*
 * Routes messages about members to the hooks of the derived screen, and fits the list's height to
 * the bottom bar.
 */
#include "app/game/alliance/allianceMembers/memberListPanel.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/game/alliance/allianceMembers/memberLists.h"

static constexpr double kBarHeight = 99;

void memberListPanel::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS", "MESSAGE_ALLIANCE_OPERATION",
                    "MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED", "MESSAGE_LORDINFO_SHAPE"},
                   [this](const Table& message) { refresh(message); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE", [this](const Table& message) {
    if (!isOwn()) return;
    // Comes first because the update may follow the player's admission, when the bar is still
    // hidden.
    showBar();
    onMemberUpdate(message);
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_MEMBER_LIST_CLOSE",
                  [this](const Table&) { closePanel(); });
}

bool memberListPanel::isOwn() const { return memberLists::isOwn(aid_); }

void memberListPanel::showBar() {
  // The height changes by a difference, so it may change only together with the bar's visibility.
  if (bottom_->isVisible() == isOwn()) return;
  bottom_->setVisible(isOwn());
  list_->setSize(list_->width(), list_->height() + (isOwn() ? -kBarHeight : kBarHeight));
}
