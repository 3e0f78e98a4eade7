/*
 * Draws one mine of the alliance as a cell and handles the taps on it. initData keeps the mine in
 * tableSingleData_, clears the cell and shows the parts for the mine's status; the tick then
 * renews the state and the progress of a placed mine. The description is written through time_, a
 * timer label that ctor creates on des_, so ctor has to run before initData. A tap on the build
 * button passes the rank check, the question about the cost and the check of the leader's position
 * before the placing on the map begins.
 */
#include "app/game/alliance/allianceSites/allianceBuildSingle.h"

#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceSites/siteCells.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"

VIEW_CLASS(allianceBuildSingle, .isPart = true);
VIEW_SAMPLE(allianceBuildSingle, [] { return Args{module<allianceBuild>().getBuildingList()[2]}; });
VIEW_PHASE(allianceBuildSingle, locked,
           [] { return Args{module<allianceBuild>().getBuildingList()[4]}; });
VIEW_PHASE(allianceBuildSingle, free, [] {
  allianceBuild& mines = module<allianceBuild>();
  mines.setBuildingStatus(mines.getBuildingList()[2].getBID(), gAllianceBuildingStatus::NONE);
  return Args{mines.getBuildingList()[1]};
});
// The status is changed in the module before the mine is read from the list, so the cell is given
// a mine that is already being built.
VIEW_PHASE(allianceBuildSingle, building, [] {
  allianceBuild& mines = module<allianceBuild>();
  mines.setBuildingStatus(mines.getBuildingList()[1].getBID(), gAllianceBuildingStatus::BUILD);
  return Args{mines.getBuildingList()[1]};
});

using namespace gAllianceBuildingStatus;

namespace {

constexpr Color kText{190, 170, 140}, kGrayText{165, 165, 165};

// The key of the text that says what is going on at the mine.
const char* stateOf(const AllianceMine& mine) {
  // A finished mine is judged by the soldiers who are there now, an unfinished one by the most it
  // can take. So 0 present gives common_text_2224 after completion, while a maximum of 0 gives
  // common_text_2139 before it.
  if (mine.status() == COMPLETE)
    return mine.getCurNumOfSoldier() == 0 ? "common_text_2224" : "common_text_830";
  return mine.getMaxNumOfSoldier() == 0 ? "common_text_2139" : "common_text_043";
}

}  // namespace

void allianceBuildSingle::ctor(const Args&) {
  useController = true;
  node().setAnchor(0.5, 1);
  time_ = VornDCreateTimerLabel(*des_);
  bindCellTap(*build_, own([this] { build(); }));
  bindCellTap(node().at("Button_pos"), own([this] { goThere(); }));
  bindCellTap(*info_, own([this] { explain(); }));
}

// Hides what the cell may have shown of another mine.
void allianceBuildSingle::reset() {
  // The countdown of the mine shown before has to end first, or it would go on writing into the
  // description of the new one.
  time_->endTime();
  des_->setScale(1);
  for (const char* part : {"Node_state", "Button_pos", "Button_build", "Node_des", "Button_info"})
    node().at(part).setVisible(false);
}

void allianceBuildSingle::initData(const Args& data) {
  tableSingleData_ = data[0];
  const AllianceMine& mine = tableSingleData_;
  // Has to come before the branches on the status, since it hides the very nodes that they show.
  reset();
  picture_->setFrame(allianceDesRead::getBuildIcon(mine.getBID()));
  Text& name = node().at<Text>("Text_name");
  name.setText(allianceDesRead::getBuildName(mine.getBID()));
  const int status = mine.getBuildingStatus();
  // Also called with false, which gives a cell its normal colours back after a locked mine.
  showGray(status == LOCK || status == UNSET);
  if (status == LOCK) showBarred(i18n("common_text_699"));
  if (status == UNSET) showBarred(i18n("common_text_2150"));
  if (status == FREE) showFree();
  if (status == BUILD || status == COMPLETE) showPlaced();
  if (status == COMPLETE) showLifeTime(mine.getRemainLifeTime());
}

// ---- states of the mine

void allianceBuildSingle::showGray(bool isGray) {
  for (const char* picture : {"Image_build", "Image_bg", "Image_bgName"})
    VornDSetNodeGray(&node().at(picture), isGray);
  des_->setTextColor(isGray ? kGrayText : kText);
}

void allianceBuildSingle::showBarred(const std::string& text) {
  node().at("Node_des").setVisible(true);
  // The info button leads to explain(), which looks at the status again to tell a locked mine from
  // an unset one.
  info_->setVisible(true);
  time_->setString(text);
}

