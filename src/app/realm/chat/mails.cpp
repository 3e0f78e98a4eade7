// The player's mails, read and written.

#include "app/realm/shared/mails.h"

#include <map>
#include <optional>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/ownLines.h"
#include "app/realm/world/marchEnd.h"
#include "app/state/arena/arenaRecords.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailLogic.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

const Rule view("mailCtrl.viewMail", [](MailId mid) {
  if (const auto mail = module<mailMgr>().query(mid)) mail->property().isRead(true);
  return Answer();
});

const Rule hear("mailCtrl.viewVoiceMsg", [](MailId mid) {
  if (const auto mail = module<mailMgr>().query(mid)) mail->property().data().set("isRead", true);
  return Answer();
});

const Rule page(
    "mailCtrl.reqChatMails", [](const std::string& key, const Value& beforeMid, int num) -> Answer {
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

Table toConversation(const Mail& letter) {
  return {{"chatChannel", gChatChannel::MAIL},
          {"key", mailLogic::conversationOf(letter)},
          {"data", Table::list({letter})}};
}

Answer copyOf(const Mail& letter) {
  return {"MESSAGE_CHAT_SERVER_NEW_MESSAGE", toConversation(letter)};
}

Table writerOf(const Member& member, int vipLv) {
  const PlayerInfo player = member.uinfo();
  return {{"iconID", player.iconID()},
          {"avatar", player.avatar()},
          {"allianceAbbr", player.allianceAbbr()},
          {"aid", member.minfo().aid()},
          {"nickName", player.nickName()},
          {"vipLv", vipLv}};
}

// To a player, or to the whole own alliance.
const Rule send("mailCtrl.sendChatMail", [](const Value& target, const Table& content) -> Answer {
  if (const auto known = module<mailMgr>().query(ownLines::idOf(target, content)))
    return copyOf(*known);
  const Member own = module<realmWorld>().own();
  const long long aid = own.minfo().aid();
  const bool isToAll = aid && target.num() == double(aid);
  if (!isToAll && !module<realmWorld>().lord(target)) return refusal(gErrDef::Err_UID_NOT_LEGAL);
  Table data = content.copy();
  data.merge(module<dressCtrl>().getChatDress());
  data.set("playerInfo", writerOf(own, module<lordInfoCtrl>().getVip().vipLv));
  const Mail mail = Table{
      {"property", Table{{"sender", own.minfo().uid()},
                         {"target", target},
                         {"time", serviceFunctions::systemTime()},
                         {"mailType", isToAll ? gMailType::ALLIANCE_GROUP_MAIL : gMailType::CHAT},
                         {"isRead", true},
                         {"data", data}}}};
  mails::add(mail);
  ownLines::keep(target, content, mail.getID());
  return copyOf(mail);
});

// An ally to whom the player writes is glad of what he sends, and says so once until one of them
// writes again.
const FeatureEntry<MarchEnd> thanks(
    {gMapMoveLineServerType::moveLineTypeResourceHelp, [](MarchQueue march) {
       const auto ally = module<realmWorld>().lord(march.to()["uid"]);
       if (march.uid() != ownUid() || !ally) return;
       const long long uid = ally->minfo().uid();
       std::optional<Mail> last;
       for (const Mail& mail : module<mailMgr>().getMails())
         if (mail.property().mailType() == gMailType::CHAT && mailLogic::partnerOf(mail) == uid)
           last = mail;
       const auto isThanks = [uid](const Mail::Property& letter) {
         return letter.sender() == uid &&
                letter.data()["contentType"] == gChatMailContentType::content_emo;
       };
       if (!last || isThanks(last->property())) return;
       constexpr const char* kHappy = "6";
       const Mail letter = Table{
           {"property", Table{{"sender", uid},
                              {"mailType", gMailType::CHAT},
                              {"isRead", false},
                              {"data", Table{{"contentType", gChatMailContentType::content_emo},
                                             {"content", kHappy},
                                             {"chatIndex", 0},
                                             {"playerInfo", writerOf(*ally, 0)}}}}}};
       mails::add(letter);
       push("MESSAGE_CHAT_SERVER_NEW_MESSAGE", toConversation(letter));
     }});

// As many reports stay; those of the arena as long as its records lead to them.
int keptReports(int mailType) {
  if (mailType == gMailType::BATTLE_REPORT) return 60;
  if (mailType == gMailType::RESOURCE_GATHER_REPORT) return 20;
  if (mailType == gMailType::ARENA_BATTLE) return arenaBattleRecord::kKept * arenaTeamBoard::kTeams;
  return 0;
}

// Nobody has to clear away reports: the oldest go, with their replays.
const FeatureEntry<Clockwork> clearing({[](double before, double now) {
  constexpr double kHour = 3600;
  if (!timesBetween(before, now, kHour)) return;
  Table mails = module<mailMgr>().getMails().table;
  const int all = mails.size();
  std::map<int, int> reports;  // by the kind of mail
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
