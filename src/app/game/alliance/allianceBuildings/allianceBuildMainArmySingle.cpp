#include "app/game/alliance/allianceBuildings/allianceBuildMainArmySingle.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/constantRead.h"
#include "app/state/contests/placeNames.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/button.h"

VIEW_CLASS(allianceBuildMainArmySingle);

namespace World = gAllianceBuildingWorldState;

namespace {

constexpr double kCountWidth = 280, kGap = 5;
constexpr double kTroopsWidth = 600, kTroopsFoot = 30;
constexpr Point kTroopsAt{20, 12};
constexpr const char* kNobody = "common_head03.png";

double constant(const char* key) { return constantRead::getValueByKey(key).num(); }

// Returns the heroes or companions (whichever `list` names) of the march's player. If several
// players march together, the list is keyed by their ids.
Table ofPlayer(const Table& march, const char* list) {
  const Table all = march[list].table();
  const Value own = all.byId(march["playerID"]);
  return own.isTable() ? own.table() : all;
}

}  // namespace

void allianceBuildMainArmySingle::construct() {
  baseView::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void allianceBuildMainArmySingle::ctor(const Args&) {
  useController = true;
  initUI();
  initCfg();
  Node& captain = node().at("Node_Captain");
  captain.setZ(4);
  captain_ = createView<captainLogoNode>();
  convert_ = createView<captainConvertNode>();
  for (const Ref<Node>& mark : {captain_.node(), convert_.node()}) {
    mark->setPosition(0, 0);
    mark->setVisible(false);
    captain.addChild(mark);
  }
  bindCellTap(*row_, [this] {
    setState(!isOpen_);
    if (clicked_) clicked_();
  });
  // Ignores the second tap of a double tap: the first one may have called the player's army home,
  // and another row may have moved under the finger since.
  bindCellTap(node().at("Button_join"), [this] {
    if (!isSecondTap()) join();
  });
  bindCellTap(node().at("Button_info"), [this] {
    if (!isSecondTap()) askInfo();
  });
  node().at("Button_info").setSwallowsTouches(true);
  turnArrow();
  fitGround(0);
}

void allianceBuildMainArmySingle::setInstanceData(const Table& instance, int buildState) {
  instance_ = instance;
  buildState_ = buildState;
  setChildText(node(), "Text_join_tip",
               i18n(buildState == World::dismantle ? "union_build_text_15"
                    : buildState == World::build   ? "union_build_text_10"
                                                   : "union_build_text_11"));
}

void allianceBuildMainArmySingle::setNeutralJoinTip() {
  setChildText(node(), "Text_join_tip", i18n("AllianceArea_text_113"));
}

void allianceBuildMainArmySingle::initData(const Entry& entry,
                                           const std::optional<captainLogoNode::Mass>& massInfo) {
  if (timer_) node().cancel(std::exchange(timer_, 0));
  if (massInfo) mass_ = *massInfo;
  const bool isOfficer = module<memberMgr>().getOwnMember().minfo().rank() >= gAllianceRank::R4;
  const bool isJoin = entry.type == gAWarRallyMemberType::OPEN;
  const bool isArriving = entry.type == gAWarRallyMemberType::QUEUE;
  const bool isSame = entry.data["queueId"] == data_["queueId"];
  if (!isJoin) data_ = entry.data;
  if (isJoin) {
    showJoin();
  } else if (isArriving) {
    showArriving();
  } else {
    showGarrisoned();
    if (isOpen_ && !isSame) showTroops();
  }
  if (Ref<Context> context = c()) {
    context->stop("main");
    if (Tab main = tabMain()) context->call(main, "main");
  }
  const bool isCaptain = entry.isCaptain && !isJoin;
  captain_.node()->setVisible(isCaptain);
  if (isCaptain) {
    captain_->setCaptainUid(data_["playerID"]);
    captain_->setMarchId(data_["queueId"]);
    captain_->setHero(ofPlayer(data_, "heros"));
    captain_->setMassInfo(mass_);
  }
  const bool canConvert =
      entry.isOurs && !isCaptain && (isOfficer || entry.isOwnCaptain) && !isJoin && !isArriving;
  convert_.node()->setVisible(canConvert);
  if (canConvert)
    convert_->initData(data_["playerID"], instance_["x"].integer(), instance_["y"].integer(),
                       captainConvertNode::kAllianceBuilding);
}

// ---- a free place

void allianceBuildMainArmySingle::showJoin() {
  for (const char* shown : {"Button_join", "Text_join_tip"}) node().at(shown).setVisible(true);
  for (const char* hidden : {"Sprite_FLIP_arr", "Text_name", "Text_count", "Text_count_tip",
                             "Image_score", "Text_score", "Text_build_time"})
    row_->at(hidden).setVisible(false);
  node().at("Button_info").setVisible(false);
  row_->setTouchEnabled(false);
  row_->at<Image>("Sprite_icon").setFrame(kNobody);
  setState(false);
}

void allianceBuildMainArmySingle::join() {
  if (module<kingdomMapCtrl>().hasQueue2MapObj(instance_["id"]))
    return void(VornDShowMsgTip(i18n("common_text_704")));
  if (!VornDEnoughTroops()) return;
  openPanel("worldDispatchArmyView",
            {Table{{"toPoint", Table{{"x", instance_["x"]}, {"y", instance_["y"]}}},
                   {"dispatchType", worldMapDefine::worldMapTipButtonType_xiefang},
                   {"instanceID", instance_["id"]},
                   {"instanceType", gMapObjTypeDef::mapObjTypeAllianceBuild},
                   {"targetName", placeName(instance_["objType"], instance_["objId"])}}});
}

// ---- a march

void allianceBuildMainArmySingle::showPlayer() {
  for (const char* hidden : {"Button_join", "Text_join_tip"}) node().at(hidden).setVisible(false);
  for (const char* shown : {"Text_name", "Text_count", "Text_count_tip"})
    row_->at(shown).setVisible(true);
  VornDGetHeadFromManager(&row_->at("Sprite_icon"), data_["headid"], data_["avatar"], false,
                          data_["playerID"]);
  Text& name = row_->at<Text>("Text_name");
  name.setText(data_["playerName"].text());
}

void allianceBuildMainArmySingle::placeCount() {
  const NodeArray pair{&*countTip_, &*count_};
  VornDAutoScaleLabelTab(pair, kCountWidth);
  VornDAlignNodeArray(pair, VornDFIsRA(), {kGap});
}

void allianceBuildMainArmySingle::showArriving() {
  showPlayer();
  row_->setTouchEnabled(false);
  for (const char* hidden :
       {"Sprite_FLIP_arr", "Image_score", "Text_score", "Text_build_time", "Button_info"})
    node().at(hidden).setVisible(false);
  countTip_->setText(i18n("common_text_295", {{"time", ""}}));
  auto showLeft = [this, end = data_["statusEndTime"].num()] {
    const double left = end - serviceFunctions::systemTime();
    count_->setText(VornDConvertSecondToString(std::max(0.0, left)));
    placeCount();
    return left > 0;
  };
  if (showLeft())
    timer_ = node().every(1, [this, showLeft](double) {
      if (!showLeft()) node().cancel(std::exchange(timer_, 0));
    });
  setState(false);
}

void allianceBuildMainArmySingle::showGarrisoned() {
  showPlayer();
  row_->setTouchEnabled(true);
  node().at("Sprite_FLIP_arr").setVisible(true);
  for (const char* part : {"Image_score", "Text_score", "Text_build_time"})
    node().at(part).setVisible(buildState_ == World::build);
  isOwn_ = data_["playerID"].num() == double(ownUid());
  Button& info = node().at<Button>("Button_info");
  info.setVisible(true);
  info.setFrame(infoPicture);
  Text& label = node().at<Text>("Text_btn_info");
  label.setText(i18n(isOwn_ ? "common_text_017" : "common_text_501"));
  VornDAutoScaleLabel(&label, info.width() - 16);
  countTip_->setText(i18n("common_text_556", {{"count", ""}}));
  count_->setText(thousandsText(data_["armyNum"]));
  placeCount();
}

void allianceBuildMainArmySingle::askInfo() {
  if (isOwn_) return void(module<kingdomMapCtrl>().reqBackQueueById(data_["queueId"]));
  if (gCheckLogout(data_["playerID"])) return void(VornDShowMsgTip(i18n("log_off_text_01")));
  if (asked_.isRunning()) return;
  asked_ = module<lordInfoCtrl>().getLordInfoByUid(data_["playerID"],
                                                   module<gametop>().getKingdomID(), {});
  asked_.then(own([](const Answer& answer) {
    if (answer.isDone()) openPanel("lordView", {answer.data["lord"]});
  }));
}

// Shows how much honour a builder has earned since they arrived, and how long they have been
// building.
Tab allianceBuildMainArmySingle::tabMain() {
  if (!data_.has("createTime")) return {};
  return {
      {"s1", [this](Context& c) {
         const double since = data_["createTime"].num();
         c.call(VornDTabAddUpTime(since, node().at<Text>("Text_score"),
                                  [](double seconds) {
                                    return thousandsText(std::min(
                                        constant("ALLIANCE_BUILD_HONOR_LIMIT"),
                                        constant("ALLIANCE_BUILD_HONOR") * std::floor(seconds)));
                                  }),
                "score");
         c.call(
             VornDTabAddUpTime(since, node().at<Text>("Text_build_time"),
                               [](double seconds) { return VornDConvertSecondToString(seconds); }),
             "time");
       }}};
}

// ---- the army's troops

double allianceBuildMainArmySingle::getSingleH() const {
  return row_->height() + std::max(0.0, member_->height());
}

void allianceBuildMainArmySingle::turnArrow() {
  node()
      .at("Sprite_FLIP_arr")
      .setRotation((VornDFIsRA() ? -1 : 1) * (isOpen_ ? openAngle : closedAngle));
}

void allianceBuildMainArmySingle::setState(bool isOpen) {
  if (isOpen == isOpen_) return;
  isOpen_ = isOpen;
  turnArrow();
  if (isOpen) return showTroops();
  if (troops_) std::exchange(troops_, {})->removeFromParent();
  fitGround(0);
}

void allianceBuildMainArmySingle::showTroops() {
  if (troops_) troops_->removeFromParent();
  Handle<commonTroopsPanel> troops = createView<commonTroopsPanel>();
  Table shown{{"armys", data_["army"].table()},
              {"specialCowboy", ofPlayer(data_, "specialCowboy")},
              {"heros", ofPlayer(data_, "heros")},
              {"pets", ofPlayer(data_, "pets")},
              {"width", kTroopsWidth},
              {"heroItemPosx", 200},
              {"uid", data_["playerID"]}};
  shown.merge(troopsStyle());
  troops->initData(shown);
  troops_ = troops.node();
  troops_->setAnchor(0, 0);
  troops_->setPosition(kTroopsAt);
  member_->addChild(troops_);
  fitGround(troops->getContentSize().height + kTroopsFoot);
}

void allianceBuildMainArmySingle::fitGround(double height) {
  constexpr double kWidth = 620, kBand = 30;
  member_->setSize(640, height);
  ground_->setSize({kWidth, height + kBand});
  ground_->setY(height + kBand);
}
