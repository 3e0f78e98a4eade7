// Tabs that wait for other flows: joins, and proxies, which end with the flow that they stand for.
#include <algorithm>

#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/g_t.h"

namespace {

const Key kEventType("eventType"), kParent("p"), kName("name"), kTarget("target"), kHost("host");
const Key kSelf("self"), kJoin("join"), kT1("t1");

bool isEvent(const Value& message, const char* type) { return message[kEventType] == type; }

// Waits until a sub-context of each name has ended.
class JoinContext : public Context {
 public:
  // Names still awaited; the list shrinks as sub-contexts end, and the join is over when it is
  // empty.
  std::vector<Key> names;
  Fn<void()> callback;

 protected:
  Tab steps() override {
    static const Tab tab{{"event", &JoinContext::hear}};
    return tab;
  }

 private:
  // Takes the lifetime events for which ContextFlow::join registered this context. With names {a,
  // b}, the end of a leaves {b} and the join goes on waiting; the end of b empties the list, so
  // the callback runs and the join stops. If the parent is gone or has stopped, the callback is
  // not called.
  void hear(const Value& message) {
    if (!parent() || parent()->isStopped()) return;
    // The event must name this join's own parent, so the end of a context with the same name
    // elsewhere in the tree doesn't count.
    if (isEvent(message, tabMachine::event_context_stop) && message[kParent] == Value(parent())) {
      // Removes all equal entries at once, so a name that was listed twice needs just one stop
      // event.
      std::erase(names, Key(message[kName].view()));
    }
    if (!names.empty()) return;
    callback();
    thenStop();
  }
};

}  // namespace

void Context::join(const std::vector<Key>& names, Key name, Fn<void()> callback) {
  ContextFlow::join(this, names, name, std::move(callback)).run();
}

// Creates the waiting sub-context below `c`. A stopped context or an empty list of names gives
// false at once, and the callback isn't called.
Flow ContextFlow::join(C c, std::vector<Key> names, Key name, Fn<void()> callback) {
  if (c->isStopped_ || names.empty()) co_return false;
  note(*c, nullptr, name, kJoin);
  if (mustBreak(*c, name)) {
    // The held flow calls join again with copies of the same arguments. By then the name is in the
    // `resuming` list, so mustBreak lets it through instead of holding it a second time.
    co_return holdBack(c, name, [c, names, name, callback](const Args&) {
      return join(c, names, name, callback);
    });
  }
  Frame frame(*c, !c->isLight_);
  C sub = newSub(*c, tabOf<JoinContext>(), name, {});
  sub->slot_ = nullptr;  // the tab's hooks of this name don't apply to the join
  JoinContext& waiting = static_cast<JoinContext&>(*sub);
  waiting.callback = std::move(callback);
  // This loop still reads `names`, so the list can move into the waiting context only afterwards.
  // It has to be there before `enter`, since hear() decides by it.
  for (Key awaited : names) c->registerLifeTimeListener(awaited, *sub);
  waiting.names = std::move(names);
  attach(sub);
  co_await enter(sub);
  co_return true;
}

// The join is made in the context that built this tab, not in the one that runs it, because the
// awaited names are sub-contexts of the builder. The empty s1_event gives the step something to
// wait for until the callback ends it.
Tab Context::tabWait(const std::vector<Key>& names, Key name) {
  Weak<Context> watched(this);
  return {{"s1",
           [=](Context& c) {
             Weak<Context> waiting(&c);
             if (watched)
               watched->join(names, name, [waiting] {
                 // The join belongs to the watched context and can outlast the context that waits,
                 // so the latter is held weakly.
                 if (!waiting) return;
                 waiting->output({true});
                 waiting->thenStop();
               });
           }},
          {"s1_event", g_t::empty_event}};
}

// Waits until a sub-context of this name enters. If one is there already, s1 returns without
// starting t1, nothing is left to wait for and the tab ends. With ignoreCurSub the present one
// doesn't count, and the tab waits for the next to enter.
Tab Context::tabWaitStart(Key name, bool ignoreCurSub) {
  Weak<Context> watched(this);
  return {{"s1",
           [=](Context& c) {
             if (g_t::debug) c.setNickName("waitStart");
             if (!watched || watched->isStopped() || (!ignoreCurSub && watched->hasSub(name)))
               return;
             c.thenStart(kT1);
           }},
          {"t1", [=](Context& c) { watched->registerLifeTimeListener(name, *c.getSub(kT1)); }},
          {"t1_event", [](Context& c, const Value& message) {
             // Other lifetime events of the same name, such as a stop, leave t1 waiting.
             if (!isEvent(message, tabMachine::event_context_enter)) return false;
             c.thenStop(kT1);
             return true;
           }}};
}

// ---- proxies

void ContextFlow::attachProxy(Context& proxy, Context& host) {
  // ContextFlow::stop sets this flag before it walks the proxies, so a host that is ending takes
  // no new links.
  if (host.isStopped_) return;
  proxy.outputs_ = host.outputs_;
  host.extra().proxies.add(proxy);
}

