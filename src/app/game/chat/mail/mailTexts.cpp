#include "app/game/chat/mail/mailTexts.h"

#include "app/common/language/i18n.h"
#include "app/constdef/chat/mailDef.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/player/ownUid.h"

static std::string titleOfOthers(const Table& data) {
  const bool isAtkWin = data["result"] == 0;
  return i18n("Alliance_gift_013",
              {{"nickname", mailTexts::nameOf(data[isAtkWin ? "playerInfo1" : "playerInfo2"])},
               {"name", mailTexts::nameOf(data[isAtkWin ? "playerInfo2" : "playerInfo1"])}});
}

bool mailTexts::isReport(const Mail& mail) {
  return mail.property().data()["battleInfo"].isTable();
}

bool mailTexts::isInvitation(const Mail& mail) {
  return mail.property().mailType() == gMailType::ALLIANCE_INTRODUCE;
}

bool mailTexts::isOwnAttack(const Mail& mail) {
  return mailFunctions::getIsPlayerAttack(ownUid(), mail.property().data()["battleInfo"]);
}

bool mailTexts::hasFought(const Mail& mail) {
  const Value battle = mail.property().data()["battleInfo"];
  for (const char* side : {"attackArmyInfo", "defenceArmyInfo"})
    for (const Value& army : battle[side].table().values())
      if (army["uinfo"]["id"].num() == double(ownUid())) return true;
  return false;
}

std::string mailTexts::nameOf(const Value& side) {
  return mailFunctions::getWrappedName(side["allianceInfo"]["abbr"],
                                       mailFunctions::getFighterName(side["uinfo"]));
}

std::string mailTexts::title(const Mail& mail) {
  const Table data = mail.property().data();
  if (data.has("title")) return mailFunctions::getTold(data["title"]);
  if (isReport(mail)) {
    if (!hasFought(mail)) return titleOfOthers(data);
    const bool isAttack = isOwnAttack(mail), isWon = mailFunctions::isOwnSuccess(mail);
    const char* key = isAttack ? isWon ? "mail_attack_won" : "mail_attack_lost"
                      : isWon  ? "mail_defence_won"
                               : "mail_defence_lost";
    return i18n(key, {{"name", nameOf(data[isAttack ? "playerInfo2" : "playerInfo1"])}});
  }
  if (isInvitation(mail)) return i18n("mail_invitation", {{"name", data["uinfo"]["allianceAbbr"]}});
  if (mail.property().mailType() == gMailType::SCOUT_REPORT)
    return i18n("mail_scout",
                {{"name", mailFunctions::getWrappedName(data["abbr"], data["name"])}});
  const Value writer = data["playerInfo"];
  if (writer.isTable())
    return mailFunctions::getWrappedName(writer["allianceAbbr"], writer["nickName"]);
  return i18n("mail_notice");
}

std::string mailTexts::text(const Mail& mail) {
  const Table data = mail.property().data();
  if (isInvitation(mail))
    return i18n("mail_invitation_text", {{"name", data["uinfo"]["allianceAbbr"]}});
  return mailFunctions::getTold(data["content"]);
}

std::string mailTexts::picture(const Mail& mail) {
  enum { kAttack = 1, kDefence, kLetter, kArena, kInvitation, kScouts, kGoods };
  int kind = kLetter;
  if (mail.property().mailType() == gMailType::ARENA_BATTLE)
    kind = kArena;
  else if (isReport(mail))
    kind = isOwnAttack(mail) ? kAttack : kDefence;
  else if (isInvitation(mail))
    kind = kInvitation;
  else if (mail.property().mailType() == gMailType::SCOUT_REPORT)
    kind = kScouts;
  else if (mail.property().mailType() == gMailType::RESOURCE_HELP_REPORT)
    kind = kGoods;
  return "mail_kind_" + std::to_string(kind) + ".png";
}
