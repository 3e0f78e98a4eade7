// The skill that a companion has learnt, beside the one that it replaced.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/game/items/companions/beautySkillItem.h"
#include "app/state/base/soundFileRead.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/button.h"

namespace {

constexpr int kLearnSound = 3;

// Fills two cards in the same way from one table, then leaves the movement to a timeline and the
// arrow's own loop.
class beautySkillLearnSuccess : public touchBaseView {
 public:
  void initData(const Args& data) override {  // {beautyId, oldSkillId, newSkillId}
    VornDPlaySound(soundFileRead::getHeroSound(kLearnSound));
    for (auto [card, skill] : {std::pair{"CCS_beautySkillItem_old", "oldSkillId"},
                               std::pair{"CCS_beautySkillItem_new", "newSkillId"}}) {
      BeautySkillSlot slot;
      // Only these three fields are set, so the card shows neither a lock nor a count. If the
      // skill's id is nothing, the card hides its name and icon.
      slot.beautyId(data[0]["beautyId"]);
      slot.skillId(data[0][skill]);
      slot.needMultiColor(true);
      createView<beautySkillItem>(node().find(card))->initData(slot);
    }
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("beauty_title_23"));
    bindBtnClose();
    // Negating the scale turns the arrow round but keeps its size: 0.8 becomes -0.8.
    if (VornDFIsRA()) arrow_->setScaleX(-arrow_->scaleX());
    // The timeline plays once, and its event s01 starts the arrow's loop.
    playTimeline(node(), "beautySkillLearnSuccess", {.isLooped = false})
        ->onEvent("s01", own([this] { bob(); }));
  }

 private:
  void bob() {
    // Read when the event arrives, so the arrow moves about the place that it has by then.
    const Point rest = arrow_->position();
    std::vector<Action> steps{delay(2)};
    for (int i = 0; i < 3; ++i) {
      steps.push_back(moveTo(0.3, {rest.x, rest.y + 10}));
      steps.push_back(moveTo(0.2, {rest.x, rest.y - 8}));
    }
    // Ends each round exactly at rest; otherwise the arrow would wait 8 too low. A round lasts 2 +
    // 3 * 0.5 + 0.1 = 3.6 seconds.
    steps.push_back(moveTo(0.1, rest));
    arrow_->run(repeatForever(sequence(steps)));
  }

  Child<Node> arrow_{this, "Sprite_arrow"};
};
VIEW_CLASS(beautySkillLearnSuccess, .height = 960);
VIEW_SAMPLE(beautySkillLearnSuccess, [] {
  return Args{Table{{"beautyId", 1}, {"oldSkillId", 205}, {"newSkillId", 306}}};
});

}  // namespace
