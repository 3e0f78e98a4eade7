#include "app/state/city/cityCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(cityCtrl);

bool cityCtrl::isV2GuidePlayer() const { return records("city")["isV2GuidePlayer"].isTrue(); }

Request cityCtrl::speedUpResReq(const Table& request) {
  Table boosts;
  for (const Value& entry : request["allData"].table().values()) {
    const auto building = find(entry["bid"], entry["iid"]);
    boosts.push(
        Table{{"index", building ? Value(building->index()) : Value()}, {"mode", entry["mode"]}});
  }
  return boost(boosts);
}
