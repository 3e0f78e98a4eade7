// The companions: coffee, presents, names, skills, and the tribute that they bring.

#include <algorithm>
#include <string>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/base/constantRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "engine/base/scheduler.h"
#include "engine/system/digest.h"

namespace {

constexpr int kSlots = 11;
constexpr double kNewsPause = 4;

Table state() { return records("companions"); }
beautyCtrl& ctrl() { return module<beautyCtrl>(); }
Beauty companion(const Value& id) { return ctrl().getBeautyMgr().getBeauty(id); }

double constant(std::string_view key) {
  return parseNumber(constantRead::getValueByKey(key).text()).value_or(0);
}
double between(const Table& range) {
  return double(Random::whole(range[1].integer(), range[2].integer()));
}

const FeatureEntry<Clockwork> newDay({[](double before, double now) {
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return;
  state().merge({{"patronized", 0}, {"quickTributes", 0}});
  // Tops up the player's coffee to the daily amount.
  const double missing = beautyltCtrl::getMaxNumOneDay(playerCity().getCastleLv()) -
                         playerGoods::count(beautyltCtrl::coffeeItem());
  if (missing > 0) playerGoods::gain(beautyltCtrl::coffeeItem(), missing);
  push("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
}});

// ---- love

// Returns the skill that a slot brings when it opens. If a book has already taught the companion
// that skill, returns another of the same type, or else of any type.
Value firstSkill(const Beauty& beauty, const Table& skills, int slot) {
  const Value first = beautyltCtrl::row(beauty.id())["firstSkills"][slot];
  std::vector<double> known;
  for (const Table::Entry& skill : skills) known.push_back(skill.value.num());
  const auto isNew = [&](const Value& skill) {
    return std::ranges::find(known, skill.num()) == known.end();
  };
  if (isNew(first)) return first;
  Value other;
  for (const Table::Entry& book : backpackltCtrl::getBeautySkillItems()) {
    const Value skill = backpackltCtrl::getResult(book.key)[1];
    if (!isNew(skill)) continue;
    if (beautyltCtrl::getSkillType(skill) == beautyltCtrl::getSkillType(first)) return skill;
    other = skill;
  }
  return other.isNothing() ? first : other;
}

// Opens the skill slots that the companion's love has reached. The messages are sent one after
// another, so that the player sees each of them.
void openSlots(Beauty beauty) {
  const Table needs = beautyltCtrl::row(beauty.id())["slotLove"].table();
  Table skills = beauty.skills();
  int opened = 0;
  for (int slot = 1; slot <= kSlots; ++slot) {
    if (beauty.love() < needs[slot].num() || !skills.byId(slot).isNothing()) continue;
    skills.setById(slot, firstSkill(beauty, skills, slot));
    const Table news{{"data", Table{{"beautyId", beauty.id()}, {"newIndex", slot}}}};
    if (opened++ == 0) {
      push("MESSAGE_UI_BEAUTY_SKILL_UNLOCKED", news);
    } else {
      Scheduler::main().after(kNewsPause * (opened - 1), [self = Weak<beautyCtrl>(&ctrl()), news] {
        if (self) push("MESSAGE_UI_BEAUTY_SKILL_UNLOCKED", news);
      });
    }
  }
  beauty.skills(skills);
}

// Raises the companion's love, and returns the change as its message reports it.
Table addLove(Beauty beauty, double love, int refreshType) {
  const double old = beauty.love();
  beauty.love(std::min(old + love, std::max(old, beauty.getStage2Love())));
  openSlots(beauty);
  return {{"data", Table{{"id", beauty.id()},
                         {"refreshType", refreshType},
                         {"oldLove", old},
                         {"addLove", beauty.love() - old}}}};
}

const Rule drinkCoffee(
    beautyCtrl::reqDivine, [](CompanionId beautyId, int, int optionId) -> Answer {
      Beauty beauty = companion(beautyId);
      const BeautyTalkOption option = beautyltCtrl::getTalkOption(optionId);
      if (beauty.getIsLocked() || option.result() == 0) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
      if (!playerGoods::pay(beautyltCtrl::coffeeItem(), 1))
        return refusal(gErrDef::Err_ITEM_NOT_REACH);
      const double love = between(option.love());
      const Table talks = beautyltCtrl::sceneIds();
      beauty.table.set("talk", talks[int(Random::whole(1, talks.size()))]);
      push("MESSAGE_UI_BEAUTY_REFRESH_VIEW", addLove(beauty, love, gBeautyRefreshType::divine));
      return {"MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT",
              {{"data", Table{{"beautyId", beautyId}, {"love", love}, {"answerId", optionId}}}}};
    });

const Rule givePresent(
    beautyCtrl::reqSendPresent, [](CompanionId beautyId, ItemId itemId) -> Answer {
      Beauty beauty = companion(beautyId);
      if (beauty.getIsLocked() || beauty.giftCount() >= beauty.getMaxPresentCount() ||
          beauty.love() > beauty.getMaxPresentLove())
        return refusal(kHasChanged);
      if (backpackltCtrl::getBeautyItems().byId(itemId).isNothing() || !playerGoods::pay(itemId, 1))
        return refusal(gErrDef::Err_ITEM_NOT_REACH);
      beauty.giftCount(beauty.giftCount() + 1);
      const auto [least, most] = backpackltCtrl::getBeautyGoodFeelDes(itemId);
      return {"MESSAGE_UI_BEAUTY_REFRESH_VIEW",
              addLove(beauty, double(Random::whole(least, most)), gBeautyRefreshType::gift)};
    });

Answer changed(const Beauty& beauty) {
  return {"MESSAGE_UI_BEAUTY_REFRESH_VIEW", {{"data", Table{{"id", beauty.id()}}}}};
}

const Rule forgetPresents(beautyCtrl::reqResetPresentCount, [](CompanionId beautyId) {
  Beauty beauty = companion(beautyId);
  beauty.giftCount(0);
  return changed(beauty);
});

const Rule rename(beautyCtrl::rename, [](const Table& named) -> Answer {
  Beauty beauty = companion(named["nTypeId"]);
  const std::string name = named["sName"].text();
  if (beauty.getIsLocked() || name.size() < MIN_BEAUTY_LEN || name.size() > MAX_BEAUTY_LEN)
    return refusal(gErrDef::Err_NICKNAME);
  if (beauty.renameCount() > 0 && !playerGoods::pay(gIDDef::GOLD, constant("BEAUTY_CHANGE_NAME")))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  beauty.name(name);
  beauty.renameCount(beauty.renameCount() + 1);
  return changed(beauty);
});

const Rule patronize(beautyCtrl::reqPatronize, [](CompanionId beautyId) -> Answer {
  const Beauty beauty = companion(beautyId);
  if (beauty.getIsLocked() || beauty.love() < beauty.getPatronizeNeedLove() ||
      ctrl().getTdyPtrCnt() >= constant("BEAUTY_PATRONIZ_NUM"))
    return refusal(kHasChanged);
  state().set("patronized", ctrl().getTdyPtrCnt() + 1);
  Table rewards;
  for (const Value& reward : beautyltCtrl::row(beautyId)["patronage"].table().values()) {
    const double count = between(reward["count"].table());
    playerGoods::gain(reward["id"], count);
    rewards.push(Table{{"id", reward["id"]},
                       {"count", count},
                       {"quality", backpackltCtrl::getItemQuality(reward["id"])}});
  }
  return {"MESSAGE_UI_BEAUTY_PATRONIZE_ACTION",
          {{"data", Table{{"beautyId", beautyId}, {"rewards", rewards}}}}};
});

const Rule meet(beautyCtrl::setKnown, [](CompanionId beautyId) -> Answer {
  if (companion(beautyId).getIsLocked()) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  companion(beautyId).isKnown(true);
  return {};
});

// ---- skills

// Returns a book in the player's bag that teaches the skill; nothing if there is none.
Value bookOf(SkillId skillId) {
  for (const Table::Entry& e : backpackltCtrl::getBeautySkillItems())
    if (backpackltCtrl::getResult(e.key)[1].num() == skillId.num() &&
        module<backpackCtrl>().getItemCount(e.key) > 0)
      return e.key;
  return {};
}

// The new skill replaces another of the same type, or else one of any type.
const Rule learn(beautyCtrl::reqLearnSkill, [](CompanionId beautyId, SkillId skillId) -> Answer {
  Beauty beauty = companion(beautyId);
  Table skills = beauty.skills();
  const int kind = beautyltCtrl::getSkillType(skillId);
  std::vector<int> alike, others;
  for (int slot = 1; slot <= kSlots; ++slot) {
    const Value skill = skills.byId(slot);
    if (skill.num() == skillId.num()) return refusal(kHasChanged);
    const int type = beautyltCtrl::getSkillType(skill);
    if (!skill.isNothing() && type != 0) (type == kind ? alike : others).push_back(slot);
  }
  const std::vector<int>& slots = alike.empty() ? others : alike;
  const Value book = bookOf(skillId);
  if (beauty.getIsLocked() || slots.empty() || book.isNothing() || !playerGoods::pay(book, 1))
    return refusal(gErrDef::Err_ITEM_NOT_REACH);
  const int slot = slots[std::size_t(Random::whole(0, (long long)slots.size() - 1))];
  const Value old = skills.byId(slot);
  skills.setById(slot, skillId);
  beauty.skills(skills);
  return {
      "MESSAGE_UI_BEAUTY_SKILL_VIEW_REFRESH",
      {{"data",
        Table{{"id", beautyId}, {"order", slot}, {"newSkillId", skillId}, {"oldSkillId", old}}}}};
});

}  // namespace
