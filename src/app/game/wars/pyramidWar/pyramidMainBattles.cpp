// The part of the pyramid war's main screen for opponents and battles.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Fills the opponent and battlefield panels of the main screen. A server reply becomes a sorted
// list of opponents; fillTabs then redraws the team tabs and picks the opponent at selecedTag, or
// an empty one whose missing fields show as question marks. A battle between two camps is drawn by
// showCamp, on the blue or red side. Once the player is inside a battle, the data come from
// allianceWarCtrl instead of a reply.
constexpr int kTeams = 3;
constexpr double kNameWidth = 320;
constexpr const char* kUnknown = "?????";

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }

std::string orUnknown(const std::optional<std::string>& text) { return text.value_or(kUnknown); }
// Only a missing count gives question marks. A count of 0 is known, and is shown as a number.
template <class N>
std::string countText(const std::optional<N>& count) {
  return count ? thousandsText(double(*count)) : kUnknown;
}

// Empties the holder first, or each new reply would lay another flag over the last one.
void showFlag(Node& holder, allianceDesRead::Flag flag) {
  holder.removeAllChildren();
  holder.add(allianceDesRead::createFlagNode(flag));
}

std::string allianceName(const std::string& abbr, const std::string& name) {
  return i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
}

}  // namespace

// ---- drawn opponents

std::vector<PyramidOpponent> pyramidBattleMainView::getMatchOppoInfo(const Table& info) const {
  std::vector<PyramidOpponent> opponents;
  // The list of matches comes from pyramidClientModule, and the reply only adds the details.
  // Entries of `info` under other keys are ignored.
  for (const Table::Entry& match : pyramidClientModule::getmatchAidsInfo()) {
    // Copied deeply, so that setting the number below leaves the reply's own table as it was.
    PyramidOpponent opponent = info.byId(match.key).table().deepCopy();
    opponent.number(Value(match.key).integer());
    opponents.push_back(opponent);
  }
  // A tab's number is a position in this list, so the order decides which match a tab shows.
  // Matches 7 and 3 become 3, 7: tab 1 shows match 3 and tab 2 shows match 7.
  std::ranges::sort(opponents, {}, [](const PyramidOpponent& o) { return o.number(); });
  return opponents;
}

// Updates the tabs, and returns the opponent of the selected team.
PyramidOpponent pyramidBattleMainView::fillTabs(const Node& panel,
                                                const std::vector<PyramidOpponent>& opponents) {
  updateButtons(selecedTag, panel, int(opponents.size()));
  initCurrentBattleFieldNoTime();
  // selecedTag counts from 1 and can exceed the list, such as 3 when two opponents came. The empty
  // opponent then avoids reading past the end.
  const bool isThere = selecedTag >= 1 && selecedTag <= int(opponents.size());
  return isThere ? opponents[std::size_t(selecedTag - 1)] : PyramidOpponent();
}

// No opponent is read here, so the number of open tabs comes from the sign-up slots and not from
// the matches.
void pyramidBattleMainView::initOppoWaitMatchInfo() {
  updateButtons(selecedTag, *opponent_, pyramidClientModule::getSignUpInfo().size());
  initCurrentBattleFieldNoTime();
}

// Only what fillTabs itself updates changes here. The opponent that it returns is dropped.
void pyramidBattleMainView::initOppoNotMatchInfo(const Table& reply) {
  fillTabs(*opponent_, getMatchOppoInfo(reply["info"].table()));
}

void pyramidBattleMainView::initNotMatchBattleFiledInfo(const Table& reply) {
  fillTabs(*battlefield_, getMatchOppoInfo(reply["info"].table()));
}

void pyramidBattleMainView::initOppoInfo(const Table& reply) {
  const PyramidOpponent found = fillTabs(*opponent_, getMatchOppoInfo(reply["info"].table()));
  showOpponent(*opponent_, "Oppo_Alliance", found);
  showFlag(opponent_->at("Image_Oppo_Alliance_Flag"),
           {found.flag().value_or(1), found.allianceColour().value_or(0)});
}

void pyramidBattleMainView::initPrepareBattleFiledInfo(const Table& reply) {
  const PyramidOpponent found = fillTabs(*battlefield_, getMatchOppoInfo(reply["info"].table()));
  showOpponent(*battlefield_, "PrepareBattleFiled_Alliance", found);
  showFlag(battlefield_->at("Image_PrepareBattleFiled_Alliance_Flag"),
           {found.flag().value_or(1), found.allianceColour().value_or(1)});
}

