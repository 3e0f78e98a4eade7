// The event in which an alliance stands against waves of attackers.
#pragma once

#include <optional>
#include <string_view>

#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

class romeActivityCtrl : public PlayerModule {
 public:
  Table getInfo() const;      // as the server tells it
  int activityState() const;  // gRomeActivityState
  // The end of that state; nothing while the event isn't planned.
  std::optional<Countdown> queryQueue(int activityState) const;

  // ---- the player's alliance in it
  // Whether it has begun the event.
  bool isOpenAllianceRomeActivity() const;
  int state() const;  // gAllianceRomeActivityState
  int getCurLevel() const;
  int times() const;  // which attack comes next, from 1
  // Of ROME_ACTIVITY_ATTACK_KEY: the next attack; nothing while none comes.
  std::optional<Countdown> queryQueue(std::string_view key) const;

  // For samples and tests: puts the alliance's event into a gAllianceRomeActivityState. Sends
  // MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH.
  Request setState(int state);
};
