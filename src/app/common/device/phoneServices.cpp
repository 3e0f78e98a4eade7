/*
 * Passes notifications to the hooks of the SDK, and texts for the clipboard to the method that
 * each platform offers.
 */
#include "app/common/device/phoneServices.h"

#include <cmath>

#include "engine/base/log.h"
#include "engine/system/clock.h"
#include "engine/system/native.h"

namespace {

std::string dateIn(double seconds) {
  return formatTime("%Y-%m-%d %H:%M:%S", deviceTime() + seconds);
}

}  // namespace

void VornDAddNotice(double fireData, std::string_view key, std::string_view message,
                    bool isCoverOld, bool isReaptUnitDay, int increment) {
  logNote("本来:" + dateIn(fireData));
  // The hook is optional and may move the time, so it has to run before the delay is rounded and
  // handed over.
  if (sdkHooks().checkNoticeTime) fireData = sdkHooks().checkNoticeTime(fireData);
  logNote("预计:" + dateIn(fireData));
  logNote("添加了一个消息" + numberText(fireData) + "秒后! 消息类型：" + std::string(key));
  sdkHooks().addNotification(
      {numberText(std::ceil(fireData)), key, message, isCoverOld, isReaptUnitDay, increment});
}

void VornDCopyText(const Value& text) {
  Native& native = Native::current();
  if (text.isNothing()) return;
  if (native.platform() == "android") {
    // Android takes the arguments by position and needs the Java signature; iOS takes them by
    // name.
    native.call("JavaUtils", "copy", Table::list({text.text()}), "(Ljava/lang/String;)V");
  } else if (native.platform() == "ios") {
    native.call("ObjcUtils", "copyString", Table{{"text", text.text()}});
  } else {
    native.copyText(text.text());
  }
}

void GameGuideLog(std::string_view) {}
