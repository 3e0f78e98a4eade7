// The configuration of alliances: languages, flags, ranks, names, and what the player may do now.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/geometry.h"
#include "engine/base/value.h"
#include "engine/scene/node.h"

// Cloth and emblem of a banner.
class AllianceFlagFigure : public Node {
 public:
  AllianceFlagFigure();
  // The slot "flag" takes a colour such as "f_05", the slot "logo" an emblem such as "l_10".
  void setAttachment(std::string_view slot, std::string_view attachment);
};

namespace allianceDesRead {

// ---- languages, ranks, names
std::string getLanguageName(int languageId);
std::string getIcon(int rank);  // badge
std::string getCrown(int rank);
std::string getFlg(int rank);  // background of a member's card
struct RankInfo {
  std::string imgName, strRank;
};
// How to show a place in a ranking, counted from 1: the badge, and the number if the badge doesn't
// show it.
RankInfo getRankInfo(int position);
std::string getManageName(int manageId);
std::string getManageIcon(int manageId);
std::string getPermissionName(int permission);
std::string getPermissionIcon(int permission);
std::string getPermissionDes(int permission);
std::string getSettingsName(int settingsTag);
std::string getOfficialName(const Value& official);
bool isScience(ScienceId id);
std::string getScienceName(ScienceId id);
std::string getScienceDes(ScienceId id);
std::string getScienceIcon(ScienceId id);
std::string getBuildName(SiteId id);
std::string getBuildDes(SiteId id);
std::string getBuildIcon(SiteId id, bool isBig = false);
std::string getBuildClassName(int category);  // gAllianceBuildUIListType
std::string getBuildConditionDes(const Value& id, const Value& aim);
std::string getBuildConditionIcon(const Value& id);
// Points for how well an alliance suits the player. `factor` is a gMechanismType; `place` is 1 in
// the best case.
double getMechanismScore(int factor, int place);
// The price of the day's n-th gold donation: {Goldprice}.
Table getGoldDante(int n);

// ---- flags. Functions called without a `Flag` use that of the player's alliance
struct Flag {
  int flag = 0;    // emblem, 1 to 10
  int colour = 0;  // 1 to 10; 0 means 1
};
Table getFlagList();  // ids
Table new_flag();     // {mIcon} by emblem
double getAllianceFlagPrice(int flag);
std::string getFlagIcon(int flag, bool isBig = false);
Color getNewFlagColor(int colour);
// The banner. Its child "spineFlag" is an AllianceFlagFigure.
Ref<Node> createFlagNode(Flag flag = {});
Ref<Node> createNewFlag(Flag flag = {});
Ref<Node> createSmallFlag(Flag flag = {});
// Adds the banner to `holder` and returns `holder`. Without a colour, the banner has that of the
// player's alliance.
Ref<Node> getFlagWithParticle(int flag, const Ref<Node>& holder, int colour = 0);

// ---- the player's situation
int getOwnRank();
// Whether the player has at least the given rank, by default R4. With `notify`, a player whose rank
// is too low is told so.
bool checkRank(int rank = -1, bool notify = false, std::string_view tipText = {});
bool getPlayerConquestWarMigration();   // whether the player is away in the conquest war
bool getPlayerBattleGroundMigration();  // whether the player is away in any other war
// Whether the player is away in any war, and so can't use what belongs to the alliance.
bool isPlayerMigrated();
bool getAllianceConquestWarMigration();
// Whether the alliance may be dissolved or handed over now.
bool checkAlliancePackStatus();
// Adds the badge of an alliance that was among the first three of the pyramid playoffs to the
// panel's Node_playoffs, or to the panel itself if it has no such node.
void showPyramidPlayoffsTop3(AllianceId aid, const Ref<Node>& panel);

}  // namespace allianceDesRead
