// Finding alliances and players.

#include <algorithm>

#include "app/common/language/language.h"
#include "app/constdef/languageDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr int kAlliancePage = 8;
constexpr int kInvitePage = 12;

// Alliances in the player's language come first, as the screen for founding an alliance promises.
// Within each language, alliances that would admit the player come before the others.
std::vector<Alliance> inOrder() {
  const int own = gAllianceID(VornDGetDefaultLanguage());
  std::vector<Alliance> all = module<realmWorld>().alliances();
  const Member lord = ownMember();
  std::ranges::stable_sort(all, {}, [&](const Alliance& alliance) {
    const AllianceProperty property = alliance.property();
    const bool mayEnter = !isFull(alliance) && isGoodEnough(lord, property);
    return std::pair(property.language() != own, !lord.minfo().aid() && !mayEnter);
  });
  return all;
}

// `known` holds the ids that the client already has. Returns the page that follows them.
const Rule listAlliances(
    allianceQuery::listAfter,
    [](int language, const Table& known, const Value& clientData) -> Answer {
      Table page;
      for (const Alliance& alliance : inOrder()) {
        const AllianceProperty property = alliance.property();
        const bool isWanted = language == gLanguage::ALL || language == property.language();
        if (page.size() < kAlliancePage && isWanted && isOfOwnKingdom(alliance) &&
            !placeOfId(known, property.aid()))
          page.push(property.aid());
      }
      return {"MESSAGE_ALLIACNE_GET_ALLIANCE_LIST_SUCCESS", {{"list", page}}, clientData};
    });

const Rule findAlliances(
    allianceQuery::search, [](const std::string& text, const Value& clientData) -> Answer {
      Table found;
      for (const Alliance& alliance : module<realmWorld>().alliances()) {
        const AllianceProperty property = alliance.property();
        if (isOfOwnKingdom(alliance) &&
            (isNameFound(property.name(), text) || isNameFound(property.abbr(), text)))
          found.push(property.aid());
      }
      return {"MESSAGE_ALLIACNE_SEARCH_ALLIANCE_LIST_SUCCESS", {{"list", found}}, clientData};
    });

const Rule showAlliance(
    allianceQuery::reqAllianceByID, [](AllianceId aid, const Value& clientData) -> Answer {
      const auto alliance = module<realmWorld>().alliance(aid);
      if (!alliance) return {"MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE", {}, clientData};
      return {"MESSAGE_ALLIANCE_REQ_INFO_BACK", {{"alliance", *alliance}}, clientData};
    });

const Rule showAllianceOfKingdom(
    allianceQuery::reqAllianceInfo,
    [](KingdomId kid, AllianceId aid, const Value& clientData) -> Answer {
      const auto alliance = allianceAnywhere(aid);
      if (!alliance || (kid.num() && alliance->property().sourceKid() != kid))
        return {"MESSAGE_ALLIANCE_REQ_INFO_FAIL_BACK",
                {{"err", gErrDef::Err_ALLIANCE_NOT_FOUND_ALLIANCE}},
                clientData};
      return {"MESSAGE_ALLIANCE_REQ_INFO_BACK", {{"alliance", *alliance}}, clientData};
    });

// The index counts all lords of the realm, so that inviting one doesn't shift the following pages.
const Rule listFreePlayers(
    allianceQuery::queryAllianceInviteList,
    [](AllianceId aid, int index, const std::string& key, const Value& clientData) -> Answer {
      const auto alliance = module<realmWorld>().alliance(aid);
      Table page, data{{"uinfolist", page}};
      int place = 0;
      for (const Member& lord : module<realmWorld>().lords()) {
        if (++place < index) continue;
        if (!alliance || lord.minfo().aid() || alliance->hasInvitation(lord.minfo().uid()) ||
            placeOfId(lord.curApplyList(), aid) || !isNameFound(lord.uinfo().nickName(), key))
          continue;
        if (page.size() == kInvitePage) {
          data.set("nextindex", place);
          break;
        }
        page.push(lord.uinfo());
      }
      return {"MESSAGE_ALLIACNE_GET_INVITE_LIST_SUCCESS", {{"data", data}}, clientData};
    });

// The answer isn't MESSAGE_ALLIACNE_MEMBER_UPDATE, because lists respond to that message by
// requesting the members again.
const Rule listMembers(allianceQuery::reqMemberList, [](AllianceId aid) -> Answer {
  return {"MESSAGE_ALLIACNE_GET_MEMBER_LIST_SUCCESS", {{"aid", aid}}};
});

}  // namespace
