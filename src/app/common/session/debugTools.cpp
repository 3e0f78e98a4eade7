#include "app/common/session/debugTools.h"

#include <unistd.h>

#include <cstdio>

#include "app/common/device/coreHooks.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/textSplitting.h"
#include "app/common/strings/utilText.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/loginDef.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/native.h"
#include "engine/system/readAgain.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/panel.h"

namespace {

[[maybe_unused]] const bool isHooked = [] {
  coreHooks().showViewName = VornDShowCurrentViewName;
  return true;
}();

}  // namespace

bool VornDIsDebug() { return isDesktop() || sdkHooks().isBeta() || sdkHooks().isGameDevelop(); }

void VornDPrint(const Value& param, std::string_view text) {
  const std::string line(39, '*');
  logNote(line);
  if (!text.empty()) logNote(text);
  if (param.isTable()) {
    logNote("param");
    printTable(param.table());
  } else {
    logNote(param.isNothing() ? "the param is nil" : "param " + tostring(param));
  }
  logNote(line);
}

void VornDShowMemoryInfo() {
  if (!VornDIsDebug()) return;
  // The second number in this file is the number of pages in memory.
  long whole = 0, pages = 0;
  if (std::FILE* file = std::fopen("/proc/self/statm", "r")) {
    if (std::fscanf(file, "%ld %ld", &whole, &pages) != 2) pages = 0;
    std::fclose(file);
  }
  double kilobytes = double(pages) * double(sysconf(_SC_PAGESIZE)) / 1024;
  logNote(string::format("memory: %.2f KB", {kilobytes}));
  logNote(std::string(51, '-'));
}

// ---- the name of the open view

namespace {

constexpr double kMargin = 5;

Text* viewNameOverlay(Node& scene) {
  constexpr const char* kOverlay = "_displayStatusLayout";
  constexpr const char* kLabel = "_displayStatus";
  if (Node* overlay = scene.child(kOverlay)) return static_cast<Text*>(overlay->child(kLabel));
  Ref<Panel> overlay = make<Panel>();
  overlay->setName(kOverlay);
  overlay->setBackground({128, 128, 128});
  overlay->setOpacity(120);
  overlay->setAnchor(0, 0.5);
  overlay->setPosition(20, 130);
  scene.addChild(overlay, 10000);
  Ref<Text> label = make<Text>();
  label->setName(kLabel);
  label->setFontSize(20);
  label->setTextColor({0, 255, 255});
  label->setAnchor(0, 0);
  label->setPosition(kMargin, kMargin);
  return overlay->add(label, 10);
}

}  // namespace

void VornDShowCurrentViewName(std::string_view viewName, bool isOpen, std::string_view layout) {
  MainSceneBase* main = MainSceneBase::running();
  if (!main || !VornDIsDebug()) return;
  Text* label = viewNameOverlay(main->node());
  Node& overlay = *label->parent();
  overlay.setVisible(VornDConfigGet("Game:MainSceneCurrrentViewName:isShow~bool").isTrue());
  std::string name(viewName);
  if (viewName == "basePanel" && !layout.empty()) name += "-" + std::string(layout);
  label->setText("[" + name + "]" + (isOpen ? " open" : " close"));
  Size size = label->contentSize();
  overlay.setSize(size.width + 2 * kMargin, size.height + 2 * kMargin);
}

// ---- battles

namespace {

bool isAddress(std::string_view text) {
  return (text.starts_with("http://") || text.starts_with("https://")) &&
         text.find_first_of(" \t\r\n<>\"") == text.npos;
}

// Escapes the text, since it contains names that players chose.
std::string asPage(const std::string& text) {
  std::string page;
  const char* lineBreak = "";
  for (const std::string& line : VornDStringSplit(text, "\n"))
    page += std::exchange(lineBreak, "<br>") + VornDHtmlEscape(line);
  return page;
}

}  // namespace

void VornDShowFightDetail(const std::string& detail) {
  std::string platform = Native::current().platform();
  if (platform != "android" && platform != "ios") {
    Handle<basePanel> panel = VornDCreatePanel("mailItemDetailFightDefense");
    panel->call("initWithFightDetail", {Table{{"fightDetail", detail}}});
    panel->show();
  } else if (isAddress(detail)) {
    sdkHooks().loadUrlForTest(detail);
  } else {
    sdkHooks().loadHtmlForTest(asPage(detail));
  }
}

// ---- changed resources from a developer's machine

namespace {

constexpr const char* kPort = ":9099/";

bool isFine(const HttpAnswer& answer) {
  return answer.isCompleted() && answer.status >= 200 && answer.status <= 206;
}

// Writes the file to a folder that is searched before the client's own resources.
bool replaceResource(const std::string& file, const std::string& bytes) {
  std::string folder = files::writablePath(gReplaceType::persional);
  if (!files::write(folder + "/" + file, bytes)) return false;
  files::addSearchPath(folder);
  readFilesAgain({file});
  return true;
}

}  // namespace

void VornDUpdateTest(const std::string& address, const std::string& moduleName,
                     const std::string& expectedDigest) {
  if (isDesktop() || DEBUG <= 0) return;
  std::string file = (moduleName.empty() ? "test" : moduleName) + ".json";
  auto tell = [file](bool isDone) {
    VornDShowMsgTip(VornDHtmlEscape(file) + (isDone ? " 更新成功!" : " 更新失败!"));
  };
  bool isInside = !file.starts_with('/') && file.find("..") == file.npos;
  if (expectedDigest.empty() || !isInside) return tell(false);
  HttpRequest request{.url = "http://" + (address.empty() ? "127.0.0.1" : address) + kPort + file};
  Http::current().send(std::move(request), [=](const HttpAnswer& answer) {
    bool isExpected = isFine(answer) && sha256(answer.body) == ascii::lowered(expectedDigest);
    tell(isExpected && replaceResource(file, answer.body));
  });
}

Button* VornDTestButton(Node& parent, const Fn<void()>& fun, bool forceShow) {
  if (Native::current().platform() != "mac" && !forceShow) return nullptr;
  Ref<Button> button =
      make<Button>("btn_green_small_01.png", "btn_green_small_02.png", "btn_gray_small.png");
  button->setPosition(320, Stage::get().display().height - 25);
  button->setSize(Size{250, 150});
  button->setName("test_FNoChange");
  button->onTouch([fun](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) fun();
  });
  return parent.add(button, 99);
}
