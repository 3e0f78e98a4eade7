#include "app/game/items/companions/beautySkillUnlockedView.h"

#include "app/common/services/sound.h"
#include "app/game/items/companions/beautySkillItem.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/companions/beautyCtrl.h"
#include "engine/layout/timeline.h"

namespace {

constexpr int kOpenSound = 7;

}  // namespace

void beautySkillUnlockedView::initData(const Args& data) {
  const Value beautyId = data[0];
  const int newIndex = data[1].integer();
  const Value skill =
      module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId).getSkillList().byId(newIndex);
  BeautySkillSlot slot;
  slot.beautyId(beautyId);
  slot.cote(newIndex);
  slot.needFixPosY(true);
  slot.needMultiColor(true);
  slot.skillId(skill);
  BeautySkillSlot closed = slot.table.copy();
  closed.isLocked(true);
  // Slots 8 and 11 show the companion's own skill even while they are locked.
  if (newIndex != 8 && newIndex != 11) closed.skillId({});
  node().at("CCS_beautySkillItem_locked").as<beautySkillItem>().initData(closed);
  node().at("CCS_beautySkillItem_unlocked").as<beautySkillItem>().initData(slot);
  VornDPlaySound(soundFileRead::getBeautySound(kOpenSound));
}

void beautySkillUnlockedView::ctor(const Args&) {
  setBackGroundColorOpacity(0);
  for (const char* card : {"CCS_beautySkillItem_locked", "CCS_beautySkillItem_unlocked"})
    createView<beautySkillItem>(node().find(card));
  playTimeline(node(), "beautySkillUnlockedView", {.isLooped = false})->onLastFrame(own([this] {
    closePanel();
  }));
}
VIEW_CLASS(beautySkillUnlockedView, .height = 960);
VIEW_OPERATION(beautySkillUnlockedView, setCloseCallback);
VIEW_SAMPLE(beautySkillUnlockedView, [] { return Args{1, 4}; });
VIEW_PHASE(beautySkillUnlockedView, own, [] { return Args{1, 8}; });
