#include "app/common/session/sharedHelpers.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLayout.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/utilText.h"
#include "app/constdef/edition.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/clock.h"

double VornDGetSocketTime() { return deviceTime(); }

Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray) {
  Ref<Node> flag = VornDCreatAnimation("allianceFlagNode").node;
  Image* cloth = &flag->at<Image>("Image_flag");
  cloth->setFrame(string::format("alliance_flag_%02d.png", {fid}));
  if (!isGray) return flag;
  for (const Ref<Node>& child : flag->children()) child->setVisible(child == cloth);
  cloth->setGray(true);
  return flag;
}

void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename, std::string_view imageName) {
  SpriteFrames::get().unloadSheet(VornDStripExtension(plistFilename));
  if (!imageName.empty()) SpriteFrames::get().forgetTexture(imageName);
}

std::optional<int> VornDRandomItem(const Table& params) {
  return serviceFunctions::randomItem(params);
}

void VornDShowServerTip(const Table& data) {
  Handle<basePanel> panel = VornDCreatePanel("commonServerTip");
  panel->show();
  panel->call("init", {Table{{"title", data["title"]}, {"content", data["content"]}}});
}

void VornDAnchorBottom(Node& node) { VornDAdjustAnchorPoint(node, {node.anchor().x, 0}); }

void VornDGetAllChildFromWidget(Node* root, Table store) {
  if (!root) return;
  store.set(root->nameKey(), Value(root));
  for (const Ref<Node>& child : root->children()) VornDGetAllChildFromWidget(child.get(), store);
}

// ---- reporting a player's picture

namespace {

constexpr const char* kReports = "Game:chatPopupMenu:reportHead~table";
constexpr double kBetweenReports = 600;

bool isSameDay(double time, double other) {
  CalendarDate a = VornDTimeToDate(time), b = VornDTimeToDate(other);
  return a.year == b.year && a.yearday == b.yearday;
}

// Why the picture can't be reported now: the text of a tip, or "".
std::string refusal(const Value& playerId) {
  Table reports = VornDConfigGet(kReports, {.byUID = true}).table();
  double now = serviceFunctions::systemTime();
  if (now - reports["lastTime"].num() <= kBetweenReports)
    return i18n(gzym() ? "ZYM_common_text_4788" : "common_text_3443");
  Value last = reports[playerId.text()];
  if (!last.isNothing() && isSameDay(now, last.num()))
    return i18n(gzym() ? "ZYM_common_text_4785" : "common_text_3442");
  return {};
}

void report(const Value& playerId, const std::string& avatarUrl) {
  sdkHooks().reportAvatar(avatarUrl);
  Table reports = VornDConfigGet(kReports, {.byUID = true}).table();
  double now = serviceFunctions::systemTime();
  reports.set(playerId.text(), now);
  reports.set("lastTime", now);
  VornDConfigSet(kReports, reports, {.byUID = true});
}

}  // namespace

void VornDReportHeadImg(const Value& playerId, const std::string& avatarUrl, bool isSDK) {
  if (avatarUrl.empty()) return;
  if (std::string why = refusal(playerId); !why.empty()) {
    VornDShowMsgTip(why);
    return;
  }
  auto answered = [=](int result) {
    if (result == MSGBOX_CALLBACK_YES) report(playerId, avatarUrl);
  };
  std::string question = i18n("common_text_3246"), confirm = i18n("common_text_204");
  if (!isSDK) {
    VornDShowMsgBox(question, confirm, {}, answered);
    return;
  }
  Table customData{{"playerId", playerId}, {"avatarUrl", avatarUrl}};
  sdkHooks().showChatDialog(
      {{"showMsg", question}, {"yesBtnTitle", confirm}, {"customData", customData}}, answered);
}
