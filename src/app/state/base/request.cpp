#include "app/state/base/request.h"

#include <algorithm>
#include <limits>

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/errDef.h"
#include "app/state/base/order.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/base/shownPrice.h"
#include "app/state/base/tellLoss.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"
#include "engine/widgets/heardPull.h"

namespace {

constexpr double kPatience = 30;  // seconds until a request without an answer is lost
constexpr double kAgain = 29;     // seconds until the server repeats an answer that was lost

// Collects the messages that the server sends besides its answer; null unless the server is
// deciding a request. If the server itself sends a request meanwhile, the answer to that one and
// its messages are collected too.
std::vector<Answer>* deciding = nullptr;
int actingAtOnce = 0;
int logins = 0;  // counts logins, to drop messages of earlier ones

void tell(const Answer& answer) {
  if (answer.message) {
    guarded([&] { VornDSendMessage(*answer.message, answer.data, answer.clientData); });
  } else if (answer.isShown) {
    guarded([&] { coreHooks().showRefusal(answer.error()); });
  }
}

void tellLater(const Answer& answer) {
  Scheduler::main().after(0, [answer, login = logins] {
    if (login == logins) tell(answer);
  });
}

Answer lost() {
  Answer answer(Table{{"err", gErrDef::Err_SERVICE_EXCEPTION}});
  answer.isLost = true;
  return answer;
}

#ifndef NDEBUG
bool isData(const Value& value) {
  if (!value.isTable()) return !value.isObject() && !value.isFunction();
  for (const Table::Entry& entry : value.table())
    if (!isData(entry.value)) return false;
  return true;
}
#endif

// Warns of values that a real server couldn't read: anything but numbers, texts and tables of them.
void checkIsData([[maybe_unused]] std::string_view name, [[maybe_unused]] const Args& values) {
#ifndef NDEBUG
  if (!std::ranges::all_of(values, isData))
    logWarning(std::string(name) + " sends what only this program can read");
#endif
}

}  // namespace

Answer (*decideRequest)(std::string_view, const Args&) = nullptr;
Fn<ReplyWay(std::string_view)> replyWay;

// ---- answers

Answer::Answer() : Answer(Table()) {}

Answer::Answer(const Table& told) : data(told.has("err") ? told : told.copy()) {
  if (!data.has("err")) data.set("err", gErrDef::Err_None);
}

Answer::Answer(MessageName message, const Table& data, const Value& clientData) : Answer(data) {
  this->message = message;
  this->clientData = clientData;
}

bool Answer::isDone() const { return !isLost && data["err"] == gErrDef::Err_None; }
bool Answer::hasFailed() const {
  return isLost || error() == gErrDef::Err_SERVICE_EXCEPTION ||
         error() == gErrDef::ERR_REQ_FREQUENTLY;
}
std::string Answer::error() const { return data["err"].text(); }

Answer refusal(std::string_view error) {
  Answer answer(Table{{"err", error}});
  answer.isShown = true;
  return answer;
}

// ---- requests

// Whether the client is reacting to a tap or a pull by the player.
static bool isWanted() { return TouchDispatcher::get().isLifting() || HeardPull::isNow(); }

struct RequestRun : Object {
  std::string name;
  Args values;
  Fn<Answer()> work;
  std::optional<Answer> end;
  bool explainsRefusal = false;  // the usual text of a refusal isn't shown
  // A request sent in reaction to a server failure doesn't report a second one.
  bool hidesFailure = ending && ending->hasFailed();
  std::vector<Fn<void(const Answer&)>> heard;
  TimerId patience = 0;
  const double begun = Scheduler::main().time();
  double time = begun;
  bool isTapped = isWanted();  // whether the player waits for the answer
  bool tellsLoss = isTapped;

  static std::vector<Ref<RequestRun>> underWay;
  static RequestRun* ending;  // the request whose end is being handled

