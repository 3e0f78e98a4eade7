// How contexts receive messages, and learn that other contexts start and end.
#include "app/common/tabMachine/contextFlow.h"

namespace {

const Key kSelf("self"), kNotify("notify"), kNotifySub("notify_sub");
const Key kEventType("eventType"), kParent("p"), kName("name"), kTarget("target");

}  // namespace

// ---- lists of contexts

void ContextList::add(Context& context) {
  Ref<ContextLink> link = make<ContextLink>(&context);
  // `older` owns the next entry while `newer` is a plain pointer, so the links form no reference
  // cycle.
  link->older = newest;
  if (newest) newest->newer = link.get();
  newest = link;
}

void ContextList::remove(ContextLink* link) {
  if (!link || link->isDetached) return;
  // Relinking may drop the last other reference to the entry, which is still read below.
  Ref<ContextLink> alive(link);
  link->isDetached = true;
  (link->newer ? link->newer->older : newest) = link->older;
  if (link->older) link->older->newer = link->newer;
}

ContextLink* ContextList::find(const Context& context) const {
  for (ContextLink* link = newest.get(); link; link = link->older.get())
    if (link->context == &context) return link;
  return nullptr;
}

// ---- messages

bool Context::notify(const Value& message, int level) {
  return ContextFlow::notify(this, message, level).run();
}

bool Context::upwardNotify(const Value& message, int level) {
  return ContextFlow::upwardNotify(this, message, level).run();
}

// `level` counts the layers that hear the message: 1 is this context alone, 2 adds its direct
// sub-contexts. `kAllLevels` starts at -1 and only gets smaller, so it doesn't reach 0 and the
// message goes down the whole tree until a hook accepts it.
Flow ContextFlow::notify(C c, Value message, int level) {
  if (c->isStopped_ || level == 0) co_return false;
  note(*c, nullptr, kSelf, kNotify);
  Hold hold(*c);
  bool isTaken = false;
  C parent = c->parent();
  if (parent && c->slot_ && c->slot_->event) {
    HookRun run(*c, c->slot_->event, *parent, message);
    if (run.isOpen()) co_await run.finish();
    isTaken = run.answer;
  }
  const TabData* tab = TabData::of(c->tab_);
  // The parent's hook above may have stopped this context.
  if (!isTaken && !c->isStopped_ && tab && tab->own.event) {
    HookRun run(*c, tab->own.event, *c, message);
    if (run.isOpen()) co_await run.finish();
    isTaken = run.answer;
  }
  if (level != 1) {
    for (C sub(c->oldest_); sub && !isTaken && !c->isStopped_; sub = sub->newer_) {
      // A hook may have detached this sub-context meanwhile; its `newer_` link still leads on.
      if (sub->parent() != c.get()) continue;
      // `throw_` reads this position to hand an exception to the sub-context first.
      note(*c, sub.get(), sub->name_, kNotifySub);
      isTaken = co_await notify(sub, message, level - 1);
    }
  }
  // Released before `settle`, which stops the context only when nothing holds it.
  hold.end();
  co_await settle(*c);
  co_return isTaken;
}

Flow ContextFlow::upwardNotify(C c, Value message, int level) {
  Context::Extra* extra = c->extra_;
  // A proxy below its own host passes the message back up to the host, which ignores it.
  if (level == 0 || (extra && extra->passing && *extra->passing == message)) co_return false;
  bool isTaken = co_await notify(c, message, 1);
  C parent = c->parent();
  if (!isTaken && parent && !parent->isStopped_) {
    isTaken = co_await upwardNotify(parent, message, level - 1);
  }
  // Read again, because a hook may have created the extra fields.
  extra = c->extra_;
  if (!extra || !extra->proxies.newest) co_return isTaken;
  // Marks the message as in passing, so that it is ignored when a proxy brings it back here. The
  // outer value is restored afterwards because passes can nest. Proxies get the message even if it
  // was accepted above, and their answers don't change the result.
  const Value* outer = std::exchange(extra->passing, &message);
  for (Ref<ContextLink> proxy = extra->proxies.newest; proxy; proxy = proxy->older)
    if (!proxy->isDetached) co_await upwardNotify(proxy->context, message, level);
  extra->passing = outer;
  co_return isTaken;
}

// ---- the lifetime of other contexts

void Context::registerLifeTimeListener(Key name, Context& listener) {
  if (isStopped_ || listener.isStopped_) return;
  // The relation is stored on both sides, so that `cutRelations` can undo it from either one.
  // Registering the same listener again under the same name does nothing.
  std::vector<Extra::Watch>& watches = listener.extra().watches;
  for (const Extra::Watch& watch : watches)
    if (watch.watched == this && watch.name == name) return;
  watches.push_back({this, name});
  extra().listenersOf(name).add(listener);
}

void Context::unregisterLifeTimeListener(Key name, Context& listener) {
  if (!extra_ || !listener.extra_) return;
  std::erase_if(listener.extra_->watches,
                [&](const Extra::Watch& w) { return w.watched == this && w.name == name; });
  std::vector<Extra::Listeners>& all = extra_->listeners;
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (all[i].name != name) continue;
    all[i].list.remove(all[i].list.find(listener));
    // No empty list is kept: `hasListeners` looks at names alone, and `cutRelations` reads
    // `newest` without a null check.
    if (!all[i].list.newest) all.erase(all.begin() + i);
    return;
  }
}

ContextList& Context::Extra::listenersOf(Key name) {
  for (Listeners& l : listeners)
    if (l.name == name) return l.list;
  return listeners.emplace_back(Listeners{name, {}}).list;
}

bool ContextFlow::hasListeners(const Context& c, Key name) {
  if (!c.extra_) return false;
  for (const Context::Extra::Listeners& l : c.extra_->listeners)
    if (l.name == name) return true;
  return false;
}

Flow ContextFlow::tellListeners(C c, const char* event, Key name, C target) {
  // Asked first because `listenersOf` would create a missing list.
  if (!hasListeners(*c, name)) co_return false;
  for (Ref<ContextLink> l = c->extra_->listenersOf(name).newest; l; l = l->older) {
    // The hook of an earlier listener may have removed this one.
    if (l->isDetached) continue;
    Table record{{kEventType, event}, {kParent, c}, {kName, name}, {kTarget, target}};
    co_await notify(l->context, record, 1);
  }
  co_return true;
}

void ContextFlow::cutRelations(Context& c) {
  if (!c.extra_) return;
  while (!c.extra_->watches.empty()) {
    // Copied, since unregistering erases the entry from `watches`. Each pass removes an entry,
    // which is what ends the loop.
    Context::Extra::Watch watch = c.extra_->watches.back();
    watch.watched->unregisterLifeTimeListener(watch.name, c);
  }
  while (!c.extra_->listeners.empty()) {
    Context::Extra::Listeners& l = c.extra_->listeners.back();
    c.unregisterLifeTimeListener(l.name, *l.list.newest->context);
  }
}
