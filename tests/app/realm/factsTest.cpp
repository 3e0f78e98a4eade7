// The realm's files agree with each other about people and places.
#include <algorithm>
#include <map>
#include <set>
#include <sstream>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/errDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/allianceWorks/strongholds.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/configTable.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/records.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidTeams.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/shop/shopCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/realmMap.h"
#include "engine/base/nameWords.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "realmTest.h"

namespace {

// The place counts from 1, so a result above 0 means that the id was found.
bool isAmong(const Table& ids, const Value& id) { return placeOfId(ids, id) > 0; }

// Walks through the realm's files as trees of tables, so that a fact is checked wherever its
// fields occur. Tests need no list of places, and the path in a failure shows where to look.
class FactsTest : public RealmTest {
 protected:
  // Static, so that lambdas without a capture can call it too.
  static const realmWorld& world() { return module<realmWorld>(); }

  // Calls `call` for each table in the realm's files, with its path.
  static void eachRecord(const Fn<void(const std::string& place, const Table&)>& call) {
    for (const files::Entry& file : files::list("config/realm")) {
      // Cuts the name at its first dot, because realmFile::read takes names without an ending,
      // such as "mails". The same short name begins the path.
      const std::string name = file.name.substr(0, file.name.find('.'));
      visit(name, realmFile::read(name), call);
    }
  }

 private:
  // Calls for the table itself first and then goes down into the tables inside it. Keys are joined
  // by dots, so a table under the key 3 in "mails.mails" is visited as "mails.mails.3". Values
  // that aren't tables get no call of their own; the callback finds them in their record.
  static void visit(const std::string& place, const Table& table,
                    const Fn<void(const std::string&, const Table&)>& call) {
    call(place, table);
    for (const Table::Entry& e : table)
      if (e.value.isTable()) visit(place + "." + e.key.text(), e.value.table(), call);
  }
};

}  // namespace

TEST_F(FactsTest, EveryPlayerWhoIsMentionedExistsUnderThatName) {
  eachRecord([](const std::string& place, const Table& record) {
    SCOPED_TRACE(place);
    // Any of these fields may name a player, and one record may have several of them. A field that
    // is absent or 0 names nobody.
    for (const char* name : {"uid", "ownUid", "nUid", "officialuid"}) {
      const Value uid = record[name];
      if (uid.num() == 0) continue;
      const auto lord = world().lord(uid);
      // A failure leaves just this call of the lambda, so the remaining records are still checked.
      ASSERT_TRUE(lord) << name << " " << uid.text();
      // Records keep copies of a player's name and picture under different field names. The copies
      // that are there must equal what the world knows of him.
      for (auto [field, known] : {std::pair{"nickName", Value(lord->uinfo().nickName())},
                                  {"name", Value(lord->uinfo().nickName())},
                                  {"iconID", Value(lord->uinfo().iconID())},
                                  {"headPic1", Value(lord->uinfo().iconID())}})
        if (record.has(field)) EXPECT_EQ(record[field], known) << field << " of " << uid.text();
    }
  });
}

// Costs and the wishing well show a resource only by its picture.
TEST_F(FactsTest, NoTwoResourcesThatBuildingsTakeLookAlike) {
  // Finds the picture for a file named after the resource's number. A rule's names are patterns
  // with spaces between them. The search goes on after a match, so the last fitting rule that has
  // a picture wins. Without any match the result is empty, and two such resources would count as
  // looking alike.
  const auto pictureOf = [](int resource) {
    std::string picture;
    for (const Value& rule : json::readFile("art/rules.json")["rules"].table().values()) {
      std::istringstream patterns(rule["names"].text());
      for (std::string pattern; patterns >> pattern;)
        if (rule["picture"].isText() && NameWords(std::to_string(resource) + ".png").fit(pattern))
          picture = rule["picture"].text();
    }
    return picture;
  };
  std::set<int> resources;
  static const ConfigTable builds("build");
  for (const Table::Entry& building : builds.rows()) {
    const Table costs = building.value["costRes"].table();
    // Costs are a flat list of resource, amount, resource, amount. With four entries, i takes the
    // values 1 and 3, which are the two resources.
    for (int i = 1; i < costs.size(); i += 2) resources.insert(costs[i].integer());
  }
  std::map<std::string, int> shown;
  for (const int resource : resources) {
    // try_emplace keeps the first resource that has a picture, so the message can name both
    // resources that share it.
    const auto [other, isNew] = shown.try_emplace(pictureOf(resource), resource);
    EXPECT_TRUE(isNew) << resource << " looks like " << other->second;
  }
  // Makes sure that there were costs and pictures to compare at all.
  EXPECT_GE(shown.size(), 6u);
}

