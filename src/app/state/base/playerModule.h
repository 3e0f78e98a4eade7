// The controllers of the game state: what the client knows about the player and their world, and
// the requests that ask the server to change it.
#pragma once

#include <string_view>
#include <utility>

#include "app/common/messages/gameMessageDefine.h"
#include "app/common/tabMachine/context.h"
#include "app/constdef/errDef.h"
#include "app/state/base/request.h"
#include "engine/base/record.h"
#include "engine/scene/view.h"

class PlayerModule : public Object {
 public:
  // Wraps a request in a flow that sends it with the given values and ends with the answer's data,
  // {err, …}.
  //   c.call(ctrl.tabRequest(&arenaCtrl::reqFightList, true), "s2", {"reply"});
  template <class C, class... A, class... V>
  TabCall tabRequest(Request (C::*request)(A...), V&&... values) {
    return {tabRequest(request), Args{Value(std::forward<V>(values))...}};
  }
  // Like the function above, but sends the values that the flow is called with.
  template <class C, class... A>
  Tab tabRequest(Request (C::*request)(A...)) {
    C* self = static_cast<C*>(this);
    return tabRequest([self, request](const Args& args) {
      return [&]<std::size_t... I>(std::index_sequence<I...>) {
        return (self->*request)(as<std::decay_t<A>>(args[I])...);
      }
      (std::index_sequence_for<A...>());
    });
  }
  static Tab tabRequest(Fn<Request(const Args&)> request);

 protected:
  // Announces a change that no request has caused, such as one pushed by the server.
  void announce(MessageName message, const Table& payload = {});
};

// The single instance of a controller, created on first use.
template <class T>
T& module();

// The controller called `name`, for calls across features; null if there is none.
PlayerModule* playerModule(std::string_view name);

// Forgets every controller: after a logout, and for each test.
void resetPlayerModules();

// Holds the instance of one controller.
class PlayerModuleSlot {
 public:
  using Create = Ref<PlayerModule> (*)();
  explicit PlayerModuleSlot(Create create);
  PlayerModule& get();

 private:
  friend void resetPlayerModules();
  Create create_;
  Ref<PlayerModule> instance_;
  PlayerModuleSlot* next_;
};

template <class T>
T& module() {
  static PlayerModuleSlot slot([] { return Ref<PlayerModule>(make<T>()); });
  return static_cast<T&>(slot.get());
}

// In the .cpp of a controller that others reach by name: PLAYER_MODULE(allianceGiftCtrl);
#define PLAYER_MODULE(Class)                          \
  static const PlayerModuleName playerModule_##Class( \
      #Class, []() -> PlayerModule& { return module<Class>(); })

struct PlayerModuleName {
  using Get = PlayerModule& (*)();
  PlayerModuleName(const char* name, Get get);
  const char* name;
  Get get;
  const PlayerModuleName* next;
};
