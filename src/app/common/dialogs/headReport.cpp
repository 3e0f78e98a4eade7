/*
 * Asks for confirmation, then hands the picture's address to the SDK and remembers the time. One
 * table in the settings, kept per user, backs both limits: "lastTime" for the latest report and
 * one entry per reported player. refusal reads it before the question appears, and report writes
 * it only after the answer yes.
 */
#include "app/common/dialogs/headReport.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "engine/system/clock.h"

namespace {

constexpr const char* kReports = "Game:chatPopupMenu:reportHead~table";
constexpr double kBetweenReports = 600;

// The year is compared as well, because day 40 comes round every year.
bool isSameDay(double time, double other) {
  CalendarDate a = VornDTimeToDate(time), b = VornDTimeToDate(other);
  return a.year == b.year && a.yearday == b.yearday;
}

// The text of a tip that says why the picture can't be reported now, or "".
std::string refusal(PlayerId playerId) {
  Table reports = VornDConfigGet(kReports, {.byUID = true}).table();
  double now = serviceFunctions::systemTime();
  // The bound is inclusive: after a report at 1000, one at 1600 is still refused and one at 1601
  // goes on to the daily check.
  if (now - reports["lastTime"].num() <= kBetweenReports)
    return i18n(gzym() ? "ZYM_common_text_4788" : "common_text_3443");
  Value last = reports[playerId.text()];
  if (!last.isNothing() && isSameDay(now, last.num()))
    return i18n(gzym() ? "ZYM_common_text_4785" : "common_text_3442");
  return {};
}

void report(PlayerId playerId, const std::string& avatarUrl) {
  sdkHooks().reportAvatar(avatarUrl);
  // Reads the whole table again and writes it back with two entries changed, so the times of other
  // players are kept.
  Table reports = VornDConfigGet(kReports, {.byUID = true}).table();
  double now = serviceFunctions::systemTime();
  reports.set(playerId.text(), now);
  reports.set("lastTime", now);
  VornDConfigSet(kReports, reports, {.byUID = true});
}

}  // namespace

void VornDReportHeadImg(PlayerId playerId, const std::string& avatarUrl, bool isSDK) {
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
