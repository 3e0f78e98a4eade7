/*
 * Lets the player choose a hero for one seat and shows what that hero would add. initData() copies
 * the choice it is given and fills the list. A tap in the list goes through select() to refresh(),
 * which fills one panel for an empty seat, or a panel each for the old and the new hero when the
 * seat is taken. Confirming hands the selected hero and the seat to handler_. All steps share
 * choice_ and selected_, and a data update message either rebuilds both through initData() or
 * closes the panel.
 */
#include "app/game/items/gemPalace/wargemPalaceAppointHeroSelectView.h"

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/constdef/edition.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/game/items/gemPalace/hallAttributes.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

// A block's line nodes are numbered Node_Attri_1 to Node_Attri_4, so showCompared() never goes
// past the fourth attribute.
constexpr int kLines = 4;
constexpr double kListHeight = 200;
constexpr double kIconRoom = 270;
constexpr Size kHeroName{170, 28};
constexpr Color kNameOnPaper{58, 29, 12};
constexpr Color kLess{190, 20, 0}, kNotLess{0, 100, 0};

// Builds the markup for a small picture, so that the arrow can stand in the same label as the
// number. The label must be in HTML mode first, which showCompared() sees to.
std::string arrow(const char* frame) {
  return VornDWrapReplaceTag({{"param", frame},
                              {"name", "img2"},
                              {"width", 17},
                              {"height", 22},
                              {"custom", "Sprite"},
                              {"offsety", 5},
                              {"scale", 1}});
}

}  // namespace

// What one panel shows: a hero, and the attributes and skills that the hero adds.
struct wargemPalaceAppointHeroSelectView::BonusSet {
  int heroId = 0;
  List<ComparedAttribute> base, skill;
  Table skillIds;
};

void wargemPalaceAppointHeroSelectView::initData(const Args& data) {
  // A deep copy, so that later changes to the caller's table don't reach choice_.
  choice_ = data[0].table().deepCopy();
  selected_ = choice_.selectedHeroData();
  showTitle(*this, choice_.title());
  list_->setHeroes(choice_.heroDataList().table, selected_.table);
  refresh();
}

// A late answer to an earlier request may change which heroes are free, or what they would add.
void wargemPalaceAppointHeroSelectView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE", [this](const Table&) {
    // Read before anything is replaced: the new choice must be for the same seat as the one on
    // screen.
    const int subHall = choice_.subHallType(), seat = choice_.subHallPos();
    const Table seats = module<warGemCtrl>().getSoulHallHerosBySubHallType(subHall);
    const int seated = seats[seat].integer();
    if (seated == selected_.heroId()) return closePanel();  // appointed by an earlier request
    // Built again from the current state, with whoever holds the seat now as the hero to compare
    // with.
    HallHeroChoice choice = heroesForSeat(subHall, seat, seated);
    if (choice.heroDataList().size() == 0) return closePanel();
    // Keeps the player's pick if that hero is still on the new list. Otherwise the selection that
    // heroesForSeat() made stands.
    for (const HallHero& hero : choice.heroDataList())
      if (hero.heroId() == selected_.heroId()) choice.selectedHeroData(hero);
    initData({choice});
  });
}

void wargemPalaceAppointHeroSelectView::onExitPanel() {
  // If no voice was played, voice_ holds no text and there is nothing to stop.
  if (voice_.isText()) VornDStopLongSound(voice_.text());
}

void wargemPalaceAppointHeroSelectView::ctor(const Args&) {
  for (auto [label, text] : {std::pair("Text_before", "hero_assign_title_10"),
                             std::pair("Text_after", "hero_assign_title_11"),
                             std::pair("Text_one_after", "hero_assign_title_01"),
                             std::pair("Text_heroList", "hero_title_01")})
    setChildText(node(), label, i18n(text));
  node().at<Text>("Text_title").setFontSize(26);
  VornDAutoScaleButtonText(confirm_.get(), 170);
  // The template stays in the layout but hidden. showSkills() clones it and makes each clone
  // visible.
  skillTemplate_->setVisible(false);
  Node& heroes = node().at("CCS_heroListView");
  heroes.setSize(heroes.width(), kListHeight);
  list_ = extendedChild<heroListView>(*this, "CCS_heroListView");
  list_->setHorizontalStyle();
  // The list reports a tapped hero as a plain table, which select() takes as a HallHero.
  list_->setHandle([this](const Table& hero) { select(hero); });
  bindClick(*confirm_, [this] { confirm(); });
  // find() and the null test let a layout do without some of these ornaments.
  if (gzym() && VornDFIsRA())
    for (const char* name : {"Sprite_447", "Sprite_448", "Sprite_447_0", "Sprite_448_0"})
      if (Node* ornament = node().find(name)) ornament->setRotation(-90);
}

