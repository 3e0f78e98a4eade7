#include "app/state/others/realmWorld.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/letterCase.h"
#include "app/common/tables/featureEntry.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "app/state/others/foreignLords.h"

namespace {

constexpr std::string_view kMemberFields[] = {
    "aid",      "rank",         "joinTime",  "dismissAllianceTime", "playerHonor", "sciPointDay",
    "honorDay", "sciPointWeek", "honorWeek", "sciPointTotal",       "honorTotal"};
constexpr std::string_view kRecordFields[] = {"curApplyList", "isfirstjoin", "firstAid"};

bool isAmong(Key key, const auto& names) {
  return std::ranges::find(names, key.name()) != std::end(names);
}

// Makes a member's record from a row of `lords.json`, which has all fields side by side.
Member memberOfRow(const Table& row) {
  Table minfo, uinfo, member{{"minfo", minfo}, {"uinfo", uinfo}};
  for (const Table::Entry& e : row) {
    Table to = isAmong(e.key, kMemberFields)   ? minfo
               : isAmong(e.key, kRecordFields) ? member
                                               : uinfo;
    to.set(e.key, e.value);
  }
  minfo.set("uid", row["uid"]);
  if (!minfo.has("aid")) minfo.set("aid", 0);
  if (!minfo.has("rank")) minfo.set("rank", gAllianceRank::R0);
  return member;
}

// Makes an alliance's record from a row of `alliances.json`. All fields except `activePoints`
// belong to `property`.
Alliance allianceOfRow(const Table& row) {
  Table property = row.copy();
  property.set("activePoints", {});
  // Ranks R1 to R5 have titles, which are empty until the alliance sets them.
  for (const char* title : {"r1Name", "r2Name", "r3Name", "r4Name", "r5Name"})
    if (!property.has(title)) property.set(title, "");
  return Table{{"property", property},
               {"activePoints", row["activePoints"]},
               {"memberlist", Table()},
               {"invitelist", Table()}};
}

// Updates a saved game with names from the current files: the names of all other players, and of
// the alliances whose saved name is too long.
void takeOverNames(const Table& lords, const Value& own, const Table& alliances) {
  for (const Value& row : realmFile::read("lords")["lords"].table().values())
    if (const Value lord = lords.byId(row["uid"]); lord.isTable() && !(row["uid"] == own))
      Member(lord).uinfo().nickName(row["nickName"].text());
  for (const Value& row : realmFile::read("alliances")["alliances"].table().values()) {
    const Value kept = alliances.byId(row["aid"]);
    if (!kept.isTable()) continue;
    AllianceProperty property = Alliance(kept).property();
    if (int(property.name().size()) > gConstValue::ALLIANCE_NAME_LENGTH.max)
      property.name(row["name"].text());
  }
}

}  // namespace

realmWorld::realmWorld() {
  const RecordsGoOn makes;
  Table players = records("lords"), groups = records("alliances");
  // In a new game, the records are made from the rows of the files.
  const bool isNew = !players.has("byId");
  if (isNew) {
    Table lords, alliances;
    for (const Value& row : groups["alliances"].table().values())
      alliances.set(row["aid"].integer(), allianceOfRow(row.table()));
    Table rows = players["lords"].table();
    if (const Value newLord = players["newLord"]; newLord.isTable()) rows.insert(1, newLord);
    for (const Value& row : rows.values())
      lords.set(row["uid"].integer(), memberOfRow(row.table()));
    // The first row is the player.
    players.merge({{"byId", lords}, {"own", rows[1]["uid"]}});
    players.merge({{"lords", Table()}, {"newLord", Table()}});
    groups.set("byId", alliances);
    groups.set("alliances", {});
  }
  lords_ = players["byId"].table();
  alliances_ = groups["byId"].table();
  own_ = lords_.byId(players["own"]);
  if (!isNew) {
    takeOverNames(lords_, players["own"], alliances_);
    return;
  }

  for (Member lord : lords()) {
    auto alliance = this->alliance(lord.minfo().aid());
    if (!alliance) continue;
    alliance->memberlist().push(lord.minfo().uid());
    if (!lord.table.has("firstAid")) lord.table.set("firstAid", lord.minfo().aid());
    if (lord.minfo().rank() == gAllianceRank::R6) alliance->property().leader(lord.minfo().uid());
  }
  for (const Alliance& alliance : alliances()) refresh(alliance);
}

std::optional<Member> realmWorld::lord(PlayerId uid) const {
  if (const Value found = lords_.byId(uid); found.isTable()) return Member(found);
  for (const ForeignLords* others : FeatureEntry<ForeignLords>::all())
    if (auto lord = others->find(as<long long>(uid))) return lord;
  return {};
}

std::vector<Member> realmWorld::lords() const {
  std::vector<Member> all;
  for (const Table::Entry& e : lords_) all.push_back(e.value);
  return all;
}

