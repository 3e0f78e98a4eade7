#include "app/state/base/playerModule.h"

#include "app/state/base/playerReset.h"

namespace {

PlayerModuleSlot* firstSlot = nullptr;
const PlayerModuleName* firstName = nullptr;

}  // namespace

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
  forgetRequests();
  auto resetOthers = [] {
    for (const PlayerReset* other : FeatureEntry<PlayerReset>::all()) other->reset();
  };
  resetOthers();
  for (PlayerModuleSlot* s = firstSlot; s; s = s->next_) s->instance_ = nullptr;
  resetOthers();
}

Tab PlayerModule::tabRequest(Fn<Request(const Args&)> request) {
  return {{"s1",
           [request](Context& c, const Args& args) {
             const Request sent = request(args);
             // There is nothing to wait for if the request has already ended, or asked for nothing.
             if (sent.isRunning()) c.thenStart("wait");
             // If the answer is lost, the flow ends without data.
             sent.then([end = c.ending()](const Answer& answer) {
               end(answer.isLost ? Args() : Args{answer.data});
             });
           }},
          {"wait", g_t::empty_fun},
          {"wait_event", g_t::empty_event}};
}

void PlayerModule::announce(MessageName message, const Table& payload) { push(message, payload); }