// Players whose names are too short can't be searched for.
TEST_F(FactsTest, EverybodyIsCalledAsAPlayerMayCallHimself) {
  const lordInfoCtrl& player = module<lordInfoCtrl>();
  for (const Member& lord : world().lords()) {
    // Being taken is the one complaint that is allowed. Any other error, such as for a name that
    // is too short, would mean that a player couldn't type this name. The player's own name is
    // left out.
    const std::string name = lord.uinfo().nickName();
    if (lord.minfo().uid() != ownUid())
      EXPECT_EQ(player.checkNickName(name), gErrDef::Err_NICKNAME) << name << " is only taken";
  }
}

TEST_F(FactsTest, AlliancesAreCalledAsAPlayerMayCallHis) {
  const allianceQuery& query = module<allianceQuery>();
  for (const Alliance& alliance : world().alliances()) {
    const std::string name = alliance.property().name(), abbr = alliance.property().abbr();
    // These names are in use, so the check must end with the error for a taken name and not with
    // one about the name's form.
    EXPECT_EQ(query.reqCheckAllianceName(name), gErrDef::Err_ALLIANCE_NAME_HAVE) << name;
    EXPECT_EQ(query.reqCheckAllianceAbbr(abbr), gErrDef::Err_ALLIANE_ABBR_HAVE) << abbr;
  }
  for (const WarTeam& team : module<pyramidTeams>().all()) {
    // Teams whose alliance is in the world were covered by the loop above. The others belong to no
    // alliance here, so their names must be both well formed and free.
    if (world().alliance(team.aid)) continue;
    EXPECT_EQ(query.reqCheckAllianceName(team.name), gErrDef::Err_None) << team.name;
    EXPECT_EQ(query.reqCheckAllianceAbbr(team.abbr), gErrDef::Err_None) << team.abbr;
  }
}

TEST_F(FactsTest, LettersShowTheirWritersAsTheChatsDo) {
  for (const Value& mail : realmFile::read("mails")["mails"].table().values()) {
    const Value writer = mail["data"]["playerInfo"];
    // Letters without a table for their writer are passed over.
    if (!writer.isTable()) continue;
    // A letter holds its own copy of the writer's name, picture and VIP level. The sender of such
    // a letter must exist in the world, because the result is used without asking.
    const PlayerInfo known = world().lord(mail["sender"])->uinfo();
    EXPECT_EQ(writer["nickName"], known.nickName());
    EXPECT_EQ(writer["iconID"], known.iconID());
    EXPECT_EQ(writer["vipLv"], vipBadgeOf(known)) << known.nickName();
  }
}

TEST_F(FactsTest, WhatPlayersWriteCanBeTranslated) {
  const Table known = realmFile::read("translations")["texts"].table();
  eachRecord([&known](const std::string& place, const Table& record) {
    // Chat lines are recognised by their path and by having a sender, and hold their words in
    // "text". In other records just a manifesto is looked at, and records without one end at the
    // empty text.
    const bool isLine = place.starts_with("chat.") && record.has("from");
    const std::string text = record[isLine ? "text" : "manifesto"].text();
    if (text.empty()) return;
    const Value translation = known[text];
    // A text needs no translation into the language that it was written in, but one into each
    // other language that has an entry under "texts".
    for (const files::Entry& language : files::list("texts"))
      EXPECT_TRUE(translation["from"] == language.name || translation["to"][language.name].isText())
          << language.name << ": " << text;
  });
}

