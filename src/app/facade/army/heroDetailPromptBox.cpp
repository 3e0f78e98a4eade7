// A box that describes one hero, who belongs to the player or to somebody else.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/heroDef.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"

class heroDetailPromptBox : public touchBaseView {
 public:
  // Call this with false before `initData` if the hero isn't the player's own.
  void setIsOwn(bool isOwn) { isOwn_ = isOwn; }

  // Takes the hero's record, and whether the hero belongs to another player.
  void initData(const Args& data) override {
    Hero hero = data[0].table();
    if (hero.id() == 0) hero.id(data[0]["heroId"].integer());
    showTitle(*this, heroRead::getHeroName(hero.id()));
    item_->initDataOther({{"heroId", hero.id()}, {"level", hero.lv()}, {"star", hero.star()}});
    item_->hideHeroName();
    bool isOther = data[1].isTrue() || !isOwn_;
    owner_->setText(i18n(isOther ? "hero_others" : "hero_own"));
    type_->setText(i18n("hero_type_" + std::to_string(heroRead::getHeroType(hero.id()))));
    rows_->removeAllChildren();
    addInfoRow(*rows_, i18n("hero_level"), std::to_string(hero.lv()), kRowWidth);
    addInfoRow(*rows_, i18n("hero_star"), std::to_string(hero.star()), kRowWidth);
    addInfoRow(*rows_, i18n("common_text_power"), thousandsText(std::floor(hero.getCombat())),
               kRowWidth);
  }

 protected:
  void ctor(const Args&) override {
    item_ = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_hero");
    item_->setHeroUnTouch();
  }

 private:
  static constexpr double kRowWidth = 460;
  Child<Text> owner_{this, "Text_owner"};
  Child<Text> type_{this, "Text_type"};
  Child<Node> rows_{this, "Node_rows"};
  Handle<rewardHeroItem> item_;
  bool isOwn_ = true;
};

VIEW_CLASS(heroDetailPromptBox);
VIEW_OPERATION(heroDetailPromptBox, setIsOwn);
VIEW_SAMPLE(heroDetailPromptBox, [] { return Args{module<heroCtrl>().getAllHeros()[1]}; });
