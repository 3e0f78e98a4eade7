// The marks over the buildings: the bars of their work, and the badges that ask for a tap.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/buildingToptip.h"
#include "app/facade/city/cityBuildCoolingTip.h"
#include "app/scene/cityView.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/items/resDesRead.h"
#include "engine/base/error.h"

namespace {

// Moves the castle's badge down onto the roof. Above the roof, players would take it for the badge
// of the college.
constexpr double kOnRoof = -70;
constexpr const char* kClick = "city_click";

// What the badge over a building offers.
enum Offer { kNothing, kFreeSpeedUp, kHelp, kHarvest, kCargo };

bool endsFree(const buildingEntity& entity) {
  const auto qtype = entity.getQueueType();
  return qtype && module<queueCtrl>().endsFree(*qtype);
}

bool isHealing(const buildingEntity& entity) {
  return entity.getQueueType() == gQueueTypeDef::hostpital_queue;
}

// Whether another hospital already shows the healing. All hospitals heal together, so only the
// first that isn't being built shows it.
bool isToldElsewhere(const buildingEntity& entity) {
  if (!isHealing(entity)) return false;
  for (const Building building : playerCity().getBuildList().values())
    if (building.bid() == BUILDID::HOSTPITAL && building.iid() < entity.getIid() &&
        isHealing(*module<cityBuildMgr>().entityOf(building)))
      return true;
  return false;
}

Offer offerOf(const buildingEntity& entity) {
  if (isToldElsewhere(entity)) return kNothing;
  if (entity.getBuildBid() == BUILDID::HARBOR && !entity.getBuildQueue() &&
      module<timeRewardCtrl>().isReady())
    return kCargo;
  if (endsFree(entity)) return kFreeSpeedUp;
  if (entity.getIsNeedReqHelp()) return kHelp;
  const bool isFull =
      entity.getHarvestState() == CITYBUILD_HARVESTSTATE::CITYBUILD_HARVESTSTATE_MUCH;
  return isFull ? kHarvest : kNothing;
}

buildingToptip::Setting settingOf(Offer offer, const Ref<buildingEntity>& entity) {
  switch (offer) {
    case kFreeSpeedUp:
      return {.imgIcon = "ring_op_speed_tool.png",
              .textTipKey = "common_text_049",
              .sound = kClick,
              .topType = offer,
              .callback = [entity] {
                if (auto qtype = entity->getQueueType())
                  module<queueCtrl>().speedUpQueueReq(*qtype, SPEEDUP_TYPE::FREE);
              }};
    case kHelp:
      return {
          .imgIcon = "ring_op_help.png", .sound = kClick, .topType = offer, .callback = [entity] {
            entity->building().requestAllianceHelp();
          }};
    case kCargo:
      return {.imgIcon = gzym() ? "ring_op_locomotive.png" : "ring_op_time_reward.png",
              .sound = kClick,
              .topType = offer,
              .callback = [] {
                openPanel(gzym() ? "trainReceiveRewardView" : "timeRewardDetail",
                          {module<timeRewardCtrl>().getReward()});
              }};
    default:
      return {.imgIcon =
                  resDesRead::getIcon(cityltCtrl::buildLvInfo(entity->getBuildBid(), 1, "resId")),
              .sound = kClick,
              .isWobbling = false,
              .topType = offer,
              .callback = [entity] { entity->doHarvesting(); }};
  }
}

// The bar of the building's work, or null.
Node* barOf(cityBuilding& building) {
  if (!building.has(cityBuilding::Slot::Progress)) return nullptr;
  return building.slot(cityBuilding::Slot::Progress).children().front().get();
}

}  // namespace

void cityView::hearMarks() {
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHIP_MOVE",
                  [this](const Table& m) { life_->setBoatAway(m["status"] == 1); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_DELETE_MATOU_TIP", [this](const Table&) {
    if (cityBuilding* dock = getBuildingByBuildId(BUILDID::HARBOR))
      dock->slot(cityBuilding::Slot::Arrival).removeAllChildren();
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_EFFECT", [this](const Table& m) {
    if (cityBuilding* building = buildingInSlot(m["buildIndex"].integer())) refreshMarks(*building);
    areOffersNew_ = true;
  });
  for (MessageName change : {MessageName("MESSAGE_MAINCITYVIEW_ADD_BUILD_TOP_TIP"),
                             MessageName("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP")})
    VornDAddMessage(this, change, [this](const Table& m) {
      if (cityBuilding* building = buildingInSlot(m["buildIndex"].integer()))
        refreshMarks(*building);
    });
  // Removes outdated badges for help: a tap would ask for the same help again.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS",
                  [this](const Table&) { refreshMarks(); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ADD_HARVEST_FLOATING", [this](const Table& m) {
    cityBuilding* building =
        m["index"].isNothing() ? nullptr : buildingInSlot(m["index"].integer());
    if (!building) return;
    refreshMarks(*building);
    if (m["isResReturnBack"].isTrue()) return floatGoods(*building, m["returned"].table());
    floatGoods(*building, Table::list({Table{{"id", m["resId"]}, {"num", m["count"]}}}));
  });
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table& m) {
    if (m["optype"] == QUEUE_OPERATE_TYPE::CANCLE)
      for (const Ref<cityBuilding>& building : buildings_)
        if (building->is(m["bid"], m["iid"])) endBar(*building, m["returned"].table());
    refreshBuildings();
  });
}

