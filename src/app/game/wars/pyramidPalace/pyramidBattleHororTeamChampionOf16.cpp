// The sixteen best alliances of a past season.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kTeams = 16;
constexpr double kTallScreen = 1236, kCardHeight = 420;
constexpr Point kFlagPlace{0, -113};

std::string titleOf(int rank) {
  return rank == 1                ? i18n("Hall_of_Fame_text_23")
         : rank >= 2 && rank <= 4 ? i18n("Hall_of_Fame_text_04")
         : rank > 4 && rank <= 8  ? i18n("Hall_of_Fame_text_05")
         : rank > 8 && rank <= 16 ? i18n("Hall_of_Fame_text_06")
                                  : "???";
}

}  // namespace

// The two initData overloads do different jobs. The public one takes the season's number and only
// starts a request. The private one takes the teams from the answer and fills the champion's card,
// the flags and the group headers. The answer is kept in teams_, from which a tap later picks the
// team to open.
class pyramidBattleHororTeamChampionOf16 : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, "");
    // With y growing upwards, this is the top edge of the inner area, from which the content hangs
    // down.
    flags_->at("Node_Content").setY(flags_->inner().height());
    node().at("Node_Flag_Template").setVisible(false);
    VornDCreatAnimation(className(), &node());
    VornDCreatAnimation("pyramidBattleHororChampionNode", &*champion_);
    // On short screens the card is scaled down, and the flags get the space that it frees.
    const double room = kCardHeight - kCardHeight * fitPalace(node().at("Node_Scale"), kTallScreen);
    // fitPalace's result serves as the scale: 0.9 would give room = 420 - 378 = 42, so both parts
    // grow by 42 and move up by 42. At 1 the room is 0 and the layout stays as designed.
    for (const char* part : {"Top_Size_ScrollView_Flags", "Top_Size_Image_2"}) {
      Node& grown = node().at(part);
      grown.setSize(grown.width(), grown.height() + room);
      grown.setY(grown.y() + room);
    }
    Node& lace = node().at("Top_chengzhangjijin_bg01_2_0");
    lace.setY(lace.y() + room);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON",
                    [this](const Table& m) {
                      // An answer for another season is dropped, so a late one can't replace the
                      // teams on show.
                      if (m["clientData"].integer() == seasonNo_) initData(m["data"].table());
                    });
  }

  // `data`: the season's number.
  void initData(const Args& data) override {
    // The season has to be stored first, as the request reads it and the listener compares answers
    // with it.
    setSeasonNo(data[0].integer());
    req4Data();
  }
  void setSeasonNo(int seasonNo) { seasonNo_ = seasonNo; }
  void req4Data() {
    awaitContents(*this, node(), [this] {
      return module<pyramidNewPostSeasonWarCtrl>().reqHistoryChampionOfTop16(seasonNo_);
    });
  }

 private:
  void initData(const Table& teams) {
    teams_ = teams;
    showTitle(*this, i18n("Hall_of_Fame_text_03", {{"season", "S" + std::to_string(seasonNo_)}}));
    // Places count from 1. If the champion's record is empty, both the card and its tap are left
    // alone.
    if (const PalaceTeam champion = teams_[1]; !champion.table.isEmpty()) {
      showChampion(*champion_, champion, "Text_centerTitle");
      bindFlag(champion_->at("Button_Flag_No1"), champion);
    }
    // A place without a table is skipped, so a season with fewer teams is no problem.
    for (int place = 2; place <= kTeams; ++place)
      if (teams_[place].isTable()) showTeam(place, teams_[place]);
    for (auto [header, title] : {std::pair{"Panel_top_4", "Hall_of_Fame_text_04"},
                                 {"Panel_top_8", "Hall_of_Fame_text_05"},
                                 {"Panel_top_16", "Hall_of_Fame_text_06"}}) {
      const Node& panel = node().at(header);
      setChildText(panel, "Text_Item_Title", i18n(title));
      showSeason(panel, seasonNo_);
    }
  }

  void showTeam(int place, const PalaceTeam& team) {
    Node& slot = node().at("Node_Alliance_" + std::to_string(place));
    Ref<Node> flag(slot.child("flagNode"));
    // The clone is found again by the name it got here, so a repeated answer refills it instead of
    // stacking a second flag in the slot.
    if (!flag) {
      flag = node().at("Node_Flag_Template").clone();
      flag->setName("flagNode");
      flag->setVisible(true);
      flag->setPosition(kFlagPlace);
      slot.addChild(flag);
    }
    flag->at("Sprite_Flag").showFrame(allianceDesRead::getFlagIcon(team.flag()));
    setChildText(*flag, "Text_Kid", kingdomText(team.nKid()));
    Text& name = flag->at<Text>("Text_AName");
    name.setText(team.aName());
    bindFlag(flag->at("Button_Flag"), team);
  }

  void bindFlag(Node& button, const PalaceTeam& team) {
    // Only the rank is captured, so a tap reads the record that teams_ holds at that moment. This
    // relies on realRank being the team's index in teams_.
    bindCellTap(button, own([this, rank = team.realRank()] { openTeam(rank); }));
  }

  void openTeam(int rank) {
    const Value team = teams_[rank];
    Handle<basePanel> detail = VornDCreatePanel("pyramidBattleHororTeamDetailInfo");
    detail->initData(Args{team, seasonNo_});
    detail->call("setTilte", {titleOf(rank)});
    detail->show();
    // The panel opens at once with the record at hand, and the members follow by message. Season
    // and alliance are copied into the callback, which therefore needs nothing from this screen.
    keepAsking(*detail, [season = seasonNo_, aid = team["nAid"]] {
      return module<pyramidNewPostSeasonWarCtrl>().reqSeasonTeamInfo(season, aid);
    });
  }

  Table teams_;
  int seasonNo_ = 0;
  Child<Node> champion_{this, "Node_Champion"};
  Child<ScrollView> flags_{this, "Top_Size_ScrollView_Flags"};
};

VIEW_CLASS(pyramidBattleHororTeamChampionOf16);
VIEW_SAMPLE(pyramidBattleHororTeamChampionOf16, [] { return Args{3}; });
