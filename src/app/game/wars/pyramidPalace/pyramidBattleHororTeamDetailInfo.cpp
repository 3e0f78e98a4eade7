// One of the sixteen best alliances of a past season: its star players and its message.
#include <algorithm>
#include <optional>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr int kStars = 3;
constexpr double kTallScreen = 1236, kScreenWidth = 640, kGap = 5;

}  // namespace

// The contents arrive in pieces. initData draws what the caller's record offers, while the
// members, an edited message and a fresh list of the sixteen come in through the listeners. Those
// compare the alliance or the season before they store anything, since the same messages can
// answer requests for another team.
class pyramidBattleHororTeamDetailInfo : public basePanel {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("Hall_of_Fame_btn_03"));
    node().at("Node_Player_Template").setVisible(false);
    VornDToCenter(&node().at("Node_Star_Player"), kGap, VornDFIsRA(), true);
    VornDToCenter(&node().at("Node_Profile"), kGap, false, true);
    Button& all = node().at<Button>("Button_All_Mem");
    all.setTitle(i18n("Hall_of_Fame_btn_06"));
    // members_ is read at the time of the tap, so the list may open empty if the answer is still
    // on its way. list_ remembers the panel for the update that follows.
    bindClick(all, [this] {
      list_ = openPanel("pyramidBattleHororTeamMembersList", {members_, seasonNo_}).get();
    });
    // showProfile uses this optional without testing it, so it must be filled before initData
    // runs.
    profile_.emplace(*this, "Hall_of_Fame_tips_02", [this](const std::string& text) {
      module<pyramidNewPostSeasonWarCtrl>().reqModifyTeamProfile(seasonNo_, text);
    });
    VornDCreatAnimation("pyramidBattleHororChampionNode", &node().at("Node_Champion"));
    fitPalace(node().at("Node_Scale"), kTallScreen);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO",
                    [this](const Table& m) {
                      // The answer names its alliance. One that belongs to another team is
                      // ignored.
                      if (m["clientData"].num() != double(team_.nAid())) return;
                      members_ = m["data"].table();
                      showStars();
                      // list_ is weak and tests false if the list wasn't opened or has been closed
                      // since.
                      if (list_) list_->initData({members_, seasonNo_});
                    });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_TEAM_PROFILE",
                    [this](const Table& m) {
                      VornDShowMsgTip(i18n("Hall_of_Fame_tips_01"));
                      // The tip above appears for any such answer, but the record changes only if
                      // this panel shows the player's own alliance in the season that was edited.
                      if (team_.nAid() != module<allianceMgr>().getOwnAid() ||
                          m["clientData"].integer() != seasonNo_)
                        return;
                      // The table is shared with the caller, so the caller's record gets the new
                      // message as well.
                      team_.table.set("profile", m["profile"]);
                      showProfile();
                    });
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON",
                    [this](const Table& m) {
                      if (m["clientData"].integer() != seasonNo_) return;
                      // The fresh record of the same alliance replaces the old one. If the list
                      // doesn't contain it, team_ stays as it was.
                      for (const Value& team : m["data"].table().values())
                        if (team["nAid"].num() == double(team_.nAid())) team_ = team;
                      showProfile();
                    });
  }

  // `data`: the team's record, which is shared with the caller, and the season's number.
  void initData(const Args& data) override {
    // The record and the season come first because the drawing below reads them.
    team_ = data[0];
    setSeasonNo(data[1].integer(1));
    showChampion(node().at("Node_Champion"), team_, "Text_AName");
    showSeason(node(), seasonNo_);
    // On first opening members_ is still empty, so the row stays bare until the members arrive.
    showStars();
    showProfile();
  }

  void setTilte(const std::string& text) {
    setChildText(node(), "Text_Item_Title", text);
    VornDToCenter(&node().at("Node_Season_Title"), kGap, VornDFIsRA(), true);
  }
  void setSeasonNo(int seasonNo) { seasonNo_ = seasonNo; }

 private:
  void showStars() {
    Node& row = node().at("Node_Star_Player_List");
    // The row is rebuilt from nothing, so repeated answers don't pile up stars.
    row.removeAllChildren();
    // Only the first three members are stars. A team of two gives min(3, 2) = 2, and the loop
    // counts from 1 like the table.
    const int count = std::min(kStars, members_.size());
    for (int i = 1; i <= count; ++i) {
      Ref<Node> star = node().at("Node_Player_Template").clone();
      star->setVisible(true);
      star->setPosition(0, 0);
      showPlayer(*star, members_[i]);
      row.addChild(star);
    }
    // Without stars the division would be by zero. Three stars are spaced 640 / 3, about 213
    // apart, and two are spaced 320 apart.
    if (count) VornDToCenter(&row, kScreenWidth / count, VornDFIsRA(), true);
  }

  void showProfile() {
    const allianceMgr& alliances = module<allianceMgr>();
    // The second argument is true only for the leader of the very alliance on show. Leading
    // another alliance isn't enough, as the ids then differ.
    profile_->show(team_.table["profile"],
                   team_.nAid() == alliances.getOwnAid() && alliances.isLeader());
  }

  PalaceTeam team_;
  Table members_;
  int seasonNo_ = 1;
  Weak<basePanel> list_;  // lists all members, once opened
  std::optional<palaceProfile> profile_;
};

VIEW_CLASS(pyramidBattleHororTeamDetailInfo);
VIEW_OPERATION(pyramidBattleHororTeamDetailInfo, setTilte);
VIEW_OPERATION(pyramidBattleHororTeamDetailInfo, setSeasonNo);

namespace {

// Sends the request for the members, then returns the arguments in the order that initData reads
// them: the record, then season 3.
Args sampleTeam(long long aid, const Value& profile) {
  module<pyramidNewPostSeasonWarCtrl>().reqSeasonTeamInfo(3, aid);
  Table team{{"realRank", 2}, {"nAid", aid}, {"nKid", 7},
             {"abbr", "SUN"}, {"flag", 4},   {"aName", "Keepers of the Morning"}};
  team.set("profile", profile);
  return {team, 3};
}

}  // namespace

VIEW_SAMPLE(pyramidBattleHororTeamDetailInfo, [] {
  return sampleTeam(5133, "Every evening at eight, for seven weeks. It was worth it.");
});
VIEW_PHASE(pyramidBattleHororTeamDetailInfo, ownLeader, [] {
  // The own rank is set before the panel is built, and the own alliance's id makes the first test
  // in showProfile succeed.
  module<realmWorld>().own().minfo().rank(gAllianceRank::R6);
  return sampleTeam(module<allianceMgr>().getOwnAid(), {});
});
