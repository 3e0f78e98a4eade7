#include "app/scene/mainUiMgr.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/progress/mainScreenConditions.h"
#include "app/state/city/cityBase.h"

namespace {

// Returns an object that answers questions about a single button.
Value componentObject(Context& c, const Args& args) {
  static const Tab tab{
      {"event", g_t::empty_event},
      {"isShowComponent", [](Context& c) { return mainUiMgr::isShown(c.name().text()); }},
  };
  Key key = Key::of(args[0]);
  if (!mainUiMgr::button(key.name())) return {};
  if (!c.hasSub(key)) c.call(tab, key);
  return Value(c.getSub(key).get());
}

}  // namespace

std::vector<const MainButton*> mainUiMgr::buttons() {
  std::vector<const MainButton*> all = FeatureEntry<MainButton>::all();
  std::ranges::sort(
      all, {}, [](const MainButton* b) { return std::pair(b->order, std::string_view(b->key)); });
  return all;
}

const MainButton* mainUiMgr::button(std::string_view key) {
  for (const MainButton* button : FeatureEntry<MainButton>::all())
    if (key == button->key) return button;
  return nullptr;
}

bool mainUiMgr::isShown(std::string_view key) {
  const MainButton* button = mainUiMgr::button(key);
  if (!button || (button->needsAlliance && !playerCity().isInAlliance())) return false;
  return !button->isShown || button->isShown();
}

bool mainUiMgr::isUnlocked(std::string_view key) {
  const MainButton* button = mainUiMgr::button(key);
  return button && VornDMatchCondition({{"conditionType", gMainUiCondition::castlv_lv},
                                        {"condition", button->openLv}});
}

std::string mainUiMgr::lockTip(std::string_view key) {
  const MainButton* button = mainUiMgr::button(key);
  if (!button || isUnlocked(key)) return {};
  return i18n("mainUI_lock_tip", {{"lv", button->openLv}});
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
         const MainButton* button = mainUiMgr::button(key[0].view());
         return Table{{"effectType", gMainBtnEffectType::image},
                      {"name", button ? button->icon : ""}};
       }},
  };
  return tab;
}
