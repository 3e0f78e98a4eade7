#include "app/common/messages/gameMessageManager.h"

#include <algorithm>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/common/messages/gameTimerManager.h"
#include "app/common/strings/logger.h"
#include "app/common/tables/keyedQueue.h"
#include "engine/base/log.h"

namespace {

struct Subscription {
  Weak<Object> alive;
  MessageCallback callback;
  long long ticket;  // greater than those of earlier subscriptions
  bool isWait;       // skips a message whose delivery began before this subscription
};

long long lastTicket = 0;

// A delivery in progress.
struct Walk {
  const long long begin;  // the newest ticket when the message was sent
  Walk* const outer;
  const Subscription* at = nullptr;  // the subscription that was reached last
  // Targets to skip: they have had their turn, and have unsubscribed or subscribed again since.
  std::vector<Object*> served = {};
};

struct Subscribers {
  using Queue = keyedQueue<Object*, Subscription>;
  using Entry = Queue::Entry;
  Queue all;
  Walk* walk = nullptr;

  // Returns the next newer subscription, or null. A removed subscription keeps its links until the
  // end of the frame. If it was the newest, the delivery ends there, even if others have been added
  // since.
  static Entry* after(const Entry& at) {
    Entry* next = at.preNode.get();
    while (next && !next->isQueued) next = next->preNode.get();
    return next;
  }
  // Returns false when the target had no subscription.
  bool remove(Object* target) {
    std::optional<Subscription> old = all.remove(target);
    for (Walk* w = walk; old && w; w = w->outer)
      if (old->ticket <= w->at->ticket) w->served.push_back(target);
    return old.has_value();
  }
};

constexpr int kNames = int(std::size(kMessageNames));

Subscribers* subscribers() {
  static auto* all = new Subscribers[kNames];
  return all;
}

using NamesByTarget = std::unordered_map<Object*, std::vector<int>>;
NamesByTarget& namesByTarget() {
  static auto* all = new NamesByTarget;
  return *all;
}

const Value& nameValue(MessageName name) {
  static auto* all = new std::vector<Value>(std::begin(kMessageNames), std::end(kMessageNames));
  return (*all)[name.index()];
}

void deliver(MessageName name, const Table& record) {
  Log::d(name.text());
  Subscribers& to = subscribers()[name.index()];
  if (!to.all.size()) return;
  struct Guard {  // removes the walk even if a callback throws
    Subscribers& to;
    Walk walk;
    explicit Guard(Subscribers& to) : to(to), walk{lastTicket, to.walk} { to.walk = &walk; }
    ~Guard() { to.walk = walk.outer; }
  } guard(to);
  Walk& walk = guard.walk;
  for (Subscribers::Entry* at = to.all.tail(); at; at = Subscribers::after(*at)) {
    walk.at = &at->value;
    if (!at->value.alive) {  // destroyed without unsubscribing
      VornDRemoveMessageFromTargetByName(at->key, name);
      continue;
    }
    if (at->value.isWait && at->value.ticket > walk.begin) continue;
    if (!walk.served.empty() && std::ranges::find(walk.served, at->key) != walk.served.end())
      continue;
    at->value.callback(record);
  }
}

// Some messages are delivered only once per frame for each value of a field. Returns that field's
// name, or null for all other messages.
const char* coalescedBy(MessageName name) {
  if (name == MessageName("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH")) return "eventID";
  if (name == MessageName("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE")) return "dynamicId";
  return nullptr;
}

void subscribe(Object* target, MessageName name, MessageCallback callback, bool isWait) {
  if (!target || !callback || !name) return;
  Subscribers& to = subscribers()[name.index()];
  if (!to.remove(target)) namesByTarget()[target].push_back(name.index());
  to.all.pushFront(target, {Weak<Object>(target), std::move(callback), ++lastTicket, isWait});
}

}  // namespace

MessageName MessageName::known(std::string_view name) {
  int index = find(std::string(name).c_str());
  if (index < 0) logNote(std::string(name) + ": message not define");
  return MessageName(index);
}

std::string_view getMessageByDefine(std::string_view name) {
  return MessageName::known(name).text();
}

void VornDAddMessage(Object* target, MessageName name, MessageCallback callback) {
  subscribe(target, name, std::move(callback), false);
}

void waitForMessage(Object* target, MessageName name, MessageCallback callback) {
  subscribe(target, name, std::move(callback), true);
}

void VornDAddMessages(Object* target, std::initializer_list<MessageName> names,
                      const MessageCallback& callback) {
  for (MessageName name : names) VornDAddMessage(target, name, callback);
}

void VornDSendMessage(MessageName name, const Table& record, const Value& clientData) {
  static const Key msg("msg"), clientDataKey("clientData");
  if (!name) return;
  const Value* named = record.find(msg);
  const Value& text = nameValue(name);
  if (!named || !(*named == text)) Table(record).set(msg, text);
  if (!clientData.isNothing()) Table(record).set(clientDataKey, clientData);
  if (const char* field = coalescedBy(name)) {
    std::string key = std::string(name.text()) + record[field].text();
    VornDDelayCallOnce(
        key, [name, record = record] { deliver(name, record); }, 0);
    return;
  }
  deliver(name, record);
}

void VornDSendMessage(const Table& record) {
  VornDSendMessage(MessageName::known(record["msg"].text()), record);
}

void VornDRemoveMessageByTarget(Object* target) {
  auto found = namesByTarget().find(target);
  if (found == namesByTarget().end()) return;
  std::vector<int> names = std::move(found->second);
  namesByTarget().erase(found);
  for (int name : names) subscribers()[name].remove(target);
}

void VornDRemoveMessageFromTargetByName(Object* target, MessageName name) {
  auto found = namesByTarget().find(target);
  if (!name || found == namesByTarget().end()) return;
  if (std::erase(found->second, name.index())) subscribers()[name.index()].remove(target);
}

void VorDRemoveAllMessage() {
  namesByTarget().clear();
  for (int i = 0; i < kNames; ++i) subscribers()[i].all.clear();
}
