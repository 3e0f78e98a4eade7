// Requests whose rule still stands in their controller: it runs when the request has arrived, and
// answers with PlayerModule::answer or refuse. Rules move to `app/realm/`; then `ask` takes its
// place.
//
//   Request arenaCtrl::reqRefreshGood(int shopId) {
//     return putOff("arenaCtrl.reqRefreshGood", std::tie(shopId), [this](int shopId) { … });
//   }
#pragma once

#include <tuple>

#include "app/state/base/request.h"
#include "engine/base/record.h"

// `values` tell whether two requests are the same.
Request send(std::string_view name, const Args& values, Fn<Answer()> work);

void sendAnswer(const Answer& answer);  // by the work that runs now, or a message to everybody
Answer sentAnswer();                    // the first one of the work that runs now

namespace putOffValues {

template <class T>
auto kept(const T& value) {
  if constexpr (std::is_same_v<T, Table>) {
    return value.deepCopy();
  } else if constexpr (std::is_same_v<T, Value>) {
    return value.isTable() ? Value(value.table().deepCopy()) : value;
  } else if constexpr (std::is_same_v<T, std::string_view>) {
    return std::string(value);
  } else {
    return value;
  }
}

// What can't be compared is never the same.
template <class T>
Value compared(const T& value) {
  static int different = 0;
  if constexpr (std::is_convertible_v<T, Value>) {
    return value;
  } else {
    return ++different;
  }
}

}  // namespace putOffValues

template <class F, class... A>
Request putOff(std::string_view name, const std::tuple<A&...>& values, F body) {
  return std::apply(
      [&](const A&... value) {
        return send(name, {putOffValues::compared(value)...},
                    [body, kept = std::tuple(putOffValues::kept(value)...)] {
                      std::apply(body, kept);
                      return sentAnswer();
                    });
      },
      values);
}

template <class F>
Request putOff(std::string_view name, F body) {
  return putOff(name, std::tuple<>(), body);
}
