#include "app/game/alliance/warHall/allianceWarListInfoSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/warHall/warHeads.h"
#include "app/state/player/ownUid.h"

VIEW_CLASS(allianceWarListInfoSingle);

void allianceWarListInfoSingle::ctor(const Args&) {
  Button& speedUp = node().at<Button>("Button_speedUp");
  speedUp.setTitle(i18n("common_text_018"));
  VornDAutoSizeButtonTextScale(&speedUp, 0.9, 0.9);
  speedUp.setVisible(false);
  bindClick(speedUp, [this] {
    openPanel("speedUpReCallBuyView",
              {gItemType::MARCH_SPEED_UP, Table{{"troopsID", tableShowData_.id()}}});
  });
  bindCellTap(node().at("Button_jump"), [this] {
    if (!toPos_) return;
    VornDGotoWorldMapPoint(*toPos_, true, (*toPos_)["kingdomId"]);
    VornDRemoveAllPanelFromManager();
  });
}

void allianceWarListInfoSingle::initData(const MarchQueue& march, int dataType) {
  tableShowData_ = march;
  const bool isTarget = dataType == gAWarViewMemberType::DEFENDER;
  node().at("Node_atk").setVisible(!isTarget);
  node().at("Text_def").setVisible(isTarget);
  if (isTarget) return showMember(warTargets::getShowTarget(march).record, march.to(), dataType);

  const Table from = march.from();
  node().at("Button_speedUp").setVisible(from["uid"].num() == ownUid());
  double soldiers = 0;
  for (const Value& troop : from["army"].table().values()) soldiers += troop["num"].num();
  Text& count = node().at<Text>("Text_armyCount");
  count.setText(thousandsText(soldiers));
  showMember(from, from, dataType);
  if (!timer_) timer_ = node().every(1, [this](double) { openTimeUp(); });
  openTimeUp();
}

void allianceWarListInfoSingle::resetData() {
  node().cancel(std::exchange(timer_, 0));
  tableShowData_ = {};
}

void allianceWarListInfoSingle::openTimeUp() {
  setChildText(node(), "Text_time",
               VornDConvertSecondToString(queueTimeUtil::getRemainTime(tableShowData_)));
}

void allianceWarListInfoSingle::showMember(const Table& record, const Table& place, int dataType) {
  auto special = warTargets::placeOf(record, tableShowData_, dataType);
  const int type = record["objType"].integer();
  const bool isTarget = dataType == gAWarViewMemberType::DEFENDER;
  if (type == gMapObjTypeDef::mapObjNewTrialCity)
    special->image = "junshitandingbao_touxibudui.png";
  if (type == gMapObjTypeDef::mapObjTypeRemainsWar && isTarget)
    special = warTargets::Place{.image = "common_m_lordhead1401.png"};
  warHeads::show(node().at<Image>("Image_icon"), record, special);
  Text& name = node().at<Text>("Text_name");
  name.setText(special ? special->name : warTargets::playerName(record));
  name.setDirectionMark(TextDirectionMark::None);
  toPos_.reset();
  if (place.has("x") && place.has("y"))
    toPos_ = Table{{"x", place["x"]}, {"y", place["y"]}, {"kingdomId", place["kingdomId"]}};
}
