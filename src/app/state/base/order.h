// What the client sends to the server. Each order is declared once, with the types of its values,
// as a member of its controller:
//
//   static constexpr Order<void(GiftId id)> reqGiveReward{"allianceGiftCtrl.reqGiveReward"};
//
//   claim_ = module<allianceGiftCtrl>().reqGiveReward(id);                           // a screen
//   const Rule claimOne(allianceGiftCtrl::reqGiveReward, [](GiftId id) -> Answer …)  // the realm
#pragma once

#include "app/state/base/playerModule.h"
#include "engine/base/record.h"

// When the player is told that a request got no answer, or that the server failed.
enum class Loss { Told, ToldIfTapped, Hidden };

template <Loss loss, class Values>
struct Sending;
// What the player wants done. The player is told if the request is lost, even if it was sent some
// time after the tap.
template <class Values>
using Order = Sending<Loss::Told, Values>;
// What a screen wants to know. The player is told if the request is lost, but only after a tap.
template <class Values>
using Question = Sending<Loss::ToldIfTapped, Values>;
// What nobody waits for, such as a note of what the player has looked at. The player is never told.
template <class Values>
using Note = Sending<Loss::Hidden, Values>;

// One of the last values of an order: what the player saw when giving the order, such as a level.
// The server refuses the order if the player would now get or pay for something else.
template <class T>
struct Shown {
  using Plain = T;
  Shown(const T& value) : value(value) {}
  operator Value() const { return Value(value); }
  T value;
};
// The price in gold that the player has seen, see also shownPrice.h.
struct ShownGold : Shown<double> {
  ShownGold(double gold);
};

// The type in which the server gets a value.
template <class A>
struct Received {
  using Type = std::decay_t<A>;
  static constexpr int kShown = 0;
};
template <class A>
requires requires { typename A::Plain; }
struct Received<A> {
  using Type = typename A::Plain;
  static constexpr int kShown = 1;
};

// Sends a request with copies of its values. The last `shown` of them are what the player has seen.
// If the same request is already under way, returns that one, even if what was seen differs: a
// player who taps twice pays only once.
Request send(const char* name, Loss loss, const Args& values, int shown);

template <Loss loss, class... A>
struct Sending<loss, void(A...)> {
  const char* name;  // the request's name, which the server knows

  Request operator()(const A&... values) const {
    return send(name, loss, {Value(values)...}, (0 + ... + Received<A>::kShown));
  }
};

// Makes an order a step of a flow. The step ends with the answer's data, {err, …}.
//   c.call(tabRequest(arenaCtrl::reqArenaOpen, 1, 10), "s2", {"reply"});
template <Loss loss, class... A>
Tab tabRequest(const Sending<loss, void(A...)>& order, const std::type_identity_t<A>&... values) {
  return PlayerModule::tabRequest([=](const Args&) { return order(values...); });
}

// Lets MODULE_OPERATION name an order instead of a function.
template <class C, Loss loss, class... A>
Value runOperation(C&, const Sending<loss, void(A...)>* order, const Args& args) {
  return [&]<std::size_t... I>(std::index_sequence<I...>) {
    return (*order)(as<typename Received<A>::Type>(args[I])...);
  }
  (std::index_sequence_for<A...>());
}
