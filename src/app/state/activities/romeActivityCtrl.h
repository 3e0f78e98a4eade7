// The event in which an alliance defends itself against waves of attackers.
#pragma once

#include <optional>
#include <string_view>

#include "app/state/base/countdown.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class romeActivityCtrl : public PlayerModule {
 public:
  Table getInfo() const;      // the event's record, as the server sends it
  int activityState() const;  // gRomeActivityState
  // The countdown to the end of `activityState`; nothing if that isn't the present state or no
  // event is planned.
  std::optional<Countdown> queryQueue(int activityState) const;

  // ---- the player's alliance in the event
  // Whether the alliance has begun the event.
  bool isOpenAllianceRomeActivity() const;
  int state() const;  // gAllianceRomeActivityState
  int getCurLevel() const;
  int times() const;  // the number of the next attack, from 1
  // The countdown to the next attack; nothing if there won't be another. `key` is
  // ROME_ACTIVITY_ATTACK_KEY.
  std::optional<Countdown> queryQueue(std::string_view key) const;

  // For samples and tests: sets the state of the alliance's event, a gAllianceRomeActivityState.
  // Sends MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH.
  static constexpr Order<void(int state)> setState{"romeActivityCtrl.setState"};
};
