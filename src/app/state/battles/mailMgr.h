// All mails of the player, and the battles that they report with their replays.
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
    FIELD(Table, data)    // its fields depend on the type
    FIELD(bool, isRead)
  };
  FIELD(Property, property)
  long long getID() const { return property().mid(); }
  bool isVoiceMsgView() const;  // whether the mail's voice message was heard
  // The arena lists the reports of its fights itself. Letters to an alliance are read by who is in
  // it: they wait for the player while he isn't.
  bool isInMailbox() const;
};

class mailMgr : public PlayerModule {
 public:
  mailMgr();

  std::optional<Mail> query(MailId mid) const;
  List<Mail> getMails() const;  // the newest last
  int getUnreadCount() const;   // letters and prizes; only without any, reports of battles
  // A mail of what somebody shares or a report tells: {mailType, source, brief, data, serverData}.
  // It belongs to nobody yet. Nothing when the content tells nothing.
  std::optional<Mail> create(const Table& content) const;
  // Gives the mail its number, if it has none, and its place among the player's.
  void add(Mail mail);

  // ---- the realm's battles
  // Decides a battle, and keeps its replay and the player's report of it. `warType` is a gWarType,
  // 0 between players.
  FoughtBattle fight(const Fighter& attacker, const Fighter& defender, int mailType,
                     int warType = 0);
  std::optional<BattleInfo> getReplay(const std::string& recordKey) const;
};