// The two parts fall back separately, so an opponent with a name but no abbreviation still shows
// the name.
std::string pyramidBattleMainView::nameOf(const PyramidOpponent& opponent) {
  return allianceName(orUnknown(opponent.abbr()), orUnknown(opponent.name()));
}

void pyramidBattleMainView::showOpponentName(Text& label, const PyramidOpponent& opponent) {
  label.setText(nameOf(opponent));
  VornDMultiLineFit(label, kNameWidth, {}, label.height());
}

void pyramidBattleMainView::showOpponent(const Node& panel, const std::string& prefix,
                                         const PyramidOpponent& opponent,
                                         const std::string& postfix) {
  // Builds a label's name from its parts: "Oppo_Alliance", "_Name" and "_Ps" give
  // "Text_Oppo_Alliance_Name_Ps". An empty postfix gives the regular season's label.
  auto label = [&](const char* what) -> Text& {
    return panel.at<Text>("Text_" + prefix + what + postfix);
  };
  // The post-season's card looks the same in both editions.
  const bool isPostSeason = !postfix.empty();
  // Naming the class in the call bypasses an override of look(), which `this->look()` would use.
  // The same is done for showOpponentName below.
  const Look& look = isPostSeason ? pyramidBattleMainView::look() : this->look();
  auto show = [&](const char* what, const char* key, const char* value, const std::string& text) {
    label(what).setMarkup(true);
    label(what).setText(i18n_html(
        key, {{value, text}}, {{value, inColor(look.value)}, {"__default", inColor(look.rest)}}));
  };
  if (isPostSeason)
    pyramidBattleMainView::showOpponentName(label("_Name"), opponent);
  else
    showOpponentName(label("_Name"), opponent);
  show("_Combat", "new_battlefield_title_05", "power", countText(opponent.outMemberPower()));
  show("_Player_Count", "new_battlefield_title_04", "count", countText(opponent.outMemberCount()));
  // The name goes into a markup text, so it is escaped; otherwise a "<" in it could be read as the
  // start of a tag.
  show("_Kingdom", "common_text_342", "kid", VornDHtmlEscape(orUnknown(opponent.kname())));
}

// ---- two camps

void pyramidBattleMainView::showCamp(const Node& panel, bool isBlue, const CampTexts& texts) {
  // Only this suffix tells the two sides' labels apart. The post-season's battlefield uses the
  // same names, so it calls this method with its own panel.
  const std::string side = isBlue ? "_Blue" : "_Red";
  panel.at<Text>("Text_Oppo_Alliance_Name" + side).setText(texts.name);
  panel.at<Text>("Text_Oppo_Alliance_Combat" + side).setText(texts.points);
  panel.at<Text>("Text_Oppo_Alliance_Player_Count" + side).setText(texts.members);
}

void pyramidBattleMainView::initEnterBattleFiledInfo(const Table& reply) {
  using namespace gAllianceWarCampType;
  const PyramidOpponent found = fillTabs(*battlefield_, getMatchOppoInfo(reply["info"].table()));
  // An opponent without a camp type does not equal blue and so is drawn on the red side. The
  // player's alliance takes whichever side is left.
  const bool isBlue = found.campType() == blue;
  const std::string most = found.totalmem() ? std::to_string(*found.totalmem()) : kUnknown;
  auto camp = [&](const std::string& name, int type) {
    const PyramidCamp data = found.camp(type);
    return CampTexts{name, thousandsText(data.points()),
                     std::to_string(data.memberNum()) + "/" + most};
  };
  const allianceMgr& alliances = module<allianceMgr>();
  auto own = [&](const char* property) {
    const Value value = alliances.getAllianceProperty(property);
    return value.isNothing() ? std::string(kUnknown) : value.text();
  };
  showCamp(*battlefield_, isBlue, camp(nameOf(found), found.campType().value_or(0)));
  // The opponent's data hold the points and members of both camps, so the player's side is read
  // from there under the opposite type. Only its name and flag come from allianceMgr.
  showCamp(*battlefield_, !isBlue,
           camp(allianceName(own("abbr"), own("name")), isBlue ? red : blue));
  setAllainceFlagVisibleMode(false);
  showFlag(
      battlefield_->at(isBlue ? "Image_Oppo_Alliance_Flag_Blue" : "Image_Oppo_Alliance_Flag_Red"),
      {found.flag().value_or(1), found.allianceColour().value_or(1)});
  showFlag(
      battlefield_->at(isBlue ? "Image_Oppo_Alliance_Flag_Red" : "Image_Oppo_Alliance_Flag_Blue"),
      {alliances.getAllianceProperty("flag").integer(1),
       alliances.getAllianceProperty("allianceColour").integer(1)});
}

