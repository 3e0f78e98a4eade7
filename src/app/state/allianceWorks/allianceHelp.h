// Members help each other's queues along.
#pragma once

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
  FIELD(int, curHp)   // who helped so far, and how many can
  FIELD(int, totalHp)
  FIELD(double, totalReduceTime)  // of the player's own, seconds
};

class allianceHelp : public PlayerModule {
 public:
  struct HelpList : Record {
    RECORD(HelpList)
    FIELD(List<HelpRequest>, totalhelplist)  // the player's own included
    FIELD(List<HelpRequest>, otherhelplist)
  };
  HelpList getHelpList() const;
  // Honour earned by helping today; this day ends at midnight in UTC.
  double getHonorData() const;

  // The player's alliance is another one now.
  void clear();
  // That member has left it.
  void forget(long long uid);

  // ---- requests: MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS
  Request reqAllianceHelpData();
  Request reqHelpAll();
  Request reqHelpOne(long long uid, int queueTp);
  // Asks for help with one of the player's queues.
  Request reqHelpQueue(int qtype);
  // Asks for help with an alliance building: MESSAGE_ALLIANCE_REQ_HELP
  Request reqHelpBuild(int buildingId, int recordId);
};
