#include "app/facade/progress/workDoneView.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/unlockedThing.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

VIEW_CLASS(workDoneView);

namespace {

constexpr const char* kName = "workDoneView";
constexpr int kPriority = 10;     // before offers and daily windows
constexpr std::size_t kMost = 3;  // who comes back after days sees the last ones
constexpr int kAboveButtons = 50;
constexpr double kThingSize = 190, kLine = 28;
constexpr double kComing = 0.3, kStay = 1.7, kGoing = 0.25, kFlight = 0.6;
constexpr double kUnheard = 0.4;  // the tap that has finished the work may be one of several

struct DoneWork {
  std::string name, icon;
  std::string size;    // the new level, or how many there are more
  std::string opened;  // what comes with the level
  double power = 0;
};

// The message of an end doesn't tell what has ended.
struct WatchedWork {
  int qtype;
  Table data;
  double endedBefore;  // works of that queue
};

struct DoneWorks : PlayerModule {
  std::vector<DoneWork> waiting;
  std::vector<WatchedWork> running;
};

constexpr int kQueues[] = {gQueueTypeDef::chariot_plant_queue,
                           gQueueTypeDef::stables_queue,
                           gQueueTypeDef::range_queue,
                           gQueueTypeDef::barracks_queue,
                           gQueueTypeDef::frotress_queue,
                           gQueueTypeDef::elite_queue,
                           gQueueTypeDef::technology_upgrade_queue,
                           gQueueTypeDef::war_tech_research};

void offer() {
  if (g_fgMgr::hasTabByCondition([](const fgPopWin& other) { return other.name == kName; })) return;
  g_fgMgr::add({.name = kName, .priority = kPriority, .createFunc = [] {
                  View* mainUI = VornDCurrentMainUI();
                  if (!mainUI || module<DoneWorks>().waiting.empty()) return Handle<basePanel>();
                  auto view = createView<workDoneView>();
                  mainUI->node().addChild(view.node(), kAboveButtons);
                  return Handle<basePanel>(view);
                }});
}

void tell(const DoneWork& work) {
  if (VornDIsGameGuide()) return;  // it speaks of what it lets the player do
  std::vector<DoneWork>& waiting = module<DoneWorks>().waiting;
  waiting.push_back(work);
  if (waiting.size() > kMost) waiting.erase(waiting.begin());
  offer();
}

// ---- what has been finished

double powerOf(BuildingId bid, int level) {
  return level > 0 ? cityltCtrl::buildLvInfo(bid, level, BUILD_LVINFO::POWER).num() : 0;
}

double powerOf(const Value& armyId) {
  return armyId.isNothing() ? 0 : armyltCtrl::armyAttr(armyId, ARMY_ATTR::POWER).num();
}

DoneWork built(BuildingId bid, int level) {
  DoneWork work{.name = buildDescribeRead::getName(bid),
                .icon = buildDescribeRead::getIcon(bid),
                .size = buildingLevelText(level),
                .power = powerOf(bid, level) - powerOf(bid, level - 1)};
  const auto next = buildMoreInfoRead::getNextUnlockedInfo(bid, level - 1);
  if (next && next->level == level)
    if (const auto thing = unlockedThing(bid, next->id))
      work.opened = i18n("mainUI_opened", {{"name", thing->name}});
  return work;
}

DoneWork trained(const Table& data) {
  const Value id = data["armyid"];
  const double count = data["armycount"].num();
  return {.name = armyDesRead::getName(id),
          .icon = armyDesRead::getIcon(id),
          .size = leftToRight("+" + thousandsText(count)),
          .power = (powerOf(id) - powerOf(data["sourceid"])) * count};
}

DoneWork learnt(TechnologyId tid) {
  const auto technology = module<technologyCtrl>().getTechnoDataByID(tid);
  return {.name = collegeDesRead::getName(tid),
          .icon = collegeDesRead::getIcon(tid),
          .size = i18n("mainUI_level", {{"lv", technology ? technology->currentLevel() : 1}})};
}

void watch(int qtype) {
  if (!std::ranges::count(kQueues, qtype)) return;
  std::vector<WatchedWork>& running = module<DoneWorks>().running;
  std::erase_if(running, [qtype](const WatchedWork& work) { return work.qtype == qtype; });
  queueCtrl& queues = module<queueCtrl>();
  if (const auto queue = queues.queryQueue(qtype))
    running.push_back({qtype, queue->data(), queues.countEnded(qtype)});
}

void endWatched(bool isCancelled) {
  for (const WatchedWork& work : std::vector<WatchedWork>(module<DoneWorks>().running)) {
    if (module<queueCtrl>().countEnded(work.qtype) == work.endedBefore) continue;
    watch(work.qtype);
    if (isCancelled) continue;
    if (work.data.has("technologyID")) tell(learnt(work.data["technologyID"]));
    if (work.data.has("armyid")) tell(trained(work.data));
  }
}

const FeatureEntry<AtLogin> works({[](Context& flow) {
  for (int qtype : kQueues) watch(qtype);
  flow.registerMsg("MESSAGE_QUEUE_NOTIFY_ADD_QUEUE",
                   [](Context&, const Table& m) { watch(m["qtype"].integer()); });
  flow.registerMsg("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [](Context&, const Table& m) {
    const Value how = m["optype"];
    if (how == BUILD_OPERATE_TYPE::BUILD || how == BUILD_OPERATE_TYPE::UPGRADE) {
      if (const auto building = playerCity().find(m["bid"], m["iid"]))
        tell(built(building->bid(), building->lv()));
    } else {
      endWatched(how == QUEUE_OPERATE_TYPE::CANCLE);
    }
  });
  // Research that was paid to be done at once has had no queue.
  flow.registerMsg("MESSAGE_UPDATE_TECHNOLOGY_BACK", [](Context&, const Table& m) {
    const Value tid = m["technologyID"];
    if (tid.isNothing()) return;
    const auto studied =
        module<technologyCtrl>().studyingTechnology(technologyCtrl::getQueueType(tid)).technology;
    if (!studied || studied->technologyID() != tid.num()) tell(learnt(tid));
  });
}});

}  // namespace

