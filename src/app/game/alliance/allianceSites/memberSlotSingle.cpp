/*
 * Draws one row of a building's list and reacts to taps on it. initData stores the march, type and
 * site, then shows either a member with a head and a fold state, or a place with a picture and a
 * notice. Every fold change goes through setState, which rebuilds the troops and works out the
 * row's height, and a tap then tells the owner through the callback. Soldier counts arrive by
 * message, reach initMaxCount, and pass from there to an open dispatch panel and to the notice of
 * a free place.
 */
#include "app/game/alliance/allianceSites/memberSlotSingle.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/memberMgr.h"
#include "engine/scene/secondTap.h"

using namespace gAWarRallyMemberType;

void memberSlotSingle::ctor(const Args&) {
  // Until initData gives the row a real type, taps do nothing.
  type_ = LOCK;
  initCfg();
  // Measured before any troops are added, because setState adds their height to this base each
  // time.
  foldedHeight_ = node().height();
  node().setAnchor(node().anchor().x, 0);  // keeps the lower edge in place when the row unfolds
  if (hasTapSound()) return bindCellTap(node().at("Panel_touch"), own([this] { tapped(); }));
  Node& area = node().at("Panel_touch");
  area.setSwallowsTouches(false);
  VornDAddNoMoveClick(area, own([this] { tapped(); }));
}

void memberSlotSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_RALLY_MASS_UPDATE", [this](const Table& m) {
    // Rallies and other buildings report their soldiers with the same message.
    const Value id = m["indexID"];
    // A message without an id is meant for every row; one with another building's id is dropped.
    if (!id.isNothing() && !(id == site_.id)) return;
    if (m.has("massNum") && m.has("maxMassNum"))
      initMaxCount(m["maxMassNum"].num(), m["massNum"].num());
  });
}

void memberSlotSingle::initMaxCount(double maxMassNum, double massNum) {
  const double room = maxMassNum - massNum;
  // Unchanged room ends the update here: 300 of 500 and then 400 of 600 both leave 200.
  if (maxCount_ == room) return;
  maxCount_ = room;
  // A maximum of 0 gives no usable limit, so the stored room is cleared and the panel is let go
  // without an update. With the room cleared, the next message is handled in full.
  if (maxMassNum == 0) {
    maxCount_.reset();
    dispatchPanel_ = {};
  }
  if (dispatchPanel_ && dispatchPanel_->isOnStage()) {
    dispatchPanel_->call("updateMaxCount", {room});
  } else {
    dispatchPanel_ = {};
  }
  // A building with 500 of 500 soldiers counts as full, one with a maximum of 0 doesn't.
  updateOpenShow(maxMassNum > 0 && room <= 0);
}

void memberSlotSingle::showText(const char* label, const std::string& text) {
  setChildText(node().at("Panel_touch"), label, text);
}

bool memberSlotSingle::isBuilding() const { return site_.status == gAllianceBuildingStatus::BUILD; }

void memberSlotSingle::initData(const Table& data, int type, const MemberSite& site) {
  tableMemberData_ = data;
  type_ = type;
  site_ = site;
  const bool isMember = type == FULL;
  node().at("Node_member").setVisible(isMember);
  node().at("Text_notice").setVisible(!isMember);
  arrow_->setVisible(isMember);
  // Rows are reused, and updateOpenShow may have left the icon gray for the previous place.
  VornDSetNodeGray(icon_.get(), false);
  if (isMember) {
    const int ownRank = module<memberMgr>().getOwnMember().minfo().rank();
    // Must be set before setState, which reserves room for the button through captainArea(). A
    // member of equal or higher rank can't be sent home.
    isCaptain_ = ownRank >= gAllianceRank::R4 && data["rank"].num() < ownRank;
    // Keeps the current fold state but rebuilds the troops, which still belong to the previous
    // data.
    setState(isLaunched_);
    icon_->setSize({look_.headSize, look_.headSize});
    VornDGetHeadFromManager(icon_.get(), data["headid"], data["avatar"], false, data["uid"]);
    showText("Text_name", data["name"].text());
    return showMember();
  }
  isCaptain_ = false;
  setState(false);
  if (type == OPEN) return showPlace(look_.openPicture, look_.openSize, openText());
  const bool isOnlyOne = isBuilding() && site.maxNumOfQueue == 1;
  showPlace(look_.lockPicture, look_.lockSize,
            i18n(type == CLOSED ? "common_text_2141"
                 : isOnlyOne    ? "common_text_2285"
                                : "common_text_304"));
}

