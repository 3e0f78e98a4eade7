#include "app/state/chat/mailCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chatDef.h"
#include "app/constdef/mailDef.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/realm/realmWorld.h"

PLAYER_MODULE(mailCtrl);

bool Mail::isVoiceMsgView() const { return property().data()["isRead"].isTrue(); }

mailCtrl::mailCtrl() {
  for (const Value& property : realm("mails")["mails"].table().values())
    mails_.push(Table{{"property", property}});
}

std::optional<Mail> mailCtrl::query(const Value& mid) const {
  for (const Mail& mail : mails_)
    if (mail.property().mid() == mid.num()) return mail;
  return {};
}

List<Mail> mailCtrl::getMails(int mailType) const {
  List<Mail> found;
  for (const Mail& mail : mails_)
    if (mail.property().mailType() == mailType) found.push(mail);
  return found;
}

std::optional<Mail> mailCtrl::getAllianceRecommonedMail() const {
  std::optional<Mail> newest;
  for (const Mail& mail : getMails(gMailType::ALLIANCE_INTRODUCE))
    if (!newest || mail.property().time() > newest->property().time()) newest = mail;
  return newest;
}

void mailCtrl::viewMail(const Value& mid) {
  if (auto mail = query(mid)) mail->property().isRead(true);
  answer();
}

void mailCtrl::viewVoiceMsg(const Value& mid) {
  if (auto mail = query(mid)) mail->property().data().set("isRead", true);
  answer();
}

void mailCtrl::sendChatMail(const Value& target, const Table& content) {
  if (!module<realmWorld>().lord(target)) return refuse(gErrDef::Err_UID_NOT_LEGAL);
  PlayerInfo player = module<realmWorld>().own().uinfo();
  lordInfoCtrl::Vip vip = module<lordInfoCtrl>().getVip();
  long long newest = 0;
  for (const Mail& mail : mails_) newest = std::max(newest, mail.property().mid());
  Table data = content.deepCopy();
  data.set("playerInfo", Table{{"iconID", player.iconID()},
                               {"avatar", player.avatar()},
                               {"allianceAbbr", player.allianceAbbr()},
                               {"aid", module<realmWorld>().own().minfo().aid()},
                               {"nickName", player.nickName()},
                               {"vipLv", vip.vipLv}});
  Mail mail = Table{{"property", Table{{"mid", newest + 1},
                                       {"sender", player.uid()},
                                       {"target", target},
                                       {"time", serviceFunctions::systemTime()},
                                       {"mailType", gMailType::CHAT},
                                       {"isRead", true},
                                       {"data", data}}}};
  mails_.push(mail);
  answer("MESSAGE_CHAT_SERVER_NEW_MESSAGE",
         {{"chatChannel", gChatChannel::MAIL}, {"key", target}, {"data", Table::list({mail})}});
}
