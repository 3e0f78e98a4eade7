// Shows which hero an item is a fragment of, or which hero it brings.
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/facade/army/heroDetailSkillSingle.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"

// Works from an item, a hero or both: initData derives the one that's left out, and show() then
// fills every part of the view from the pair.
class heroChipDetailView : public touchBaseView {
 public:
  // `data`: the item and the hero; one of them may be left out.
  void initData(const Args& data) override {
    hero_ = data[1];
    Value item = data[0];
    // With neither of them there's nothing to look up, and the view stays as it was.
    if (hero_.isNothing() && item.isNothing()) return;
    // The item is completed first, from the hero. The next line can then only apply when the item
    // was given without a hero, so neither lookup works on an empty value.
    if (item.isNothing()) item = heroRead::getItemIdByHeroId(hero_);
    if (hero_.isNothing()) hero_ = itemDesRead::getHeroIdByHeroFragmentId(item);
    show(item);
  }

 protected:
  void ctor(const Args&) override {
    count_->setMarkup(true);
    // The handler is set once and reads hero_ when clicked, so it follows a later initData without
    // being set again.
    detail_->onClick([this] {
      VornDPlaySound();
      Handle<basePanel> panel = VornDCreatePanel("heroDetailView");
      // The list holds only this hero, so the detail panel hides its paging buttons.
      panel->call("setHeroIdList", {Table::list({hero_})});
      panel->initData({hero_});
      panel->show();
    });
  }

 private:
  static constexpr double kSkillGap = 105, kDetailGap = 20;

  using touchBaseView::show;
  void show(const Value& item) {
    // An item that leads straight to a hero brings the whole hero. Otherwise it's treated as a
    // fragment. This decides which picture is visible and what the count text says.
    bool isWhole = itemDesRead::getHeroIdByItemId(item).has_value();
    showTitle(*this, itemDesRead::getName(item));
    heroName_->setText(heroRead::getHeroName(hero_));
    heroName_->setTextColor(heroRead::getHeroNameColorByQuality(hero_));
    about_->setText(i18n(heroRead::getHeroRaiders(hero_)));
    // Both pictures get the icon whatever the kind of item; the visibility set below picks the one
    // to show, so nothing is left over from an earlier item.
    picture_->setFrame(itemDesRead::getIcon(item));
    head_->setFrame(itemDesRead::getIcon(item), true);
    picture_->setVisible(!isWhole);
    frame_->setVisible(isWhole);
    // For a whole hero the text depends on whether the player already has that hero. For a
    // fragment it gives the number owned.
    count_->setText(
        isWhole ? i18n(module<heroCtrl>().getHero(hero_) ? "common_text_3456" : "common_text_4589")
                : fragments(item));
    // The button stands right behind the count text, so its place can only be worked out after
    // setText. A text 100 wide at scale 0.8 gives 80 + 20 = 100, which is subtracted instead of
    // added in a mirrored layout.
    const double offset = count_->width() * count_->scale() + kDetailGap;
    detail_->setX(count_->x() + (VornDFIsRA() ? -offset : offset));
    showSkills();
  }

  // Returns how many fragments the player has, or "" in the first edition, which shows this only in
  // the bag.
  static std::string fragments(const Value& item) {
    if (!gzym()) return "";
    // Only the backpack for hero fragments is asked, not the player's items as a whole.
    double count =
        module<backpackCtrl>().getBackpack(gBackpackDef::HERO_FRAGMENT).getItemCount(item);
    return i18n_html("common_text_3456_new", {{"num", count}},
                     {{"num", Table{{"color", "#ffe27a"}}}});
  }

  void showSkills() {
    // The cells are added anew each time, so without this a second initData would stack them on
    // the old ones.
    skills_->removeAllChildren();
    // The skills are generated for the highest star level, whatever stars the player's own hero
    // has.
    for (const HeroSkill& skill : heroSkillltCtrl::generateFullHeroSkillList(
             hero_.integer(), gHeroMaxMaxStarLevel, {}, true)) {
      auto cell = createView<heroDetailSkillSingle>();
      cell->initData(skill);
      skills_->addChild(cell.node());
    }
    // Centring comes last because it has to place all the cells, kSkillGap apart and in mirrored
    // order where the language needs it.
    VornDToCenter(skills_.get(), kSkillGap, VornDFIsRA(), true);
  }

  Child<Image> picture_{this, "Top_item_image"};
  Child<Node> frame_{this, "Node_hero_frame"};
  Child<Sprite> head_{this, "Sprite_hero_head"};
  Child<Text> heroName_{this, "Text_Hero_Name"};
  Child<Text> about_{this, "Text_hero_raiders"};
  Child<Text> count_{this, "Text_hero_num"};
  Child<Node> skills_{this, "Node_Skill"};
  Child<Button> detail_{this, "Button_open_detail"};
  Value hero_;
};

VIEW_CLASS(heroChipDetailView);
VIEW_SAMPLE(heroChipDetailView, [] { return Args{5800102}; });