std::optional<Alliance> realmWorld::alliance(AllianceId aid) const {
  Value found = alliances_.byId(aid);
  return found.isTable() ? std::optional<Alliance>(found) : std::nullopt;
}

std::vector<Alliance> realmWorld::alliances() const {
  std::vector<Alliance> all;
  for (const Table::Entry& e : alliances_) all.push_back(e.value);
  std::ranges::stable_sort(all, [](const Alliance& a, const Alliance& b) {
    return a.activePoints() > b.activePoints();
  });
  return all;
}

std::vector<Member> realmWorld::members(const Alliance& alliance) const {
  std::vector<Member> all;
  for (const Value& uid : alliance.memberlist().values())
    if (auto member = lord(uid)) all.push_back(*member);
  return all;
}

Alliance realmWorld::found(AllianceProperty property, Member leader) {
  // The id of a dissolved alliance isn't used again, because applications and messages still name
  // it.
  Table groups = records("alliances");
  long long aid = groups["newest"].integer();
  for (const Alliance& alliance : alliances()) aid = std::max(aid, alliance.property().aid());
  groups.set("newest", ++aid);
  property.aid(aid);
  property.creatTime(serviceFunctions::systemTime());
  Alliance alliance = allianceOfRow(property.table);
  alliances_.set(aid, alliance);
  enter(leader, alliance, gAllianceRank::R6);
  setLeader(alliance, leader);
  return alliance;
}

void realmWorld::dissolve(Alliance alliance) {
  // Keeps a copy of the alliance, since contests that it took part in still name it.
  Table groups = records("alliances");
  if (!groups.has("dissolved")) groups.set("dissolved", Table());
  groups["dissolved"].table().setById(alliance.property().aid(), alliance.table.deepCopy());
  for (const Member& member : members(alliance)) leave(member);
  alliances_.setById(alliance.property().aid(), {});
}

void realmWorld::enter(Member lord, Alliance alliance, int rank) {
  leave(lord);
  long long aid = alliance.property().aid(), uid = lord.minfo().uid();
  MemberInfo minfo = lord.minfo();
  minfo.aid(aid);
  minfo.rank(rank);
  minfo.joinTime(serviceFunctions::systemTime());
  // The player hasn't contributed anything to the new alliance yet.
  for (const char* given :
       {"sciPointDay", "honorDay", "sciPointWeek", "honorWeek", "sciPointTotal", "honorTotal"})
    minfo.table.set(given, 0);
  if (!lord.table.has("firstAid")) lord.table.set("firstAid", aid);
  lord.isfirstjoin(false);
  lord.curApplyList(Table());
  removeId(alliance.invitelist(), uid);
  alliance.memberlist().push(uid);
  refresh(alliance);
}

void realmWorld::leave(Member lord) {
  auto alliance = this->alliance(lord.minfo().aid());
  lord.minfo().aid(0);
  lord.minfo().rank(gAllianceRank::R0);
  lord.uinfo().table.merge({{"allianceAbbr", ""}, {"abbr", ""}});
  if (!alliance) return;
  removeId(alliance->memberlist(), lord.minfo().uid());
  refresh(*alliance);
}

// Only officers have the rank R5, so the former leader gets R4.
void realmWorld::setLeader(Alliance alliance, Member leader) {
  if (auto former = lord(alliance.property().leader()))
    if (former->minfo().aid() == alliance.property().aid()) former->minfo().rank(gAllianceRank::R4);
  leader.minfo().rank(gAllianceRank::R6);
  alliance.property().leader(leader.minfo().uid());
  refresh(alliance);
}

void realmWorld::refresh(Alliance alliance) {
  AllianceProperty property = alliance.property();
  double power = 0;
  for (const Member& member : members(alliance)) {
    PlayerInfo player = member.uinfo();
    power += player.totalFc();
    player.allianceAbbr(property.abbr());
    player.table.set("abbr", property.abbr());
  }
  property.totalBattle(power);
  if (auto leader = lord(property.leader())) property.leaderName(leader->uinfo().nickName());
}

namespace {

// A name as searches compare it: without case and accents, and with straight apostrophes, since
// many keyboards type curved ones.
std::string asSearched(std::string_view name) {
  constexpr std::string_view kCurved = "\u2019";
  std::string text = withoutAccents(withoutCase(name));
  for (std::size_t at; (at = text.find(kCurved)) != text.npos;)
    text.replace(at, kCurved.size(), "'");
  return text;
}

}  // namespace

// Spaces around `searched` don't count, since keyboards that complete words add a space at the end.
bool isNameFound(std::string_view name, std::string_view searched) {
  return asSearched(name).find(ascii::trimmed(asSearched(searched))) != std::string::npos;
}
