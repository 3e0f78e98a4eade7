// The alliance's black and white lists of other alliances.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class allianceBWList : public PlayerModule {
 public:
  // The gAllianceBWListType of the list that contains the alliance; nothing if neither list does.
  std::optional<int> isInBWList(AllianceId aid) const;
  double getScoreCost(int bwType) const;  // the alliance score that an entry costs

  struct DetailList : Record {
    RECORD(DetailList)
    FIELD(Table, blackList)  // [{aid, name, abbr, flag, allianceColour}]
    FIELD(Table, whiteList)
  };
  DetailList bwDetailList;  // empty until the list has been requested

  // ---- requests
  Request getAllianceBWDetailList();  // MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS
  // MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS and MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS {aid, bwtype}.
  static constexpr Order<void(AllianceId aid, int bwType)> addAllianceBWList{
      "allianceBWList.addAllianceBWList"};
  Request delAllianceBWList(AllianceId aid, int bwType);

  // ---- the orders that the functions above send
  static constexpr Question<void()> readDetails{"allianceBWList.getAllianceBWDetailList"};
  static constexpr Order<void(AllianceId aid, int bwType)> remove{
      "allianceBWList.delAllianceBWList"};
};