void memberSlotSingle::showPlace(const char* picture, Size size, const std::string& notice) {
  icon_->setFrame(picture);
  icon_->setSize(size);
  showText("Text_notice", notice);
}

void memberSlotSingle::updateOpenShow(bool isFull) {
  if (type_ != OPEN) return;
  // Being full closes a free place only during construction; in other states the open text stays.
  const bool isClosed = isFull && isBuilding();
  VornDSetNodeGray(icon_.get(), isClosed);
  showText("Text_notice", isClosed ? i18n("common_text_2141") : openText());
}

// ---- the member's troops

Table memberSlotSingle::listOf(const char* lists) const {
  // Returns the first entry only, as a table, or an empty table if the list has none.
  for (const Table::Entry& e : tableMemberData_[lists].table()) return e.value.table();
  return {};
}

double memberSlotSingle::soldiers() const {
  double sum = 0;
  for (const Value& troop : tableMemberData_["army"].table().values()) sum += troop["num"].num();
  return sum;
}

void memberSlotSingle::setState(bool isLaunched) {
  isLaunched_ = isLaunched;
  // The old troops go first, even when the row stays unfolded, so that two sets never overlap. The
  // exchange also leaves troops_ empty for a folded row.
  if (troops_) std::exchange(troops_, {})->removeFromParent();
  double height = 0;
  if (isLaunched) {
    Handle<commonTroopsPanel> troops = createView<commonTroopsPanel>();
    fillTroops(*troops, Table{{"armys", tableMemberData_["army"]},
                              {"specialCowboy", listOf("specialCowboy")},
                              {"heros", listOf("heros")},
                              {"pets", listOf("pets")},
                              {"heroItemPosx", 200},
                              {"uid", tableMemberData_["uid"]}});
    // Troops 300 high with the button's 100 and a margin of 30 give 430; a folded height of 120
    // then makes a row of 550.
    height = troops->getContentSize().height + captainArea() + look_.memberMargin;
    troops_ = troops.node();
    troops_->setAnchor(0, 0);
    panel_->addChild(troops_);
  }
  panel_->setVisible(isLaunched);
  panel_->setSize(panel_->width(), height);
  ground_->setSize(ground_->width(), height);
  node().setSize(node().width(), foldedHeight_ + height);
  // The row grows upwards from its lower edge, so its fixed part is lifted by the same height to
  // stay above the troops.
  all_->setY(height);
  turnArrow();
}

// ---- taps

void memberSlotSingle::tapped() {
  // After a member has been sent home, a free place may be under the finger.
  if (type_ == OPEN) return isSecondTap() ? void() : join();
  // Locked and closed places have nothing to unfold.
  if (type_ != FULL) return;
  setState(!isLaunched_);
  // Runs after setState, because the list reads the new fold state and height from the row.
  handle_();
}

void memberSlotSingle::dispatch(int dispatchType, int instanceType, std::optional<double> maxCount,
                                const Table& otherData) {
  Handle<basePanel> panel = openPanel(
      "worldDispatchArmyView", {Table{{"toPoint", Table{{"x", site_.pos.x}, {"y", site_.pos.y}}},
                                      {"dispatchType", dispatchType},
                                      {"instanceID", site_.iid},
                                      {"instanceType", instanceType},
                                      {"targetName", site_.name},
                                      {"maxCount", maxCount},
                                      {"otherData", otherData}}});
  // Kept so that initMaxCount can pass on later changes of the room while the panel is on the
  // stage.
  dispatchPanel_ = Weak<View>(panel.get());
}