  static Request holding(const Ref<RequestRun>& run) {
    Request request;
    request.run_ = run;
    return request;
  }

  bool isSame(std::string_view otherName, const Args& others) const {
    return name == otherName &&
           std::ranges::equal(values, others, [](const Value& a, const Value& b) {
             return Table{{"value", a}}.hasSameContent(Table{{"value", b}});
           });
  }

  bool hasFailed() const { return !end->isLost && end->hasFailed(); }

  void endWith(const Answer& answer) {
    if (end) return;
    Ref<RequestRun> alive(this);
    end = answer;
    if (isTapped) noteAnswer(Scheduler::main().time() - begun);
    Scheduler::main().cancel(patience);
    std::erase(underWay, alive);
    RequestRun* outer = std::exchange(ending, this);
    for (const auto& hear : std::exchange(heard, {})) guarded([&] { hear(answer); });
    ending = outer;
    tellIfLost();
  }

  // Tells those who hold the request first, then everybody.
  void deliver(const Answer& answer) {
    endWith(answer);
    tell(answer);
  }

  // Called when the player taps for a request that is already under way.
  void tapped() {
    isTapped = tellsLoss = true;
    hidesFailure = false;
    time = Scheduler::main().time();
  }

  // A server failure is reported only to a player who is waiting, and only once for all requests of
  // one tap.
  bool tellsFailure() {
    if (!isTapped || hidesFailure) return false;
    for (const Ref<RequestRun>& run : underWay)
      if (run->time == time) run->hidesFailure = true;
    return true;
  }

  // All requests of one tap report only one loss.
  void tellIfLost() {
    if (!end || !end->isLost || !std::exchange(tellsLoss, false)) return;
    for (const Ref<RequestRun>& run : underWay)
      if (run->time == time) run->tellsLoss = false;
    tellLoss();
  }

  // Lets the server decide the request. What it sends besides its answer is left in `messages`.
  Answer decide(std::vector<Answer>& messages) {
    std::vector<Answer>* outer = std::exchange(deciding, &messages);
    Answer answer = refusal(gErrDef::Err_SERVICE_EXCEPTION);
    {
      const RealmActs acts;
      guarded([&] { answer = std::exchange(work, nullptr)(); });
      acts.check(name, answer);
    }
    deciding = outer;
    if (!outer) saveRecords();
    return answer;
  }
};
std::vector<Ref<RequestRun>> RequestRun::underWay;
RequestRun* RequestRun::ending = nullptr;

static RequestRun& runOf(const Ref<Object>& run) { return static_cast<RequestRun&>(*run); }

bool Request::isRunning() const { return run_ && !runOf(run_).end; }

const Request& Request::then(Fn<void(const Answer&)> heard) const {
  if (isRunning()) {
    runOf(run_).heard.push_back(std::move(heard));
  } else {
    heard(run_ ? *runOf(run_).end : Answer());
  }
  return *this;
}

