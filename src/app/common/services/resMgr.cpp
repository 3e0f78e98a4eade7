#include "app/common/services/resMgr.h"

#include <algorithm>

#include "engine/pictures/spriteFrames.h"

Tab resMgr::steps() {
  static const Tab tab{{"event", g_t::empty_event}, {"final", &resMgr::unloadAll}};
  return tab;
}

void resMgr::unloadAll() {
  for (const std::string& sheet : sheets_) SpriteFrames::get().unloadSheet(sheet);
  sheets_.clear();
}

Tab resMgr::tabPreLoadResArrayOneByOne(const std::vector<std::string>& sheets) {
  Weak<resMgr> self(this);
  auto load = [self, sheets](Context& c) {
    auto isMissing = [&](const std::string& sheet) {
      return std::ranges::find(self->sheets_, sheet) == self->sheets_.end();
    };
    auto next = self ? std::ranges::find_if(sheets, isMissing) : sheets.end();
    if (next == sheets.end()) return c.thenStop();
    self->sheets_.push_back(*next);
    SpriteFrames::get().loadSheetLater(*next, {}, [flow = Weak<Context>(&c)](bool) {
      if (Ref<Context> waiting = flow.lock()) waiting->start("load");
    });
  };
  return {{"s1", load}, {"load", load}, {"event", g_t::empty_event}};
}
