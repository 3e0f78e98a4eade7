// Chooses one of several heroes.
#include "app/common/i18n.h"
#include "app/common/labelFit.h"
#include "app/common/mirroring.h"
#include "app/common/sound.h"
#include "app/common/widgets/dynamicScroll.h"
#include "app/common/widgets/touchBaseView.h"
#include "app/facade/widgets/rewardHeroItem.h"
#include "app/state/heroCtrl.h"
#include "engine/widgets/scrollView.h"

// Keeps the list of heroes and the chosen record. A touch on a hero replaces the record and
// refills the list, which moves the gold frame and updates the buttons. The handler hears nothing
// until one of the two buttons is pressed.
class heroSelectionView : public touchBaseView {
 public:
  // {heroDataList, selectedHeroData, oldHeroData, title}; a hero with `isRecommended` is marked.
  void initData(const Args& data) override {
    title_->setText(data[0]["title"].text());
    VornDAutoScaleLabel(title_.get(), kTitleWidth);
    heroes_ = data[0]["heroDataList"].table();
    chosen_ = data[0]["selectedHeroData"].table();
    refresh();
  }

  // Hears the chosen hero's record with "confirm" or "detail".
  void setHandler(const Function& handler) { handler_ = handler; }

 protected:
  void ctor(const Args&) override {
    bindBtnClose();
    // Created here because initData already fills the list through refresh.
    list_ = createView<dynamicScroll>(node().find("ScrollView_list"));
    ok_->onClick([this] { answer("confirm", true); });
    detail_->onClick([this] { answer("detail", false); });
  }

 private:
  static constexpr double kTitleWidth = 340, kCellWidth = 140, kCellHeight = 168;

  void refresh() {
    // Read before the list is built anew and put back after, so that choosing a hero far down
    // doesn't send the player back to the top.
    Point place = list_->scroll().offset();
    list_->init(heroes_,
                [this](int, const Value& hero, Node* reused) { return cell(hero, reused); },
                {kCellWidth, kCellHeight});
    list_->scroll().setOffset(place);
    // Without a chosen hero there is nothing to confirm or to look at, so both buttons stay off
    // until the id is above 0.
    for (Button* button : {ok_.get(), detail_.get()}) button->setEnabled(idOf(chosen_) > 0);
  }

  // Records come in two shapes: {id = 7} and {heroId = 7} both give 7, and `id` wins when both are
  // there.
  static int idOf(const Value& hero) {
    return (hero["id"].isNothing() ? hero["heroId"] : hero["id"]).integer();
  }

  Ref<Node> cell(const Value& hero, Node* reused) {
    // A cell that the list gives back already has its children. They are only built for a new one
    // and found by name afterwards, so the names set below must match the lookups at the end.
    Ref<Node> cell(reused);
    if (!cell) {
      cell = make<Node>();
      cell->setSize(kCellWidth, kCellHeight);
      // Added first, so that it lies behind the hero. It leaves 4 free on each side: 132 by 160 in
      // a cell of 140 by 168.
      auto mark = make<Image>("common_frame_gold.png");
      mark->setName("Image_chosen");
      mark->setSize({kCellWidth - 8, kCellHeight - 8});
      mark->setPosition(kCellWidth / 2, kCellHeight / 2);
      cell->addChild(mark);
      Handle<rewardHeroItem> item = createView<rewardHeroItem>();
      item->node().setPosition(kCellWidth / 2, kCellHeight - 62);
      item->node().setName("hero");
      cell->addChild(item.node());
      auto advice = make<Text>(i18n("common_text_recommended"), 15);
      advice->setName("Text_advice");
      advice->setAnchor(0.5, 0.5);
      advice->setPosition(kCellWidth / 2, 16);
      advice->setTextColor({160, 226, 110});
      VornDAutoScaleLabel(advice.get(), kCellWidth - 12);
      cell->addChild(advice);
    }
    auto* item = cell->child("hero")->view<rewardHeroItem>();
    item->initData({{"heroId", idOf(hero)}, {"level", hero["lv"]}, {"star", hero["star"]}});
    // Set on each fill, since a reused cell still holds the handler of the hero it showed before.
    // The record is captured by value, as the reference belongs to the list's call.
    item->setDefaultHandler([this, hero](const Table&) {
      chosen_ = hero.table();
      refresh();
    });
    // Compared by id and not by record, so the frame also appears when selectedHeroData is another
    // table for the same hero.
    cell->child("Image_chosen")->setVisible(idOf(hero) == idOf(chosen_));
    // Set both ways, or a reused cell would keep the mark of an earlier hero.
    cell->child("Text_advice")->setVisible(hero["isRecommended"].isTrue());
    return cell;
  }

  void answer(const char* what, bool closes) {
    VornDPlaySound();
    // Handler and hero are copied first because closing may destroy this view, and its members
    // with it.
    Function handler = handler_;
    Value hero = chosen_;
    // Only "confirm" closes; after "detail" the panel stays open with its choice.
    if (closes) closePanel();
    handler({hero, Value(what)});
  }

  Child<Text> title_{this, "Text_title"};
  Child<Button> ok_{this, "Button_ok"};
  Child<Button> detail_{this, "Button_detail"};
  Handle<dynamicScroll> list_;
  Table heroes_, chosen_;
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
