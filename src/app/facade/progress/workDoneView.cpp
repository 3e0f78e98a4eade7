#include "app/facade/progress/workDoneView.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityPicture.h"
#include "app/facade/city/unlockedThing.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/givenUpWorks.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"
#include "engine/pictures/sprite.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

VIEW_CLASS(workDoneView);

namespace {

constexpr std::size_t kMost = 3;  // who comes back after days sees the last ones
constexpr const char* kKept = "Game:workDoneView:works~table";
constexpr double kThingSize = 190, kStay = 1.7, kFlight = 0.6;
constexpr const char* kSound = "work_upgrade";
constexpr const char* kSoldiersSound = "work_soldier";

// A work that runs. The message of its end doesn't tell what has ended, and it may end while nobody
// is logged in.
struct WatchedWork : Record {
  RECORD(WatchedWork)
  FIELD(int, qtype)
  FIELD(Table, data)
  FIELD(double, endedBefore)  // works of that queue
  FIELD(double, givenUpBefore)
  FIELD(bool, isDone)  // and the player hasn't read of it
  bool isOver() const { return module<queueCtrl>().countEnded(qtype()) > endedBefore(); }
  bool isGivenUp() const { return givenUpWorks::count(qtype()) > givenUpBefore(); }
};

struct DoneWork {
  std::string name, icon;
  std::string size;    // the new level, or how many there are more
  std::string about;   // what became of them, or what it is good for
  std::string opened;  // what comes with the level
  double power = 0;
  const char* sound = kSound;
  std::optional<WatchedWork> work = {};
};

struct DoneWorks : PlayerModule {
  std::vector<DoneWork> waiting;
  std::optional<DoneWork> shown;
  std::vector<DoneWork> paid;  // told over the panels
  Weak<View> overPanels;
  std::vector<WatchedWork> running;
  double builtBefore = 0;  // works that the builders had ended
  Args lastBuilt;          // a server may tell it twice
  int vipLv = 0;
};

constexpr int kBuilders[] = {gQueueTypeDef::free_build_queue, gQueueTypeDef::charge_build_queue,
                             gQueueTypeDef::zym_free_build_queue,
                             gQueueTypeDef::zym_charge_build_queue};
constexpr int kQueues[] = {
    gQueueTypeDef::chariot_plant_queue, gQueueTypeDef::stables_queue,
    gQueueTypeDef::range_queue,         gQueueTypeDef::barracks_queue,
    gQueueTypeDef::frotress_queue,      gQueueTypeDef::elite_queue,
    gQueueTypeDef::drill_promote_army,  gQueueTypeDef::hostpital_queue,
    gQueueTypeDef::stuff_workshop,      gQueueTypeDef::technology_upgrade_queue,
    gQueueTypeDef::war_tech_research};

bool isBuilder(int qtype) { return std::ranges::count(kBuilders, qtype) > 0; }

bool isWaiting() { return !module<DoneWorks>().waiting.empty(); }

// For the next login: what runs, and what the player hasn't read of.
void keep() {
  const DoneWorks& works = module<DoneWorks>();
  Table all;
  const auto addUnread = [&all](const DoneWork& done) {
    if (!done.work) return;
    WatchedWork(*done.work).isDone(true);
    all.push(*done.work);
  };
  if (works.shown) addUnread(*works.shown);
  for (const DoneWork& done : works.waiting) addUnread(done);
  for (const WatchedWork& work : works.running) all.push(work);
  VornDConfigSet(kKept, all, {.byUID = true});
}

void tell(const DoneWork& work) {
  if (VornDIsGameGuide()) return;  // it speaks of what it lets the player do
  std::vector<DoneWork>& waiting = module<DoneWorks>().waiting;
  waiting.push_back(work);
  if (waiting.size() > kMost) {
    // Soldiers are trained every day.
    const auto usual = std::ranges::find(waiting, kSoldiersSound, &DoneWork::sound);
    waiting.erase(usual == waiting.end() ? waiting.begin() : usual);
  }
  keep();
  momentView::offer("workDoneView", &isWaiting);
}

// The player waits for it, on the screen where he has paid.
void tellPaid(const DoneWork& work) {
  if (!VornDCurrentTopPanelFromManager() || !alertLayer()) return tell(work);
  if (VornDIsGameGuide()) return;
  DoneWorks& works = module<DoneWorks>();
  if (View* before = works.overPanels.get()) before->node().removeFromParent();
  works.paid = {work};
  Handle<workDoneView> view = createView<workDoneView>({}, {true});
  works.overPanels = Weak<View>(view.get());
  alertLayer()->addChild(view.node(), 1);
}

// ---- what has been finished

double powerOf(BuildingId bid, int level) {
  return level > 0 ? cityltCtrl::buildLvInfo(bid, level, BUILD_LVINFO::POWER).num() : 0;
}

std::string moreText(double count) { return leftToRight("+" + thousandsText(count)); }

// As it stands in the city, which is larger than in lists, and of the edition's own colours.
std::string pictureOf(BuildingId bid, int level) {
  const std::string inCity = "city_" + cityPicture(bid, level) + ".png";
  return SpriteFrames::get().isLoaded(inCity) ? inCity : buildDescribeRead::getIcon(bid);
}

DoneWork built(BuildingId bid, int level) {
  DoneWork work{.name = buildDescribeRead::getName(bid),
                .icon = pictureOf(bid, level),
                .size = buildingLevelText(level),
                .power = powerOf(bid, level) - powerOf(bid, level - 1)};
  const auto open = [&work](const char* text, const char* word, const std::string& name) {
    work.opened += (work.opened.empty() ? "" : "\n") + i18n(text, {{word, name}});
  };
  if (bid == BUILDID::CASTLE) {
    // They have still to be built or paid for.
    for (int building : buildMoreInfoRead::getBuildingsOpenedAt(level))
      open("mainUI_quest_build", "build", buildDescribeRead::getName(building));
    for (const OpenedByCastle* opened : FeatureEntry<OpenedByCastle>::all())
      for (const std::string& name : opened->names(level)) open("mainUI_opened", "name", name);
  } else if (const auto next = buildMoreInfoRead::getNextUnlockedInfo(bid, level - 1);
             next && next->level == level) {
    if (const auto thing = unlockedThing(bid, next->id)) open("mainUI_opened", "name", thing->name);
  }
  return work;
}

// What was paid to be done at once has needed no builder.
bool hasNeededBuilder() {
  double built = 0;
  for (int qtype : kBuilders) built += module<queueCtrl>().countEnded(qtype);
  return std::exchange(module<DoneWorks>().builtBefore, built) != built;
}

// Points from a pack may bring several levels at once.
DoneWork raised(int before, int vipLv) {
  DoneWork work{.name = i18n("vip_name_vip", {{"lv", vipLv}}),
                .icon = publicRead::getIcon(gIDDef::VIP_POINT)};
  auto add = [&work](const char* text, const std::string& value) {
    work.about += (work.about.empty() ? "" : "\n") + captionText(i18n(text)) + " " + value;
  };
  using namespace vipLocalData;
  if (getMarchCount(vipLv) > getMarchCount(before))
    add("vip_marches", moreText(getMarchCount(vipLv)));
  if (getArmyCompileCount(vipLv) > getArmyCompileCount(before))
    add("vip_formations", thousandsText(getArmyCompileCount(vipLv)));
  if (getFreeTime(vipLv) > getFreeTime(before))
    add("free_time_tips_01", durationText(getFreeTime(vipLv)));
  if (hasSecondBuilder(vipLv) && !hasSecondBuilder(before))
    work.opened = i18n("vip_second_builder");
  return work;
}

std::string soldiersName(ArmyId id) {
  return armyDesRead::getName(id, module<armyCtrl>().getArmySpecialInfo(id).has_value());
}

DoneWork trained(const Table& data) {
  const Value id = data["armyid"], source = data["sourceid"];
  const double count = data["armycount"].num();
  return {.name = soldiersName(id),
          .icon = armyDesRead::getPortrait(id),
          .size = moreText(count),
          .about = source.isNothing() ? "" : i18n("mainUI_promoted"),
          .power = (armyltCtrl::powerOf(id) - armyltCtrl::powerOf(source)) * count,
          .sound = kSoldiersSound};
}

DoneWork healed(const Table& countsById) {
  DoneWork work{.name = i18n("mail_soldiers"), .about = i18n("mainUI_healed")};
  double all = 0, most = 0;
  for (const Table::Entry& e : countsById) {
    const double count = e.value.num();
    all += count;
    work.power += armyltCtrl::powerOf(e.key) * count;
    if (count <= most) continue;
    most = count;
    work.icon = armyDesRead::getPortrait(e.key);
    if (countsById.count() == 1) work.name = soldiersName(e.key);
  }
  work.size = moreText(all);
  return work;
}

DoneWork refined(const Value& material) {
  return {.name = publicRead::getName(material),
          .icon = publicRead::getIcon(material),
          .size = moreText(1)};
}

DoneWork learnt(TechnologyId tid) {
  const technologyCtrl& research = module<technologyCtrl>();
  const auto technology = research.getTechnoDataByID(tid);
  const int level = technology ? technology->currentLevel() : 1;
  return {.name = collegeDesRead::getName(tid),
          .icon = collegeDesRead::getIcon(tid),
          .size = i18n("common_text_600", {{"level", level}}),
          .about = collegeDesRead::getDes(tid),
          .opened = research.getTechnologyDetails(tid, level).currentLevelEffect()};
}

DoneWork starred(const Hero& hero) {
  return {.name = i18n("mainUI_heroes"),
          .icon = heroRead::getHeroPortrait(hero.id()),
          .size = i18n("mainUI_heroes_star")};
}

// A higher castle brings heroes, and now and then a star to those who are there.
void tellHeroes(int castleLv) {
  const List<Hero> heroes = module<heroCtrl>().getAllHeros();
  for (const Hero& hero : heroes)
    if (hero.joinedAt() == castleLv)
      tell({.name = heroRead::getHeroName(hero.id()),
            .icon = heroRead::getHeroPortrait(hero.id()),
            .size = i18n("mainUI_hero_joins")});
  const int stars = heroRead::starsAt(castleLv);
  if (stars == heroRead::starsAt(castleLv - 1)) return;
  for (const Hero& hero : heroes)
    if (hero.star() == stars) return tell(starred(hero));  // some have more already
}

// Whoever has paid to have it at once has needed no builder.
void tellBuilt(const Building& building, const std::optional<WatchedWork>& work, bool isPaid) {
  const Args now{building.bid(), building.iid(), building.lv()};
  if (now == std::exchange(module<DoneWorks>().lastBuilt, now)) return;
  DoneWork done = built(building.bid(), building.lv());
  done.work = work;
  isPaid ? tellPaid(done) : tell(done);
  if (building.bid() == BUILDID::CASTLE) tellHeroes(building.lv());
}

DoneWork endOf(const WatchedWork& work) {
  const Table data = work.data();
  if (work.qtype() == gQueueTypeDef::stuff_workshop) return refined(data["armyid"]);
  if (work.qtype() == gQueueTypeDef::hostpital_queue) return healed(data["army"].table());
  return data.has("technologyID") ? learnt(data["technologyID"]) : trained(data);
}

void watch(int qtype) {
  if (!isBuilder(qtype) && !std::ranges::count(kQueues, qtype)) return;
  std::vector<WatchedWork>& running = module<DoneWorks>().running;
  std::erase_if(running, [qtype](const WatchedWork& work) { return work.qtype() == qtype; });
  queueCtrl& queues = module<queueCtrl>();
  if (const auto queue = queues.queryQueue(qtype))
    running.push_back(Table{{"qtype", qtype},
                            {"data", queue->data()},
                            {"endedBefore", queues.countEnded(qtype)},
                            {"givenUpBefore", givenUpWorks::count(qtype)}});
  keep();
}

void tellEnd(const WatchedWork& work) {
  DoneWork done = endOf(work);
  done.work = work;
  tell(done);
}

void endWatched() {
  for (const WatchedWork& work : std::vector<WatchedWork>(module<DoneWorks>().running)) {
    if (isBuilder(work.qtype()) || !work.isOver()) continue;
    watch(work.qtype());
    if (!work.isGivenUp()) tellEnd(work);
  }
}

// The builder's work on the building, if he has ended it.
std::optional<WatchedWork> endBuilder(const Table& place) {
  for (const WatchedWork& work : std::vector<WatchedWork>(module<DoneWorks>().running)) {
    const Table data = work.data();
    if (!isBuilder(work.qtype()) || !work.isOver() || !(data["bid"] == place["bid"]) ||
        !(data["iid"] == place["iid"]))
      continue;
    watch(work.qtype());
    return work;
  }
  return {};
}

// It has ended while nobody was logged in, or before the player could read of it.
void tellMissed(const WatchedWork& work) {
  const bool isRefining = work.qtype() == gQueueTypeDef::stuff_workshop;
  if (isRefining && module<queueCtrl>().queryQueue(work.qtype())) return;  // the next material
  if (!isBuilder(work.qtype())) return tellEnd(work);
  const Table data = work.data();
  const auto building = playerCity().find(data["bid"], data["iid"]);
  if (building && data["optype"] != Value(BUILD_OPERATE_TYPE::DEMOLISH) &&
      building->lv() >= data["blv"].integer())
    tellBuilt(*building, work, false);
}

const FeatureEntry<AtLogin> works({[](Context& flow) {
  const Table kept = VornDConfigGet(kKept, {.byUID = true}).table();
  for (int qtype : kQueues) watch(qtype);
  for (int qtype : kBuilders) watch(qtype);
  for (const WatchedWork work : kept.values())
    if (work.isOver() && (work.isDone() || !work.isGivenUp())) tellMissed(work);
  hasNeededBuilder();
  module<DoneWorks>().vipLv = module<vipCtrl>().getCurrentVipLv();
  // The workshop begins with the next material before it tells of the last: so only the end of all
  // of them is heard.
  flow.registerMsg("MESSAGE_QUEUE_NOTIFY_ADD_QUEUE",
                   [](Context&, const Table& m) { watch(m["qtype"].integer()); });
  flow.registerMsg("MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE",
                   [](Context&, const Table&) { endWatched(); });
  flow.registerMsg("MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [](Context&, const Table& m) {
    const Value how = m["optype"];
    const bool isPaid = !hasNeededBuilder();
    const auto work = endBuilder(m);
    if (how == BUILD_OPERATE_TYPE::BUILD || how == BUILD_OPERATE_TYPE::UPGRADE) {
      if (const auto building = playerCity().find(m["bid"], m["iid"]))
        tellBuilt(*building, work, isPaid);
    } else {
      if (how == BUILD_OPERATE_TYPE::DEMOLISH) module<DoneWorks>().lastBuilt = {};
      endWatched();
    }
  });
  flow.registerMsg("MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", [](Context&, const Table& m) {
    if (m["bid"].isNothing()) return;  // ground
    if (const auto building = playerCity().find(m["bid"], m["iid"]))
      tell(built(building->bid(), building->lv()));
  });
  flow.registerMsg("MESSAGE_LORDVALUE_VIP", [](Context&, const Table&) {
    const int now = module<vipCtrl>().getCurrentVipLv();
    const int before = std::exchange(module<DoneWorks>().vipLv, now);
    if (now > before) tell(raised(before, now));
  });
  // What was paid to be done at once has had no queue.
  flow.registerMsg("MESSAGE_UPDATE_TECHNOLOGY_BACK", [](Context&, const Table& m) {
    const Value tid = m["technologyID"];
    if (tid.isNothing()) return;
    const auto studied =
        module<technologyCtrl>().studyingTechnology(technologyCtrl::getQueueType(tid)).technology;
    if (!studied || studied->technologyID() != tid.num()) tellPaid(learnt(tid));
  });
  flow.registerMsg("MESSAGE_ARMY_TRAIN_IMM_BACK", [](Context&, const Table& m) {
    if (m["armycount"].num() > 0) tellPaid(trained(m));
  });
  flow.registerMsg("MESSAGE_ARMY_TOOL_UPDATE", [](Context&, const Table& m) {
    if (m["healed"].isTable()) tellPaid(healed(m["healed"].table()));
  });
}});

}  // namespace

