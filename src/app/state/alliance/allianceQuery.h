// Finding alliances and players, and whether a name is free.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/common/tables/featureEntry.h"
#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

// Registered by each feature that knows alliances of other kingdoms, such as the pyramid war.
struct ForeignAlliances {
  std::optional<Alliance> (*find)(AllianceId aid);
};
std::optional<Alliance> allianceAnywhere(AllianceId aid);

class allianceQuery : public PlayerModule {
 public:
  // ---- what was found
  List<Alliance> getAllianceByList(const Table& ids) const;
  List<Alliance> getQueryAllianceResult() const { return found_; }

  // Check whether a text can be an alliance's name or abbreviation now. Both return a gErrDef code.
  std::string_view reqCheckAllianceName(std::string_view text) const;
  std::string_view reqCheckAllianceAbbr(std::string_view text) const;

  // ---- requests
  // MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS with a page of ids in `list`. To get the next page,
  // give the alliances that the caller already has as `entries`: {data = alliance} each.
  void reqAllianceList(int language, const Value& clientData = {}) {
    reqAllianceListByAIdList(language, {}, clientData);
  }
  Request reqAllianceListByAIdList(int language, const Table& entries,
                                   const Value& clientData = {});
  // Answered by MESSAGE_ALLIACNE_SEARCH_ALLIANCE_LIST_SUCCESS. `getQueryAllianceResult` then
  // returns the alliances found.
  Request reqAllianceByName(const std::string& text, const Value& clientData = {});
  // MESSAGE_ALLIANCE_REQ_INFO_BACK with `alliance`; if the alliance doesn't exist,
  // MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE.
  static constexpr Question<void(AllianceId aid, const Value& clientData)> reqAllianceByID{
      "allianceQuery.reqAllianceByID"};
  // Works for any kingdom. Answered by MESSAGE_ALLIANCE_REQ_INFO_BACK with `alliance`, or
  // MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK {err}.
  static constexpr Question<void(KingdomId kid, AllianceId aid, const Value& clientData)>
      reqAllianceInfo{"allianceQuery.reqAllianceInfo"};
  // Finds players without an alliance whose names contain `key`.
  // MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS {data = {nextindex, uinfolist}}; the first index is 1.
  static constexpr Question<void(AllianceId aid, int index, const std::string& key,
                                 const Value& clientData)>
      queryAllianceInviteList{"allianceQuery.queryAllianceInviteList"};
  // Answered by MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS. `allianceMgr::getMemberList` then returns
  // the members.
  static constexpr Question<void(AllianceId aid)> reqMemberList{"allianceQuery.reqMemberList"};
  // The list of members includes the applicants.
  static Request reqApplyList(AllianceId aid) { return reqMemberList(aid); }

  // ---- the questions that the functions above send
  static constexpr Question<void(int language, const Table& known, const Value& clientData)>
      listAfter{"allianceQuery.reqAllianceListByAIdList"};
  static constexpr Question<void(const std::string& text, const Value& clientData)> search{
      "allianceQuery.reqAllianceByName"};

 private:
  List<Alliance> found_;
};
