#include "app/facade/progress/playerVersions.h"

#include "app/common/device/sdkHooks.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

Value VornDGetConstantValue(const Value& key) {
  return key.isText() ? constantRead::getValueByKey(key.view()) : Value();
}

Value VrnDGetConstValue(const Value& key) { return constantRead::getValueByKey(key.text()); }

int VornDGetSourceKid() {
  int home = module<lordInfoCtrl>().getSourceKid();
  return home > 0 ? home : module<gametop>().getKingdomID();
}

int VornDGuideVersion_zym() { return module<kestNewGuideCtrl>().getGuideVersion(); }
int VornDEventVersion_zym(const zym_cityCtrl* city) {
  return (city ? *city : module<zym_cityCtrl>()).getCityEventVersion();
}

int VornDGetChapterVersion_zym() {
  return askModule("kestPlayerChapterTaskCtrl", "getChapterVersion").integer();
}

std::string VornDGetTalvoID() { return sdkHooks().accountId(); }
