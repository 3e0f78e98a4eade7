// The alliances that hold an honour of a past season, and why.
#include <cstdlib>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/commonTabButtonNode.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidPalace/allianceHonours.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"
#include "app/state/alliance/allianceDesRead.h"

namespace {

// Size of a card, also given to the list as its cell size.
constexpr Size kCard{640, 189};
constexpr double kTabsHeight = 59;
// The random number is taken modulo 126, so the delay runs from 0 to 1.25 seconds with both ends
// included.
constexpr int kMostDelay = 125;  // hundredths of a second

}  // namespace

class pyramidBattleHororAllianceList : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Hall_of_Fame_text_09"));
    tabs_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode");
    // The layout's height and y are noted before `showHonours` changes them, since it works out
    // each new size and position from these two.
    height_ = scroll_->height();
    y_ = scroll_->y();
  }

  // `data`: the honours by kind, and the season's number.
  void initData(const Args& data) override {
    // Stored before the cards are built, because `createSingle` prints it on each of them.
    seasonNo_ = data[1].integer();
    if (!data[0].isTable()) return;
    honours_ = data[0].table();
    // Opens the kind in `type_`, which is the default one on a new panel. A caller that wants
    // another kind calls `initDefaultSetectedTag` after this.
    initDefaultSetectedTag(type_);
  }

  // Also registered below as an operation, so that another panel can call it by name. It needs
  // `honours_` to be filled. `type_` is set first, because both the marked tab and the list depend
  // on it.
  void initDefaultSetectedTag(int type) {
    type_ = type;
    showTabs();
    showHonours();
  }

 private:
  // Kinds without holders get no tab. A tap changes `type_` and the list but doesn't build the
  // tabs again.
  void showTabs() {
    std::vector<TabButton> tabs;
    for (const HonourCategory& category : honourCategories())
      if (!honours_[category.type].table().isEmpty())
        tabs.push_back({honourName(category.type),
                        [this](int type) {
                          type_ = type;
                          showHonours();
                        },
                        category.type});
    tabs_->initData(tabs);
    tabs_->updateBtnState(type_);
  }

  // The tabs are hidden if there is only one kind of honour.
  void showHonours() {
    // `only` keeps the first kind that has holders. If there are none, it stays at the default
    // kind, whose name then becomes the title.
    int kinds = 0, only = gAllianceHororType::AHT_ZHANSHEN;
    for (const HonourCategory& category : honourCategories()) {
      if (honours_[category.type].table().isEmpty()) continue;
      if (++kinds == 1) only = category.type;
    }
    const bool hasTabs = kinds > 1;
    showTitle(*this, hasTabs ? i18n("Hall_of_Fame_text_09") : honourName(only));
    tabs_->node().setVisible(hasTabs);
    // Without tabs the list gains their 59 points: a height of 700 becomes 759, and y rises by 59.
    // Starting from the stored layout values keeps repeated calls from adding up.
    scroll_->setSize(kCard.width, height_ + (hasTabs ? 0 : kTabsHeight));
    scroll_->setY(y_ + (hasTabs ? 0 : kTabsHeight));
    const Table entries = honours_[type_].table();
    // The list is created once and later only gets new entries. Its callback reads `type_` when a
    // card is filled, so the texts follow the chosen tab.
    if (list_) return list_->setList(entries);
    list_ = createView<dynamicScroll>(scroll_.get());
    list_->init(
        entries,
        [this](int, const Value& honour, Node* reused) { return createSingle(honour, reused); },
        kCard);
  }

  // `reused` is a card that showed another honour, or null if a new one is needed. Every text and
  // the flag are set each time, so nothing of the earlier honour remains.
  Ref<Node> createSingle(const AllianceHonour& honour, Node* reused) {
    Ref<Node> card(reused);
    if (!card) card = makeCard();
    showSeason(*card, seasonNo_);
    setChildText(*card, "Text_Categroy_Name", honourName(type_, honour.reason().table));
    setChildText(*card, "Text_Reason_Title", i18n("Hall_of_Fame_text_10"));
    setChildText(*card, "Text_Reason_Desc", honourReason(type_, honour.reason()));
    setChildText(*card, "Text_Alliance_Name", honour.aName());
    card->at("Sprite_Alliance_Flag").showFrame(allianceDesRead::getFlagIcon(honour.flag()));
    setChildText(*card, "Text_nKid", kingdomText(honour.nKid()));
    return card;
  }

  // Each card starts to shine after a random delay.
  Ref<Node> makeCard() {
    // The shine belongs to the card and not to its contents, so it is started here once and not
    // again when the card is reused.
    Ref<Node> card = VornDCreateCSBNode("pyramidBattleHororAllianceSingle");
    // The timer holds the card only weakly: the list may have dropped it before the delay is over,
    // and then nothing is animated.
    VornDCreateDelayTimer(
        this,
        [card = Weak<Node>(card.get())] {
          if (card) VornDCreatAnimation("pyramidBattleHororAllianceSingle", card.get());
        },
        std::rand() % (kMostDelay + 1) / 100.0);
    return card;
  }

  Table honours_;
  int seasonNo_ = 0, type_ = gAllianceHororType::AHT_ZHANSHEN;
  double height_ = 0, y_ = 0;  // the list's height and y in the layout
  Handle<commonTabButtonNode> tabs_;
  Handle<dynamicScroll> list_;
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView"};
};

VIEW_CLASS(pyramidBattleHororAllianceList);
VIEW_OPERATION(pyramidBattleHororAllianceList, initDefaultSetectedTag);

namespace {

// The kingdom is derived from the flag to keep the samples short: flag 3 gives "K:6".
Table honour(const char* name, int flag, int type, double param1, double param2) {
  return {{"aName", name},
          {"flag", flag},
          {"nKid", flag + 3},
          {"reason", Table{{"type", type}, {"param1", param1}, {"param2", param2}}}};
}
// Reason types 1 to 3 under one kind, so that the sample shows different reasons side by side.
Table crowdFavourites() {
  return Table::list({honour("Keepers of the Morning", 2, 1, 12840, 0),
                      honour("Barley Mow", 5, 2, 9310, 0), honour("Nordwind", 7, 3, 7725, 0)});
}

}  // namespace

VIEW_SAMPLE(pyramidBattleHororAllianceList, [] {
  return Args{Table::list({Table::list({honour("Lost Legion", 3, 1, 4, 48210400)}),
                           Table::list({honour("Keepers of the Morning", 2, 1, 96, 2),
                                        honour("Nordwind", 7, 1, 118, 4)}),
                           Table::list({honour("Barley Mow", 5, 1, 4, 0)}), crowdFavourites()}),
              3};
});
// Only one list has entries, so the tabs are hidden, the title names that kind and the list takes
// the higher place.
VIEW_PHASE(pyramidBattleHororAllianceList, oneKind, [] {
  return Args{Table::list({Table::list({honour("Lost Legion", 3, 1, 4, 48210400),
                                        honour("Nordwind", 7, 1, 4, 39800120)})}),
              3};
});
