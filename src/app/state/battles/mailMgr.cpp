/*
 * Reads the player's mails and replays from the "mails" records. query and getUnreadCount both
 * walk through getMails, but only the count leaves out what isInMailbox hides.
 */
#include "app/state/battles/mailMgr.h"

#include "app/constdef/chat/mailDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(mailMgr);
MODULE_OPERATION(mailMgr, create);
MODULE_OPERATION(mailMgr, query);

bool Mail::isVoiceMsgView() const {
  return property().sender() == ownUid() || property().data()["isRead"].isTrue();
}

bool Mail::isInMailbox() const {
  const int type = property().mailType();
  // A letter to an alliance is listed only while its target is the player's present alliance, so
  // changing alliances changes the list and the unread count.
  if (type == gMailType::ALLIANCE_GROUP_MAIL)
    return property().table["target"].num() == double(module<allianceMgr>().getOwnAid());
  return type != gMailType::ARENA_BATTLE;
}

mailMgr::mailMgr() = default;

List<Mail> mailMgr::getMails() const { return records("mails")["all"].table(); }

// Searches hidden mails too, so a report of an arena fight can be found by its id.
std::optional<Mail> mailMgr::query(MailId mid) const {
  for (const Mail& mail : getMails())
    if (mail.property().mid() == mid.num()) return mail;
  return {};
}

int mailMgr::getUnreadCount() const {
  int count = 0;
  for (const Mail& mail : getMails()) count += mail.isInMailbox() && !mail.property().isRead();
  return count;
}

// One of the two tables is enough. The content becomes the mail's `property`, where the other
// methods look for its fields.
std::optional<Mail> mailMgr::create(const Table& content) const {
  if (!content["data"].isTable() && !content["brief"].isTable()) return {};
  return Mail(Table{{"property", content.copy()}});
}

// A key without a saved replay gives nothing, so callers must check the result.
std::optional<BattleInfo> mailMgr::getReplay(const std::string& recordKey) const {
  const Value replay = records("mails")["replays"][recordKey];
  return replay.isTable() ? std::optional<BattleInfo>(replay) : std::nullopt;
}
