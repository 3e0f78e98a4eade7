/*
 * Carries testers' commands to the server, either as a chat message or through cheatGMCtrl, and
 * checks the selection of speed-up items against a file of cases. Both routes to the server return
 * early unless the SDK hooks report a beta build, and the recharge command goes out by the chat
 * route. A static callback stands apart from these: it turns the native side's download messages
 * into MESSAGE_RECEIVE_OBB_MSG.
 */
#include "app/facade/account/gmCommands.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/literalRecord.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/overall/publicRead.h"
#include "engine/base/log.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

void VornDDebugSendGmCmd(const std::string& str) {
  if (!sdkHooks().isBeta()) return;
  askModule(
      "chatCtrl", "sendKingDomMessage",
      {Table{{"chatIndex", 1}, {"text", str}, {"textType", 1}}, gChatTypeDef::chat_content_text});
}

void VornDDugRecharge(PackId id) {
  // Two conditions must hold: this setting, and the beta check inside VornDDebugSendGmCmd.
  if (VornDConfigGet("Game:Recharge:EnableRechargeDug~bool").isTrue())
    VornDDebugSendGmCmd("/recharge " + id.text());
}

bool VornDDebugSendGmCmd_new(const std::string& str) {
  if (!sdkHooks().isBeta()) return false;
  Table answer = askModule("cheatGMCtrl", "sendGmCmd", {str}).table();
  if (answer["isDone"].isTrue()) return true;
  std::string why = answer["error"].text();
  // The server's text is escaped before it joins the tip, so that a character such as < in it is
  // displayed and not read as markup.
  VornDShowMsgTip("指令输入有误" + (why.empty() ? "" : "——" + VornDHtmlEscape(why)));
  return false;
}

// ---- items that hurry work

std::string VornDTestSpeedUp() {
  // Read each time, since testers change the file.
  std::string text = files::read("config/test_speed_up_item_select.json").value_or("[]");
  std::string report, failed;
  int number = 0;
  for (const Value& test : json::parse(text).table().values()) {
    std::string place = std::to_string(++number);
    Table items = serviceFunctions::tableFormat(test["data"].table(), {"id", "count"});
    Table hoped = serviceFunctions::tableFormat(test["hope"].table(), {"id", "count"});
    gBuildLogic::SpeedUpTool tool = gBuildLogic::getBestSpeedUpTool(0, items);
    Value id = items[tool.place]["id"];
    double whole = gBuildLogic::speedUpSeconds(id) * tool.count;
    report += "\n" + place + ".优先选择:" + id.text() + "[" + publicRead::getName(id) +
              "] 数量:" + std::to_string(tool.count) + " 总加速时长:" + numberText(whole);
    // Only the first hoped entry is compared, and both id and count must match: choosing 3 of an
    // item where 2 are hoped adds the case's number to the failures.
    bool isAsHoped = id.num() == hoped[1]["id"].num() && tool.count == hoped[1]["count"].num();
    if (!isAsHoped) failed += place + " ";
  }
  report += "\n\n不符合预期的:" + failed;
  logNote(report);
  return report;
}

// ---- progress of the download of Android's expansion file

static const NativeCallback obbDownload("VornDObbDownloadCallBack", [](const Value& message) {
  // Text that can't be read as a literal, or that isn't a table, is dropped without a message.
  std::optional<Value> progress = readLiteral(message.view());
  if (progress && progress->isTable())
    VornDSendMessage("MESSAGE_RECEIVE_OBB_MSG", {{"data", *progress}});
});
