// All mails of the player, and the battles that they report, with replays.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/battles/battleRecords.h"

struct Mail : Record {
  RECORD(Mail)
  struct Property : Record {
    RECORD(Property)
    FIELD(long long, mid)
    FIELD(long long, sender)
    FIELD(double, time)
    FIELD(int, mailType)  // gMailType
    FIELD(int, source)    // gMailSource
    FIELD(Table, data)    // fields depend on the type
    FIELD(bool, isRead)
  };
  FIELD(Property, property)
  long long getID() const { return property().mid(); }
  bool isVoiceMsgView() const;  // whether its voice message was heard, or is the player's own
  // Whether the mailbox lists the mail. It leaves out reports of arena fights, which the arena
  // lists itself, and letters to an alliance that the player isn't in at the moment.
  bool isInMailbox() const;
};

class mailMgr : public PlayerModule {
 public:
  mailMgr();

  std::optional<Mail> query(MailId mid) const;
  List<Mail> getMails() const;  // the newest last
  int getUnreadCount() const;
  // Makes a mail from the content of a report or a shared mail, {mailType, source, brief, data,
  // serverData}, without adding it to the player's mails. Returns nothing if both `brief` and
  // `data` are missing.
  std::optional<Mail> create(const Table& content) const;

  // ---- the realm's battles
  // Decides a battle, and saves its replay and the player's report of it. `warType` is a gWarType,
  // 0 between players.
  FoughtBattle fight(const Fighter& attacker, const Fighter& defender, int mailType,
                     int warType = 0);
  std::optional<BattleInfo> getReplay(const std::string& recordKey) const;
};
