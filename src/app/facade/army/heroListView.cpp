#include "app/facade/army/heroListView.h"

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/services/sound.h"
#include "app/facade/army/rewardHeroItem.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(heroListView);

namespace {

constexpr double kCellWidth = 140, kCellHeight = 184;
constexpr Color kAdvice{160, 226, 110}, kDuty{255, 190, 120}, kPlain{201, 180, 140};

Ref<Node> makeCell() {
  auto cell = make<Node>();
  cell->setSize(kCellWidth, kCellHeight);
  cell->setSwallowsTouches(false);
  auto mark = make<Image>("common_frame_gold.png");
  mark->setName("Image_chosen");
  mark->setSize({kCellWidth - 8, kCellHeight - 8});
  mark->setPosition(kCellWidth / 2, kCellHeight / 2);
  cell->addChild(mark);
  Handle<rewardHeroItem> hero = createView<rewardHeroItem>();
  hero->node().setPosition(kCellWidth / 2, kCellHeight - 62);
  hero->node().setName("hero");
  hero->setHeroUnTouch();
  hero->setNameBestSize({kCellWidth - 6, 44});
  cell->addChild(hero.node());
  auto note = make<Text>("", 16);
  note->setName("Text_note");
  note->setAnchor(0.5, 0.5);
  note->setPosition(kCellWidth / 2, 12);
  cell->addChild(note);
  return cell;
}

}  // namespace

int heroListView::idOf(const Value& hero) {
  return (hero["id"].isNothing() ? hero["heroId"] : hero["id"]).integer();
}

void heroListView::setHeroes(const Table& heroes, const Table& chosen) {
  heroes_ = heroes;
  chosen_ = chosen;
  refresh();
}

void heroListView::refresh() {
  Point place = scroll().offset();
  init(heroes_, [this](int, const Value& hero, Node* reused) { return cell(hero, reused); },
       {kCellWidth, kCellHeight});
  scroll().setOffset(place);
}

Ref<Node> heroListView::cell(const Value& hero, Node* reused) {
  Ref<Node> cell = reused ? Ref<Node>(reused) : makeCell();
  auto* item = &cell->at("hero").as<rewardHeroItem>();
  item->initData({{"heroId", idOf(hero)}, {"level", hero["lv"]}, {"star", hero["star"]}});
  cell->onClick([this, hero] {
    VornDPlaySound();
    chosen_ = hero.table();
    refresh();
    handle_(chosen_);
  });
  cell->at("Image_chosen").setVisible(idOf(hero) == idOf(chosen_));
  VornDSetGray(&item->node(), hero["isMissing"].isTrue(), true);
  bool isAppointed = hero["isAppointed"].isTrue(), isRecommended = hero["isRecommended"].isTrue();
  auto* note = &cell->at<Text>("Text_note");
  note->setText(isAppointed     ? i18n("common_text_appointed")
                : isRecommended ? i18n("common_text_recommended")
                                : hero["note"].text());
  note->setTextColor(isAppointed ? kDuty : isRecommended ? kAdvice : kPlain);
  VornDAutoScaleLabel(note, kCellWidth - 12);
  return cell;
}