void allianceBuildSingle::showFree() {
  time_->setString(i18n("common_text_2131"));
  build_->setVisible(true);
  // Only dims the button as a hint: a tap still shows what the alliance lacks.
  const double bonus = module<allianceMgr>().getAllianceProperty("bonus").num();
  // Having exactly the needed bonus is enough: with a need of 500, 500 leaves the button bright
  // and 499 dims it. The resources have to suffice as well. If gzym() is true, the brightness is
  // left as it is.
  if (!gzym())
    build_->setBright(
        bonus >= tableSingleData_.getNeedBonus() &&
        module<allianceLargeRes>().checkEnoughRes(tableSingleData_.getNeedBuildRes()));
}

void allianceBuildSingle::showPlaced() {
  for (const char* part : {"Node_state", "Button_pos", "Node_des"})
    node().at(part).setVisible(true);
  siteCells::showTile(node().at<Text>("Text_pos"), tableSingleData_.getPos());
  showWork();
}

void allianceBuildSingle::showWork() {
  const AllianceMine& mine = tableSingleData_;
  // The tick comes here for locked and free mines too; their texts must stay as initData wrote
  // them.
  if (!mine.isPlaced()) return;
  setChildText(node(), "Text_state", i18n(stateOf(mine)));
  // The description of a finished mine belongs to the countdown from showLifeTime(), so the
  // progress must not be written over it.
  if (mine.status() == COMPLETE) return;
  const auto work = mine.getBuildValueInfo();
  // The reached points are rounded down, so 4999.9 of 5000 shows as 4999 and the total appears
  // only when it is really reached.
  time_->setString(
      i18n("common_text_2140",
           {{"point", i18n("common_text_155", {{"member", thousandsText(std::floor(work.current))},
                                               {"total", thousandsText(work.total)}})}}));
}

// Updates the state regularly, because soldiers come and go.
Tab allianceBuildSingle::tabMain() {
  return {{"s1", [](Context&) {}}, {"tick", [this](Context&) { showWork(); }}};
}

void allianceBuildSingle::showLifeTime(double seconds) {
  // The wording is handed over before the countdown starts, so that the first time shown already
  // stands in its sentence.
  time_->setTimeLast([](const std::string& time, double) {
    return i18n("common_text_766", {{"time", time}});
  });
  time_->beginTime(seconds);
}

// ---- taps

void allianceBuildSingle::goThere() {
  alliancePlacing::lookAt(tableSingleData_.getBID(), tableSingleData_.getPos());
}

void allianceBuildSingle::build() {
  const AllianceMine& mine = tableSingleData_;
  // Logged before the checks, so taps that end at the rank check are counted too.
  userSDKManager::logEvent(TDonEvent::click_alliance_build_btn, Table{{"bid", mine.getBID()}});
  // Rank R4 itself may build; only lower ranks are turned away.
  if (module<memberMgr>().getOwnMember().minfo().rank() < gAllianceRank::R4) {
    VornDShowMsgTip(i18n("common_text_203"), "common_alliance_r04.png", build_.get());
    return;
  }
  Table cost;
  // A bonus of 0 gets no row, so the question doesn't list a cost of nothing. With a bonus of 300
  // and two resources, the table has three rows, the bonus first.
  if (mine.getNeedBonus() > 0)
    cost.push(Table{{"itemid", gIDDef::ALLIANCE_SCORE}, {"count", mine.getNeedBonus()}});
  for (const Value& res : mine.getNeedBuildRes().values()) cost.push(res);
  // place() is passed on as the answer to the question and isn't called here.
  alliancePlacing::askCost(allianceDesRead::getBuildName(mine.getBID()), cost,
                           own([this] { place(); }));
}

void allianceBuildSingle::place() {
  const auto leader = module<allianceMgr>().getLeaderPos();
  // An empty result and the tile -1, -1 are treated alike: without a leader's tile the placing
  // doesn't start.
  if (!leader || *leader == CityTile{-1, -1}) {
    VornDShowMsgTip(i18n("common_text_2173"), {}, build_.get());
    return;
  }
  alliancePlacing::place(alliancePlacing::getParam().buildMovePos.value_or(*leader),
                         worldMapLayInstanceTypeDef::layInstanceAllianceResource,
                         {{"allianceResourceBid", tableSingleData_.getBID()},
                          {"allianceResourceIiD", tableSingleData_.getIID()}});
}

void allianceBuildSingle::explain() {
  // The comma with void() turns the result of openPanel into nothing, so that the call can stand
  // in the return of a void method.
  if (tableSingleData_.getBuildingStatus() == LOCK)
    return openPanel("allianceBuildConditionView", {tableSingleData_}), void();
  VornDShowMsgTip(i18n("common_text_2181"), {}, info_.get());
}
