/*
 * Lists the bonuses whose effect on battles is measured. Each helper pairs the text of a bonus
 * with a function that writes the player's shared records: called with true it grants the bonus,
 * with false it takes it away. These functions run only when a caller uses keep, long after the
 * list is built, and they don't restore what else they overwrite. So tellPromises() begins a new
 * realm before each promise.
 */
#include "battles/promises.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/realm/items/buffs.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

using enum Promise::Place;

// Taking the promise back empties the whole field, so other buffs of the city go as well.
Promise ofItem(const char* item, int buff) {
  return {i18n("item_des_" + std::string(item)), [buff](bool isKept) {
            if (isKept) return cityBuffs::add(buff, 3600, 200);
            records("buffs").set("city", Table());
          }};
}

// The function keeps the pointer, not a copy of the text, so the id must outlive the promise, as a
// literal does.
Promise ofResearch(const char* id, Promise::Place place = March) {
  return {i18n("tech_name_" + std::string(id)) + ": " + i18n("tech_des_" + std::string(id)),
          [id](bool isKept) {
            // Only this technology changes. The war state and the traps below are the same in both
            // cases, so the comparison shows the research alone.
            records("technology")["levels"].table().set(id, isKept ? 10 : 0);
            // Some technologies only work in the conquest war, and some only for these traps.
            module<conquestWarCtrl>().setState(gConquestWarState::OPENING);
            records("army").set("traps", Table{{"803", 1000}, {"805", 1000}});
          },
          place};
}

Promise ofScience(int id, Promise::Place place = March) {
  const std::string name = "alliance_science_des_" + std::to_string(id);
  // A science without a text is listed by its number.
  return {"Alliance: " + (i18n.has(name) ? i18n(name) : std::to_string(id)),
          [id](bool isKept) {
            // All other sciences get level 10 in both cases. Without the promise for 33014, for
            // example, 33014 has level 0 and the rest 10; with it, all have 10.
            for (const Table::Entry& e : records("allianceScience")["technologies"].table())
              e.value.table().set("lv", e.value["id"] == id && !isKept ? 0 : 10);
          },
          place};
}

Promise ofBuilding(int bid, const char* about) {
  return {i18n("buildDes_name_" + std::to_string(bid)) + ": " + i18n(about),
          [bid](bool isKept) {
            // Without the promise the building stays, at level 1, so the comparison is between
            // levels 1 and 16.
            for (Building building : playerCity().getBuildList().values())
              if (building.bid() == bid) building.lv(isKept ? 16 : 1);
          },
          Home};
}

Promise ofTraps(int id) {
  return {"1,000 of the traps " + i18n("armyName_" + std::to_string(id)),
          [id](bool isKept) {
            // Replaces all traps, so that no other kind takes part in the fight.
            records("army").set("traps", isKept ? Table{{std::to_string(id), 1000}} : Table());
          },
          Home};
}

// Keeps the promise by giving a field of the records its present value, and takes it back by
// emptying the field.
Promise owning(const char* about, const char* file, const char* field) {
  // The value is read while the list is built, so it must already be in the records then. A table
  // is copied because code such as ofResearch() changes the records' tables in place, which would
  // change the kept value too.
  const Value owned = records(file)[field].isTable() ? Value(records(file)[field].table().copy())
                                                     : records(file)[field];
  return {about, [=](bool isKept) { records(file).set(field, isKept ? owned : Value(Table())); }};
}

Promise ofSkill(const char* about, int skill) {
  return {about, [skill](bool isKept) {
            // Companion 1 loses his other skills in both cases, so only this skill makes a
            // difference.
            records("companions")["companions"].table().byId(1).table().set(
                "skills", isKept ? Table{{"21", skill}} : Table());
          }};
}

Promise ofTalent(int place, const char* about) {
  return {"Pyramid: " + i18n(about, {{"value1", 10}, {"value2", 10}}),
          [place](bool isKept) {
            // The list of active talents is replaced as a whole: it holds this talent alone, or
            // nothing.
            const Table active = isKept ? Table::list({place}) : Table();
            records("allianceWar")
                .set("talents", Table{{"kingdom", module<lordInfoCtrl>().getCurrentKid()},
                                      {"active", active}});
          },
          Pyramid};
}

}  // namespace

// Call this once the realm has started, as it looks at the player's city and records. The table
// has its rows in the order of this list.
std::vector<Promise> promises() {
  std::vector<Promise> all{ofItem("300321", gBuffEffect::TROOP_ATTACK_BOOST),
                           ofItem("300331", gBuffEffect::TROOP_DEFENSE_BOOST)};
  for (const char* id :
       {"23002", "23003", "23004", "23005", "23007", "23008", "23009", "23010", "25001",
        "25002", "25003", "26001", "26002", "26003", "26004", "26005", "26006", "28002",
        "28003", "28004", "28005", "28006", "29001", "29002", "29003", "29005"})
    all.push_back(ofResearch(id));
  for (const char* id : {"24001", "24002", "24004", "24005", "24007", "24008"})
    all.push_back(ofResearch(id, Home));
  for (const char* id : {"26008", "26009", "26010"}) all.push_back(ofResearch(id, Pyramid));
  for (int id : {32005, 32006, 32007, 32008, 33002, 33003, 33004, 33005, 33006, 33010, 33012, 33013,
                 36001, 36003})
    all.push_back(ofScience(id));
  all.push_back(ofScience(33014, Home));
  all.push_back(ofBuilding(BUILDID::WALLS, "buildDes_des_102"));
  if (playerCity().find(BUILDID::TURRET, {}))  // the second edition has no turret
    all.push_back(ofBuilding(BUILDID::TURRET, "buildDes_des_103"));
  for (int id : {801, 802, 803, 804, 805, 806}) all.push_back(ofTraps(id));
  all.push_back(owning("Gems in the palace", "warGems", "panel"));
  all.push_back(owning("Heroes in the gems' halls", "warGems", "seats"));
  all.push_back(owning("Gear", "equipment", "worn"));
  all.push_back(owning("The refining master", "equipment", "master"));
  // The castle is exchanged for another one, not removed, so something is worn in both cases.
  all.push_back({"A castle that gives attack, defence, life and courage", [](bool isKept) {
                   records("dresses")["worn"].table().set(gDressType::CASTLE,
                                                          isKept ? 80510250 : 80510000);
                 }});
  all.push_back(ofSkill("A companion's Battle Cry", 401));
  all.push_back(ofSkill("A companion's Shield Wall", 402));
  all.push_back(ofTalent(1, "pyramid_talent_des_1"));
  all.push_back(ofTalent(3, "pyramid_talent_des_3"));
  return all;
}
