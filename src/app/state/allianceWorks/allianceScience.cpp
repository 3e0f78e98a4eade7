/*
 * Answers questions about the alliance's technologies from the saved records and the rules in
 * allianceltCtrl. The levels of all technologies add up to a total, which decides the groups that
 * are open; a technology in a closed group yields no data and so no bonus. The state kept here is
 * about gold donations under way, so that the next price can rise before the answer arrives.
 */
#include "app/state/allianceWorks/allianceScience.h"

#include <algorithm>

#include "app/common/rules/gameDefines.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceScience);

namespace {

constexpr BonusId kTechnologies[] = {
    {PlayerBonus::FoodOutput, 31001},     {PlayerBonus::WoodOutput, 31001},
    {PlayerBonus::IronOutput, 31001},     {PlayerBonus::MithrilOutput, 31001},
    {PlayerBonus::CrystalOutput, 31001},  {PlayerBonus::TimeSavedByAllies, 31002},
    {PlayerBonus::Gathering, 31003},      {PlayerBonus::March, 32009},
    {PlayerBonus::Load, 32010},           {PlayerBonus::RallyMarch, 32011},
    {PlayerBonus::Training, 32012},       {PlayerBonus::RallySize, 34001},
    {PlayerBonus::Reinforcements, 34003}, {PlayerBonus::Healing, 34004},
    {PlayerBonus::WallDefence, 33014},
};
// getBonus reads the records when it is called, so nothing has to be recalculated here after a
// level rises or the player leaves the alliance.
const FeatureEntry<BonusSource> ofScience({[](PlayerBonus bonus) {
  return addedBy(kTechnologies, bonus,
                 [](int id) { return module<allianceScience>().getBonus(id); });
}});

Table known() { return records("allianceScience"); }

// The alliance's technologies by id.
Table technologies() { return known()["technologies"].table(); }

int highestOf(const AllianceTechnology& technology) {
  return allianceltCtrl::scienceAttr(technology.id(), gAScienceInfo::MAXLV).integer();
}
// A damaged saved game may contain any level.
int levelOf(const AllianceTechnology& technology) {
  // The inner max keeps the upper bound from falling below 0, for which std::clamp is undefined.
  // With a highest level of 10, a stored 99 counts as 10 and -3 as 0.
  return std::clamp(technology.lv(), 0, std::max(0, highestOf(technology)));
}

int groupOf(const AllianceTechnology& technology) {
  return allianceltCtrl::scienceAttr(technology.id(), "group").integer();
}

bool isInAlliance() { return module<realmWorld>().own().minfo().aid() != 0; }

// The total must be summed from the records directly. If it went through getScienceData, which
// calls this function, the two would recurse without end.
bool isOpen(int group) {
  return module<allianceScience>().getCurSciTotalLv() >= allianceltCtrl::getGroupOpenLv(group);
}

}  // namespace

bool AllianceTechnology::takesDonations() const {
  return star() < allianceltCtrl::scienceAttr(id(), gAScienceInfo::MAXSTAR).num() &&
         lv() < allianceltCtrl::scienceAttr(id(), gAScienceInfo::MAXLV).num();
}

double allianceScience::getDonateHonorAdd() const { return known()["honorAdd"].num(); }
double allianceScience::getDonateScoreAdd() const { return known()["scoreAdd"].num(); }

std::optional<AllianceTechnology> allianceScience::getScienceData(ScienceId id) const {
  const Value technology = technologies().byId(id);
  // The order matters: groupOf may only see a real record, so the test for a table comes before
  // it.
  if (!isInAlliance() || !technology.isTable() || !isOpen(groupOf(technology))) return {};
  return AllianceTechnology(technology);
}

double allianceScience::getBonus(int id) const {
  const auto technology = getScienceData(id);
  return technology ? allianceltCtrl::getScienceValue(id, technology->lv()).value : 0;
}