VIEW_SAMPLE(workDoneView, [] {
  module<DoneWorks>().waiting = {built(BUILDID::CASTLE, 17)};
  return Args{};
});
VIEW_PHASE(workDoneView, research, [] {
  module<DoneWorks>().waiting = {learnt(23001)};
  return Args{};
});
VIEW_PHASE(workDoneView, vip, [] {
  module<DoneWorks>().waiting = {raised(6, 7)};
  return Args{};
});
VIEW_PHASE(workDoneView, starred, [] {
  module<DoneWorks>().waiting = {starred(module<heroCtrl>().getAllHeros()[1])};
  return Args{};
});
VIEW_PHASE(workDoneView, healed, [] {
  module<DoneWorks>().waiting = {healed(module<armyCtrl>().getWoundedArmy())};
  return Args{};
});

void workDoneView::ctor(const Args& params) {
  momentView::ctor(params);
  isOverPanels_ = params[0].isTrue();
}

void workDoneView::forget() {
  if (isOverPanels_) return;
  module<DoneWorks>().waiting.clear();
  keep();
}

void workDoneView::read() {
  if (isOverPanels_) return;
  module<DoneWorks>().shown.reset();
  keep();
}

void workDoneView::putBack() {
  DoneWorks& works = module<DoneWorks>();
  if (isOverPanels_ || !works.shown) return;
  works.waiting.insert(works.waiting.begin(), *std::exchange(works.shown, {}));
}

