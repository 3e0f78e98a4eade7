// The message boards of alliances, and who may not write on the board of the player's alliance.

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

// ---- players and alliances that may not write

// Each alliance has its own list of those who may not write.
Table silencedBy() { return records("allianceBoards")["shielded"].table(); }
// Both leaving and founding an alliance empty the list, so nobody stays silenced on the board of
// the player's next alliance.
const FeatureEntry<AllianceChange> change({.left = [] { silencedBy().clear(); },
                                           .founded = [] { silencedBy().clear(); },
                                           .getOwned = silencedBy,
                                           .topic = "silenced"});

const Rule silenced(allianceMsg::reqAllianceMessageShieldList,
                    [] { return Answer("MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS"); });

// Keeps the player's name and picture as they are when the entry is made; nothing here refreshes
// them later. The key "uid" must stay, because changeSilenced finds entries by it, just as it
// finds alliances by "aid".
Table entryOf(const Member& lord) {
  const PlayerInfo player = lord.uinfo();
  return {{"uid", player.uid()},
          {"nickName", player.nickName()},
          {"abbr", player.allianceAbbr()},
          {"iconID", player.iconID()},
          {"avatar", player.avatar()}};
}
Table entryOf(const Alliance& alliance) {
  const AllianceProperty property = alliance.property();
  return {{"aid", property.aid()},
          {"aname", property.name()},
          {"flag", property.flag()},
          {"allianceColour", property.allianceColour()}};
}

// Adds or removes one player or alliance. An `opList` with a "uid" means a player, otherwise its
// "aid" names an alliance, and each kind has its own list. Every `opType` except `del` counts as
// adding.
const Rule changeSilenced(
    allianceMsg::reqOperateShieldList, [](int opType, const Table& opList) -> Answer {
      if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::MESSAGE_SHIELD))
        return refusal(gErrDef::Err_CONDITION_NOT_REACH);
      const bool isLord = !opList["uid"].isNothing();
      const char* field = isLord ? "uid" : "aid";
      const char* name = isLord ? "shieldlord" : "shieldalliance";
      const Value id = opList[field];
      Table shielded = silencedBy();
      Table list = shielded[name].table();
      // Places count from 1, so 0 is left to mean "not in the list". With the ids 7 and 9, a
      // search for 9 stops at 2, and one for 5 runs down to 0.
      int place = list.size();
      while (place > 0 && list[place][field].num() != id.num()) --place;
      if (opType == gAShieldListOperate::del) {
        if (!place) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
        list.remove(place);
        return {"MESSAGE_ALLIACNE_UNLOCK_SHIELD_SUCCESS"};
      }
      const auto lord = isLord ? module<realmWorld>().lord(id) : std::nullopt;
      const auto alliance = isLord ? std::nullopt : module<realmWorld>().alliance(id);
      // A second entry for the same id is refused, so a single removal is enough to let somebody
      // write again. Ids that belong to no known player or alliance are refused too.
      if (place || (!lord && !alliance)) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
      list.push(lord ? entryOf(*lord) : entryOf(*alliance));
      shielded.set(name, list);
      return {"MESSAGE_ALLIACNE_GET_SHIELD_LIST_SUCCESS"};
    });

// ---- boards

constexpr int kPage = 20;

// Older saved games have the content types 1 (text) and 2 (emoticon) instead of 0 and 1. Changes
// them to the new ones, unless a 0 shows that they are already new.
const FeatureEntry<RecordsBeginning> renumbered(
    {"allianceBoards", [](Table told) {
       // Gathers the contents of all boards first, because a single 0 on any of them must stop the
       // change before anything is altered.
       std::vector<Table> contents;
       for (const Value& board : told["boards"].table().values())
         for (const Value& entry : board.table().values())
           contents.push_back(entry["content"].table());
       const auto typeOf = [](const Table& content) { return content["contentType"].integer(); };
       if (std::ranges::find(contents, gAllianceChatMsgType::text, typeOf) != contents.end())
         return;
       // For example, the types 2, 1, 2 become 1, 0, 1.
       for (Table& content : contents) content.set("contentType", typeOf(content) - 1);
     }});

// The entries of a board, the oldest first.
Table boardOf(AllianceId allianceId) {
  // A missing board is created and stored at once, even when it is only read, so that what write
  // pushes to the returned table is kept.
  Table boards = records("allianceBoards")["boards"].table();
  if (!boards.byId(allianceId).isTable()) boards.setById(allianceId, Table());
  return boards.byId(allianceId).table();
}

// An entry with what the server knows about its writer.
Table signedEntry(const Member& writer, const Value& board, const Table& said) {
  // Looks up name, picture and alliance at each call, so old entries show what the writer is
  // called now. "member" tells whether the writer is currently in the alliance that owns the
  // board.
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

// Page 1 begins with the newest entry. Any other index is a place counted from the oldest entry, so
// that nothing is repeated if somebody has written meanwhile.
const Rule page(allianceMsg::reqAllianceMsgList,
                [](AllianceId allianceId, int nextIndex) -> Answer {
                  const Table board = boardOf(allianceId);
                  Table page;
                  // With 45 entries and nobody shielded, the first page shows 45 to 26 and returns
                  // 26 as "nextindex". That request starts at 25, shows down to 6 and returns 6.
                  // The last page shows 5 to 1 and returns no index.
                  int at = nextIndex <= 1 ? board.size() : std::min(nextIndex - 1, board.size());
                  for (; at > 0 && page.size() < kPage; --at) {
                    const Table said = board[at].table().deepCopy();
                    // Skipped entries don't count towards kPage, so the loop goes further back to
                    // fill the page.
                    if (module<chatCtrl>().isShielded(said["uid"])) continue;
                    const auto writer = module<realmWorld>().lord(said["uid"]);
                    // If the writer is no longer known, the entry goes out as it was stored,
                    // without name or alliance.
                    page.push(writer ? signedEntry(*writer, allianceId, said) : said);
                  }
                  return {"MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG",
                          {{"retdata", Table{{"msglist", page}}},
                           {"nextindex", at > 0 ? Value(at + 1) : Value()},
                           {"startindex", nextIndex},
                           {"allianceId", allianceId}}};
                });

const Rule write(allianceMsg::write,
                 [](AllianceId allianceId, const Table& content, int) -> Answer {
                   const Member own = module<realmWorld>().own();
                   if (module<allianceMsg>().isLordInShieldList(own.uinfo().uid()))
                     return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                   const Table said{{"uid", own.uinfo().uid()},
                                    {"time", serviceFunctions::systemTime()},
                                    {"content", content}};
                   // Stores just the writer's id, the time and the content. The answer gets the
                   // signed form, built from a copy, so the writer's details don't end up in the
                   // saved board.
                   boardOf(allianceId).push(said);
                   return {"MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG",
                           {{"allianceMsg", signedEntry(own, allianceId, said.copy())},
                            {"allianceId", allianceId}}};
                 });

}  // namespace