// A group's list is created when its first technology turns up, so a closed group has no key at
// all instead of an empty list.
Table allianceScience::getScienceGroup() const {
  Table groups;
  if (!isInAlliance()) return groups;
  for (const Table::Entry& e : technologies()) {
    const int group = groupOf(e.value);
    if (!isOpen(group)) continue;
    if (!groups.has(group)) groups.set(group, Table());
    groups[group].table().push(e.value);
  }
  return groups;
}

List<AllianceTechnology> allianceScience::getRecommendList() const {
  List<AllianceTechnology> list;
  for (const Table::Entry& e : technologies())
    if (AllianceTechnology(e.value).recommend()) list.push(e.value);
  return list;
}

List<AllianceTechnology> allianceScience::getReadyResearchItemList() const {
  List<AllianceTechnology> ready;
  for (const Table::Entry& e : technologies()) {
    AllianceTechnology technology = e.value;
    // This is the bound at which AllianceTechnology::takesDonations turns donations away, so a
    // technology is never both ready and open to them.
    if (technology.star() >=
        allianceltCtrl::scienceAttr(technology.id(), gAScienceInfo::MAXSTAR).num())
      ready.push(technology);
  }
  return ready;
}

// Groups count from 1, and the first closed one is taken as the next. When all are open, the
// result is an empty table and a needLv of 0.
allianceScience::NextGroup allianceScience::getNextGroupSciIDList() const {
  for (int group = 1; group <= allianceltCtrl::getGroupCount(); ++group)
    if (!isOpen(group))
      return {allianceltCtrl::getScienceIds(group), allianceltCtrl::getGroupOpenLv(group)};
  return {};
}

int allianceScience::getCurSciTotalLv() const {
  int total = 0;
  for (const Table::Entry& e : technologies()) total += levelOf(e.value);
  return total;
}

// Technologies at 3 of 10 and 5 of 5 give 8 of 15. A group without technologies gives 0 of 0, so
// check max before dividing by it.
allianceScience::GroupLv allianceScience::getCurSciTotalGroupLv(int group) const {
  GroupLv total;
  for (const Table::Entry& e : technologies()) {
    if (groupOf(e.value) != group) continue;
    total.lv += levelOf(e.value);
    total.max += highestOf(e.value);
  }
  return total;
}

bool allianceScience::takesDonations() const {
  for (const Table::Entry& e : technologies())
    if (const AllianceTechnology technology = e.value;
        technology.takesDonations() && isOpen(groupOf(technology)))
      return true;
  return false;
}

std::optional<DonateInfo> allianceScience::getDonateInfo() const {
  if (!isInAlliance()) return {};
  return DonateInfo(known()["donation"]);
}

// While gold donations are under way, the larger of the recorded and the expected number counts,
// so a record that has already caught up isn't counted twice. Once none is under way, the record
// alone decides.
int allianceScience::goldDonations() const {
  const auto info = getDonateInfo();
  const int made = info ? info->donateGlodCount() : 0;
  return givenGold_.empty() ? made : std::max(made, expectedGold_);
}

allianceScience::Times allianceScience::getScienceTechTime(ScienceId id) const {
  auto technology = getScienceData(id);
  // A technology that getScienceData withholds is timed as if it were at level 0.
  double time = allianceltCtrl::getResearchTime(id, technology ? technology->lv() : 0);
  return {time, time};
}

std::optional<Queue> allianceScience::queryQueue(int queue) const {
  Value running = known()["research"];
  if (queue != SCIENCE_RESEARCH_QUEUE || running.table().isEmpty()) return {};
  return Queue(running);
}

// ---- requests

Request allianceScience::reqDonateSci(int id, int type) {
  // Taken before the order goes out, so that a change the order makes to the record can't be
  // counted a second time.
  const int expected = goldDonations() + 1;
  const Request donation = donate(id, type);
  if (type == gAScienceDonateNewType::Gold) {
    // A repeated donation to the same technology leaves the expected number alone. With 3
    // recorded, donations to two different technologies expect 4 and then 5, because the second
    // one starts from the first one's expectation.
    if (givenGold_.insert(id).second) expectedGold_ = expected;
    donation.then([id](const Answer&) { module<allianceScience>().givenGold_.erase(id); });
  }
  return donation;
}