void cityView::refreshMarks() {
  // Uses indices, because refreshing may remove a building whose demolition has ended.
  for (std::size_t i = 0; i < buildings_.size(); ++i)
    refreshMarks(*Ref<cityBuilding>(buildings_[i]));
  if (std::exchange(areOffersNew_, false)) refreshOffers();
}

// If a mark can't be created, the city is shown without that mark.
void cityView::refreshMarks(cityBuilding& building) {
  if (building.building().state() == BUILD_STATE::LOCK) return;
  const Ref<buildingEntity> entity = module<cityBuildMgr>().entityOf(building.building());
  guarded([&] { showProgress(building, entity); });
  if (building.building().bid() == BUILDID::HARBOR) guarded([&] { showArrival(building); });
  guarded([&] { showBadge(building, entity); });
  guarded([&] { showOrnaments(building, *entity); });
}

void cityView::showProgress(cityBuilding& building, const Ref<buildingEntity>& entity) {
  const std::optional<int> qtype = entity->getQueueType();
  if (const Node* shown = barOf(building)) {
    // Other work in the building may outlast the upgrade, and then gets a bar of its own.
    if (shown->as<cityBuildCoolingTip>().qtype() != qtype)
      endBar(building);
    else if (isToldElsewhere(*entity))
      building.slot(cityBuilding::Slot::Progress).removeAllChildren();
    return;
  }
  if (!qtype || isToldElsewhere(*entity)) return;
  auto bar = createView<cityBuildCoolingTip>();
  building.slot(cityBuilding::Slot::Progress).addChild(bar.node());
  bar->initData({{"index", building.building().index()}, {"buildEntity", entity}});
  bar->beginCooling();
  for (const char* name : {"spriteLoadingBarBg", "iconImg", "textTip"}) {
    Node& part = bar.node()->at(name);
    if (qtype == gQueueTypeDef::hostpital_queue)
      bindClick(part, [] { openPanel("speedRescueBox"); });
    else
      building.takeTapsAt(part);
  }
  // The player may have opened the building's ring before this work began, so the ring is updated.
  if (selected() == &building && isRingShown()) showRing(building);
}

// Shows over the dock how long its ship still needs to arrive.
void cityView::showArrival(cityBuilding& dock) {
  Node& place = dock.slot(cityBuilding::Slot::Arrival);
  if (module<timeRewardCtrl>().isReady()) return place.removeAllChildren();
  if (!place.children().empty()) return;
  dock.takeTapsAt(place.add(createView<View>("timeTip", "timeTip").node())->at("Image_tip"));
}

void cityView::endBar(cityBuilding& building, const std::optional<Table>& returned) {
  const Ref<Node> bar(barOf(building));
  if (!bar) return;
  bar->removeFromParent();
  areOffersNew_ = true;
  bar->as<cityBuildCoolingTip>().endCooling(returned);
  // Closes the ring, because the building now offers more than the ring shows.
  if (selected() == &building && isRingShown()) select(nullptr);
  if (!returned) showWorkDone(building);
}

void cityView::showBadge(cityBuilding& building, const Ref<buildingEntity>& entity) {
  const Offer offer = offerOf(*entity);
  if (offer == kNothing && !building.has(cityBuilding::Slot::Bubble)) return;
  Node& place = building.slot(cityBuilding::Slot::Bubble);
  Node* known = place.child("buildingToptip");
  if (offer == kNothing) {
    if (known) known->as<buildingToptip>().hide();
    return;
  }
  if (!known) {
    known = place.add(createView<buildingToptip>().node());
    if (building.building().bid() == BUILDID::CASTLE) known->setY(kOnRoof);
  }
  buildingToptip& badge = known->as<buildingToptip>();
  if (badge.topType() == offer && known->isVisible()) return;
  badge.setToptip(settingOf(offer, entity));
  badge.show();
}
