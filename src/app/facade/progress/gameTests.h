// Small questions about the player's game, and short flows, for screens of many features.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/basePanel.h"
#include "app/constdef/mapDef.h"
#include "app/state/city/cityBase.h"

// ---- what the player has reached
bool VornDIsPetBuildingLocked();
bool VornDIsHuntAndXunluoLocked();
bool gCityLayoutUnLocked();  // the layout editor
bool gHeroCanDraw();
bool gIsAllObstacleDemolished();
bool VornDIsAutoUseResource();
bool VornDIsNewWestQuset(int kid);
bool VornDIsCashServer();     // a server that tests gifts for money
bool VornDCheckChangeName();  // still has the name that everybody begins with, and may change it
bool VornDRescueTaskQueueExist();
// The heroine who is away on a rescue while such a queue runs.
bool VornDIsHeroine(const Value& heroId);

// ---- the player, and others
bool VornDIsMale();
int VornDGetCityStyle();  // gCityStyle
bool VornDIsSelfKing();
bool VornDIsLookMyKingdom();  // false only while the map shows another one
// On a map of the pyramid war without taking part in it.
bool VornDIsWatchingPyramidBattle();
bool VornDIsClassBPlayerOfABTest();
bool VornDIsBeautyOpenForClassB();
int VornDTodayLeftSeconds();  // until midnight on the server's clock
inline bool VornDTableIsNotNull(const Value& t) { return !t.table().isEmpty(); }
Value VornDClickFromKingManager();
// Whether a player's account is closed, and what stands in place of his name then.
bool gCheckLogout(const Value& uid);
std::string gLogoutName(const Value& uid);

// ---- levels and ids
struct ShownLevel {
  bool isWarLv = false;
  int lv = 0;
};
// What is written for a building's level.
ShownLevel VornDGetBuildWarLv(int buildLv);
// Its gIDType. Unlike getIDType it is for ids that may be none.
std::optional<int> JudgeItemType(const Value& itemId);

// ---- gifts
bool VornDIsAllianceGiftItem(const Value& itemId);
void gShowAllianceGiftTip(const Value& itemId, Node* target);
bool VornDIsCashPurchaseGift(const Value& giftId);
bool VornDIsGoldTrainGift(const Value& giftId);

// ---- the main screen and what it shows
bool VornDGetZymMainBottomIsOpen();
bool VornDGetZymActivtyEntranceIsOpen();
bool VornDCheckFirstRechargeNodeVisible();
bool VornDIsAllianceMainShow();
bool VornDIsWorldMap();
// Whether something meant for views at least that near may show.
bool VornDIsWorldMapLODShow(int showLOD = gWorldLODDef::LOD0);
bool VornDIsBuildingNow();
bool VornDIsMapMovingNow();
void VornDStopNpcSound();
void VornDRemovePyramidBattleMapView();

View* gGetMainUi();

// ---- troops: an attribute of ARMY_ATTR with what special soldiers add, now or at the highest
double gGetArmyAttrAndSp(const Value& armyId, std::string_view attrKey, bool isSpecial = false,
                         bool isMax = false);
double gGetSpecialAttrValue(const Value& armyId, std::string_view attrKey, bool isMax = false);

// ---- the alliance's land
// Whether a building of that kind would stand too close to one of the alliance's own.
bool VornDCheckAtkAlliancebuildId(const Value& bid, CityTile pos);

// ---- screens
// These two have nothing to do.
inline void VornDTestMail(const Value& mail) {}
inline void gInsertToTaskCompleteTip(const Value& id, const Value& status = {},
                                     const Value& eventNoShow = {}) {}
// The attackers to strike back at; during a war a tip instead.
void openCounterAttack();
// Fetches a mail's report.
void VornDRequestMailReport(const Value& mid, const Value& needView = {});
// Opens the drawing of heroes; 2 is the page of legends. Nothing, and a tip, while it is locked.
Handle<basePanel> VornDShowHeroDrawCardView(int defaultPage = 1);
// Fetches the league's data and opens the details of a branch.
Tab VornDTabACBranchView(const Value& branchIndex = {});
// Lets an item fall from one point to another.
void VornDShowDropItem(const Table& itemInfo, Point startPos, Point targetPos, double upX,
                       double upY, double upTime, double downTime);
// The panel goes while a battle is played, and comes back as it was.
void VornDEnterBattleToHidePanel(basePanel& panel);