// Some names and texts in the test data contain markup tags, to check how the screens show them. A
// game that is really played has none.
TEST_F(FactsTest, APlayedGameHasNoTextsWithMarkupTags) {
  // The first pass, over the test data, has to find a tag. Otherwise a search that finds nothing
  // would pass the second one unnoticed.
  bool isFound = false;
  for (const bool isPlayed : {false, true}) {
    realmFile::isPlayed = isPlayed;
    eachRecord([&](const std::string& place, const Table& record) {
      // The translations are keyed by the texts themselves and are left out of this search.
      if (place.starts_with("translations")) return;
      for (const Table::Entry& e : record) {
        const bool hasTag = e.value.isText() && e.value.text().find('<') != std::string::npos;
        isFound |= hasTag;
        if (isPlayed) EXPECT_FALSE(hasTag) << place << ": " << e.value.text();
      }
    });
  }
  // The switch is shared by the whole program, so later tests would read the files of a played
  // game without this. A failed EXPECT doesn't leave the test early, so the line is still reached.
  realmFile::isPlayed = false;
  EXPECT_TRUE(isFound);
}

TEST_F(FactsTest, AttackersBelongToTheAllianceThatIsNamedWithThem) {
  eachRecord([](const std::string& place, const Table& record) {
    for (const auto& fields : {std::pair{"atk", "abbr"}, {"atkUser", "atkAbbr"}}) {
      // Records that lack either half of the pair say nothing about an alliance and are skipped.
      const Value name = record[fields.first], abbr = record[fields.second];
      if (!name.isText() || abbr.isNothing()) continue;
      // Name and abbreviation must fit the same lord. It isn't enough that both occur somewhere in
      // the world.
      const auto isHe = [&](const Member& lord) {
        return lord.uinfo().nickName() == name.text() && lord.uinfo().allianceAbbr() == abbr.text();
      };
      EXPECT_TRUE(std::ranges::any_of(world().lords(), isHe))
          << place << ": " << abbr.text() << " " << name.text();
    }
  });
}

TEST_F(FactsTest, WhatIsGivenSoldOrNamedExists) {
  // Pairs a field's name with the question whether its id exists. The lambdas capture nothing, so
  // they fit into plain function pointers.
  const struct {
    const char* field;
    bool (*exists)(const Value& id);
  } kinds[] = {{"itemID", [](const Value& id) { return backpackltCtrl::isItem(id); }},
               {"item", [](const Value& id) { return backpackltCtrl::isItem(id); }},
               {"heroID", [](const Value& id) { return isAmong(heroRead::ids(), id); }},
               {"heroId", [](const Value& id) { return isAmong(heroRead::ids(), id); }},
               // The id of soldiers, or of something that the workshop makes.
               {"armyid", [](const Value& id) {
                  return isAmong(armyltCtrl::ids(), id) || backpackltCtrl::isItem(id);
                }}};
  eachRecord([&](const std::string& place, const Table& record) {
    // An id may be stored as a number or as text. What can't be read as a number is skipped, and
    // so are records without the field.
    for (const auto& kind : kinds)
      if (const Value id = record[kind.field]; parseNumber(id.text()))
        EXPECT_TRUE(kind.exists(*parseNumber(id.text()))) << place << "." << kind.field;
  });
}

TEST_F(FactsTest, WhatTheBagSendsThePlayerForIsSold) {
  // Looks at the first jump target of each item.
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getJumpTargets(id)[1] == "commonToolSource")
      EXPECT_TRUE(module<shopCtrl>().getShopItemByItemID(id)) << id.text();
}

TEST_F(FactsTest, EveryArmyFindsItsTargetWhereItIsGoing) {
  const realmMap& map = module<realmMap>();
  for (const Table::Entry& e : module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.marches) {
    const MarchQueue march = e.value;
    const Table to = march.to();
    const auto target = map.at(to["x"].integer(), to["y"].integer());
    // The target is used right below, so a missing one has to end the test here.
    ASSERT_TRUE(target) << march.id() << " goes to " << to["x"].text() << ":" << to["y"].text();
    EXPECT_EQ(target->objType(), to["objType"].integer()) << march.id();
    if (march.uid() == ownUid())
      EXPECT_GT(march.data()["load"].num(), 0) << march.id() << " can bring nothing home";
    // A march with a massId takes part in a rally, and the rally's own march must be on record.
    if (march.massId())
      EXPECT_TRUE(records("marches")["marches"].table().byId(march.massId()).isTable())
          << march.id();
  }
}

