// Reading and writing the player's mails.

#include "app/realm/shared/mails.h"

#include <map>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/ownLines.h"
#include "app/state/arena/arenaRecords.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailLogic.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

const Rule view(mailCtrl::viewMail, [](MailId mid) {
  if (const auto mail = module<mailMgr>().query(mid)) mail->property().isRead(true);
  return Answer();
});

const Rule hear(mailCtrl::viewVoiceMsg, [](MailId mid) {
  if (const auto mail = module<mailMgr>().query(mid)) mail->property().data().set("isRead", true);
  return Answer();
});

const Rule page(
    mailCtrl::reqChatMails, [](const std::string& key, MailId beforeMid, int num) -> Answer {
      Table page;
      bool hasMore = false;
      const List<Mail> mails = module<mailMgr>().getMails();
      for (int i = mails.size(); i > 0 && !hasMore; --i) {
        const Mail mail = mails[i];
        if (mailLogic::conversationOf(mail) != key) continue;
        if (!beforeMid.isNothing() && double(mail.property().mid()) >= beforeMid.num()) continue;
        hasMore = page.size() >= num;
        if (!hasMore) page.push(mail);
      }
      return {
          "MESSAGE_CHAT_SERVER_LOAD_SUCCESS",
          {{"chatChannel", gChatChannel::MAIL}, {"key", key}, {"data", page}, {"more", hasMore}}};
    });

Answer copyOf(const Mail& letter) {
  return {"MESSAGE_CHAT_SERVER_NEW_MESSAGE",
          {{"chatChannel", gChatChannel::MAIL},
           {"key", mailLogic::conversationOf(letter)},
           {"data", Table::list({letter})}}};
}

// Whether the id is that of an alliance, even a dissolved one: former members keep their letters to
// it.
bool isAlliance(const Value& id) {
  return module<realmWorld>().alliance(id) ||
         records("alliances")["dissolved"].table().byId(id).isTable();
}

// Sends a letter to a player, or to the player's whole alliance.
const Rule send(mailCtrl::write, [](const Value& target, const Table& content, int) -> Answer {
  if (const auto known = module<mailMgr>().query(ownLines::idOf(target, content)))
    return copyOf(*known);
  const Member own = module<realmWorld>().own();
  const long long aid = own.minfo().aid();
  const bool isToAll = aid && target.num() == double(aid);
  if (!isToAll && isAlliance(target)) return refusal("mail_left_alliance");
  if (!isToAll && !module<realmWorld>().lord(target)) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  const PlayerInfo player = own.uinfo();
  Table data = content.copy();
  data.merge(module<dressCtrl>().getChatDress());
  data.set("playerInfo", Table{{"iconID", player.iconID()},
                               {"avatar", player.avatar()},
                               {"allianceAbbr", player.allianceAbbr()},
                               {"aid", aid},
                               {"nickName", player.nickName()},
                               {"vipLv", module<lordInfoCtrl>().getVip().vipLv}});
  const Mail mail = Table{
      {"property", Table{{"sender", player.uid()},
                         {"target", target},
                         {"time", serviceFunctions::systemTime()},
                         {"mailType", isToAll ? gMailType::ALLIANCE_GROUP_MAIL : gMailType::CHAT},
                         {"isRead", true},
                         {"data", data}}}};
  mails::add(mail);
  ownLines::keep(target, content, mail.getID());
  return copyOf(mail);
});

// How many reports of that type are kept; 0 for other mails, which all stay. Those of the arena are
// kept as long as its records refer to them.
int keptReports(int mailType) {
  if (mailType == gMailType::BATTLE_REPORT) return 60;
  if (mailType == gMailType::ARENA_BATTLE) return arenaBattleRecord::kKept * arenaTeamBoard::kTeams;
  return 0;
}

// The oldest reports are deleted with their replays, so the player needn't do it.
const FeatureEntry<Clockwork> clearing({[](double before, double now) {
  constexpr double kHour = 3600;
  if (!timesBetween(before, now, kHour)) return;
  Table mails = module<mailMgr>().getMails().table;
  const int all = mails.size();
  std::map<int, int> reports;  // number of reports of each kind
  for (int i = all; i > 0; --i) {
    const Mail mail = mails[i];
    const int type = mail.property().mailType(), most = keptReports(type);
    if (!most || ++reports[type] <= most) continue;
    mails::drop(mail);
  }
  if (mails.size() < all)
    push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::MAIL}});
}});

}  // namespace
