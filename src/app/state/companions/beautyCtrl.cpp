#include "app/state/companions/beautyCtrl.h"

#include <algorithm>
#include <vector>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"
#include "engine/base/scheduler.h"
#include "engine/system/digest.h"

PLAYER_MODULE(beautyCtrl);
MODULE_OPERATION(beautyCtrl, firstBeautyUnlocked);
MODULE_OPERATION(beautyCtrl, getBuyDivineCount);

namespace {

constexpr int kSlots = 11, kOffered = 8, kGuideScene = 1;
constexpr double kTributePause = 8 * 3600, kNewsPause = 4;
constexpr char kTag[] = "BEAUTY_CTRL";

double constant(std::string_view key) {
  return parseNumber(constantRead::getValueByKey(key).text()).value_or(0);
}
Value coffee() { return constant("BEAUTY_DIVINE_ITEM"); }
double between(const Table& range) {
  return double(Random::whole(range[1].integer(), range[2].integer()));
}

// Brews what the player has; each brings its number of cups.
std::string_view brew(const Value& itemId, double count, const Value&) {
  playerGoods::gain(coffee(), backpackltCtrl::getResult(itemId).num() * count);
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> brewing({gItemEffectDef::BEAUTY_DIVINE, &brew});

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

Table BeautyMgr::getAllbeautyId() const {
  Table ids;
  for (const Table::Entry& e : records_) ids.push(Beauty(e.value).id());
  return ids;
}

// ---- the controller

beautyCtrl::beautyCtrl() : state_(realm("companions")) {
  Table records = state_["companions"].table();
  for (const Value& id : beautyltCtrl::ids().values()) {
    Table record = records.byId(id).table();
    record.set("id", id);
    records.setById(id, record);
  }
  if (getAryTributes().size() == 0) drawTributes();
  isTributeTold_ = getNextRefreshTime() <= serviceFunctions::systemTime();
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
  module<backpackCtrl>().addItemChangeEvent(
      coffee(),
      [self = Weak<beautyCtrl>(this)](const Value&, double) {
        if (self) self->announce("MESSAGE_UI_BEAUTY_REFRESH_DIVINE_COUNT");
      },
      kTag);
}

beautyCtrl::~beautyCtrl() { Scheduler::main().cancel(timer_); }

void beautyCtrl::follow() {
  const double now = serviceFunctions::systemTime();
  if (state_["day"].isNumber() &&
      !serviceFunctions::isSameDayByServerTimeZone(state_["day"].num(), now)) {
    state_.merge({{"patronized", 0}, {"quickTributes", 0}});
    announce("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
  }
  state_.set("day", now);
  // Countdowns end a second later.
  if (isTributeTold_ || getNextRefreshTime() + 1 > now) return;
  isTributeTold_ = true;
  announce("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
}

bool beautyCtrl::firstBeautyUnlocked() const {
  const Table ids = getBeautyMgr().getAllbeautyId();
  return std::ranges::any_of(ids.values(), [this](const Value& id) {
    return !getBeautyMgr().getBeauty(id).getIsLocked();
  });
}

Value beautyCtrl::newBeauty() const {
  for (const Value& id : getBeautyMgr().getAllbeautyId().values()) {
    const Beauty beauty = getBeautyMgr().getBeauty(id);
    if (!beauty.isKnown() && !beauty.getIsLocked()) return id;
  }
  return {};
}

void beautyCtrl::setKnown(const Value& id) { getBeautyMgr().getBeauty(id).isKnown(true); }

beautyCtrl::GuideScene beautyCtrl::getDivineSceneIdForGuide(const Value&) const {
  if (!VornDIsGameGuide()) return {};
  return {true, kGuideScene};
}

void beautyCtrl::answerChange(const Beauty& beauty) {
  answer("MESSAGE_UI_BEAUTY_REFRESH_VIEW", {{"data", Table{{"id", beauty.id()}}}});
}

void beautyCtrl::addLove(Beauty beauty, double love, int refreshType) {
  const double old = beauty.love();
  beauty.love(std::min(old + love, std::max(old, beauty.getStage2Love())));
  answer("MESSAGE_UI_BEAUTY_REFRESH_VIEW", {{"data", Table{{"id", beauty.id()},
                                                           {"refreshType", refreshType},
                                                           {"oldLove", old},
                                                           {"addLove", beauty.love() - old}}}});
  const Table needs = beautyltCtrl::row(beauty.id())["slotLove"].table();
  const Table first = beautyltCtrl::row(beauty.id())["firstSkills"].table();
  Table skills = beauty.skills();
  int opened = 0;
  for (int slot = 1; slot <= kSlots; ++slot) {
    if (beauty.love() < needs[slot].num() || !skills.byId(slot).isNothing()) continue;
    skills.setById(slot, first[slot]);
    beauty.skills(skills);
    // One after another, so that each is seen.
    const Table news{{"data", Table{{"beautyId", beauty.id()}, {"newIndex", slot}}}};
    Scheduler::main().after(kNewsPause * opened++, [self = Weak<beautyCtrl>(this), news] {
      if (self) VornDSendMessage("MESSAGE_UI_BEAUTY_SKILL_UNLOCKED", news);
    });
  }
}

Request beautyCtrl::reqDivine(const Value& beautyId, int sceneId, int optionId) {
  return putOff(
      "beautyCtrl.reqDivine", std::tie(beautyId, sceneId, optionId),
      [this](const Value& beautyId, int sceneId, int optionId) {
        Beauty beauty = getBeautyMgr().getBeauty(beautyId);
        const BeautyTalkOption option = beautyltCtrl::getTalkOption(optionId);
        if (beauty.getIsLocked() || option.result() == 0)
          return refuse(gErrDef::Err_ILLEGAL_PARAMS);
        if (!playerGoods::pay(coffee(), 1)) return refuse(gErrDef::Err_ITEM_NOT_REACH);
        const double love = between(option.love());
        answer("MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT",
               {{"data", Table{{"beautyId", beautyId}, {"love", love}, {"answerId", optionId}}}});
        addLove(beauty, love, gBeautyRefreshType::divine);
      });
}

Request beautyCtrl::reqSendPresent(const Value& beautyId, const Value& itemId) {
  return putOff("beautyCtrl.reqSendPresent", std::tie(beautyId, itemId),
                [this](const Value& beautyId, const Value& itemId) {
                  Beauty beauty = getBeautyMgr().getBeauty(beautyId);
                  if (beauty.getIsLocked() || beauty.giftCount() >= beauty.getMaxPresentCount() ||
                      beauty.love() > beauty.getMaxPresentLove())
                    return refuse(gErrDef::Err_ITEM_COUNT_IS_LIMIT);
                  if (backpackltCtrl::getBeautyItems().byId(itemId).isNothing() ||
                      !playerGoods::pay(itemId, 1))
                    return refuse(gErrDef::Err_ITEM_NOT_REACH);
                  beauty.giftCount(beauty.giftCount() + 1);
                  const auto [least, most] = backpackltCtrl::getBeautyGoodFeelDes(itemId);
                  addLove(beauty, double(Random::whole(least, most)), gBeautyRefreshType::gift);
                });
}

Request beautyCtrl::reqResetPresentCount(const Value& beautyId) {
  return putOff("beautyCtrl.reqResetPresentCount", std::tie(beautyId),
                [this](const Value& beautyId) {
                  Beauty beauty = getBeautyMgr().getBeauty(beautyId);
                  beauty.giftCount(0);
                  answerChange(beauty);
                });
}

Request beautyCtrl::reqRename(const Table& named) {
  return putOff("beautyCtrl.reqRename", std::tie(named), [this](const Table& named) {
    Beauty beauty = getBeautyMgr().getBeauty(named["nTypeId"]);
    const std::string name = named["sName"].text();
    if (beauty.getIsLocked() || name.size() < MIN_BEAUTY_LEN || name.size() > MAX_BEAUTY_LEN)
      return refuse(gErrDef::Err_NICKNAME);
    if (beauty.renameCount() > 0 && !playerGoods::pay(gIDDef::GOLD, constant("BEAUTY_CHANGE_NAME")))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    beauty.name(name);
    beauty.renameCount(beauty.renameCount() + 1);
    answerChange(beauty);
  });
}

Request beautyCtrl::reqPatronize(const Value& beautyId) {
  return putOff("beautyCtrl.reqPatronize", std::tie(beautyId), [this](const Value& beautyId) {
    const Beauty beauty = getBeautyMgr().getBeauty(beautyId);
    if (beauty.getIsLocked() || beauty.love() < beauty.getPatronizeNeedLove() ||
        getTdyPtrCnt() >= constant("BEAUTY_PATRONIZ_NUM"))
      return refuse(gErrDef::Err_ITEM_COUNT_IS_LIMIT);
    state_.set("patronized", getTdyPtrCnt() + 1);
    Table rewards;
    for (const Value& reward : beautyltCtrl::row(beautyId)["patronage"].table().values()) {
      const double count = between(reward["count"].table());
      playerGoods::gain(reward["id"], count);
      rewards.push(Table{{"id", reward["id"]},
                         {"count", count},
                         {"quality", backpackltCtrl::getItemQuality(reward["id"])}});
    }
    answer("MESSAGE_UI_BEAUTY_PATRONIZE_ACTION",
           {{"data", Table{{"beautyId", beautyId}, {"rewards", rewards}}}});
  });
}

Request beautyCtrl::reqLearnSkill(const Value& beautyId, const Value& skillId) {
  return putOff(
      "beautyCtrl.reqLearnSkill", std::tie(beautyId, skillId),
      [this](const Value& beautyId, const Value& skillId) {
        Beauty beauty = getBeautyMgr().getBeauty(beautyId);
        Table skills = beauty.skills();
        const int kind = beautyltCtrl::getSkillType(skillId);
        std::vector<int> alike, others;
        for (int slot = 1; slot <= kSlots; ++slot) {
          const Value skill = skills.byId(slot);
          if (skill.num() == skillId.num()) return refuse(gErrDef::Err_ITEM_COUNT_IS_LIMIT);
          const int type = beautyltCtrl::getSkillType(skill);
          if (!skill.isNothing() && type != 0) (type == kind ? alike : others).push_back(slot);
        }
        const std::vector<int>& slots = alike.empty() ? others : alike;
        Value item;
        for (const Table::Entry& e : backpackltCtrl::getBeautySkillItems())
          if (backpackltCtrl::getResult(e.key)[1].num() == skillId.num() &&
              module<backpackCtrl>().getItemCount(e.key) > 0)
            item = e.key;
        if (beauty.getIsLocked() || slots.empty() || item.isNothing() || !playerGoods::pay(item, 1))
          return refuse(gErrDef::Err_ITEM_NOT_REACH);
        const int slot = slots[std::size_t(Random::whole(0, (long long)slots.size() - 1))];
        const Value old = skills.byId(slot);
        skills.setById(slot, skillId);
        beauty.skills(skills);
        answer("MESSAGE_UI_BEAUTY_SKILL_VIEW_REFRESH", {{"data", Table{{"id", beautyId},
                                                                       {"order", slot},
                                                                       {"newSkillId", skillId},
                                                                       {"oldSkillId", old}}}});
      });
}

int beautyCtrl::getBuyDivineCount() const {
  const std::optional<Table> limit = beautyltCtrl::coffeeLimit();
  return limit ? int((*limit)["max"].num() - (*limit)["cur"].num()) : 0;
}

// ---- the tribute shop

void beautyCtrl::drawTributes() {
  std::vector<Value> ids = beautyltCtrl::tributeIds().values();
  Table offer;
  while (!ids.empty() && offer.size() < kOffered) {
    const auto at = ids.begin() + std::ptrdiff_t(Random::whole(0, (long long)ids.size() - 1));
    offer.push(Table{{"nTributeId", *at}, {"nLastCount", 1}});
    ids.erase(at);
  }
  state_.set("tributes", offer);
}

std::string_view beautyCtrl::payTribute(int kind) {
  const double now = serviceFunctions::systemTime();
  if (kind == Free) {
    if (getNextRefreshTime() > now) return gErrDef::Err_ITEM_COUNT_IS_LIMIT;
    state_.set("nextTribute", now + kTributePause);
    isTributeTold_ = false;
  } else {
    const int number = getTodayQuickCount() + 1;
    if (!playerGoods::pay(gIDDef::GOLD, beautyltCtrl::getFastTributeCost(number)))
      return gErrDef::Err_GOLD_NOT_REACH;
    state_.set("quickTributes", number);
  }
  drawTributes();
  return gErrDef::Err_None;
}

Request beautyCtrl::reqRefreshTribute(int kind) {
  return putOff("beautyCtrl.reqRefreshTribute", std::tie(kind), [this](int kind) {
    const std::string_view error = kind == Info ? gErrDef::Err_None : payTribute(kind);
    if (error != gErrDef::Err_None) return refuse(error);
    answer("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
  });
}

Request beautyCtrl::reqBuyTribute(const Value& tributeId) {
  return putOff("beautyCtrl.reqBuyTribute", std::tie(tributeId), [this](const Value& tributeId) {
    for (TributeGoods goods : getAryTributes()) {
      if (goods.nTributeId() != tributeId.num() || goods.nLastCount() <= 0) continue;
      const BeautyTribute row = beautyltCtrl::getTributeData(tributeId);
      if (!playerGoods::pay(row.costId(), row.costCount()))
        return refuse(row.costId() == Value(gIDDef::GOLD).num() ? gErrDef::Err_GOLD_NOT_REACH
                                                                : gErrDef::Err_ITEM_NOT_REACH);
      goods.nLastCount(goods.nLastCount() - 1);
      playerGoods::gain(row.itemId(), row.itemCount());
      return answer("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
    }
    refuse(gErrDef::Err_ITEM_COUNT_IS_LIMIT);
  });
}