void wargemPalaceAppointHeroSelectView::select(const HallHero& hero) {
  // Id 0 means no hero. A tap on the hero already selected is dropped too, so the panels aren't
  // filled again and the voice doesn't start over.
  if (hero.heroId() == 0 || hero.heroId() == selected_.heroId()) return;
  selected_ = hero;
  refresh();
}

void wargemPalaceAppointHeroSelectView::confirm() {
  // handler_ is the caller's code and may close this panel, yet closesItself_ is read after it
  // returns, so the panel is held until the end of the method.
  Handle<basePanel> keep(this);
  handler_({Table{{"heroId", selected_.heroId()},
                  {"subHallType", choice_.subHallType()},
                  {"subHallPos", choice_.subHallPos()},
                  {"isAppointed", selected_.isAppointed()},
                  {"currSubHallType", selected_.currSubHallType()}},
            "confirm"});
  // After setIsAutoCloseMode(false) the panel stays open and closing it is left to the caller.
  if (closesItself_) closePanel();
}

void wargemPalaceAppointHeroSelectView::refresh() {
  const HallHero now = choice_.oldHeroData();
  // The old hero decides the form: id 0 means an empty seat, where the candidate is shown alone.
  // Any other id gives a comparison of two heroes.
  const bool isChange = now.heroId() != 0;
  node().at("Node_Two").setVisible(isChange);
  node().at("Node_One").setVisible(!isChange);
  // The form is already switched at this point, but without a selected hero there are no bonuses
  // to show and no voice to play.
  if (selected_.heroId() == 0) return;
  // For an empty seat these lists are shown as they are. For a taken seat both are replaced below
  // by compared ones, and only the id and the skill ids are kept.
  BonusSet candidate{.heroId = selected_.heroId(),
                     .base = selected_.HeroAttrList().table.deepCopy(),
                     .skill = selected_.HeroSkillAttrList().table.deepCopy(),
                     .skillIds = selected_.HeroSkillIds()};
  if (isChange) {
    BonusSet current{.heroId = now.heroId(), .skillIds = now.HeroSkillIds()};
    const int subHall = choice_.subHallType();
    const warGemCtrl& gems = module<warGemCtrl>();
    // Each comparison returns two lists, one for each side: the candidate's goes to Panel_Select
    // and the current hero's to Panel_Old. Base and skill attributes are compared separately
    // because they stand in separate blocks.
    auto base = compareAttributes(selected_.HeroAttrList(),
                                  gems.getHeroBaseAttrAddtion(subHall, now.heroId()));
    auto skill = compareAttributes(selected_.HeroSkillAttrList(),
                                   gems.getHeroAwakeSkillAddtion(subHall, now.heroId()));
    candidate.base = base.candidate;
    candidate.skill = skill.candidate;
    current.base = base.current;
    current.skill = skill.current;
    showPanel("Panel_Select", candidate);
    showPanel("Panel_Old", current);
  } else {
    showPanel("Panel_New", candidate);
  }
  // The result is kept so that onExitPanel() can stop the voice when the panel closes.
  voice_ = VornDPlayLongSound(soundFileRead::getHeroWordsSound(selected_.heroId()));
}

// Panel_New, Panel_Old and Panel_Select use the same child names, so this one method fills
// whichever is named.
void wargemPalaceAppointHeroSelectView::showPanel(const char* name, const BonusSet& set) {
  Node& panel = node().at(name);
  auto hero = cellChild<rewardHeroItem>(panel, "CCS_rewardHeroItem_Hero");
  hero->setIsShowRemoveButtonMode(false);
  hero->setNameBestSize(kHeroName);
  hero->setNameDefaultColor(kNameOnPaper);
  hero->initData({{"heroId", set.heroId}});
  showBlock(panel.at("Node_Attr_Addition"), "Text_Hero_Attr_Title", "soulstone_hall_text_19",
            set.base);
  showBlock(panel.at("Node_Skill_Addition"), "Text_Hero_Skill_Title", "hero_assign_title_09",
            set.skill);
  showSkills(panel, set);
}

