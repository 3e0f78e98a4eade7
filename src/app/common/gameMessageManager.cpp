/*
 * Delivers messages to the objects that subscribed to them, oldest subscription first. Each
 * message has its list of subscriptions, and a second index holds the messages of each target, so
 * that a target can be removed without searching every list; the two must change together.
 * Callbacks may subscribe, unsubscribe or send during a delivery, so ended entries are only
 * blanked until no delivery runs on that list, which keeps the positions valid. Sending first
 * completes the record, then delivers at once or, for a few messages, through a delayed call.
 */
#include "app/common/gameMessageManager.h"

#include <algorithm>
#include <string>
#include <unordered_map>
#include <vector>

#include "app/common/gameTimerManager.h"
#include "engine/log.h"

namespace {

struct Subscription {
  Object* target;  // null once it has ended
  Weak<Object> alive;
  MessageCallback callback;
};

// A delivery in progress.
struct Walk {
  std::size_t at = 0;
  std::vector<Object*> served;  // those that subscribed anew after their turn
  Walk* outer;
};

struct Subscribers {
  std::vector<Subscription> all;  // oldest first
  Walk* walk = nullptr;
  // Blank entries that are still in `all`.
  int ended = 0;

  // Tidying may move the entries, so `s` must not be used after this call.
  void end(Subscription& s) {
    s.target = nullptr;
    s.callback = nullptr;
    ++ended;
    tidy();
  }
  void tidy() {
    // Erasing waits until at least half of the list is blank: with 10 entries, the fifth end
    // triggers it. During a delivery it must not happen at all, or the walk would skip entries.
    if (walk || ended * 2 < int(all.size())) return;
    std::erase_if(all, [](const Subscription& s) { return !s.target; });
    ended = 0;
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

// Adding ends a target's older subscription to the same message, so the first match is the one
// that counts.
Subscription* find(Subscribers& name, Object* target) {
  for (Subscription& s : name.all)
    if (s.target == target) return &s;
  return nullptr;
}

const Value& nameValue(MessageName name) {
  static auto* all = new std::vector<Value>(std::begin(kMessageNames), std::end(kMessageNames));
  return (*all)[name.index()];
}

void deliver(MessageName name, const Table& record) {
  Subscribers& to = subscribers()[name.index()];
  if (to.all.empty()) return;
  struct Guard {  // a callback that fails ends the delivery
    Subscribers& to;
    Walk walk;
    // An outer walk exists when a callback sends the same message again; the walks form a chain
    // that AddMessage follows.
    explicit Guard(Subscribers& to) : to(to), walk{0, {}, to.walk} { to.walk = &walk; }
    ~Guard() {
      to.walk = walk.outer;
      // Has an effect only after the outermost delivery, because tidy returns while `walk` is set.
      if (to.ended) to.tidy();
    }
  } guard(to);
  Walk& walk = guard.walk;
  // The size is read at each step, so objects that subscribe during the delivery are reached too.
  for (; walk.at < to.all.size(); ++walk.at) {
    Subscription& s = to.all[walk.at];
    if (!s.target) continue;
    if (!s.alive) {  // it went without a word
      // The pointer is only a key here; the object behind it no longer exists.
      VornDRemoveMessageByTarget(s.target);
      continue;
    }
    if (!walk.served.empty() &&
        std::find(walk.served.begin(), walk.served.end(), s.target) != walk.served.end()) {
      continue;
    }
    MessageCallback callback = s.callback;  // subscribing meanwhile may move the list
    callback(record);
  }
}

// Messages of which one delivery a frame is enough, and the field that tells them apart.
const char* coalescedBy(MessageName name) {
  if (name == MessageName("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH")) return "eventID";
  if (name == MessageName("MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE")) return "dynamicId";
  return nullptr;
}

}  // namespace

// An unknown name is logged and still gives a MessageName, with a negative index, so it must be
// tested before index() is used.
MessageName MessageName::known(std::string_view name) {
  int index = find(name);
  if (index < 0) logNote(std::string(name) + ": message not define");
  return MessageName(index);
}

std::string_view getMessageByDefine(std::string_view name) {
  return MessageName::known(name).text();
}

// A second callback for the same message replaces the first and moves the target to the end of the
// order.
void VornDAddMessage(Object* target, MessageName name, MessageCallback callback) {
  if (!target || !callback || !name) return;
  Subscribers& to = subscribers()[name.index()];
  std::vector<int>& names = namesByTarget()[target];
  if (std::find(names.begin(), names.end(), name.index()) == names.end()) {
    names.push_back(name.index());
  } else if (Subscription* old = find(to, target)) {
    std::size_t place = old - to.all.data();
    // The new entry goes to the end, where a running walk would serve the target again. With a
    // walk at position 3, an old entry at 1 has had its turn and is noted as served; one at 5
    // hasn't, and gets its turn through the new entry.
    for (Walk* w = to.walk; w; w = w->outer)
      if (place <= w->at) w->served.push_back(target);
    to.end(*old);
  }
  to.all.push_back({target, Weak<Object>(target), std::move(callback)});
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
    // Records with the eventID 7 and 8 get keys of their own, while two with 7 share one.
    std::string key = std::string(name.text()) + record[field].text();
    // The record is captured by value, as the caller's reference may be gone when the call comes.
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
  // The index entry goes first: ending a subscription destroys its callback, and whatever that
  // releases may call back in here and change the map.
  std::vector<int> names = std::move(found->second);
  namesByTarget().erase(found);
  for (int name : names)
    if (Subscription* s = find(subscribers()[name], target)) subscribers()[name].end(*s);
}

void VornDRemoveMessageFromTargetByName(Object* target, MessageName name) {
  auto found = namesByTarget().find(target);
  if (!name || found == namesByTarget().end()) return;
  if (!std::erase(found->second, name.index())) return;
  Subscribers& to = subscribers()[name.index()];
  if (Subscription* s = find(to, target)) to.end(*s);
}

void VorDRemoveAllMessage() {
  namesByTarget().clear();
  for (int i = 0; i < kNames; ++i) {
    Subscribers& to = subscribers()[i];
    for (Subscription& s : to.all)
      if (s.target) to.end(s);
    to.tidy();
  }
}
