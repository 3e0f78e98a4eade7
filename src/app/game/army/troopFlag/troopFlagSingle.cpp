/*
 * Lays out soldiers at home, traps or the soldiers of a march as a grid of cells. The init methods
 * collect ids and counts, the group functions sort and split them, and build turns the groups into
 * slots inside a node sized to hold them. slots_ and troops_ run in parallel: one index gives both
 * a place and its content, and id 0 stands for a row's line and band. showCells passes the slots
 * to a windowed list, which needs the scroll view to be set beforehand; off stage, this waits
 * until the view is entered.
 */
#include "app/game/army/troopFlag/troopFlagSingle.h"

#include <algorithm>
#include <map>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/soldierItem.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "engine/layout/layout.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(troopFlagSingle);

namespace {

constexpr int kColumns = 4;
constexpr double kListWidth = 640;
constexpr double kHeadGap = 3, kGroupGap = 5, kRow = 225;
constexpr double kMarchRow = 245, kMarchExtra = 25;  // includes room for the lines between the rows
constexpr double kRuleY = 15, kLineBelowCell = 232, kBandScale = 2.73972602739726,
                 kBandOpacity = 51;

constexpr double kTrapScale = 0.256, kTrapY = 82, kSoldierScale = 0.2, kSoldierY = -16;
constexpr Size kTrapPicture{500, 500};

constexpr Size kCell{140, 218};
constexpr int kRules = 1;  // the kind of slot that holds a row's line and band

// A line below a row of cells, and a band behind the cells.
Ref<Node> rulesOfRow() {
  // The slot puts this node at the height of the row's line. The band is anchored at its lower
  // edge and so rises from there behind the cells, which the negative z keeps in front.
  auto rules = make<Node>();
  rules->setZ(-1);
  Node* band = rules->add(make<Image>("zym_buduixiangqing2_bg09.png"));
  band->setName("Image_bg");
  band->setAnchor(0.5, 0);
  band->setY(2);
  band->setScaleX(kBandScale);
  band->setOpacity(kBandOpacity);
  rules->add(make<Image>("zym_buduixiangqing2_line01.png"))->setName("Image_line");
  return rules;
}

// The last three digits of an id: the class of troops, then the level in two digits.
int below(int id) { return id % 1000; }
// For 101205 `below` gives 205, which means class 2 and level 5.
int levelOf(int id) { return below(id) % 100; }

double columnX(int column) {
  // Both spacings are symmetrical about the middle, 320: the centres run from 102.5 to 537.5 or
  // from 80 to 560. The result is then mirrored for right-to-left languages.
  const double x = gzym() ? 102.5 + 145 * column : 80 + 160 * column;
  return VornDFPosXForRight(x, kListWidth);
}

}  // namespace

Ref<Node> troopFlagSingle::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("troopFlagSingle");
}

// ---- which troops

std::vector<troopFlagSingle::Group> troopFlagSingle::groupsOf(std::vector<Troop> soldiers) {
  // Highest level first, then by class. Splitting by class afterwards keeps this order, so a group
  // runs from its highest level down, while the map puts the classes in ascending order.
  std::ranges::stable_sort(soldiers, [](const Troop& a, const Troop& b) {
    return levelOf(a.id) != levelOf(b.id) ? levelOf(a.id) > levelOf(b.id)
                                          : below(a.id) < below(b.id);
  });
  std::map<int, Group> byClass;
  for (const Troop& troop : soldiers) byClass[below(troop.id) / 100].push_back(troop);
  std::vector<Group> groups;
  for (auto& [key, group] : byClass) groups.push_back(std::move(group));
  return groups;
}

std::vector<troopFlagSingle::Group> troopFlagSingle::trapGroups() {
  const armyCtrl& army = module<armyCtrl>();
  std::vector<Troop> traps;
  for (const Table::Entry& trap : army.getTrapList()) {
    const int id = Value(trap.key).integer();
    // Traps with a count of zero stay in the grid, unlike soldiers in initData.
    traps.push_back({id, army.getArmyCount(id, gArmyOpType::normal)});
  }
  std::ranges::sort(traps, {}, &Troop::id);
  std::map<int, Group, std::greater<>> byKind;
  // The key leaves out the tens digit, so 107312 and 107322 share 107302 and form one group, in
  // ascending order of id. The map runs from the highest key to the lowest.
  for (const Troop& trap : traps) byKind[trap.id / 100 * 100 + trap.id % 10].push_back(trap);
  std::vector<Group> groups;
  for (auto& [key, group] : byKind) groups.push_back(std::move(group));
  return groups;
}

void troopFlagSingle::initData(bool isArmy) {
  // Returns before armyInCity_ is touched, so showing traps leaves the last count of soldiers as
  // it was.
  if (!isArmy) return build(trapGroups(), false);
  const armyCtrl& army = module<armyCtrl>();
  armyInCity_ = 0;
  std::vector<Troop> soldiers;
  for (const Value& id : army.getArmyIDList().values()) {
    const double count = army.getArmyCount(id, gArmyOpType::normal);
    if (count <= 0) continue;
    soldiers.push_back({id.integer(), count});
    armyInCity_ += count;
  }
  build(groupsOf(std::move(soldiers)), false);
}

void troopFlagSingle::initOutData(const Table& march) {
  armyOutCount_ = 0;
  std::vector<Troop> soldiers;
  for (const Value& army : march["from"]["army"].table().values()) {
    // `num` takes precedence, and `count` is read where an army has no `num`. Entries aren't
    // merged or dropped here, so a zero count still gets a cell.
    const double count = army["num"].isNothing() ? army["count"].num() : army["num"].num();
    soldiers.push_back({army["id"].integer(), count});
    armyOutCount_ += count;
  }
  build(groupsOf(std::move(soldiers)), true);
}

