// The teams that a player shows to others, one per tab. Opened from the list of members, or from
// the chat if they were shared there.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/heroDef.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrSwitchNode.h"
#include "app/game/wars/allianceTeams/teamTexts.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/heroes/heroRead.h"

namespace {

constexpr double kSubTitleGap = 10, kHeroGap = 150, kTabRow = 57, kSingleHeroY = 230;
// kTabRows is the number of rows that the layout has room for; refreshUi takes kTabRow off the
// height for each row left unused.
constexpr int kTabsInRow = 4, kTabRows = 3;

// Whether the team is valid. Data from another player's client may contain anything.
bool isSound(const TeamPage& page) {
  if (!page.isComplete()) return false;
  return std::ranges::all_of(page.heros().table.values(), [](const Value& hero) {
    const TeamPage::Hero known = hero;
    // An id that heroRead doesn't know fails here. Level 0 and star 0 pass, and so does a star
    // equal to gHeroMaxMaxStarLevel.
    return placeOfId(heroRead::ids(), known.id()) > 0 && known.lv() >= 0 && known.star() >= 0 &&
           known.star() <= gHeroMaxMaxStarLevel;
  });
}

}  // namespace

class allianceTeamAttrDetailView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    // Node names count from 1 and the vectors from 0, so tab n is at tabTeamBtns_[n - 1]. The
    // heroes and attribute lines below follow the same rule.
    for (int tab = 1; tab <= kTeamPages; ++tab)
      tabTeamBtns_.push_back(&node().at<Button>("Button_team_" + std::to_string(tab)));
    for (int slot = 1; slot <= 2; ++slot) {
      tabHeroNodes_.push_back(
          extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_" + std::to_string(slot)));
      tabHeroNodes_.back()->setIsShowRemoveButtonMode(false);
      tabHeroNodes_.back()->setNameBestSize({125, 40});  // room for two names side by side
    }
    for (int line = 1; line <= 3; ++line) {
      tabLabelAttr_.push_back(&node().at<Text>("Text_des_" + std::to_string(line)));
      tabLabelAttr_.back()->setMarkup(true);
    }
    VornDToCenter(&node().at("Node_Center_title"), kSubTitleGap);
    single_->setVisible(false);
  }

  // `args` holds the MemberTeams, and whether to show teams that their owner hides from the
  // members.
  void initData(const Args& args) override {
    // The panel works on its own deep copy, so it doesn't change if the sender alters its tables
    // while the panel is open.
    data_ = args[0].table().deepCopy();
    const bool forceShow = args[1].isTrue();
    pages_.clear();
    // Reads oriPages and not pages, because the list of members narrows pages to the army chosen
    // there and keeps the full set in oriPages.
    for (const Table::Entry& e : data_.oriPages())
      if (const TeamPage page = e.value; isSound(page) && (forceShow || page.isShownToMembers()))
        pages_.push_back(page);
    // With no team left there is nothing for tab 1 to show, and refreshView would read past the
    // end of pages_.
    if (pages_.empty()) return closePanel();
    // Sorting comes before the cut below, so the teams with the lowest page numbers are kept.
    // Teams with equal numbers stay in the order of the table.
    std::ranges::stable_sort(pages_, {}, [](const TeamPage& page) { return page.pageNum(); });
    // ctor collected kTeamPages buttons, so no more teams than that can have a tab.
    pages_.resize(std::min<std::size_t>(pages_.size(), kTeamPages));
    refreshUi();
  }

 private:
  void refreshUi() {
    const int count = int(pages_.size());
    Node &body = node().at("Panel_touch"), &ground = node().at("Image_bg");
    // The division rounds up to the rows in use: 6 teams give (6 + 3) / 4 = 2, so one of the three
    // rows is free and the panel gets 57 shorter; 1 team makes it 114 shorter. The sizes are
    // expected to be those of the full layout at this point.
    const double shorter = (kTabRows - (count + kTabsInRow - 1) / kTabsInRow) * kTabRow;
    for (Node* part : {&body, &ground}) part->setSize(part->width(), part->height() - shorter);
    // Has to follow the resizing, since it reads the new height of body.
    node().at("Node_top").setY(body.height());
    single_->setVisible(count == 1);
    node().at("Image_multi").setVisible(count > 1);
    if (count == 1) {
      tabTeamBtns_[0]->setX(0);
      heroRow_->setY(kSingleHeroY);
    }
    std::vector<std::string> titles;
    for (const TeamPage& page : pages_) titles.push_back(teamTexts::army(page.armyType()));
    for (int i = 0; i < kTeamPages; ++i) tabTeamBtns_[i]->setVisible(i < count);
    tabs_ = switchGroup(node().at("Node_top_buttons"), "Button_team_", 1, titles,
                        [this](int tab) { onSwitchTeam(tab); });
    // Selecting the first tab also fills the panel, as refreshView runs only from onSwitchTeam.
    tabs_->clickCustom(1);
  }

  void onSwitchTeam(int tab) {
    curSelectedTeamId_ = tab;
    refreshView();
  }

  void refreshView() {
    // The tab number is a place in pages_, not a pageNum: if only pages 2 and 5 were kept, tab 2
    // shows page 5.
    const TeamPage& page = pages_[curSelectedTeamId_ - 1];
    setChildText(node(), "Text_title_2",
                 i18n("armyattr_text_12", {{"name", data_.playerInfo().nickName()}}));
    for (int slot = 1; slot <= 2; ++slot) {
      const TeamPage::Hero hero = page.heros()[slot];
      tabHeroNodes_[slot - 1]->initDataOther(
          {{"heroId", hero.id()}, {"level", hero.lv()}, {"star", hero.star()}, {"order", slot}});
    }
    VornDToCenter(&*heroRow_, kHeroGap, VornDFIsRA(), true, true);
    for (int i = 1; i <= 3; ++i)
      tabLabelAttr_[i - 1]->setText(
          teamTexts::attribute(page.armyType(), i) +
          VornDWrapHtmlTagByStyle(" " + teamTexts::addition(page.armyAdds()[i]),
                                  inColor(gzym() ? "#b9e56a" : "#7de27d")));
  }

  Child<Node> single_{this, "Node_single_idx"};
  Child<Node> heroRow_{this, "Node_Center_Hero_Artifact"};
  std::vector<Button*> tabTeamBtns_;
  std::vector<Handle<rewardHeroItem>> tabHeroNodes_;
  std::vector<Text*> tabLabelAttr_;
  Handle<allianceTeamAttrSwitchNode> tabs_;
  MemberTeams data_;
  std::vector<TeamPage> pages_;  // one per tab
  int curSelectedTeamId_ = 0;
};
VIEW_CLASS(allianceTeamAttrDetailView, .height = 1136);

namespace {

// Page i has army type i % 8 + 1, so pages 1 to 7 give types 2 to 8 and page 8 gives type 1. The
// last value is forceShow in initData.
Args teamsSample(int count) {
  const Table heroes = Table::list(
      {Table{{"id", 1404}, {"lv", 41}, {"star", 4}}, Table{{"id", 1402}, {"lv", 28}, {"star", 2}}});
  Table pages;
  for (int i = 1; i <= count; ++i)
    pages.set(std::to_string(i), Table{{"pageNum", i},
                                       {"showFlag", true},
                                       {"heros", heroes},
                                       {"armyType", i % 8 + 1},
                                       {"armyAdds", Table::list({125 + i, 240.5, 90})}});
  return {Table{{"oriPages", pages}, {"playerInfo", Table{{"nickName", "Ragnhild"}}}}, true};
}

}  // namespace
VIEW_SAMPLE(allianceTeamAttrDetailView, [] { return teamsSample(6); });
VIEW_PHASE(allianceTeamAttrDetailView, shared, [] { return teamsSample(1); });
VIEW_PHASE(allianceTeamAttrDetailView, all, [] { return teamsSample(10); });
