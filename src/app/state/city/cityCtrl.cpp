#include "app/state/city/cityCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(cityCtrl);

bool cityCtrl::isV2GuidePlayer() const { return records("city")["isV2GuidePlayer"].isTrue(); }

Request cityCtrl::speedUpResReq(const Table& request) { return boost(request["allData"].table()); }