void ContextFlow::detachProxy(Context& proxy, Context& host) {
  if (host.extra_) host.extra_->proxies.remove(host.extra_->proxies.find(proxy));
}

namespace {

struct ProxyOptions {
  Weak<Context> builder;
  Key name;  // the sub-context of `builder` to stand for; empty for `builder` itself
  // Passes an end in the other direction too: when the proxy ends, its host is stopped.
  bool stopsHost;
  // Makes the proxy send event_proxy_attached upward, which proxyByPath needs to learn the host
  // from the innermost proxy.
  bool announces;
};

// Attaches to the host at once if it exists; otherwise t1 listens until a sub-context of that name
// enters. The empty `event` handler keeps the proxy going after its steps, until the host's own
// stop ends it through the list of proxies.
class Proxy : public Context {
 public:
  explicit Proxy(const ProxyOptions& options) : options_(options) {}

 private:
  Tab steps() override {
    static const Tab tab{
        {"s1", &Proxy::s1},          {"t1", &Proxy::t1},       {"t1_event", &Proxy::hostEvent},
        {"event", g_t::empty_event}, {"final", &Proxy::final}, {"getHost", &Proxy::getHost}};
    return tab;
  }
  void s1() {
    if (g_t::debug) setNickName("proxy");
    Ref<Context> builder = options_.builder.lock();
    if (!builder || builder->isStopped()) return thenStop();
    // If several sub-contexts share the name, getSub gives the newest.
    Ref<Context> host = options_.name ? builder->getSub(options_.name) : builder;
    host ? attach(*host) : thenStart(kT1);
  }
  void t1() { options_.builder->registerLifeTimeListener(options_.name, *getSub(kT1)); }
  bool hostEvent(const Value& message) {
    if (!isEvent(message, tabMachine::event_context_enter)) return false;
    attach(*message[kTarget].object<Context>());
    thenStop(kT1);
    return true;
  }
  void attach(Context& host) {
    host_ = Weak<Context>(&host);
    // A host that has already stopped is remembered for getHost, but it is neither linked nor
    // announced.
    const bool isRunning = !host.isStopped();
    ContextFlow::attachProxy(*this, host);
    if (!isRunning || !options_.announces) return;
    upwardNotify(
        Table{{kEventType, tabMachine::event_proxy_attached}, {kHost, &host}, {"proxy", this}});
  }
  void final() {
    Ref<Context> host = host_.lock();
    if (!host) return;
    // The host may still exist after its end, and must not keep a pointer to this proxy.
    ContextFlow::detachProxy(*this, *host);
    // Comes after the detach, so the stop of the host no longer finds a link to this proxy.
    if (options_.stopsHost) host->thenStop();
  }
  Value getHost() { return host_.lock(); }

  ProxyOptions options_;
  Weak<Context> host_;
};

}  // namespace

Tab Context::tabProxy(Key name, bool stopHostWhenStop, bool enableAttachEvent) {
  return tabOfWith<Proxy>(
      ProxyOptions{Weak<Context>(this), name, stopHostWhenStop, enableAttachEvent});
}

Tab Context::tabProxyByPath(std::string_view path, bool stopHostWhenStop) {
  return proxyByPath(path, stopHostWhenStop, false);
}

// Follows the path one name at a time, each level calling the next from the context it has found.
// For "a.b.c", the first level splits off "a" and keeps "b.c", the second runs on a and splits off
// "b", and the third runs on b, has no point left and makes the proxy for "c". That last one is
// inner and announces its host; a path without a point makes a plain proxy that doesn't.
Tab Context::proxyByPath(std::string_view path, bool stopHostWhenStop, bool isInner) {
  std::size_t point = path.find('.');
  if (point == path.npos) return tabProxy(path, stopHostWhenStop, isInner);
  Weak<Context> builder(this);
  Key first(path.substr(0, point));
  std::string rest(path.substr(point + 1));
  return {{"s1", g_t::empty_fun},
          {"s2",
           [=](Context& c) {
             if (!builder) return;
             Ref<Context> next = builder->getSub(first);
             // The sub-context isn't there yet: t1 waits for it to enter, and t1_event then runs
             // s2 again, which looks it up anew.
             if (!next) return c.thenStart(kT1);
             c.thenCall(next->proxyByPath(rest, stopHostWhenStop, true), "s3");
           }},
          {"t1", [=](Context& c) { builder->registerLifeTimeListener(first, *c.getSub(kT1)); }},
          {"t1_event",
           [](Context& c, const Value& message) {
             if (!isEvent(message, tabMachine::event_context_enter)) return false;
             c.thenStart("s2");  // before `t1` stops, since a flow that waits for nothing ends
             c.thenStop(kT1);
             return true;
           }},
          {"s3_event",
           [](Context& c, const Value& message) {
             if (!isEvent(message, tabMachine::event_proxy_attached)) return false;
             // Keeps the host for this level's own getHost and passes the event on, so that the
             // enclosing levels of the path learn it as well.
             c.v.set(kHost, message[kHost]);
             c.upwardNotify(message);
             return true;
           }},
          {"getHost", [](Context& c) { return c.v[kHost]; }}};
}
