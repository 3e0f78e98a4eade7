// Members speed up each other's queues.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct HelpRequest : Record {
  RECORD(HelpRequest)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(int, iconID)
  FIELD(std::string, avatar)
  FIELD(int, helpTp)  // gAHelpType
  FIELD(int, queueTp)
  FIELD(Table, data)  // {bid, blv}, {techid} or {equipid}
  FIELD(int, curHp)   // members who have helped, out of `totalHp`
  FIELD(int, totalHp)
  // Seconds saved by helpers; only counted for the player's own requests.
  FIELD(double, totalReduceTime)
};

class allianceHelp : public PlayerModule {
 public:
  struct HelpList : Record {
    RECORD(HelpList)
    FIELD(List<HelpRequest>, totalhelplist)  // the player's own included
    FIELD(List<HelpRequest>, otherhelplist)
  };
  HelpList getHelpList() const;
  // Honour earned by helping since midnight UTC.
  double getHonorData() const;

  // Call when the player has moved to another alliance.
  void clear();
  // Call when the member `uid` has left the alliance.
  void forget(long long uid);

  // ---- requests; each is answered by MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS
  static constexpr Question<void()> reqAllianceHelpData{"allianceHelp.reqAllianceHelpData"};
  static constexpr Order<void()> reqHelpAll{"allianceHelp.reqHelpAll"};
  static constexpr Order<void(PlayerId uid, int queueTp)> reqHelpOne{"allianceHelp.reqHelpOne"};
  // Asks for help with one of the player's queues.
  static constexpr Order<void(int qtype)> reqHelpQueue{"allianceHelp.reqHelpQueue"};
  // Asks for help with an alliance building. Answered by MESSAGE_ALLIANCE_REQ_HELP.
  Request reqHelpBuild(int buildingId, int recordId);

  // ---- the order that `reqHelpBuild` sends
  static constexpr Order<void(int buildingId, int recordId)> callAllies{
      "allianceHelp.reqHelpBuild"};
};
