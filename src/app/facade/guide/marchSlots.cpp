// Advises players who have no march left to send.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

namespace {

constexpr const char* kGreenButton = "zym_common_btn_green_small.png";
constexpr const char* kBlueButton = "common_btn_blue_third.png";

MsgBoxButtonStyle styleOf(const char* picture) { return {picture, picture, picture}; }

void openResearch(std::optional<int> tid) {
  if (!gHasBuiltCollege()) {
    VornDShowMsgTip(i18n("common_text_807"));
  } else if (gIsCollegeUpgrading()) {
    VornDShowMsgTip(i18n("common_text_806"));
  } else if (gIsCollegeLocked()) {
    mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::JUMP_TO_UNLOCK_BUILDING,
                                                 {{"condition", Table::list({BUILDID::COLLEGE})}});
  } else if (module<guideCtrl>().isGuideNotCompleted(gGuideModule::TECH_GUIDE)) {
    VornDCreatePanel("collegeView")->show();
  } else {
    auto studying = VornDCreatePanel("collegeStudyingView");
    studying->initData({TECHNOLOGY_ATTR::military});
    studying->show();
    if (!tid) return;
    studying->call("jumpToTechnologyByID", {*tid});
    VornDSendMessage("MESSAGE_JUMPTO_TID_EFFECT", {{"tid", *tid}});
  }
}

void showAdvice(const buildLogic::MarchCapacity& marches) {
  std::optional<int> tid = buildLogic::marchTechnology(marches.tech_add);
  std::string message = i18n("common_text_801", {{"count", marches.total}});
  if (tid) message += i18n("common_text_802", {{"techID", collegeDesRead::getName(*tid)}});
  if (marches.vip_add == 0) message += i18n("common_text_803");
  if (marches.vip_add == 1) message += i18n("common_text_804");

  bool canVip = marches.vip_add < VIP_MARCH_ADD;
  std::string first = canVip ? i18n(module<vipCtrl>().getBtnTextAccordiToVipActived()) : "";
  std::string second = tid ? i18n("common_text_805") : "";
  if (first.empty()) std::swap(first, second);
  MsgBoxOptions options;
  options.data.yesStyle = styleOf(kGreenButton);
  options.data.noStyle = styleOf(gzym() ? kGreenButton : kBlueButton);
  auto answered = [=](int result, commonPromptBox& box) {
    if (result == MSGBOX_CALLBACK_CANCEL) return;
    VornDRemoveAllExceptPanelFromManager(&box);
    if (canVip && result == MSGBOX_CALLBACK_YES) {
      openPanel("vipCenterViewV2");
    } else if (marches.tech_add < SCIENCE_MARCH_ADD) {
      openResearch(tid);
    }
  };
  VornDShowMsgBox(message, first, second, answered, options);
}

}  // namespace

bool VornDEnoughTroops() {
  int out = module<kingdomMapCtrl>().getDispatchQueueCount();
  buildLogic::MarchCapacity marches = buildLogic::getExpQueueCount();
  if (out == 0 || marches.total > out) return true;
  if (marches.total >= MAX_MARCH_TROOP) {
    VornDShowMsgBox(i18n("common_text_801", {{"count", marches.total}}), i18n("common_text_204"));
  } else {
    showAdvice(marches);
  }
  return false;
}
