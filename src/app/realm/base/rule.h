// What the server does with a request when it has arrived. A rule has the request's name.
//
//   const Rule claimOne("allianceGiftCtrl.reqGiveReward", [](const Value& id) -> Answer {
//     AllianceGift gift = …;
//     if (!gift.isClaimable()) return refusal(gErrDef::Err_HAVE_GETRWD);
//     const Table given = claim(gift);                       // writes into `records`
//     push("MESSAGE_ALLIANCE_GIFT_REFRESH_BASE_INFO");       // goes out after the answer
//     return {"MESSAGE_ALLIANCE_GIFT_GET_REWARD", {{"rewardList", Table::list({given})}}};
//   });
#pragma once

#include "app/common/tables/featureEntry.h"
#include "app/constdef/errDef.h"
#include "app/state/base/records.h"
#include "app/state/base/request.h"
#include "engine/base/record.h"

class Rule {
 public:
  // The values arrive as the types that `decide` takes.
  template <class F>
  Rule(const char* request, F decide) : Rule(request, byValues(decide, &F::operator())) {}
  Rule(const char* request, Fn<Answer(const Args&)> decide);

 private:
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

// What happens by itself as time passes: works end, offers expire, others do their part. Looked
// after every second; who was away for days finds all of it done at once.
//
//   const FeatureEntry<Clockwork> expiry({[](double before, double now) { … }});  // server times
struct Clockwork {
  void (*pass)(double before, double now);
};

// From here on time passes in the realm, until the run ends or a test stops it.
void startRealm();
void stopRealm();
