#include "app/state/city/cityCtrl.h"

#include "app/state/base/putOff.h"

PLAYER_MODULE(cityCtrl);

Request cityCtrl::speedUpResReq(const Table& request) {
  return putOff("cityCtrl.speedUpResReq", std::tie(request), [this](const Table& request) {
    std::vector<Boost> boosts;
    for (const Value& entry : request["allData"].table().values())
      boosts.push_back({find(entry["bid"], entry["iid"]), entry["mode"].integer()});
    boost(boosts);
  });
}
