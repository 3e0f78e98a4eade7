#include "app/state/base/playerModule.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/state/base/playerReset.h"
#include "app/state/base/realmFile.h"
#include "engine/base/scheduler.h"

namespace {

PlayerModuleSlot* firstSlot = nullptr;
const PlayerModuleName* firstName = nullptr;

}  // namespace

Fn<ReplyWay(std::string_view)> PlayerModule::replyWay;

PlayerModuleSlot::PlayerModuleSlot(Create create) : create_(create), next_(firstSlot) {
  firstSlot = this;
}

PlayerModule& PlayerModuleSlot::get() {
  if (!instance_) instance_ = create_();
  return *instance_;
}

PlayerModuleName::PlayerModuleName(const char* name, Get get)
    : name(name), get(get), next(firstName) {
  firstName = this;
}

PlayerModule* playerModule(std::string_view name) {
  for (const PlayerModuleName* n = firstName; n; n = n->next)
    if (name == n->name) return &n->get();
  return nullptr;
}

void resetPlayerModules() {
  auto resetOthers = [] {
    for (const PlayerReset* other : FeatureEntry<PlayerReset>::all()) other->reset();
  };
  resetOthers();
  for (PlayerModuleSlot* s = firstSlot; s; s = s->next_) s->instance_ = nullptr;
  resetOthers();
}

Table PlayerModule::realm(std::string_view name) { return realmFile::read(name); }

Tab PlayerModule::tabRequest(Fn<void(const Args&)> request) {
  return {{"s1",
           [weak = Weak<PlayerModule>(this), request](Context& c, const Args& args) {
             Ref<PlayerModule> self = weak.lock();
             if (!self) return;
             self->asker_ = [end = c.ending()](const Table& reply) { end({reply}); };
             struct End {
               Fn<void(const Table&)>& asker;
               ~End() { asker = nullptr; }
             } end{self->asker_};
             request(args);
             // A request that failed or that nobody answers leaves nothing to wait for.
             if (!self->asker_) c.thenStart("wait");
           }},
          {"wait", g_t::empty_fun},
          {"wait_event", g_t::empty_event}};
}

void PlayerModule::answer(MessageName message, const Table& reply, const Value& clientData) {
  send(message, reply, clientData);
}

void PlayerModule::answer(const Table& reply) { send({}, reply, {}); }

void PlayerModule::refuse(std::string_view error) { send({}, {{"err", error}}, {}, true); }

void PlayerModule::announce(MessageName message, const Table& payload) {
  Weak<PlayerModule> self(this);
  Scheduler::main().after(0, [self, message, payload] {
    if (self) VornDSendMessage(message, payload);
  });
}

void PlayerModule::send(std::optional<MessageName> message, Table reply, const Value& clientData,
                        bool isRefusal) {
  if (!reply.has("err")) reply.set("err", gErrDef::Err_None);
  const ReplyWay way = replyWay(message ? message->text() : "");
  if (!way.refusal.empty()) {
    message.reset();
    reply = {{"err", way.refusal}};
    isRefusal = true;
  }
  auto arrive = [self = Weak<PlayerModule>(this), asker = std::exchange(asker_, nullptr), message,
                 reply, clientData] {
    if (!self) return;  // logged out meanwhile
    asker(reply);
    if (message) VornDSendMessage(*message, reply, clientData);
  };
  auto tell = [error = reply["err"].text()] { coreHooks().showRefusal(error); };
  for (int i = 0; i < way.times; ++i) {
    Scheduler::main().after(way.seconds, arrive);
    if (isRefusal) Scheduler::main().after(way.seconds, tell);
  }
}
