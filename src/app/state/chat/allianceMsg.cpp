#include "app/state/chat/allianceMsg.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceMsg);

static const FeatureEntry<AllianceChange> allianceChange({.left = [] {
  module<allianceMsg>().clear();
}});

namespace {

constexpr int kPage = 20;

// The place of an id in a list; 0 when it isn't there.
int placeOf(const Table& list, const char* field, const Value& id) {
  for (int i = 1; i <= list.size(); ++i)
    if (list[i][field].num() == id.num()) return i;
  return 0;
}

// What a server knows of whoever writes.
Table signedEntry(const Member& writer, const Value& board, const Table& said) {
  PlayerInfo player = writer.uinfo();
  Value aid = writer.minfo().aid();
  Table entry{{"uid", player.uid()},
              {"nickName", player.nickName()},
              {"iconID", player.iconID()},
              {"avatar", player.avatar()},
              {"aid", aid},
              {"aname", player.allianceAbbr()},
              {"member", aid.num() == board.num()}};
  if (auto alliance = module<realmWorld>().alliance(aid))
    entry.merge({{"flag", alliance->property().flag()},
                 {"allianceColour", alliance->property().allianceColour()}});
  entry.merge(said);
  return entry;
}

}  // namespace

allianceMsg::allianceMsg() {
  Table file = realm("allianceBoards");
  aMsgList = file["shielded"].table();
  boards_ = file["boards"].table();
}

Table allianceMsg::boardOf(const Value& allianceId) {
  Value board = boards_.byId(allianceId);
  if (!board.isTable()) boards_.setById(allianceId, board = Table());
  return board.table();
}

// ---- the silenced

bool allianceMsg::isLordInShieldList(const Value& uid) const {
  return placeOf(aMsgList["shieldlord"].table(), "uid", uid);
}
bool allianceMsg::isAllianceInShieldList(const Value& aid) const {
  return placeOf(aMsgList["shieldalliance"].table(), "aid", aid);
}

Request allianceMsg::reqAllianceMessageShieldList() {
  return putOff("allianceMsg.reqAllianceMessageShieldList",
                [this] { answer("MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS"); });
}

Request allianceMsg::reqOperateShieldList(int opType, const Table& opList) {
  return putOff("allianceMsg.reqOperateShieldList", std::tie(opType, opList),
                [this](int opType, const Table& opList) {
                  if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::MESSAGE_SHIELD))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  bool isLord = !opList["uid"].isNothing();
                  const char* field = isLord ? "uid" : "aid";
                  const char* name = isLord ? "shieldlord" : "shieldalliance";
                  Value id = opList[field];
                  Table list = aMsgList[name].table();
                  aMsgList.set(name, list);
                  int place = placeOf(list, field, id);
                  if (opType == gAShieldListOperate::del) {
                    if (!place) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                    list.remove(place);
                    return answer("MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS");
                  }
                  auto lord = isLord ? module<realmWorld>().lord(id) : std::nullopt;
                  auto alliance = isLord ? std::nullopt : module<realmWorld>().alliance(id);
                  if (place || (!lord && !alliance)) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  if (lord) {
                    PlayerInfo player = lord->uinfo();
                    list.push(Table{{"uid", id},
                                    {"nickName", player.nickName()},
                                    {"abbr", player.allianceAbbr()},
                                    {"iconID", player.iconID()},
                                    {"avatar", player.avatar()}});
                  } else {
                    AllianceProperty property = alliance->property();
                    list.push(Table{{"aid", id},
                                    {"aname", property.name()},
                                    {"flag", property.flag()},
                                    {"allianceColour", property.allianceColour()}});
                  }
                  answer("MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS");
                });
}

// ---- boards

Request allianceMsg::reqAllianceMsgList(const Value& allianceId, int nextIndex) {
  return putOff("allianceMsg.reqAllianceMsgList", std::tie(allianceId, nextIndex),
                [this](const Value& allianceId, int nextIndex) {
                  Table board = boardOf(allianceId), page;
                  int last = board.size() - (std::max(nextIndex, 1) - 1) * kPage;
                  for (int i = last; i > 0 && page.size() < kPage; --i) {
                    Table said = board[i].table().deepCopy();
                    auto writer = module<realmWorld>().lord(said["uid"]);
                    page.push(writer ? signedEntry(*writer, allianceId, said) : said);
                  }
                  answer(
                      "MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG",
                      {{"retdata", Table{{"msglist", page}}},
                       {"nextindex", last > kPage ? Value(std::max(nextIndex, 1) + 1) : Value()}});
                });
}

Request allianceMsg::reqSendAllianceMsg(const Value& allianceId, const Table& content) {
  return putOff("allianceMsg.reqSendAllianceMsg", std::tie(allianceId, content),
                [this](const Value& allianceId, const Table& content) {
                  Member own = module<realmWorld>().own();
                  if (isLordInShieldList(own.uinfo().uid()))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  Table said{{"uid", own.uinfo().uid()},
                             {"time", serviceFunctions::systemTime()},
                             {"content", content.deepCopy()}};
                  boardOf(allianceId).push(said);
                  answer("MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG",
                         {{"allianceMsg", signedEntry(own, allianceId, said.copy())}});
                });
}
