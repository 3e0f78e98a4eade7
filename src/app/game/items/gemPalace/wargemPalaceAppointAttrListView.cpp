// Lists the attributes that each hero appointed to a sub-hall adds.
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/game/items/gemPalace/hallAttributes.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroPromotionCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/scene/touch.h"

namespace {

constexpr int kLines = 4;
constexpr double kCardWidth = 270;
constexpr Size kHeroName{170, 28};
constexpr Color kNameOnPaper{58, 29, 12};

}  // namespace

// Each card of the list is one appointed hero, with base attributes and those from awakened skills
// in separate blocks and an icon for each skill that counts here.
class wargemPalaceAppointAttrListView : public touchBaseView {
 public:
  // `data`: the sub-hall's type.
  void initData(const Args& data) override {
    // Comes first, because the title, the rate and `fill` read `subHall_`.
    subHall_ = data[0].integer();
    showTitle(*this, i18n(wargemResRead::getSubSoulHallNameByType(subHall_)));
    showRate();
    list_->init(module<warGemCtrl>().getHeroIdsInSubHall(subHall_),
                [this](int, const Value& hero, Node* reused) { return fill(hero, reused); },
                {kCardWidth, template_->height()});
  }

  // A late answer to an earlier request may change who is appointed.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE", [this](const Table&) {
      const Table heroes = module<warGemCtrl>().getHeroIdsInSubHall(subHall_);
      // Once the last hero has left the sub-hall there is nothing to list, and the panel closes.
      // Otherwise the rate is written again too, as the handler doesn't look at what has changed.
      if (heroes.isEmpty()) return closePanel();
      showRate();
      list_->setList(heroes);
    });
  }

 protected:
  void ctor(const Args&) override {
    template_->setVisible(false);
    skillTemplate_->setVisible(false);
    list_ = createView<dynamicScroll>(&node().at("ScrollView_list"));
  }

 private:
  void showRate() {
    setChildText(node(), "Text_Total",
                 i18n("soulstone_hall_text_18", {{"num", hallRateText(subHall_)}}));
  }

  // The whole card is written again, because `reused` may still show another hero. Null means that
  // a card must be cloned from the template.
  Ref<Node> fill(HeroId heroId, Node* reused) {
    Ref<Node> card = reused ? Ref<Node>(reused) : template_->clone();
    card->setVisible(true);
    warGemCtrl& gems = module<warGemCtrl>();
    showBlock(*card, "Node_Attr_Addition", "soulstone_hall_text_19",
              gems.getHeroBaseAttrAddtion(subHall_, heroId));
    showBlock(*card, "Node_Skill_Addition", "hero_assign_title_09",
              gems.getHeroAwakeSkillAddtion(subHall_, heroId));
    auto hero = cellChild<rewardHeroItem>(*card, "CCS_rewardHeroItem_Hero");
    hero->setIsShowRemoveButtonMode(false);
    hero->setNameBestSize(kHeroName);
    hero->setNameDefaultColor(kNameOnPaper);
    hero->initData({{"heroId", heroId}});
    showSkills(*card, heroId);
    return card;
  }

  // Each block has its own Node_Attri_1 to Node_Attri_4, so both can use the same line names.
  static void showBlock(Node& card, const char* name, const char* title,
                        const List<HallAttribute>& attributes) {
    Node& block = card.at(name);
    setChildText(block, "Text_Title", i18n(title));
    showHallAttributes(block, attributes, kLines);
  }

  void showSkills(Node& card, HeroId heroId) {
    // For a hero whom the manager doesn't find, the filter gets an empty table. The loop uses
    // `hero`, which relies on the filter returning only skills from the table it was given.
    const auto hero = module<heroCtrl>().getHeroMgr().getHero(heroId);
    const Table skills = wargemResRead::filterUnvalidSkillId(
        subHall_, hero ? hero->getHeroAwakeSkillIdList() : Table());
    Node& row = card.at("Node_Skill_Icons");
    // A reused card still holds the icons of its former hero; without this the new ones would be
    // added to them.
    row.removeAllChildren();
    for (const Value& id : skills.values()) {
      const int skill = id.integer();
      Node* icon = row.add(skillTemplate_->clone());
      icon->setVisible(true);
      icon->setPosition(0, 0);
      icon->at("Sprite_skill").showFrame(heroPromotionCtrl::getPromotionIcon(skill));
      Node& area = icon->at("Button_skill");
      // The level is fixed when the card is filled. `area` is the node that carries this handler,
      // so the handler can refer to it.
      area.onTouch([this, skill, level = hero->getAwakeSkillLv(skill), &area](const Touch& touch) {
        // Moves leave the tip as it is. The other phases close it, and a new touch then opens the
        // tip of its own skill.
        if (touch.phase == TouchPhase::Moved) return;
        closeTip();
        if (touch.phase == TouchPhase::Began) openTip(area, skill, level);
      });
    }
    const bool hasSkills = !skills.isEmpty();
    // The spacing divides the card's width among the icons, such as 270 / 3 = 90, so it needs at
    // least one skill.
    if (hasSkills) VornDToCenter(&row, kCardWidth / skills.size(), VornDFIsRA(), true);
    setChildText(card, "Text_NoSkill_Tip", hasSkills ? "" : i18n("soulstone_hall_tips_01"));
    // Set both ways because of reused cards; without skills the message above replaces the block.
    card.at("Node_Skill_Addition").setVisible(hasSkills);
  }

  // Shows the skill's tip for as long as a finger rests on `area`.
  void openTip(Node& area, int skill, int level) {
    const Table bright{{"color", "#FFC000"}}, pale{{"color", "#AFAFAF"}};
    const std::string content =
        i18n_html("common_text_3904",
                  {{"title", heroPromotionCtrl::getPromotionDes(skill)},
                   {"value", heroPromotionCtrl::getSkillAdditionCollege(skill, level)}},
                  {{"title", bright}, {"value", bright}, {"__default", pale}});
    Handle<basePanel> tip = VornDCreatePanel("heroSkillTip");
    tip->initData({Table{{"title", heroPromotionCtrl::getPromotionName(skill)},
                         {"content", content},
                         {"isHtml", true}}});
    tip_ = tip.node().get();
    VornDFAutoAlignCommonItemTipsEx(&node(), area, *tip);
    VornDPlaySound();
  }

  void closeTip() {
    if (tip_) tip_->removeFromParent();
    tip_ = nullptr;
  }

  Child<Node> template_{this, "Panel_Template"};
  Child<Node> skillTemplate_{this, "Node_Single_Skill"};
  Handle<dynamicScroll> list_;
  // Doesn't keep the tip alive: if its node is destroyed elsewhere, this becomes null and
  // `closeTip` does nothing.
  Weak<Node> tip_;
  int subHall_ = 0;
};

VIEW_CLASS(wargemPalaceAppointAttrListView);
VIEW_SAMPLE(wargemPalaceAppointAttrListView, [] { return Args{1}; });