// Shows the battle that the player is in.
void pyramidBattleMainView::initBattleFiledInPyramidInfo() {
  if (phase_ != PyramidPhase::InBattle) return;
  // The war is looked up by the kingdom where the player is now, so no selected tab is involved.
  const KingdomWar battle =
      module<allianceWarCtrl>().getWarData(module<lordInfoCtrl>().getCurrentKid());
  const Table camps = battle.warCampData();
  const int slot = camps["1"]["number"].integer();
  setChildText(*battlefield_, "Text_Battle_Field_Time",
               i18n("new_battlefield_title_02",
                    {{"time", pyramidWarltCtrl::getMatchtimeDescForSignUp(slot)}}));
  const long long own = module<allianceMgr>().getOwnAid();
  // The limit comes from constants here, unlike in initEnterBattleFiledInfo, where the data supply
  // it.
  const int most = module<allianceWarCtrl>().getIsPyramidPostSeasonBattle()
                       ? gPyramidWarCsMaxMemberCount
                       : APPOINT_MAX;
  for (const Table::Entry& entry : camps) {
    const Value camp = entry.value;
    // Both ids are compared as doubles, which is exact up to 2^53.
    const bool isOwn = camp["aid"].num() == double(own);
    const std::string members = camp["memberNum"].isNothing() ? kUnknown : camp["memberNum"].text();
    setAllainceFlagVisibleMode(true);
    // The entry's key is the camp's type and picks the side, while isOwn picks only the caption.
    // The player's camp can thus be on either side.
    showCamp(*battlefield_, Value(entry.key).num() == gAllianceWarCampType::blue,
             {i18n(isOwn ? "new_battlefield_title_09" : "new_battlefield_title_10"),
              camp["points"].isNothing() ? kUnknown : thousandsText(camp["points"].num()),
              members + "/" + std::to_string(most)});
  }
}

// The flag image and the node for the battle exclude each other: after this call exactly one of
// them is switched on for a side.
void pyramidBattleMainView::setAllainceFlagVisibleMode(bool isInPyramid) {
  for (const char* side : {"_Blue", "_Red"}) {
    battlefield_->at("Image_Oppo_Alliance_Flag" + std::string(side)).setVisible(!isInPyramid);
    battlefield_->at("Node_FlagInPyramid" + std::string(side)).setVisible(isInPyramid);
  }
}

// ---- tabs

void pyramidBattleMainView::updateButtons(int tag, const Node& panel, int count) {
  const Table slots = pyramidClientModule::getSignUpInfo();
  const int joined = war().getMyBattleData().value_or(Table())["joinNumber"].integer();
  for (int i = 1; i <= kTeams; ++i) {
    Button& tab = panel.at<Button>("Button_Team_" + std::to_string(i));
    // A tab beyond `count` is locked even if it is the selected one. With count 2 and tag 3, tab 3
    // is locked and no tab is highlighted.
    const bool isOpen = i <= count, isChosen = isOpen && i == tag;
    // The chosen tab takes no taps, so a tap on it can't request the same opponent again.
    tab.setTouchEnabled(isOpen && !isChosen);
    tab.setBright(!isChosen);
    tab.setTitleColor(isChosen ? look().chosenTab : isOpen ? look().tab : look().lockedTab);
    tab.at("Commom_Team_Lock").setVisible(!isOpen);
    // `joined` must not be 0, or a player without a team would match a slot that also reads as 0.
    // With slots 3 and 5 and a joinNumber of 5, tab 2 gets the mark.
    tab.at("Commom_Team_Joined").setVisible(joined && slots[i].integer() == joined);
    tab.at("blazingbattlefield_fengyedi_Top").setVisible(isChosen);
    placeTabMarks(tab);
  }
}
