// The controllers of the game state: what the player owns, and the requests that change it.
//
// There is no game server here. A controller keeps records that begin as the realm's and answers
// its own requests: it changes the records and sends the reply on the next tick, never inside the
// request. Connecting a server means replacing the bodies of the requests, nothing else.
#pragma once

#include <string_view>
#include <utility>

#include "app/common/messages/gameMessageDefine.h"
#include "app/common/tabMachine/context.h"
#include "app/constdef/errDef.h"
#include "engine/base/record.h"
#include "engine/scene/view.h"

// What becomes of a reply on its way to whoever asked.
struct ReplyWay {
  double seconds = 0;             // until it comes
  int times = 1;                  // that it comes; 0: never
  std::string_view refusal = {};  // a gErrDef code that comes in its place
};

class PlayerModule : public Object {
 public:
  // Asked for each reply of each controller, with the message that carries it, or "". Only tests
  // put something in.
  static Fn<ReplyWay(std::string_view message)> replyWay;

  // A request as a flow: sends it with these values and ends with its reply {err, …}.
  //   c.call(ctrl.tabRequest(&arenaCtrl::reqRank, 1, 100), "s2", {"reply"});
  template <class C, class R, class... A, class... V>
  TabCall tabRequest(R (C::*request)(A...), V&&... values) {
    return {tabRequest(request), Args{Value(std::forward<V>(values))...}};
  }
  // The same with the values that the flow is called with.
  template <class C, class R, class... A>
  Tab tabRequest(R (C::*request)(A...)) {
    C* self = static_cast<C*>(this);
    return tabRequest([self, request](const Args& args) {
      callOperation(*self, request, args, std::index_sequence_for<A...>());
    });
  }
  Tab tabRequest(Fn<void(const Args&)> request);

 protected:
  // The controller's own records of the realm, a copy of res/config/realm/<name>.json.
  static Table realm(std::string_view name);

  // Ends the running request: on the next tick `reply` goes to the flow that asked, if one did, and
  // as a message to everybody. Without an error code it is a success.
  void answer(MessageName message, const Table& reply = {}, const Value& clientData = {});
  // For requests that have no message.
  void answer(const Table& reply = {});
  // A refusal whose callers know no message of their own: shows the error and closes the loading
  // mark.
  void refuse(std::string_view error);
  // What changes without a request: the server's pushes.
  void announce(MessageName message, const Table& payload = {});

 private:
  void send(std::optional<MessageName> message, Table reply, const Value& clientData,
            bool isRefusal = false);
  Fn<void(const Table&)> asker_;  // of the request that runs now
};

// The one instance of a controller, made when first asked for.
template <class T>
T& module();

// The same by name, for what is called across features; null when there is none.
PlayerModule* playerModule(std::string_view name);

// Forgets every controller: after a logout, and for each test, the realm begins anew.
void resetPlayerModules();

// One controller's place among all.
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