// Requests that differ only in what the player was `shown` count as the same one.
static Request start(const char* name, const Args& given, const Args& shown) {
  checkIsData(name, given);
  Args values;
  for (const Value& value : given)
    values.push_back(value.isTable() ? Value(value.table().deepCopy()) : value);
  const bool isAtOnce = actingAtOnce || deciding;
  if (!isAtOnce)
    for (const Ref<RequestRun>& run : RequestRun::underWay)
      if (run->isSame(name, values)) {
        if (isWanted()) run->tapped();
        return RequestRun::holding(run);
      }

  Ref<RequestRun> run = make<RequestRun>();
  run->name = name;
  run->values = values;
  values.insert(values.end(), shown.begin(), shown.end());
  run->work = [name = run->name, values] { return decideRequest(name, values); };
  if (deciding) {
    std::vector<Answer> messages;
    run->endWith(run->decide(messages));
    deciding->push_back(*run->end);
    deciding->insert(deciding->end(), messages.begin(), messages.end());
    return RequestRun::holding(run);
  }

  const ReplyWay way = replyWay(name);
  if (!way.refusal.empty()) run->work = [way] { return refusal(way.refusal); };
  if (way.isLost || way.seconds >= kPatience) run->work = nullptr;
  run->patience = Scheduler::main().after(kPatience, [run, login = logins] {
    if (login == logins) run->endWith(lost());
  });
  if (!isAtOnce) RequestRun::underWay.push_back(run);
  if (!run->work) return RequestRun::holding(run);

  std::vector<Answer> messages;
  std::optional<Answer> answer;
  if (isAtOnce) answer = run->decide(messages);
  Scheduler::main().after(way.seconds, [run, way, answer, messages, login = logins]() mutable {
    if (login != logins) return;
    if (!answer) answer = run->decide(messages);
    if (run->explainsRefusal) answer->isShown = false;
    const bool isSilent = answer->hasFailed() && answer->isShown && !run->tellsFailure();
    if (isSilent) answer->isShown = false;
    const auto hear = [run, answer = *answer, isSilent, login] {
      if (login != logins) return;
      run->deliver(answer);
      if (isSilent) coreHooks().showRefusal({});  // no text: only closes the loading marks
    };
    if (way.isAnswerLost) {
      Scheduler::main().cancel(run->patience);  // a request that was carried out isn't lost
      run->patience = Scheduler::main().after(kAgain - way.seconds, hear);
    } else {
      hear();
    }
    for (const Answer& message : messages) tell(message);
  });
  return RequestRun::holding(run);
}

Request send(const char* name, Loss loss, const Args& values, int shown) {
  const auto firstShown = values.end() - shown;
  const Request sent =
      start(name, Args(values.begin(), firstShown), Args(firstShown, values.end()));
  return loss == Loss::Told ? tellLoss(sent) : loss == Loss::Hidden ? quietly(sent) : sent;
}

static double mostGold = std::numeric_limits<double>::infinity();

ShownGold::ShownGold(double gold) : Shown(std::min(gold, mostGold)) {}

ShownPrice::ShownPrice(double gold) : before_(std::exchange(mostGold, gold)) {}
ShownPrice::~ShownPrice() { mostGold = before_; }

Request explainsRefusal(const Request& request) {
  runOf(Value(request).object()).explainsRefusal = true;
  return request;
}

Request quietly(const Request& request) {
  if (Object* run = Value(request).object()) runOf(run).hidesFailure = true;
  return hideLoss(request);
}

void tellLoss() {
  static TimerId telling = 0;
  if (Scheduler::main().isRunning(telling)) return;
  telling = Scheduler::main().after(0, [] { coreHooks().showRefusal("lost"); });
}

Request tellLoss(const Request& order) {
  if (Object* run = Value(order).object()) {
    runOf(run).isTapped = runOf(run).tellsLoss = true;
    runOf(run).tellIfLost();
  }
  return order;
}

Request hideLoss(const Request& order) {
  if (Object* run = Value(order).object()) runOf(run).tellsLoss = false;
  return order;
}

void forgetRequests() {
  for (const Ref<RequestRun>& run : std::exchange(RequestRun::underWay, {})) {
    std::vector<Answer> unheard;
    if (run->work) run->decide(unheard);
    Scheduler::main().cancel(run->patience);
    run->heard.clear();  // callbacks may hold the request, which would then never be freed
  }
  ++logins;
}

// ---- messages

void push(MessageName message, const Table& data) {
  Answer pushed;
  pushed.message = message;
  pushed.data = data;
  deciding ? deciding->push_back(pushed) : tellLater(pushed);
}

static std::optional<RealmActs> preparing;

ActsAtOnce::ActsAtOnce() {
  if (!actingAtOnce++) preparing.emplace();
}
ActsAtOnce::~ActsAtOnce() {
  if (--actingAtOnce) return;
  preparing.reset();
  if (!deciding) saveRecords();
}
