/*
 * Shows heroes as a grid of cells and keeps track of the chosen one. setHeroes stores the data,
 * and refresh builds the cells from it, reusing old ones where the list offers them. A click
 * changes the choice, refreshes the grid and then tells the owner through handle_.
 */
#include "app/facade/army/heroListView.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/facade/army/rewardHeroItem.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(heroListView);

namespace {

constexpr double kCellWidth = 140, kCellHeight = 202;
constexpr double kFrameTop = 202, kFrameBottom = -6, kNoteHeight = 30;
constexpr Color kAdvice{160, 226, 110}, kDuty{255, 190, 120}, kPlain{201, 180, 140};

class heroListCell : public View {
 public:
  void show(const Value& hero, bool isChosen) {
    hero_->initData(
        {{"heroId", heroListView::idOf(hero)}, {"level", hero["lv"]}, {"star", hero["star"]}});
    // Set on each show, since a reused cell may still be grey from another hero.
    VornDSetGray(&hero_->node(), hero["isMissing"].isTrue(), true);
    chosen_->setVisible(isChosen);
    bool isAppointed = hero["isAppointed"].isTrue(), isRecommended = hero["isRecommended"].isTrue();
    // An appointment outranks a recommendation, and both outrank the hero's own note.
    note_->setText(isAppointed     ? i18n("common_text_appointed")
                   : isRecommended ? i18n("common_text_recommended")
                                   : hero["note"].text());
    note_->setTextColor(isAppointed ? kDuty : isRecommended ? kAdvice : kPlain);
    // The frame only includes the note if there is one.
    const double bottom = note_->text().empty() ? kNoteHeight : kFrameBottom;
    // With a note the frame spans -6 to 202, so it is 208 high with its centre at 98. Without one
    // it starts at 30: 172 high, centre at 116.
    chosen_->setSize(chosen_->width(), kFrameTop - bottom);
    chosen_->setY((kFrameTop + bottom) / 2);
  }

 protected:
  void ctor(const Args&) override {
    // Lets the list scroll even if the drag starts on a cell.
    node().setSwallowsTouches(false);
    hero_ = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_hero");
    hero_->setHeroUnTouch();
    hero_->setNameBestSize({kCellWidth - 6, 44});
  }

 private:
  Child<Node> chosen_{this, "Image_chosen"};
  Child<Text> note_{this, "Text_note"};
  Handle<rewardHeroItem> hero_;
};

VIEW_CLASS(heroListCell);

}  // namespace

int heroListView::idOf(const Value& hero) {
  // Records may name the id either way; `id` wins if both are there.
  return (hero["id"].isNothing() ? hero["heroId"] : hero["id"]).integer();
}

void heroListView::setHeroes(const Table& heroes, const Table& chosen) {
  heroes_ = heroes;
  chosen_ = chosen;
  refresh();
}

void heroListView::refresh() {
  const bool isFirst = !list_;
  // Read before init rebuilds the list, so that a click doesn't make the player lose the place.
  // The first time, there is no place to restore.
  const Point place = scroll().offset();
  init(heroes_, [this](int, const Value& hero, Node* reused) { return cell(hero, reused); },
       {kCellWidth, kCellHeight});
  if (!isFirst) scroll().setOffset(place);
}

Ref<Node> heroListView::cell(const Value& hero, Node* reused) {
  Handle<heroListCell> cell =
      reused ? Handle<heroListCell>(reused->view<heroListCell>()) : createView<heroListCell>();
  cell->show(hero, idOf(hero) == idOf(chosen_));
  cell->node().onClick([this, hero] {
    VornDPlaySound();
    // The choice is stored before refresh, because the cells compare themselves with chosen_ to
    // show the frame.
    chosen_ = hero.table();
    refresh();
    handle_(chosen_);
  });
  return Ref<Node>(&cell->node());
}
