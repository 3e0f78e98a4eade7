// Describes what the next level of a building unlocks.
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/buildDef.h"
#include "app/game/city/buildings/unlockedThing.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class buildUnlockedSingleInfoView : public touchBaseView {
 public:
  // The ids of the building and of the thing that its next level unlocks.
  void initData(const Args& data) override {
    showTitle(*this, "");
    const auto thing = unlockedThing(data[0], data[1]);
    Node &frame = node().at("imgUnlockBg"), &badge = node().at("spriteUnlockLv");
    const bool hasBadge = thing && !thing->badge.empty();
    frame.setVisible(hasBadge);
    badge.setVisible(hasBadge);
    if (!thing || thing->icon.empty()) return;
    if (hasBadge) badge.showFrame(thing->badge);
    Sprite& icon = node().at<Sprite>("Sprite_icon");
    icon.setFrame(thing->icon);
    icon.setScale(kIconHeight / icon.height());
    node().at<Text>("Text_name").setText(thing->name);
    node().at<Text>("Text_des").setText(thing->des);
  }

 private:
  static constexpr double kIconHeight = 130;
};

VIEW_CLASS(buildUnlockedSingleInfoView);
VIEW_SAMPLE(buildUnlockedSingleInfoView, [] { return Args{BUILDID::BARRACKS, 405}; });
VIEW_PHASE(buildUnlockedSingleInfoView, building, [] {
  return Args{BUILDID::CASTLE, BUILDID::ELITE_PALACE};
});