// Answers where the next line begins.
double workDoneView::writeLine(const char* text, const std::string& words, double top) {
  Text& line = node().at<Text>(text);
  line.setText(words);
  if (words.empty()) return top;
  constexpr double kGap = 4;
  line.setY(top - line.height() * line.scale() / 2);
  return top - line.height() * line.scale() - kGap;
}

bool workDoneView::showNext() {
  DoneWorks& works = module<DoneWorks>();
  std::vector<DoneWork>& waiting = isOverPanels_ ? works.paid : works.waiting;
  if (waiting.empty()) return false;
  const DoneWork work = waiting.front();
  waiting.erase(waiting.begin());
  if (!isOverPanels_) works.shown = work;

  VornDPlaySound(work.sound);
  Sprite& thing = node().at<Sprite>("Sprite_thing");
  thing.setFrame(work.icon);
  thing.setScale(kThingSize / std::max({0.8 * thing.width(), thing.height(), 1.0}));
  Node& band = node().at("Image_band");
  constexpr double kMargin = 10;
  double y = band.y() - kMargin;
  y = writeLine("Text_name", work.name, y);
  y = writeLine("Text_size", work.size, y);
  y = writeLine("Text_about", work.about, y);
  y = writeLine("Text_opened", work.opened, y);
  band.setSize(band.width(), band.y() - y + kMargin);
  const double power = wholeBelow(work.power);
  node().at<Text>("Text_gained").setText(moreText(power));
  power_->setVisible(power > 0);
  power_->setPosition(0, y - 2 * kMargin - power_->at("Image_band2").height() / 2);
  power_->setScale(1);
  play(kStay, kFlight, [this] { flyPower(); });
  return true;
}

void workDoneView::flyPower() {
  View* mainUI = VornDCurrentMainUI();
  Node* number = mainUI ? mainUI->node().find("Text_power") : nullptr;
  if (!number || !number->isShown() || !power_->isVisible()) return;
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
