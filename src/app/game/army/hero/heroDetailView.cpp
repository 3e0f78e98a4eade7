// The details of a hero, with buttons for the previous and the next one in the list.
#include <algorithm>
#include <cmath>
#include <optional>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/facade/army/heroDetailSkillSingle.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/layout/layout.h"

// Shows one hero out of ids_, with place_ as its position counted from 1, and refresh() redraws
// everything from these two. A subclass changes the head, the facts and the stars through
// showHead, addFacts and starsOf, while paging and skill rows stay here.
class heroDetailView : public touchBaseView {
 public:
  // Sets the heroes that the player can page through.
  void setHeroIdList(const Table& ids) { ids_ = ids; }

  // `data`: the hero's id.
  void initData(const Args& data) override {
    // Place 1 is the fallback for an id that isn't in the list. If an id is there twice, the later
    // place wins.
    place_ = 1;
    for (int i = 1; i <= ids_.size(); ++i)
      if (ids_[i].num() == data[0].num()) place_ = i;
    // Without a list the hero becomes a list of one, for which place 1 is right. A caller that
    // wants paging has to call setHeroIdList before this.
    if (ids_.isEmpty()) ids_.push(data[0]);
    refresh();
  }

 protected:
  void ctor(const Args&) override {
    head_ = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_hero");
    previous_->onClick([this] { go(-1); });
    next_->onClick([this] { go(1); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                    [this](const Table& end) {
                      // The message names the building whose queue has ended, and only the castle
                      // matters here.
                      if (end["bid"] == BUILDID::CASTLE) refresh();
                    });
  }

  // refresh() calls this for each hero it shows, so it has to replace what the head showed before.
  virtual void showHead(const Value& id) { head_->initData({{"heroId", id}}); }
  // Adds the level and power of the player's own hero, or how many fragments of the hero the player
  // has.
  virtual void addFacts(const Value& id) {
    // An owned hero gets two rows. For any other hero there's a row without a value that says so,
    // and the fragments follow if there are any to count.
    if (auto own = module<heroCtrl>().getHero(id)) {
      addFact("hero_level", std::to_string(own->lv()));
      addFact("hero_power", thousandsText(std::floor(own->getCombat())));
    } else {
      addFact("hero_not_own", "");
      const int fragment = heroRead::getItemIdByHeroId(id);
      // An item id of 0 means that the hero has no fragment item, and then the row is left out. An
      // item that exists but isn't owned still gets its row, with 0.
      if (fragment)
        addFact("hero_fragments", thousandsText(module<backpackCtrl>().getItemCount(fragment)));
    }
  }
  // The stars that unlock and raise the hero's skills; nothing for a hero that the player doesn't
  // have.
  virtual std::optional<int> starsOf(const Value& id) {
    const auto own = module<heroCtrl>().getHero(id);
    // No value isn't the same as zero stars: it makes refresh() show the skills as a preview, with
    // their effects instead of the stars they need.
    return own ? std::optional(own->star()) : std::nullopt;
  }
  void addFact(const char* name, const std::string& value) {
    addInfoRow(*rows_, i18n(name), value, kRowWidth);
  }

  Handle<rewardHeroItem> head_;

 private:
  static constexpr double kRowWidth = 290, kSkillStep = 92;
  static constexpr double kAwakenedScale = 0.72, kAwakenedGap = 78;

  void go(int way) {
    VornDPlaySound();
    // Wraps around at both ends. Adding the size keeps the sum from going negative: with 5 heroes,
    // going back from place 1 gives (0 - 1 + 5) % 5 + 1 = 5, and going on from place 5 gives (4 +
    // 1 + 5) % 5 + 1 = 1.
    place_ = (place_ - 1 + way + ids_.size()) % ids_.size() + 1;
    refresh();
  }

  // Redraws the hero at place_. It needs at least one id in ids_, which initData makes sure of,
  // and it runs again after paging and after a castle upgrade, so each part must clear or
  // overwrite its old content.
  void refresh() {
    Value id = ids_[place_];
    showTitle(*this, heroRead::getHeroName(id));
    class_->setText(i18n("hero_type_" + std::to_string(heroRead::getHeroType(id))));
    showHead(id);
    // The title already shows the name.
    head_->hideHeroName();
    // addFact only appends, so the previous hero's rows have to go first.
    rows_->removeAllChildren();
    addFacts(id);
    const std::optional<int> stars = starsOf(id);
    // The 0 is only a stand-by for a hero without stars to go by; the last argument then turns the
    // preview on.
    showSkills(id, stars.value_or(0), !stars);
    showAwakenedSkills(heroRead::getAwakenSkillArray(id));
    // With a single hero there's nowhere to page to, so both buttons and the "1/1" are hidden.
    bool hasOthers = ids_.size() > 1;
    for (Node* part : {static_cast<Node*>(&*previous_), static_cast<Node*>(&*next_),
                       static_cast<Node*>(&*placeText_)})
      part->setVisible(hasOthers);
    placeText_->setText(std::to_string(place_) + "/" + std::to_string(ids_.size()));
  }

  // Builds one row for each skill, with its icon, name and effect. `isPreview` is for a hero that
  // isn't owned and makes locked skills show their effects too.
  void showSkills(const Value& id, int star, bool isPreview) {
    skills_->removeAllChildren();
    double y = 0;
    for (const HeroSkill& skill :
         heroSkillltCtrl::generateFullHeroSkillList(id.integer(), star, {}, isPreview)) {
      Node* row = skills_->add(loadLayout("heroSkillRow"));
      row->setAnchor(0.5, 1);
      row->setPosition(0, y);
      // Each row hangs kSkillStep below the one before: y is 0, then -92, then -184.
      y -= kSkillStep;
      createView<heroDetailSkillSingle>(row->find("CCS_heroDetailSkillSingle_skill"))
          ->initData(skill);
      setChildText(*row, "Text_skillName", heroSkillltCtrl::getSkillName(skill.id()));
      // A skill may have level 0, so the effect is read for level 1 at least.
      auto [title, value] = heroSkillltCtrl::getSkillEffect(skill.id(), std::max(1, skill.lv()));
      // A locked skill of an owned hero tells which star unlocks it instead of what it does.
      setChildText(*row, "Text_effect",
                   skill.isUnlock() || isPreview
                       ? title + " " + value
                       : i18n("hero_skill_locked", {{"star", skill.unlockStar()}}));
    }
  }

  // Heroes have awakened skills regardless of their stars, and these skills can't be raised.
  void showAwakenedSkills(const Table& skills) {
    // The whole block disappears for a hero without awakened skills. The row inside is cleared all
    // the same, so the previous hero's cells don't come back with it.
    awakened_->setVisible(!skills.isEmpty());
    Node& row = awakened_->at("Node_awakenedSkills");
    row.removeAllChildren();
    for (const Value& known : skills.values()) {
      HeroSkill skill = known.table();
      // No star count is checked for these skills, so they're marked as unlocked by hand before
      // the cell draws them.
      skill.isUnlock(true);
      auto cell = createView<heroDetailSkillSingle>();
      cell->initData(skill);
      cell->hideLevel();
      // These cells are drawn smaller than the regular ones, and kAwakenedGap is the spacing that
      // goes with this scale.
      cell->node().setScale(kAwakenedScale);
      row.addChild(cell.node());
    }
    VornDToCenter(&row, kAwakenedGap, VornDFIsRA(), true);
  }

  Child<Text> class_{this, "Text_class"};
  Child<Node> rows_{this, "Node_rows"};
  Child<Node> skills_{this, "Node_skills"};
  Child<Node> awakened_{this, "Node_awakened"};
  Child<Button> previous_{this, "Button_previous"};
  Child<Button> next_{this, "Button_next"};
  Child<Text> placeText_{this, "Text_place"};
  Table ids_;
  // Counted from 1 like the keys of ids_, so it serves as index and as displayed number alike.
  int place_ = 1;
};

VIEW_CLASS(heroDetailView);
VIEW_OPERATION(heroDetailView, setHeroIdList);
VIEW_SAMPLE(heroDetailView, [] { return Args{1404}; });
VIEW_PHASE(heroDetailView, notOwned, [] { return Args{1403}; });

// A hero that somebody else has shown to the player: {heroID, quality, level}.
class heroShowHeroView : public heroDetailView {
 public:
  void initData(const Args& data) override {
    // Has to be stored before the base class's initData, because that one calls refresh(), which
    // reaches the overrides below, and they read shown_.
    shown_ = data[0].table();
    node().at<Text>("Text_skills").setText(i18n("hero_att_title_02"));
    // Only the one id is passed on. As long as no list was set, the base class makes a list of one
    // and hides the paging.
    heroDetailView::initData({shown_["heroID"]});
  }

 protected:
  void showHead(const Value& id) override {
    // The level comes from the shown record, not from a hero of the same id that the player may
    // own.
    head_->initDataOther({{"heroId", id}, {"level", shown_["level"]}});
  }
  void addFacts(const Value&) override {
    // Power and fragments are left out, since they would be about the player's own heroes; the
    // record's quality is shown instead.
    addFact("hero_level", shown_["level"].text());
    addFact("workshop_quality", heroRead::getHeroQuality2Word(shown_["quality"]));
  }
  // The hero's real stars aren't known, so the skills are shown as with all stars.
  std::optional<int> starsOf(const Value&) override { return gHeroMaxMaxStarLevel; }

 private:
  Table shown_;
};

// The base class finds its children by name, so this view uses the same layout.
VIEW_CLASS(heroShowHeroView, .layout = "heroDetailView");
VIEW_SAMPLE(heroShowHeroView, [] {
  return Args{Table{{"heroID", 1404}, {"quality", 4}, {"level", 32}}};
});