// ---- the grid

void troopFlagSingle::build(const std::vector<Group>& groups, bool isMarch) {
  // Lets go of the old list before the data it indexes is cleared. showCells makes a new one for
  // the new slots.
  cells_ = {};
  node().removeAllChildren();
  slots_.clear();
  troops_.clear();
  const double pitch = isMarch ? kMarchRow : kRow, extra = isMarch ? kMarchExtra : 0;
  int rows = 0;
  for (const Group& group : groups) rows += (group.size() + kColumns - 1) / kColumns;
  // Groups of 5 and 3 take 2 + 1 rows, which at home gives 3 * 225 + 5 + 3 = 683. Without rows the
  // height is 0, and the unsigned size() - 1 isn't evaluated for an empty list.
  meHeigh_ = rows ? rows * pitch + kGroupGap * (groups.size() - 1) + kHeadGap + extra : 0;
  node().setSize(kListWidth, meHeigh_);
  if (!rows) return;
  if (isMarch) {
    Node* rule = node().add(make<Image>("zym_buduixiangqing2_line02.png"));
    rule->setPosition(kListWidth / 2, meHeigh_ - kRuleY);
  }

  // The two lists grow together here, which keeps their indexes in step.
  const auto add = [this](const Troop& troop, const RowSlot& slot) {
    troops_.push_back(troop);
    slots_.push_back(slot);
  };
  double top = meHeigh_ - kHeadGap - extra;
  for (const Group& group : groups) {
    for (int i = 0; i < int(group.size()); ++i) {
      // The division comes first and drops the remainder: index 5 is in row 1, column 1. y is the
      // row's upper edge.
      const double y = top - i / kColumns * pitch;
      // The empty troop has id 0, which makeRow and fillRow take as the sign for a line. It lies
      // 232 below the row's upper edge, 14 under the cells.
      if (isMarch && i % kColumns == 0) add({}, {{kListWidth / 2, y - kLineBelowCell}, {}, kRules});
      // Slots for cells are given by their lower left corner, hence half a width to the left of
      // the centre and a full height down.
      add(group[i], {{columnX(i % kColumns) - kCell.width / 2, y - kCell.height}, kCell});
    }
    top -= (group.size() + kColumns - 1) / kColumns * pitch + kGroupGap;
  }
  if (isOnStage()) showCells();
}

void troopFlagSingle::showCells() {
  if (!scroll_ || slots_.empty()) return;
  if (!cells_) {
    const auto makeRow = [this](int index) {
      return troops_[std::size_t(index)].id ? loadLayout("troopItemSingle") : rulesOfRow();
    };
    const auto fillRow = [this](int index, Node& row) {
      if (const Troop& troop = troops_[std::size_t(index)]; troop.id) fillCell(troop, row);
    };
    cells_ = make<WindowedList>(*scroll_.get(), makeRow, fillRow, &node());
  }
  cells_->setSlots(slots_);
}

void troopFlagSingle::fillCell(const Troop& troop, Node& cell) {
  cell.setName("troopItemSingle");
  Node& ground = cell.at("imageBg");
  // A level without a frame of its own gets the frame of level 1.
  const std::string_view* frame = gArmySpeicalBg6.find(armyLogic::getArmyOrTrapLv(troop.id));
  ground.showFrame(frame ? *frame : gArmySpeicalBg6[1]);
  ground.setTag(troop.id);
  // The id is copied into the handler because `troop` refers to an element of troops_, which build
  // clears.
  bindCellTap(ground, [this, id = troop.id] { openTraining(id); });

  const std::optional<ArmySpecialInfo> special = module<armyCtrl>().getArmySpecialInfo(troop.id);
  cell.at("Image_frame").setVisible(special.has_value());
  Node& picture = cell.at("imageArmy");
  picture.showFrame(armyDesRead::getPortrait(troop.id));
  const bool isTrap = armyDesRead::getBuildID(troop.id) == ZYM_BUILDID::FORTRESS;
  if (isTrap) picture.setSize(kTrapPicture);
  // Trap pictures are set to 500 by 500, so they come out 128 wide, and are placed by their
  // centre. Soldiers stand on their lower edge.
  picture.setAnchor(0.5, isTrap ? 0.5 : 0);
  picture.setY(isTrap ? kTrapY : kSoldierY);
  picture.setScale(isTrap ? kTrapScale : kSoldierScale);

  setChildText(cell, "textName", armyDesRead::getName(troop.id, special.has_value()));
  setChildText(cell, "textPower", thousandsText(troop.count));
  // A refilled cell may already have its icon view, so one is attached when none is found.
  auto* icon = cell.at("CCS_soldierItem").view<soldierItem>();
  if (!icon)
    icon = VornDGetExtendChildFromCCSByName(&cell, "CCS_soldierItem").as<soldierItem>().get();
  icon->initData(troop.id, special);
}

void troopFlagSingle::openTraining(int id) const {
  const bool isTrap = serviceFunctions::isTrapID(id);
  // A tap on soldiers does nothing while the player lacks the building that trains them. Traps
  // skip this check.
  if (!isTrap && !gHasBuilding(armyDesRead::getBuildID(id))) return;
  Handle<basePanel> training = VornDCreatePanel("soldiersCampView");
  training->show();
  training->call("initDataWithArmyID", {id, isTrap ? TRAIN_TYPE::TRAP : TRAIN_TYPE::SOLDIERS});
}
