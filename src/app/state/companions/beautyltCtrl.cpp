/*
 * Turns the configuration of companions into what the views show: names, talks, skills, coffee
 * limits and tributes. The functions look up rows by the ids that callers pass and return them as
 * numbers, texts or typed records. Rows that get extra fields, such as an answer's text, are
 * copied first, because the configuration tables stay loaded and are shared. Some coffee functions
 * also ask the backpack, the shop or beautyCtrl how things stand for the player. Lists and slots
 * count from 1.
 */
#include "app/state/companions/beautyltCtrl.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/shop/shopCtrl.h"

READER_OPERATION(beautyltCtrl, getFreeItemInfoList);
READER_OPERATION(beautyltCtrl, getMaxDivineBuyCount);
READER_OPERATION(beautyltCtrl, isPlayerOwnCoffeeItem);

namespace {

// ConfigTable reads its file when the rows are first asked for and keeps them afterwards, so a
// change written into a row would reach later readers too.
const ConfigTable companions("beauty"), models("beautyModel"), skills("beautySkill"),
    talks("beautyTalk"), tributes("beautyTribute"), rules("beautyRule");

// Only the length of the table that getFreeItemInfoList builds; getMaxNumOneDay accepts higher
// levels as well.
constexpr int kMostCastleLevel = 30;

Value rule(Key name) { return rules.rows()[name]; }

BeautyTalkOption option(int id) {
  // The copy keeps the id and the text written below out of the shared configuration.
  BeautyTalkOption result = talks.row("options").byId(id).table().deepCopy();
  result.optionID(id);
  result.optionDes(configText("beauty_option_", id));
  return result;
}

}  // namespace

Table beautyltCtrl::ids() {
  Table ids;
  // Keys are text in the configuration, while callers expect numbers. A key that isn't a number
  // becomes 0.
  for (const Table::Entry& e : companions.rows()) ids.push(parseNumber(e.key.text()).value_or(0));
  return ids;
}

// ---- a companion

Table beautyltCtrl::row(CompanionId id) { return companions.row(id); }
bool beautyltCtrl::isOpen(CompanionId id) { return companions.value(id, "isOpen").isTrue(); }
int beautyltCtrl::getUnlockLevel(CompanionId id) {
  return companions.value(id, "unlockLevel").integer();
}
std::string beautyltCtrl::getDefaultName(CompanionId id) { return configText("beauty_name_", id); }
std::string beautyltCtrl::getDes(CompanionId id) { return configText("beauty_about_", id); }
std::string beautyltCtrl::getSkillTypeDes(CompanionId id) {
  return configText("beauty_skillType_", id);
}
std::string beautyltCtrl::getBeautyBg(CompanionId id) { return companions.value(id, "bg").text(); }
std::string beautyltCtrl::getBeautyBGM(CompanionId id) {
  return companions.value(id, "music").text();
}
std::string beautyltCtrl::getBeautyModel(CompanionId id) {
  return companions.value(id, "model").text();
}

Table beautyltCtrl::getModelCfg(const std::string& modelName) {
  // A model without a row of its own uses the movements of the row "all".
  return models.row(models.has(modelName) ? modelName : "all");
}

BeautyActionLine beautyltCtrl::getBeautyActionLineCfg(CompanionId id, int condition) {
  // Copied because the line and the sound may be replaced below, differently for each companion.
  BeautyActionLine line = rule("actions").table().byId(condition).table().deepCopy();
  // On some occasions, each companion has a line and a sound of her own.
  if (line.line() == "own") {
    // For companion 3 and condition 5, the text key is "beauty_line_3_5" and the sound is
    // "beauty_3_5".
    line.line("beauty_line_" + id.text() + "_" + std::to_string(condition));
    line.sound("beauty_" + id.text() + "_" + std::to_string(condition));
  }
  return line;
}

// ---- coffee

Value beautyltCtrl::coffeeItem() {
  return parseNumber(constantRead::getValueByKey("BEAUTY_DIVINE_ITEM").text());
}

int beautyltCtrl::getMaxNumOneDay(int castleLevel) {
  int most = 0;
  // The last step whose level is reached wins, so the steps must be sorted by rising castle level.
  // With steps {1, 3} and {10, 5}, level 9 gives 3 and level 12 gives 5. Below the first step the
  // result is 0.
  for (const Value& step : rule("coffee").table().values())
    if (castleLevel >= step[1].integer()) most = step[2].integer();
  return most;
}

bool beautyltCtrl::isPlayerOwnCoffeeItem() {
  const Table kinds = backpackltCtrl::getItemArray(gItemEffectDef::BEAUTY_DIVINE);
  return std::ranges::any_of(kinds.values(), [](const Value& item) {
    return module<backpackCtrl>().getItemCount(item) > 0;
  });
}

std::optional<Table> beautyltCtrl::coffeeLimit() {
  // Only the first kind of beans counts for the shop's limit, whereas isPlayerOwnCoffeeItem
  // accepts all kinds.
  const Value beans = backpackltCtrl::getItemArray(gItemEffectDef::BEAUTY_DIVINE)[1];
  const std::optional<ShopItem> sold = module<shopCtrl>().getShopItemByItemID(beans);
  return sold ? module<shopCtrl>().getLimitDataByID(sold->shopItemID()) : std::nullopt;
}

