// What comes of marches is told at once: fights on the map where the player looks at them, else by
// a note on the mail that has come.
#include <algorithm>
#include <vector>

#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/battle/mailReports.h"
#include "app/game/chat/mail/mailNoticeView.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/scene/worldMap/fightOverView.h"
#include "app/state/chat/mailFunctions.h"

namespace {

constexpr std::size_t kMost = 3;  // notes that wait: the mails are all there
constexpr double kNews = 30;      // seconds; what is older came while the player was away

struct MailNews : PlayerModule {
  long long newest = 0;  // mail that the player has been told of
  std::vector<Mail> waiting;
  bool isShowing = false, isInBattle = false;
};

void showNotes() {
  MailNews& news = module<MailNews>();
  if (news.isShowing || news.isInBattle || news.waiting.empty() || !alertLayer()) return;
  const Mail mail = news.waiting.front();
  news.waiting.erase(news.waiting.begin());
  news.isShowing = true;
  createView<mailNoticeView>({}, {mail})->show([] {
    module<MailNews>().isShowing = false;
    showNotes();
  });
}

void note(const Mail& mail) {
  std::vector<Mail>& waiting = module<MailNews>().waiting;
  waiting.push_back(mail);
  if (waiting.size() > kMost) waiting.erase(waiting.begin());
  showNotes();
}

void tellFight(const Mail& report) {
  const Table data = report.property().data();
  // A raid that was beaten off has cost nothing: only who is there hears of it.
  Fn<void()> tellElsewhere;
  if (!report.property().isRead()) tellElsewhere = [report] { note(report); };
  const auto openReport = [id = report.getID()] { mailFunctions::doRequestMailReport(id, {}, 0); };
  const FightOnMap fight{.place = {data["place"]["x"].integer(), data["place"]["y"].integer()},
                         .isWon = mailFunctions::isOwnSuccess(report),
                         .title = mailTexts::title(report),
                         .spoils = data["spoils"].table(),
                         .openReport = openReport,
                         .tellElsewhere = tellElsewhere};
  if (data["place"].isTable() && showFightOnMap(fight)) return;
  if (tellElsewhere) tellElsewhere();
}

void tell(const Mail& mail) {
  if (VornDIsGameGuide()) return;  // it speaks of what it lets the player do
  switch (mail.property().mailType()) {
    case gMailType::BATTLE_REPORT:
      if (mailTexts::hasFought(mail)) tellFight(mail);
      break;
    case gMailType::SCOUT_REPORT:
    case gMailType::RESOURCE_HELP_REPORT:
    case gMailType::SYSTEM_NOTICE:
      if (!mail.property().isRead()) note(mail);
      break;
  }
}

// In the order in which they have come.
std::vector<Mail> newMails() {
  MailNews& news = module<MailNews>();
  std::vector<Mail> found;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().mid() > news.newest) found.push_back(mail);
  std::ranges::sort(found, {}, [](const Mail& mail) { return mail.property().mid(); });
  if (!found.empty()) news.newest = found.back().property().mid();
  return found;
}

const FeatureEntry<AtLogin> news({[](Context& flow) {
  newMails();  // those in the mailbox are no news
  flow.registerMsg("MESSAGE_GREEN_POINT_UPDATE", [](Context&, const Table& m) {
    if (m["type"] != Value(GREEN_POINT_NOTICE_TYPE::MAIL)) return;
    for (const Mail& mail : newMails())
      if (mail.property().time() > serviceFunctions::systemTime() - kNews) tell(mail);
  });
  flow.registerMsg("MESSAGE_UI_BATTLE_START",
                   [](Context&, const Table&) { module<MailNews>().isInBattle = true; });
  flow.registerMsg("MESSAGE_UI_BATTLE_END", [](Context&, const Table&) {
    module<MailNews>().isInBattle = false;
    showNotes();
  });
}});

}  // namespace
