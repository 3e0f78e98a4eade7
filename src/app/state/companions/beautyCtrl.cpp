#include "app/state/companions/beautyCtrl.h"

#include <algorithm>

#include "app/common/nodes/screenFit.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"

PLAYER_MODULE(beautyCtrl);
MODULE_OPERATION(beautyCtrl, firstBeautyUnlocked);
MODULE_OPERATION(beautyCtrl, getBuyDivineCount);

namespace {

constexpr int kGuideScene = 1;
constexpr char kTag[] = "BEAUTY_CTRL";
// Numbers of two skill slots. Once the second is open, the skill in the first has no effect.
constexpr int kOwnSkill = 8, kGreatSkill = 11;

Table state() { return records("companions"); }

struct SkillBonus {
  PlayerBonus bonus;
  std::string_view about;
};
constexpr SkillBonus kSkills[] = {
    {PlayerBonus::Building, "build"},    {PlayerBonus::Research, "study"},
    {PlayerBonus::FoodOutput, "food"},   {PlayerBonus::WoodOutput, "wood"},
    {PlayerBonus::IronOutput, "iron"},   {PlayerBonus::Gathering, "gather"},
    {PlayerBonus::Training, "train"},    {PlayerBonus::Healing, "heal"},
    {PlayerBonus::March, "march"},       {PlayerBonus::Load, "load"},
    {PlayerBonus::TrapBuilding, "trap"},
};
const FeatureEntry<BonusSource> ofCompanions({[](PlayerBonus bonus) {
  const auto skill = std::ranges::find(kSkills, bonus, &SkillBonus::bonus);
  return skill == std::end(kSkills) ? 0 : module<beautyCtrl>().getSkillBonus(skill->about);
}});

}  // namespace

// ---- a companion

double Beauty::rule(Key name) const { return beautyltCtrl::row(id())[name].num(); }

bool Beauty::getIsLocked() const {
  return !beautyltCtrl::isOpen(id()) ||
         playerCity().getCastleLv() < beautyltCtrl::getUnlockLevel(id());
}

std::string Beauty::getName() const {
  return name().empty() ? beautyltCtrl::getDefaultName(id()) : name();
}

int Beauty::getCurMaxClothStage() const {
  return love() >= getCloth3Love() ? 3 : love() >= getCloth2Love() ? 2 : 1;
}

int Beauty::getRenameCount() const {
  const std::map<int, Request>& renames = module<beautyCtrl>().renames_;
  const auto last = renames.find(id());
  return renameCount() + (last != renames.end() && last->second.isRunning());
}

Table BeautyMgr::getAllbeautyId() const { return beautyltCtrl::ids(); }

Beauty BeautyMgr::getBeauty(CompanionId id) const { return state()["companions"].table().byId(id); }

// ---- the controller

beautyCtrl::beautyCtrl() {
  module<backpackCtrl>().addItemChangeEvent(
      beautyltCtrl::coffeeItem(),
      [self = Weak<beautyCtrl>(this)](const Value&, double) {
        if (self) self->announce("MESSAGE_UI_BEAUTY_REFRESH_DIVINE_COUNT");
      },
      kTag);
}

int beautyCtrl::getTdyPtrCnt() const { return state()["patronized"].integer(); }
int beautyCtrl::getTodayQuickCount() const { return state()["quickTributes"].integer(); }
List<TributeGoods> beautyCtrl::getAryTributes() const { return state()["tributes"]; }
double beautyCtrl::getNextRefreshTime() const { return state()["nextTribute"].num(); }

bool beautyCtrl::firstBeautyUnlocked() const {
  const Table ids = getBeautyMgr().getAllbeautyId();
  return std::ranges::any_of(
      ids.values(), [this](CompanionId id) { return !getBeautyMgr().getBeauty(id).getIsLocked(); });
}

Value beautyCtrl::newBeauty() const {
  for (const Value& id : getBeautyMgr().getAllbeautyId().values()) {
    const Beauty beauty = getBeautyMgr().getBeauty(id);
    if (!beauty.isKnown() && !beauty.getIsLocked()) return id;
  }
  return {};
}

double beautyCtrl::getSkillBonus(std::string_view about) const {
  double percent = 0;
  for (const Value& id : getBeautyMgr().getAllbeautyId().values()) {
    const Beauty beauty = getBeautyMgr().getBeauty(id);
    if (beauty.getIsLocked()) continue;
    const Table skills = beauty.skills();
    const Value replaced = skills.byId(kGreatSkill).isNothing() ? Value() : skills.byId(kOwnSkill);
    for (const Table::Entry& skill : skills)
      if (const Table row = beautyltCtrl::skillRow(skill.value);
          row["about"] == about && skill.value != replaced)
        percent += row["value"].num();
  }
  return percent / 100;
}

beautyCtrl::GuideScene beautyCtrl::getDivineSceneIdForGuide(CompanionId) const {
  if (!VornDIsGameGuide()) return {};
  return {true, kGuideScene};
}

int beautyCtrl::getBuyDivineCount() const {
  const std::optional<Table> limit = beautyltCtrl::coffeeLimit();
  return limit ? int((*limit)["max"].num() - (*limit)["cur"].num()) : 0;
}

// ---- requests

Request beautyCtrl::reqRename(const Table& named) {
  return renames_[named["nTypeId"].integer()] = rename(named);
}
Request beautyCtrl::reqRefreshTribute(int kind) {
  const Request request = refreshTribute(kind);
  return kind == Info ? request : tellLoss(request);
}
