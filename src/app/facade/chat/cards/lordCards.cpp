// Cards of what a lord owns: heroes, companions, dresses, the city.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/cards/cardOpening.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/cityVisits.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/navigation.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/heroes/petDesRead.h"

using namespace cardOpening;
using namespace gChatDataType;
using namespace gChatSysMsgType;

namespace {

// The panel gets the whole card through `onlyShow` before it is shown, so it has its content when
// it appears.
void onMenuCommonView_equip(const SharedCard& s) {
  auto panel = VornDCreatePanel("storageBoxInfoView");
  panel->call("onlyShow", {s.card});
  panel->show();
}
// Nothing here reads the entry by name: it is a namespace-scope object, so its constructor ties
// the data type to the handler as the program starts. `needs` repeats the name of the panel that
// the handler creates, so rename both together.
const FeatureEntry<ChatCard> equipment({.dataType = dataType_equip_create,
                                        .open = onMenuCommonView_equip,
                                        .needs = "storageBoxInfoView"});

std::string heroShown(const Notice&) { return i18n("hero_text_103"); }

void onMenuCommonView_hero_share(const SharedCard& s) {
  const Value& v = s.values;
  // The hero's ID is the one value that is checked. Without it a tap does nothing, while a missing
  // quality or level is passed on to the panel as it is.
  if (v["heroID"].isNothing()) return;
  openPanel("heroShowHeroView",
            {Table{{"heroID", v["heroID"]}, {"quality", v["quality"]}, {"level", v["level"]}}});
}
const FeatureEntry<ChatCard> hero({.dataType = dataType_hero_share,
                                   .open = onMenuCommonView_hero_share,
                                   .messages = {{hero_share, heroShown}}});

std::string petRisen(const Notice& n) { return i18n("common_text_2964", {{"rank", n.v["rank"]}}); }
std::string petGrown(const Notice&) { return i18n("common_text_2965"); }
std::string petShown(const Notice&) { return i18n("common_text_2966"); }

void onMenuCommonView_pet(const SharedCard& s) {
  Value pet = s.values["petid"];
  if (pet.isNothing()) return;
  // The pet is looked up together with its rank, so an ID that exists but has no entry for this
  // rank also ends in the tip instead of the panel.
  if (petDesRead::getPetCfg(pet, s.values["rank"]).isNothing())
    return tip("common_text_1437", {{"des", i18n("common_text_2975")}});
  openPanel("petShareView", {s.values});
}
// Three system messages share this card. Each has its own text function, and a tap on the card of
// any of them runs the same handler.
const FeatureEntry<ChatCard> pet({.dataType = dataType_pet,
                                  .open = onMenuCommonView_pet,
                                  .messages = {{pet_upgrade_rank, petRisen},
                                               {pet_reach_max_level, petGrown},
                                               {pet_share, petShown}},
                                  .needs = "petShareView"});

std::string dressShown(const Notice& n) {
  // The dress ID is the item ID without its last digit: 20013 / 10 is 2001.3, and rounding down
  // gives 2001. Without the rounding the name would be looked up under a fraction.
  const double dress = std::floor(n.v["ItemID"].num() / 10);
  return i18n("text_11", {{"text", nameFrom("castleSkinRead", "getName", dress)}});
}

// Whether the player still has to build the design office, which only the second edition has.
bool lacksDesignOffice() {
  // In the other edition the answer is false, so the office doesn't hold up opening a shared dress
  // there.
  if (!gzym()) return false;
  auto design = module<zym_cityCtrl>().getBuildDataWithMaxLv(ZYM_BUILDID::DESIGN);
  // An office that has no data and one that is still below level 1 both count as lacking.
  return !design || design->lv() < 1;
}

void onMenuCommonView_dataType_dress_share(const SharedCard& s) {
  // This check comes before any panel is closed, so a player who gets the tip keeps the screen as
  // it was.
  if (lacksDesignOffice())
    return tip("guide_text_tip_11", {{"name", buildDescribeRead::getName(ZYM_BUILDID::DESIGN)}});
  // The old panels have to go before the dress panel is created, or this call would remove the new
  // one as well.
  VornDRemoveAllPanelFromManager();
  if (VornDIsInMainCity()) gGotoCastle("");  // the screen shows the castle behind it
  auto dresses = VornDCreatePanel(gzym() ? "zym_castleChangeView" : "castleChangeView");
  dresses->show();
  dresses->call("setIsVoiceType");
  // The item ID comes from the server's message in the record and is passed undivided, unlike in
  // `dressShown`.
  dresses->call("jumpToDressByID", {s.record.serverMsg()["content"]["values"]["ItemID"], true});
  dresses->call("setIsPlaySound", {true});
}
const FeatureEntry<ChatCard> dress({.dataType = dataType_dress_share,
                                    .open = onMenuCommonView_dataType_dress_share,
                                    .messages = {{dress_share, dressShown}},
                                    .keeps = ChatCard::Keeps::Nothing});

std::string votesWanted(const Notice&) { return i18n("Town_text_16"); }

void onMenuCommonView_dataType_beauty_town(const SharedCard& s) {
  // A castle exactly at the unlock level passes: if that level is 10, level 9 gets the tip and
  // level 10 goes on. The tip comes before the check for a sealed card, so a low castle sees it in
  // either case.
  if (gGetCastleLv() < unlockLevel()) return tip("common_text_3868", {{"lv", unlockLevel()}});
  if (isSealed(s)) return;
  // The city to visit is found by the kingdom and player of the chat record, not by values in the
  // card.
  VornDVisitPlayerCity({{"kid", s.record.kid()}, {"uid", s.record.playerId()}});
}
const FeatureEntry<ChatCard> town({.dataType = dataType_beauty_town,
                                   .open = onMenuCommonView_dataType_beauty_town,
                                   .messages = {{beautiful_town_vote, votesWanted}},
                                   .keeps = ChatCard::Keeps::Nothing});

void onMenuCommonView_dataType_city_layout(const SharedCard& s) {
  if (isSealed(s)) return;
  // The record tells whose city it is, and the card's values tell which of the layouts to show.
  VornDViewCityLayout(
      {{"kid", s.record.kid()}, {"uid", s.record.playerId()}, {"layoutId", s.values["layoutId"]}});
  // The event is logged after the check above, so taps on sealed cards aren't counted.
  userSDKManager::logEvent(TDonEvent::click_citylayout_enter_share, Table());
}
const FeatureEntry<ChatCard> layout({.dataType = dataType_city_layout,
                                     .open = onMenuCommonView_dataType_city_layout});

}  // namespace
