// The configuration of companions: who they are, what they say, learn and bring.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

// What a companion does on an occasion. Texts are empty where she does nothing.
struct BeautyActionLine : Record {
  RECORD(BeautyActionLine)
  FIELD(std::string, action)  // a movement of the companion's model
  FIELD(std::string, sound)
  FIELD(std::string, line)  // the text key of what the companion says
  FIELD(double, delay)      // seconds before the sound and the line
};

// One of the answers that the player can give to a companion's question over coffee.
struct BeautyTalkOption : Record {
  RECORD(BeautyTalkOption)
  FIELD(int, optionID)
  FIELD(std::string, optionDes)
  FIELD(int, result)                    // id of the companion's reply
  FIELD(std::optional<int>, condition)  // gBeautyCondition: how the companion takes the answer
  FIELD(Table, love)                    // range of the love that the answer earns: {least, most}
};

struct BeautyTalk : Record {
  RECORD(BeautyTalk)
  FIELD(int, dialogueType)  // 1 a statement, 2 a question
  FIELD(std::string, dialogueDes)
  FIELD(double, showTime)
  FIELD(std::string, talkerName)  // "" for the narrator
  FIELD(List<BeautyTalkOption>, arrOptions)
};

struct BeautySkill : Record {
  RECORD(BeautySkill)
  FIELD(int, skillType)          // gHeroSkillType; 0 for a companion's own skill
  FIELD(std::string, skillIcon)  // a sprite frame
  FIELD(std::string, skillName)  // a text key
};

struct BeautyTribute : Record {
  RECORD(BeautyTribute)
  FIELD(int, itemId)
  FIELD(double, itemCount)
  FIELD(int, costId)
  FIELD(double, costCount)
};

namespace beautyltCtrl {

Table ids();

// ---- a companion
Table row(CompanionId id);
bool isOpen(CompanionId id);
int getUnlockLevel(CompanionId id);  // the castle level that unlocks her
std::string getDefaultName(CompanionId id);
std::string getDes(CompanionId id);
std::string getSkillTypeDes(CompanionId id);
std::string getBeautyBg(CompanionId id);
std::string getBeautyBGM(CompanionId id);
std::string getBeautyModel(CompanionId id);
// {first, last} frame of each movement, by its name.
Table getModelCfg(const std::string& modelName);
BeautyActionLine getBeautyActionLineCfg(CompanionId id, int condition);

// ---- coffee
Value coffeeItem();  // the item that stands for a cup of coffee
int getMaxNumOneDay(int castleLevel);
bool isPlayerOwnCoffeeItem();  // whether the player has something to brew coffee from
// How much coffee the shop still sells today, {cur, max}; nothing when it sells none.
std::optional<Table> coffeeLimit();
int getMaxDivineBuyCount();
// The daily amount of coffee by castle level, as rows of a table with cells {text, kind}.
Table getFreeItemInfoList();
// The companion's next talk. It stays the same until the player has answered.
int createDateScene(CompanionId id);
Table sceneIds();
List<BeautyTalk> getTalkData(int sceneId, const std::string& name);
BeautyTalk getTalkDataById(int recordId, const std::string& name);
BeautyTalkOption getTalkOption(int optionId);

// ---- skills
BeautySkill getSkillConfigClient(SkillId skillId);
int getSkillType(SkillId skillId);
Table skillRow(SkillId skillId);  // {about, value}
// What the skill does or, without a skill, when the slot opens. The text is markup.
std::string getSkillDes(CompanionId id, int slot, SkillId skillId, bool isColored);
// {unlockisActive, initiativeSkillID}. If `unlockisActive` is 2, the closed slot shows the skill
// `initiativeSkillID`.
Table getSkillConfigFromBeauty(CompanionId id, int slot);

// ---- the tribute shop
Table tributeIds();
BeautyTribute getTributeData(ShopItemId tributeId);
double getFastTributeCost(int n);  // gold for the n-th paid refresh of the day

}  // namespace beautyltCtrl
