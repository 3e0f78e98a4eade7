#include "app/common/services/shakeOffsetModule.h"

#include "app/common/services/gameFlow.h"
#include "engine/base/log.h"

namespace {

constexpr const char* kLayerName = "Panel_Global_physicsShackNode";
constexpr double kThousandths = 1000;

}  // namespace

shakeOffsetModule& shakeOffsetModule::getInstance() {
  static auto* hub = new shakeOffsetModule;
  return *hub;
}

void shakeOffsetModule::addHandl(Handler fun, std::string_view name) {
  checkAndClean(name);
  callBackList.push_back({std::move(fun), std::string(name)});
  std::string names;
  for (const Entry& entry : callBackList) names += " " + entry.name;
  logNote("shakeOffsetModule:" + names);
  run();
}

void shakeOffsetModule::delHandl(std::string_view name) {
  logNote("shakeOffsetModule: without " + std::string(name));
  checkAndClean(name);
}

void shakeOffsetModule::checkAndClean(std::string_view name) {
  std::erase_if(callBackList, [&](const Entry& entry) { return entry.name == name; });
}

void shakeOffsetModule::run() {
  AccelerometerLayer* layer = getShackPanel();
  if (!layer && panelLayer()) {
    layer = panelLayer()->add(make<AccelerometerLayer>(kLayerName));
    layer->onAcceleration([this](const Acceleration& reading) { caculateShack(reading); });
  }
  if (layer) layer->setAccelerometerEnabled(true);
}

void shakeOffsetModule::stop() {
  if (AccelerometerLayer* layer = getShackPanel()) layer->setAccelerometerEnabled(false);
}

void shakeOffsetModule::setAccelerometerInterval(double seconds) {
  if (AccelerometerLayer* layer = getShackPanel()) layer->setAccelerometerInterval(seconds);
}

AccelerometerLayer* shakeOffsetModule::getShackPanel() {
  Node* layer = panelLayer();
  return layer ? dynamic_cast<AccelerometerLayer*>(layer->child(kLayerName)) : nullptr;
}

void shakeOffsetModule::caculateShack(const Acceleration& reading) {
  if (callBackList.empty()) return stop();
  Acceleration told{reading.x * kThousandths, reading.y * kThousandths, reading.z * kThousandths,
                    reading.timestamp};
  std::vector<Entry> all = callBackList;  // a handler may remove itself
  for (const Entry& entry : all) entry.fun(told);
}

void shakeOffsetModule::destroy() { logNote("shakeOffsetModule:destroy"); }

void VornDAddShakeOffsetHandl(shakeOffsetModule::Handler handl, std::string_view funName) {
  shakeOffsetModule::getInstance().addHandl(std::move(handl), funName);
}
void VornDDelShakeOffsetHandl(std::string_view funName) {
  shakeOffsetModule::getInstance().delHandl(funName);
}
