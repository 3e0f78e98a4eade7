// What the server does when an order arrives.
//
//   const Rule claimOne(allianceGiftCtrl::reqGiveReward, [](GiftId id) -> Answer {
//     AllianceGift gift = …;
//     if (!gift.isClaimable()) return refusal(gErrDef::Err_HAVE_GETRWD);
//     const Table given = claim(gift);                       // writes into `records`
//     push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");       // goes out after the answer
//     return {"MESSAGE_ALLIANCE_GIFT_GET_REWARD", {{"rewardList", Table::list({given})}}};
//   });
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/constdef/errDef.h"
#include "app/state/base/order.h"
#include "app/state/base/records.h"
#include "engine/base/record.h"

class Rule {
 public:
  // `decide` takes the values with the types that the order declares.
  template <Loss loss, class... A, class F>
  Rule(const Sending<loss, void(A...)>& order, F decide)
      : Rule(order.name, byValues(decide, &F::operator())) {
    static_assert(takes<typename Received<A>::Type...>(&F::operator()),
                  "the order is declared with other values");
  }

 private:
  Rule(const char* request, Fn<Answer(const Args&)> decide);

  template <class... A, class F, class... B>
  static consteval bool takes(Answer (F::*)(B...) const) {
    return std::is_same_v<void(A...), void(std::decay_t<B>...)>;
  }
  template <class F, class... A>
  static Fn<Answer(const Args&)> byValues(F decide, Answer (F::*)(A...) const) {
    return [decide](const Args& values) {
      return [&]<std::size_t... I>(std::index_sequence<I...>) {
        return decide(as<std::decay_t<A>>(values[I])...);
      }
      (std::index_sequence_for<A...>());
    };
  }
};

// What happens by itself as time passes: work ends, offers expire, other players act. `pass` is
// called every second. After days of absence a single call covers all of them.
//
//   const FeatureEntry<Clockwork> expiry({[](double before, double now) { … }});  // server times
struct Clockwork {
  void (*pass)(double before, double now);
};

// Lets time pass in the realm, until the run ends or a test stops it.
void startRealm();
void stopRealm();