VIEW_SAMPLE(workDoneView, [] {
  module<DoneWorks>().waiting = {built(BUILDID::CASTLE, 17)};
  return Args{};
});

void workDoneView::ctor(const Args&) {
  notAddToManager = true;
  node().setTouchEnabled(false);
  powerPlace_ = power_->position();
  bandHeight_ = node().at("Image_band").height();
}

void workDoneView::onEnterOther() {
  node().every(0.1, [this](double) {
    if (VornDCurrentTopPanelFromManager()) closePanel();
  });
  node().after(kUnheard, [this] {
    listener_ = TouchDispatcher::get().listen(node(), [this](const Touch&) {
      module<DoneWorks>().waiting.clear();
      leave();
      return false;
    });
  });
  showNext();
}

// What a panel has cut short goes on once that is closed.
void workDoneView::onExitOther() {
  if (listener_) TouchDispatcher::get().stopListening(listener_);
  if (!module<DoneWorks>().waiting.empty()) offer();
  g_fgMgr::step();
}

void workDoneView::showNext() {
  std::vector<DoneWork>& waiting = module<DoneWorks>().waiting;
  if (waiting.empty()) return closePanel();
  const DoneWork work = waiting.front();
  waiting.erase(waiting.begin());

  Sprite& thing = node().at<Sprite>("Sprite_thing");
  thing.setFrame(work.icon);
  thing.setScale(kThingSize / std::max({thing.width(), thing.height(), 1.0}));
  node().at<Text>("Text_name").setText(work.name);
  node().at<Text>("Text_size").setText(work.size);
  node().at<Text>("Text_opened").setText(work.opened);
  node().at<Text>("Text_gained").setText(leftToRight("+" + thousandsText(work.power)));
  power_->setVisible(work.power > 0);
  // What opens nothing needs one line less.
  Node& band = node().at("Image_band");
  const double spare = work.opened.empty() ? kLine : 0;
  band.setSize(band.width(), bandHeight_ - spare);
  power_->setPosition(powerPlace_ + Point{0, spare});
  power_->setScale(1);

  done_->setScale(0.5);
  done_->setOpacity(0);
  done_->run(sequence({parallel({scaleTo(kComing, 1).eased(curve::easeOutBack), fadeIn(kComing)}),
                       delay(kStay - kFlight), [this] { flyPower(); }, delay(kFlight),
                       fadeOut(kGoing), [this] { showNext(); }}));
}

void workDoneView::flyPower() {
  View* mainUI = VornDCurrentMainUI();
  Node* number = mainUI ? mainUI->node().find("Text_power") : nullptr;
  if (!number || !power_->isVisible()) return;
  const Point to =
      power_->parent()->toNode(number->toWorld(Point{number->width() / 2, number->height() / 2}));
  power_->run(
      sequence({parallel({moveTo(kFlight, to).eased(curve::sineEaseIn), scaleTo(kFlight, 0.7)}),
                vanish(), [number = Ref<Node>(number)] {
                  number->run(tween(0.4, 0, 1, [node = number.get()](double way) {
                    node->setZoom(1 + 0.5 * std::sin(M_PI * way));
                  }));
                }}));
}

// What the touch opens comes before the next window.
void workDoneView::leave() {
  if (std::exchange(isLeaving_, true)) return;
  done_->stopActions();
  done_->run(sequence({fadeOut(kGoing), [this] { closePanel(); }}));
}
