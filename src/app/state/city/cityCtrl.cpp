#include "app/state/city/cityCtrl.h"

PLAYER_MODULE(cityCtrl);

void cityCtrl::speedUpResReq(const Table& request) {
  std::vector<Boost> boosts;
  for (const Value& entry : request["allData"].table().values())
    boosts.push_back({find(entry["bid"], entry["iid"]), entry["mode"].integer()});
  boost(boosts);
}
