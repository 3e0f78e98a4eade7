#include "app/scene/mainUiMgr.h"

#include "app/common/language/i18n.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/city/cityBase.h"

namespace {

constexpr ConfigTable buttons("mainUI");

// A button that answers for itself.
Value componentObject(Context& c, const Args& args) {
  static const Tab tab{
      {"event", g_t::empty_event},
      {"isShowComponent", [](Context& c) { return mainUiMgr::isShown(c.name().text()); }},
  };
  Key key = Key::of(args[0]);
  if (!buttons.has(args[0])) return {};
  if (!c.hasSub(key)) c.call(tab, key);
  return Value(c.getSub(key).get());
}

}  // namespace

const Table& mainUiMgr::components() { return buttons.rows(); }

MainUiComponent mainUiMgr::component(std::string_view key) { return buttons.row(key); }

bool mainUiMgr::isShown(std::string_view key) {
  if (!buttons.has(key)) return false;
  return !component(key).needsAlliance() || playerCity().isInAlliance();
}

bool mainUiMgr::isUnlocked(std::string_view key) {
  return buttons.has(key) && playerCity().getCastleLv() >= component(key).openLv();
}

std::string mainUiMgr::lockTip(std::string_view key) {
  if (!buttons.has(key) || isUnlocked(key)) return {};
  return i18n("mainUI_lock_tip", {{"lv", component(key).openLv()}});
}

Tab mainUiMgr::steps() {
  static const Tab tab{
      {"event", g_t::empty_event},
      {"getStatus", [](Context&, const Args& key) { return isShown(key[0].view()); }},
      {"isUnlockComponent", [](Context&, const Args& key) { return isUnlocked(key[0].view()); }},
      {"getLockTip", [](Context&, const Args& key) { return lockTip(key[0].view()); }},
      {"getComponentObj", &componentObject},
      {"getIcon",
       [](Context&, const Args& key) {
         return Table{{"effectType", gMainBtnEffectType::image},
                      {"name", component(key[0].view()).icon()}};
       }},
  };
  return tab;
}
