#include "app/state/items/itemTabs.h"

#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/state/items/backpackCtrl.h"

namespace {

using Listen = decltype(&backpackCtrl::addItemAddEvent);

Tab tabItem(Listen listen, const Value& ids, const std::string& tag, const Fn<void()>& cb) {
  const Table items = ids.isNumber() ? Table::list({ids}) : ids.table();
  auto tagOf = [tag](const Value& item) { return tag + item.text(); };
  return {{"s1",
           [=](Context& c) {
             if (!ids.isNumber() && !ids.isTable()) return c.thenStop();
             for (const Value& item : items.values())
               (module<backpackCtrl>().*listen)(
                   item, [cb](auto&&...) { cb(); }, tagOf(item));
           }},
          {"event", g_t::empty_event},
          {"final", [=](Context&) {
             for (const Value& item : items.values())
               module<backpackCtrl>().removeEventListenersByTag(tagOf(item));
           }}};
}

}  // namespace

Tab gTabItemChanged(const Value& ids, const std::string& tag, const Fn<void()>& cb) {
  return tabItem(&backpackCtrl::addItemChangeEvent, ids, tag + "_Changed_", cb);
}

Tab gTabItemUsed(const Value& ids, const std::string& tag, const Fn<void()>& cb) {
  return tabItem(&backpackCtrl::addItemUseEvent, ids, tag + "_Used_", cb);
}

Tab gTabItemAdded(const Value& ids, const std::string& tag, const Fn<void()>& cb) {
  return tabItem(&backpackCtrl::addItemAddEvent, ids, tag + "_Added_", cb);
}
