#include "app/state/battles/mailMgr.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/battles/battleRule.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

PLAYER_MODULE(mailMgr);
MODULE_OPERATION(mailMgr, create);
MODULE_OPERATION(mailMgr, query);

namespace {

constexpr double kHeavyLoss =
    0.2;  // of the enemy's soldiers: a loser who killed fewer lost heavily

int sourceOf(int mailType, bool isAttacker, bool isWin) {
  using namespace gMailSource;
  if (mailType == gMailType::ARENA_BATTLE) return isWin ? ARENA_BATTLE_WIN : ARENA_BATTLE_LOSE;
  if (isAttacker) return isWin ? ATTACT_CITY_VICTORY : ATTACT_CITY_LOSE;
  return isWin ? DEFENSE_CITY_VICTORY : DEFENSE_CITY_LOSE;
}

// A player of the realm by his id; what the file tells besides stays.
Fighter fighterOf(const Table& row) {
  Table info = row.copy();
  if (auto lord = module<realmWorld>().lord(row["uid"])) info.merge(lord->uinfo().table);
  return Table{{"info", info}, {"armies", row["armies"]}, {"heros", row["heros"]}};
}

// Rankings tell heads and alliances under other names.
Fighter completed(const Fighter& fighter) {
  Table info = fighter.info().copy();
  for (auto [name, other] : {std::pair{"iconID", "imageId"}, std::pair{"allianceAbbr", "abbr"}})
    if (info[name].isNothing()) info.set(name, info[other]);
  Fighter whole = fighter.table.copy();
  whole.info(info);
  return whole;
}

double countOf(const Table& left) {
  double count = 0;
  for (const Table::Entry& e : left) count += e.value.num();
  return count;
}

// The captain's army stands for all; the others are only named.
Table armiesOf(const Table& army, const Fighter& fighter) {
  Table armies = Table::list({army});
  for (const Value& uid : fighter.companions().values())
    armies.push(Table{{"uinfo", Table{{"id", uid}}}, {"detailInfo", Table()}});
  return armies;
}

Table sideOf(const Table& army, const Fighter& fighter) {
  return {{"uinfo", army["uinfo"]},
          {"allianceInfo", Table{{"abbr", fighter.info()["allianceAbbr"].text()}}}};
}

}  // namespace

bool Mail::isVoiceMsgView() const { return property().data()["isRead"].isTrue(); }

// The realm's file tells battles by who fought; they are decided once.
mailMgr::mailMgr() {
  Table told = records("mails");
  const Table file = told["mails"].table();
  if (file.isEmpty()) return;
  told.set("mails", {});
  told.merge({{"all", Table()}, {"replays", Table()}});
  for (const Value& row : file.values()) {
    if (!row["fight"].isTable()) {
      getMails().push(Table{{"property", row}});
      continue;
    }
    const Table fought = row["fight"].table();
    fight(fighterOf(fought["attacker"].table()), fighterOf(fought["defender"].table()),
          row["mailType"].integer(), fought["warType"].integer());
    Mail::Property report = getMails()[getMails().size()].property();
    report.time(row["time"].num());
    report.isRead(row["isRead"].isTrue());
  }
}

List<Mail> mailMgr::getMails() const { return records("mails")["all"].table(); }

std::optional<Mail> mailMgr::query(const Value& mid) const {
  for (const Mail& mail : getMails())
    if (mail.property().mid() == mid.num()) return mail;
  return {};
}

int mailMgr::getUnreadCount() const {
  int count = 0;
  for (const Mail& mail : getMails()) count += !mail.property().isRead();
  return count;
}

std::optional<Mail> mailMgr::create(const Table& content) const {
  if (!content["data"].isTable() && !content["brief"].isTable()) return {};
  return Mail(Table{{"property", content.copy()}});
}

void mailMgr::add(Mail mail) {
  Mail::Property property = mail.property();
  if (!property.mid()) {
    long long newest = 0;
    for (const Mail& other : getMails()) newest = std::max(newest, other.property().mid());
    property.mid(newest + 1);
  }
  if (!property.time()) property.time(serviceFunctions::systemTime());
  getMails().push(mail);
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::MAIL}});
}

FoughtBattle mailMgr::fight(const Fighter& one, const Fighter& other, int mailType, int warType) {
  const Fighter attacker = completed(one), defender = completed(other);
  const battleRule::Outcome outcome = battleRule::fight(attacker, defender, warType);
  const bool isAtkWin = outcome.battle.isAtkWin();
  Table replays = records("mails")["replays"].table();
  const std::string recordKey = "battle_" + std::to_string(replays.count() + 1);
  replays.set(recordKey, outcome.battle);

  const double attackLeft = countOf(outcome.attackLeft);
  const double defendLeft = countOf(outcome.defenceLeft);
  const bool isAttacker =
      attacker.info()["uid"] == Value(ownUid()) || placeOfId(attacker.companions(), ownUid()) > 0;
  const bool isWin = isAttacker == isAtkWin;
  const double kills = isAttacker ? outcome.attackKills : outcome.defenceKills;
  const double enemies = kills + (isAttacker ? defendLeft : attackLeft);
  Mail report = Table{
      {"property",
       Table{{"sender", 0},
             {"mailType", mailType},
             {"source", sourceOf(mailType, isAttacker, isWin)},
             {"isRead", false},
             {"data",
              Table{{"recordKey", recordKey},
                    {"warType", warType},
                    {"result", isAtkWin ? 0 : 1},
                    {"isHeavyLose", !isWin && kills < enemies * kHeavyLoss ? 1 : 0},
                    {"defenderUid", defender.info()["uid"]},
                    {"playerInfo1", sideOf(outcome.attackArmy, attacker)},
                    {"playerInfo2", sideOf(outcome.defenceArmy, defender)},
                    {"battleInfo",
                     Table{{"attackArmyInfo", armiesOf(outcome.attackArmy, attacker)},
                           {"defenceArmyInfo", armiesOf(outcome.defenceArmy, defender)}}}}}}}};
  add(report);
  return Table{{"isAttackWin", isAtkWin},          {"recordKey", recordKey},
               {"mailId", report.getID()},         {"attackKillSum", outcome.attackKills},
               {"attackRemain", attackLeft},       {"attackHeros", attacker.heros()},
               {"attackLeft", outcome.attackLeft}, {"defendKillSum", outcome.defenceKills},
               {"defendRemain", defendLeft},       {"defendHeros", defender.heros()},
               {"defendLeft", outcome.defenceLeft}};
}

std::optional<BattleInfo> mailMgr::getReplay(const std::string& recordKey) const {
  const Value replay = records("mails")["replays"][recordKey];
  return replay.isTable() ? std::optional<BattleInfo>(replay) : std::nullopt;
}
