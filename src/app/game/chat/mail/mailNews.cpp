// What comes of marches is told at once: fights on the map where the player looks at them, else by
// a note on the mail that has come.
#include <algorithm>
#include <iterator>
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/battle/mailReports.h"
#include "app/game/chat/mail/mailNoticeView.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/scene/worldMap/fightOverView.h"
#include "app/scene/worldMap/worldMapBlow.h"
#include "app/state/chat/mailFunctions.h"

namespace {

constexpr std::size_t kMost = 3;  // notes that wait: the mails are all there
constexpr double kNews = 3600;    // who was away for longer looks into his mailbox
constexpr double kFresh = 30;     // a fight isn't shown on the map any more
constexpr double kReading = 1, kAgain = 0.3;
constexpr const char* kKept = "Game:mailNews:told~table";

struct MailNews : PlayerModule {
  long long newest = 0;
  std::vector<long long> untold;  // that the player hasn't read of yet
  std::vector<Mail> waiting;
  Weak<View> shown;
  TimerId later = 0;
  double blowsEnd = 0;  // nothing tells before that how the fight ends
  bool isInGame = false, isInBattle = false;
};

// For the next login, which may come at any time on a bad network.
void keep() {
  const MailNews& news = module<MailNews>();
  Table untold;
  for (const long long mid : news.untold) untold.push(mid);
  VornDConfigSet(kKept, Table{{"newest", news.newest}, {"untold", untold}}, {.byUID = true});
}

void owe(const Mail& mail) {
  std::vector<long long>& untold = module<MailNews>().untold;
  if (std::ranges::count(untold, mail.getID())) return;
  untold.push_back(mail.getID());
  keep();
}

void noteTold(const Mail& mail) {
  if (std::erase(module<MailNews>().untold, mail.getID())) keep();
}

void showNotes() {
  MailNews& news = module<MailNews>();
  const bool isFree = news.isInGame && !news.isInBattle && !news.shown;
  if (!isFree || news.waiting.empty() || !alertLayer()) return;
  if (momentView::isTold() || Scheduler::main().time() < news.blowsEnd) {
    if (!Scheduler::main().isRunning(news.later))
      news.later = Scheduler::main().after(kAgain, &showNotes);
    return;
  }
  const Mail mail = news.waiting.front();
  news.waiting.erase(news.waiting.begin());
  const Handle<mailNoticeView> view = createView<mailNoticeView>({}, {mail});
  news.shown = Weak<View>(view.get());
  view->show([] {
    module<MailNews>().shown = {};
    showNotes();
  });
  view->node().after(kReading, [mail] { noteTold(mail); });
}

void note(const Mail& mail) {
  owe(mail);
  std::vector<Mail>& waiting = module<MailNews>().waiting;
  waiting.push_back(mail);
  if (waiting.size() > kMost) {
    noteTold(waiting.front());
    waiting.erase(waiting.begin());
  }
  showNotes();
}

void tellFight(const Mail& report) {
  owe(report);
  const Table data = report.property().data();
  const bool isFresh = report.property().time() > serviceFunctions::systemTime() - kFresh;
  // A raid that was beaten off has cost nothing: only who has heard the alarm hears how it ended.
  const Fn<void()> tellElsewhere = [report, isFresh] {
    report.property().isRead() && !isFresh ? noteTold(report) : note(report);
  };
  const auto openReport = [id = report.getID()] { mailFunctions::doRequestMailReport(id, {}, 0); };
  const FightOnMap fight{.place = {data["place"]["x"].integer(), data["place"]["y"].integer()},
                         .isWon = mailFunctions::isOwnSuccess(report),
                         .title = mailTexts::title(report),
                         .spoils = data["spoils"].table(),
                         .openReport = openReport,
                         .tellElsewhere = tellElsewhere,
                         .seen = [report] { noteTold(report); }};
  if (!isFresh || !data["place"].isTable() || !showFightOnMap(fight)) return tellElsewhere();
  module<MailNews>().blowsEnd = Scheduler::main().time() + kBlowSeconds + kAgain;
}

void tell(const Mail& mail) {
  if (VornDIsGameGuide()) return;  // it speaks of what it lets the player do
  switch (mail.property().mailType()) {
    case gMailType::BATTLE_REPORT:
      if (mailTexts::hasFought(mail)) tellFight(mail);
      break;
    case gMailType::SCOUT_REPORT:
    case gMailType::RESOURCE_GATHER_REPORT:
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
  if (found.empty()) return {};
  news.newest = found.back().property().mid();
  keep();
  return found;
}

// Those that have come since he was last in the game, or that he couldn't read then.
std::vector<Mail> missedMails() {
  MailNews& news = module<MailNews>();
  const Table kept = VornDConfigGet(kKept, {.byUID = true}).table();
  std::vector<Mail> missed;
  for (const Value& mid : kept["untold"].table().values())
    if (const auto mail = module<mailMgr>().query(mid)) missed.push_back(*mail);
  long long newest = 0;
  for (const Mail& mail : module<mailMgr>().getMails())
    newest = std::max(newest, mail.property().mid());
  // A new game numbers its mails anew.
  news.newest = std::min(newest, kept.has("newest") ? as<long long>(kept["newest"]) : newest);
  std::ranges::copy(newMails(), std::back_inserter(missed));
  return missed;
}

void tellAll(const std::vector<Mail>& mails) {
  for (const Mail& mail : mails)
    if (mail.property().time() > serviceFunctions::systemTime() - kNews) tell(mail);
}

// Notes would lie over the login, and lead into the game from there: also that of a fight whose end
// the login has cut short.
void leaveGame(Context&) {
  MailNews& news = module<MailNews>();
  news.isInGame = false;
  if (View* note = news.shown.get()) note->node().removeFromParent();
}

const Tab& notesTab() {
  static const Tab tab{{"event", g_t::empty_event}, {"final", &leaveGame}};
  return tab;
}

const FeatureEntry<AtLogin> news({[](Context& flow) {
  flow.call(notesTab(), "notes");
  module<MailNews>().isInGame = true;
  tellAll(missedMails());
  keep();
  flow.registerMsg("MESSAGE_GREEN_POINT_UPDATE", [](Context&, const Table& m) {
    if (m["type"] == Value(GREEN_POINT_NOTICE_TYPE::MAIL)) tellAll(newMails());
  });
  flow.registerMsg("MESSAGE_UI_BATTLE_START",
                   [](Context&, const Table&) { module<MailNews>().isInBattle = true; });
  flow.registerMsg("MESSAGE_UI_BATTLE_END", [](Context&, const Table&) {
    module<MailNews>().isInBattle = false;
    showNotes();
  });
}});

}  // namespace