int beautyltCtrl::getMaxDivineBuyCount() {
  const std::optional<Table> limit = coffeeLimit();
  // The result is 0 when the shop doesn't sell the beans or has no limit data for them.
  return limit ? (*limit)["max"].integer() : 0;
}

Table beautyltCtrl::getFreeItemInfoList() {
  auto cell = [](const std::string& text) { return Table{{"text", text}, {"kind", "string"}}; };
  Table rows;
  // The first row holds the headings, so the row of a castle level is at place level + 1.
  rows.push(Table::list({cell(i18n("build_value_level")), cell(i18n("beauty_coffee_a_day"))}));
  for (int level = 1; level <= kMostCastleLevel; ++level)
    rows.push(
        Table::list({cell(std::to_string(level)), cell(std::to_string(getMaxNumOneDay(level)))}));
  return rows;
}

int beautyltCtrl::createDateScene(CompanionId id) {
  // The talk is read from the companion's own record, which is why it stays the same between
  // calls. While the record holds none, the first configured scene is used.
  const int drawn = module<beautyCtrl>().getBeautyMgr().getBeauty(id).table["talk"].integer();
  return drawn ? drawn : sceneIds()[1].integer();
}

Table beautyltCtrl::sceneIds() {
  Table ids;
  for (const Table::Entry& e : talks.row("scenes")) ids.push(parseNumber(e.key.text()).value_or(0));
  return ids;
}

// Builds one step of a conversation. The name goes into the text and also becomes the speaker,
// unless the step is narrated.
BeautyTalk beautyltCtrl::getTalkDataById(int recordId, const std::string& name) {
  const Table row = talks.row("records").byId(recordId).table();
  BeautyTalk talk;
  talk.dialogueType(row["type"].integer());
  talk.dialogueDes(i18n("beauty_talk_" + std::to_string(recordId), {{"name", name}}));
  talk.showTime(row["time"].num());
  talk.talkerName(row["isNarrated"].isTrue() ? std::string() : name);
  Table options;
  // The row lists only the ids of the answers. A step without answers gets an empty list.
  for (const Value& id : row["options"].table().values()) options.push(option(id.integer()));
  talk.arrOptions(options);
  return talk;
}

List<BeautyTalk> beautyltCtrl::getTalkData(int sceneId, const std::string& name) {
  Table records;
  // A scene is a list of record ids, and the talk keeps their order.
  for (const Value& id : talks.row("scenes").byId(sceneId).table().values())
    records.push(getTalkDataById(id.integer(), name));
  return records;
}

BeautyTalkOption beautyltCtrl::getTalkOption(int optionId) { return option(optionId); }

// ---- skills

BeautySkill beautyltCtrl::getSkillConfigClient(SkillId skillId) {
  BeautySkill skill = skills.row(skillId).deepCopy();
  // This is a key, which the view still has to translate: skill 12 gets "beauty_skill_12".
  skill.skillName("beauty_skill_" + skillId.text());
  return skill;
}

Table beautyltCtrl::skillRow(SkillId skillId) { return skills.row(skillId); }
int beautyltCtrl::getSkillType(SkillId skillId) {
  return skills.value(skillId, "skillType").integer();
}

std::string beautyltCtrl::getSkillDes(CompanionId id, int slot, SkillId skillId, bool isColored) {
  // An empty slot tells how much love opens it, taken from the companion's own row, so the same
  // slot may open at different love for two companions.
  if (skillId.isNothing())
    return i18n_html("beauty_skill_opens", {{"favor", row(id)["slotLove"][slot]}},
                     {{"favor", inColor("#FF6A94")}});
  const Table skill = skills.row(skillId);
  const std::string value =
      skill["isShare"].isTrue() ? VornDAddPercentSign(skill["value"]) : skill["value"].text();
  // The text is chosen by what the skill affects, not by its id. Skills with the same effect share
  // one text and differ in the number put into it.
  return i18n_html("beauty_skillDes_" + skill["about"].text(), {{"num", value}},
                   {{"num", inColor(isColored ? "#14CD01" : "#FFFFFF")}});
}

Table beautyltCtrl::getSkillConfigFromBeauty(CompanionId id, int slot) {
  return row(id)["slots"].table().byId(slot).table();
}

// ---- the tribute shop

Table beautyltCtrl::tributeIds() {
  Table ids;
  for (const Table::Entry& e : tributes.rows()) ids.push(parseNumber(e.key.text()).value_or(0));
  return ids;
}
BeautyTribute beautyltCtrl::getTributeData(ShopItemId tributeId) { return tributes.row(tributeId); }

double beautyltCtrl::getFastTributeCost(int n) {
  const Table prices = rule("fastTribute").table();
  // Refreshes beyond the end of the list cost as much as the last one. With prices 10, 20 and 50,
  // n = 2 costs 20 and n = 7 costs 50, while n = 0 counts as 1. The inner max keeps the upper
  // bound from falling below the lower one when the list is empty, which std::clamp doesn't allow.
  return prices[std::clamp(n, 1, std::max(1, prices.size()))].num();
}