// Players can join these rallies, and would march in vain if a stronghold was at peace on arrival.
TEST_F(FactsTest, RalliesReachAStrongholdWhileItIsAtWar) {
  int count = 0;
  for (const Table::Entry& e : module<kingdomMapCtrl>().kingdomMapCell.localQueueMgr.marches) {
    const MarchQueue march = e.value;
    if (march.queueType() != gMapMoveLineServerType::moveLineTypeMassNeutralBuild) continue;
    // Time only goes forward here, because the earliest rally comes first.
    advanceStrongholds(march.statusEndTime() + march.moveTime());
    const auto target = module<realmMap>().at(march.to()["x"].integer(), march.to()["y"].integer());
    EXPECT_EQ(target->table["build"]["state"], gNeutralBuildState::war) << march.id();
    ++count;
  }
  // Without such a rally the loop would have checked nothing.
  EXPECT_GT(count, 0);
}

// A player who attacks too early is told when the peace ends. The war must then begin.
TEST_F(FactsTest, AStrongholdCanBeAttackedWhenTheTimeOfItsPeaceIsOver) {
  // The tables found are the realm's own and not copies, so a state read after advanceStrongholds
  // is the new one.
  const auto strongholds = [] {
    std::vector<Table> found;
    for (const Value& row : records("mapObjects")["objects"].table().values())
      if (row["type"] == gMapObjTypeDef::mapTypeNeutralBuild) found.push_back(row["build"].table());
    return found;
  };
  // Three rounds show that war returns again and again, and not just after the first peace.
  for (int war = 1; war <= 3; ++war)
    for (const Table& stronghold : strongholds()) {
      const bool isAtWar = stronghold["state"] == gNeutralBuildState::war;
      // Goes to the end of a war first. After that stateEndTime is the end of the peace, and
      // advancing to exactly that time must be enough for the next war. Advancing isn't limited to
      // one stronghold, so a later one may be in another state when its turn comes.
      if (isAtWar) advanceStrongholds(stronghold["stateEndTime"].num());
      EXPECT_NE(stronghold["state"], gNeutralBuildState::war);
      advanceStrongholds(stronghold["stateEndTime"].num());
      EXPECT_EQ(stronghold["state"], gNeutralBuildState::war);
    }
}

TEST_F(FactsTest, NobodyHoldsTheStrongholdsOfADissolvedAlliance) {
  realmWorld& world = module<realmWorld>();
  const MapObject held = *module<realmMap>().at(418, 380);
  // The test means something only if an alliance holds this stronghold at the start.
  ASSERT_EQ(held.table["build"]["state"], gNeutralBuildState::occupy);
  world.dissolve(*world.alliance(held.aid()));
  // The loss shows once the strongholds are advanced to the present. The object fetched before
  // sees it, because it shares its table with the map.
  advanceStrongholds(serviceFunctions::systemTime());
  EXPECT_EQ(held.table["build"]["state"], gNeutralBuildState::protect);
}

TEST_F(FactsTest, PlacesThatAreToldOfAreThere) {
  for (const char* file : {"allianceLog", "chat"})
    eachRecord([&](const std::string& place, const Table& record) {
      if (!place.starts_with(file) || !record.has("x") || !record.has("y")) return;
      // The coordinates of places that a player shares or marks count from 1.
      const int first = record.has("mapType") || place.ends_with("values.pos") ? 1 : 0;
      EXPECT_TRUE(
          module<realmMap>().at(record["x"].integer() - first, record["y"].integer() - first))
          << place << ": " << record["x"].text() << ":" << record["y"].text();
    });
}

// The attacks on the player's city that the files contain are over within two hours.
TEST_F(FactsTest, APlayerWhoDoesNothingKeepsMostSoldiers) {
  // Wounded soldiers count as kept, because they can be healed. Just the dead and other losses
  // lower the sum.
  const auto soldiers = [] {
    double all = 0;
    for (const char* part : {"troops", "wounded"})
      for (const Table::Entry& e : records("army")[part].table()) all += e.value.num();
    return all;
  };
  const double before = soldiers();
  // 120 ticks of a minute each make up the two hours.
  for (int minute = 0; minute < 120; ++minute) tick(60);
  EXPECT_GT(soldiers(), before * 0.8);
}
