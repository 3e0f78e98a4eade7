// The page of a battle that isn't open yet.
#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/facade/activities/battleActivityListModule.h"

class battleActivityComingSoon : public basePanel {
 public:
  void ctor(const Args&) override {
    // Both labels get the same text, and a layout may lack either one.
    for (const char* label : {"Text_coming_soon", "Text_centerTitle"})
      if (node().find(label)) setChildText(node(), label, i18n("common_text_1036"));
  }

  // Can run again on the same page. The old banner is removed before the check for an empty
  // layout, so it doesn't stay behind when the new entry has none.
  void initData(const Args& entry) override {
    Node& place = node().at("Node_Banner");
    place.removeAllChildren();
    const std::string layout = BattleActivity(entry[0]).bannerCcs();
    if (layout.empty()) return;
    if (Ref<Node> banner = VornDCreatAnimation(layout).node) place.addChild(banner);
  }

  // Reaching the front changes nothing on this page.
  void dealPageForcused() {}
};

VIEW_CLASS(battleActivityComingSoon, .isPart = true);
VIEW_OPERATION(battleActivityComingSoon, dealPageForcused);
VIEW_SAMPLE(battleActivityComingSoon, [] {
  return Args{Table{{"bannerCcs", "battlActivityBanner_2"}}};
});
