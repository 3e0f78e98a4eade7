// The player's heroes, and those that they can still win.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/heroListView.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"

// Builds its list in fill(), which runs on creation and again on each of the two messages, so that
// both ways give the same order: owned heroes first, then missing ones.
class heroBagView : public basePanel {
 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("mainUI_heroes"));
    list_ = createView<heroListView>(node().find("Size_ScrollView_list"));
    list_->setHandle([this](const Table& hero) {
      Handle<basePanel> panel = VornDCreatePanel("heroDetailView");
      // The list has to arrive before initData, which looks up the hero's place in it. ids_ is
      // read at the time of the click, so the panel pages through the latest list.
      panel->call("setHeroIdList", {ids_});
      panel->initData({hero["id"]});
      panel->show();
    });
    fill();
  }
  // Refreshes the list when a pack that was opened above this screen brings fragments, or when a
  // castle upgrade brings heroes or stars.
  void onMessageListener() override {
    VornDAddMessages(
        this,
        {"MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END"},
        [this](const Table&) { fill(); });
  }

 private:
  // Rebuilds the whole list from the current state rather than patching it, so a hero just won
  // moves from the missing part to the owned one.
  void fill() {
    Table heroes;
    auto& own = module<heroCtrl>();
    for (const Hero& hero : own.getAllHeros()) heroes.push(hero);
    std::vector<Value> missing;
    for (const Value& id : heroRead::ids().values())
      if (!own.getHero(id)) missing.push_back(id);
    // Heroes that need a lower castle level come first.
    std::ranges::stable_sort(missing, {},
                             [](const Value& id) { return heroRead::getCastleLv(id); });
    for (const Value& id : missing) {
      int item = heroRead::getItemIdByHeroId(id);
      // The note shows the number of fragments and stays empty at zero.
      const double owned = module<backpackCtrl>().getItemCount(item);
      heroes.push(
          Table{{"id", id},
                {"isMissing", true},
                {"note", owned > 0 ? i18n("hero_fragments") + " " + thousandsText(owned) : ""}});
    }
    // Collected after both parts are joined, so that paging in the detail panel follows the order
    // of `heroes`.
    ids_ = Table();
    for (const Value& hero : heroes.values()) ids_.push(hero["id"]);
    // What the list reports as chosen is handed back to it, so that a refresh doesn't reset it.
    list_->setHeroes(heroes, list_->chosen());
  }

  Handle<heroListView> list_;
  Table ids_;
};

VIEW_CLASS(heroBagView);
VIEW_SAMPLE(heroBagView, [] { return Args(); });