void wargemPalaceAppointHeroSelectView::showBlock(Node& block, const char* label, const char* title,
                                                  const List<ComparedAttribute>& attributes) {
  setChildText(block, label, i18n(title));
  // Must come before the loop, which then replaces the value texts with coloured ones.
  showHallAttributes(block, attributes.table, kLines);
  // Node names and list positions both count from 1. With six attributes the loop stops at 4. With
  // two it stops at 2, and the other lines stay as showHallAttributes() left them.
  for (int i = 1; i <= std::min(kLines, attributes.size()); ++i)
    showCompared(block.at("Node_Attri_" + std::to_string(i)).at<Text>("Text_Attr_Value"),
                 attributes[i]);
}

void wargemPalaceAppointHeroSelectView::showCompared(Text& label,
                                                     const ComparedAttribute& attribute) {
  // The label is used again for the next hero, so it is converted only if it has no HTML view yet.
  if (!label.view<HtmlRichText>()) VornDChangeTextToHtml(label)->enableCache(true);
  // A missing result counts as 0, so the value is shown like a tie: in green and without an arrow.
  // A result of -1 gives red and the down arrow, 1 gives green and the up arrow.
  const int more = attribute.cmpResult().value_or(0);
  label.setColor({255, 255, 255});
  label.setTextColor(more < 0 ? kLess : kNotLess);
  const std::string value = hallAttributeValue(attribute);
  const char* frame = more > 0 ? "#hero_up.png" : "#hero_down.png";
  label.setText(more == 0 ? value : value + " " + arrow(frame));
}

void wargemPalaceAppointHeroSelectView::showSkills(Node& panel, const BonusSet& set) {
  const auto hero = module<heroCtrl>().getHeroMgr().getHero(set.heroId);
  // A hero that isn't found gives an empty table, and then the search below leaves every slot at
  // 0.
  const Table skills = hero ? hero->getHeroAwakeSkillList() : Table();
  Node& row = panel.at("Node_Skill_Icons");
  // The row still holds the icons of the hero shown before.
  row.removeAllChildren();
  for (const Value& id : set.skillIds.values()) {
    // The slot is the skill's place in the hero's own list, counted from 1. If that list has the
    // ids 7, 9 and 12, id 9 gets slot 2. An id that isn't there keeps 0.
    int slot = 0;
    for (int i = 1; i <= skills.size(); ++i)
      if (skills[i]["id"].num() == id.num()) slot = i;
    Node* icon = row.add(skillTemplate_->clone());
    icon->setVisible(true);
    // Clears the place copied from the template. The row is arranged as a whole after the loop.
    icon->setPosition(0, 0);
    VornDGetExtendChildFromCCSByName(icon, "CCS_heroAwakeSingle")
        ->call("initData", {set.heroId, slot, skills[slot]});
  }
  const bool hasSkills = !set.skillIds.isEmpty();
  // The room is divided by the number of icons: two get 135 each, three get 90. The test also
  // prevents a division by zero.
  if (hasSkills) VornDToCenter(&row, kIconRoom / set.skillIds.size(), VornDFIsRA(), true);
  setChildText(panel, "Text_NoSkill_Tip", hasSkills ? "" : i18n("soulstone_hall_tips_01"));
  panel.at("Node_Attribute").setVisible(hasSkills);
}

VIEW_CLASS(wargemPalaceAppointHeroSelectView);
VIEW_OPERATION(wargemPalaceAppointHeroSelectView, setIsAutoCloseMode);
VIEW_OPERATION(wargemPalaceAppointHeroSelectView, setHandler);
// The last argument is the hero who holds the seat. With 0 the sample shows an empty seat, while
// the phase below has a hero there and shows the comparison.
VIEW_SAMPLE(wargemPalaceAppointHeroSelectView, [] { return Args{heroesForSeat(1, 2, 0)}; });
VIEW_PHASE(wargemPalaceAppointHeroSelectView, change,
           [] { return Args{heroesForSeat(1, 1, 1404)}; });
