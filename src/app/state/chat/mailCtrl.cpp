#include "app/state/chat/mailCtrl.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/mailLogic.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

PLAYER_MODULE(mailCtrl);

mailCtrl::mailCtrl() {
  VornDAddMessage(this, "MESSAGE_MAIL_UI_REQUEST_HISTORY_MAIL_LIST", [this](const Table& m) {
    reqChatMails(m["key"].text(), m["flag"], m["num"].integer());
  });
}

List<Mail> mailCtrl::getMails(int mailType) const {
  List<Mail> found;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().mailType() == mailType) found.push(mail);
  return found;
}

std::optional<Mail> mailCtrl::getAllianceRecommonedMail() const {
  std::optional<Mail> newest;
  for (const Mail& mail : getMails(gMailType::ALLIANCE_INTRODUCE))
    if (!newest || mail.property().time() > newest->property().time()) newest = mail;
  return newest;
}

Request mailCtrl::viewMail(const Value& mid) {
  return putOff("mailCtrl.viewMail", std::tie(mid), [this](const Value& mid) {
    if (auto mail = query(mid)) mail->property().isRead(true);
    answer();
  });
}

Request mailCtrl::viewVoiceMsg(const Value& mid) {
  return putOff("mailCtrl.viewVoiceMsg", std::tie(mid), [this](const Value& mid) {
    if (auto mail = query(mid)) mail->property().data().set("isRead", true);
    answer();
  });
}

// With whom: the other player, or the alliance.
std::string mailCtrl::conversationOf(const Mail& mail) {
  Mail::Property property = mail.property();
  Value target = property.table["target"];
  bool isOwn = property.sender() == module<realmWorld>().own().uinfo().uid();
  bool isToAll = property.mailType() == gMailType::ALLIANCE_GROUP_MAIL;
  return mailLogic::getKeyOfMailList(property.mailType(),
                                     isOwn || isToAll ? target : Value(property.sender()));
}

Request mailCtrl::reqChatMails(const std::string& key, const Value& beforeMid, int num) {
  return putOff(
      "mailCtrl.reqChatMails", std::tie(key, beforeMid, num),
      [this](const std::string& key, const Value& beforeMid, int num) {
        Table page;
        bool hasMore = false;
        const List<Mail> mails = module<mailMgr>().getMails();
        for (int i = mails.size(); i > 0 && !hasMore; --i) {
          Mail mail = mails[i];
          if (conversationOf(mail) != key) continue;
          if (!beforeMid.isNothing() && double(mail.property().mid()) >= beforeMid.num()) continue;
          hasMore = page.size() >= num;
          if (!hasMore) page.push(mail);
        }
        answer(
            "MESSAGE_CHAT_SERVER_LOAD_SUCCESS",
            {{"chatChannel", gChatChannel::MAIL}, {"key", key}, {"data", page}, {"more", hasMore}});
      });
}

Request mailCtrl::sendChatMail(const Value& target, const Table& content) {
  return putOff("mailCtrl.sendChatMail", std::tie(target, content),
                [this](const Value& target, const Table& content) {
                  Member own = module<realmWorld>().own();
                  bool isToAll = own.minfo().aid() && target.num() == double(own.minfo().aid());
                  if (!isToAll && !module<realmWorld>().lord(target))
                    return refuse(gErrDef::Err_UID_NOT_LEGAL);
                  PlayerInfo player = own.uinfo();
                  lordInfoCtrl::Vip vip = module<lordInfoCtrl>().getVip();
                  Table data = content.deepCopy();
                  data.set("playerInfo", Table{{"iconID", player.iconID()},
                                               {"avatar", player.avatar()},
                                               {"allianceAbbr", player.allianceAbbr()},
                                               {"aid", own.minfo().aid()},
                                               {"nickName", player.nickName()},
                                               {"vipLv", vip.vipLv}});
                  int mailType = isToAll ? gMailType::ALLIANCE_GROUP_MAIL : gMailType::CHAT;
                  Mail mail = Table{{"property", Table{{"sender", player.uid()},
                                                       {"target", target},
                                                       {"time", serviceFunctions::systemTime()},
                                                       {"mailType", mailType},
                                                       {"isRead", true},
                                                       {"data", data}}}};
                  module<mailMgr>().add(mail);
                  answer("MESSAGE_CHAT_SERVER_NEW_MESSAGE", {{"chatChannel", gChatChannel::MAIL},
                                                             {"key", conversationOf(mail)},
                                                             {"data", Table::list({mail})}});
                });
}
