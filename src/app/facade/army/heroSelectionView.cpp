/*
 * Lets the player pick one hero from a list and reports the choice to a handler. ctor wires up the
 * list and the buttons, initData fills them, and a tap in the list only updates the buttons. The
 * handler is called when a button is pressed.
 */
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/facade/army/heroListView.h"
#include "app/state/heroes/heroCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class heroSelectionView : public touchBaseView {
 public:
  // {heroDataList, selectedHeroData, title}; a hero with `isRecommended` is marked.
  void initData(const Args& data) override {
    showTitle(*this, data[0]["title"].text());
    list_->setHeroes(data[0]["heroDataList"].table(), data[0]["selectedHeroData"].table());
    updateButtons();
  }

  // Called with the chosen hero's record and "confirm" or "detail".
  void setHandler(const Function& handler) { handler_ = handler; }

 protected:
  void ctor(const Args&) override {
    list_ = createView<heroListView>(node().find("ScrollView_list"));
    list_->setHandle([this](const Table&) { updateButtons(); });
    ok_->onClick([this] { answer("confirm", true); });
    detail_->onClick([this] { answer("detail", false); });
  }

 private:
  void updateButtons() {
    // Without a chosen hero whose id is above 0 neither answer would name a hero, so both buttons
    // are off.
    for (Button* button : {&*ok_, &*detail_})
      button->setEnabled(heroListView::idOf(list_->chosen()) > 0);
  }

  void answer(const char* what, bool closes) {
    VornDPlaySound();
    // Handler and record are put into locals while the panel is still open, so the call after
    // closePanel uses no member of the view.
    Function handler = handler_;
    Value hero = list_->chosen();
    if (closes) closePanel();
    handler({hero, Value(what)});
  }

  Child<Button> ok_{this, "Button_ok"};
  Child<Button> detail_{this, "Button_detail"};
  Handle<heroListView> list_;
  Function handler_;
};

VIEW_CLASS(heroSelectionView);
VIEW_OPERATION(heroSelectionView, setHandler);
VIEW_SAMPLE(heroSelectionView, [] {
  Table heroes = module<heroCtrl>().getAllHeros().table;
  heroes[2].table().set("isRecommended", true);
  return Args{Table{{"heroDataList", heroes},
                    {"selectedHeroData", heroes[1]},
                    {"title", i18n("common_text_choose_hero")}}};
});
