#include "app/game/chat/mail/mailNoticeView.h"

#include <algorithm>
#include <utility>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/battle/fightOutcome.h"
#include "app/facade/battle/mailReports.h"
#include "app/facade/progress/momentView.h"
#include "app/game/chat/mail/mailTexts.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/player/ownUid.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(mailNoticeView);
VIEW_SAMPLE(mailNoticeView, [] {
  Value last;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mailTexts::isReport(mail)) last = mail;
  return Args{last};
});
VIEW_PHASE(mailNoticeView, goods, [] {
  const Table data{{"title", Table{{"key", "mail_goods_came"}, {"name", "[HBL] Mert_Can"}}},
                   {"goods", Table::list({Table{{"id", gIDDef::FOOD}, {"num", 246000}},
                                          Table{{"id", gIDDef::WOOD}, {"num", 118000}}})}};
  return Args{
      Table{{"property", Table{{"mailType", gMailType::RESOURCE_HELP_REPORT}, {"data", data}}}}};
});

namespace {

// From the top of the screen: in the title of a panel, or below what the main screen has there, or
// the call to a rally.
constexpr double kOnPanel = 42, kOnMainScreen = 222, kBelowCall = 350;
constexpr int kSound = 2;
constexpr double kStay = 4.5, kSlide = 0.35, kMakeWay = 0.2;
constexpr double kUnheard = 0.5;  // a tap that was meant for what lay there

// From the top of the screen. A call lies above whatever else is open, and opens at any time.
double placeNow() {
  const basePanel* top = VornDCurrentTopPanelFromManager();
  return !top ? kOnMainScreen : top->notBlockQueue ? kBelowCall : kOnPanel;
}

// Amounts are coloured for dark plates.
void writeOnPaper(Text& amount, double change) {
  constexpr Color kInk{63, 40, 18}, kGood{36, 96, 15}, kBad{150, 32, 12};
  amount.setOutline({}, 0);
  amount.setTextColor(change > 0 ? kGood : change < 0 ? kBad : kInk);
}

}  // namespace

void mailNoticeView::ctor(const Args& params) {
  if (params[0].isTable()) showMail(params[0]);
}

void mailNoticeView::showMail(const Mail& mail) {
  mail_ = mail;
  const Table data = mail.property().data();
  const bool isFight = mailTexts::isReport(mail) && mailTexts::hasFought(mail);
  const bool isLost = isFight && !mailFunctions::isOwnSuccess(mail);
  node().at("Image_kind").showFrame(mailTexts::picture(mail));
  for (const char* line : {"Text_title", "Text_won", "Text_lost"}) {
    const std::string_view wanted = !isFight ? "Text_title" : isLost ? "Text_lost" : "Text_won";
    node().at<Text>(line).setText(line == wanted ? mailTexts::title(mail) : "");
  }

  // Scouts list soldiers, who are somebody else's.
  const bool isScouts = mail.property().mailType() == gMailType::SCOUT_REPORT;
  const Table goods = isScouts ? Table() : data[isFight ? "spoils" : "goods"].table();
  const std::string about =
      isFight ? i18n(isLost ? "battle_lost" : "battle_won") : mailTexts::text(mail);
  node().at<Text>("Text_about").setText(goods.isEmpty() ? about : "");
  constexpr int kMost = 3;
  constexpr double kScale = 0.86, kGap = 10;
  Node& row = node().at("Node_goods");
  const bool isOthers = mail.property().sender() == ownUid();
  double x = 0;
  for (int i = 1; i <= std::min(goods.size(), kMost); ++i) {
    Node* cell = row.add(makeSpoilCell(goods[i], isOthers));
    cell->setScale(kScale);
    writeOnPaper(cell->at<Text>("Text_amount"), isOthers ? 0 : goods[i]["num"].num());
    const double width = spoilWidth(*cell) * kScale;
    cell->setX(VornDFIsRA() ? -x - width / 2 : x + width / 2);
    x += width + kGap;
  }
}

void mailNoticeView::show(Fn<void()> gone) {
  gone_ = std::move(gone);
  const Display& display = Stage::get().display();
  const double from = placeNow();
  node().setPosition(display.width / 2, display.height - from);
  node().setName(Key(momentView::kNote));
  alertLayer()->addChild(Ref<Node>(&node()), 1);
  const bool isFight = mailTexts::isReport(mail_);
  isFight ? playFightOutcome(mailFunctions::isOwnSuccess(mail_))
          : (void)VornDPlaySound(soundFileRead::getNormalSound(kSound));
  note_->setOpacity(0);
  note_->setY(note_->y() + from);
  note_->run(sequence(
      {parallel({moveBy(kSlide, {0, -from}).eased(curve::easeOutBack), fadeIn(kSlide / 2)}),
       delay(kStay), [this] { leave(); }}));
  node().every(kMakeWay / 2, [this, way = from - kBelowCall](double) mutable {
    if (way == 0 || placeNow() != kBelowCall) return;
    node().run(moveBy(kMakeWay, {0, std::exchange(way, 0)}));
  });
  node().after(kUnheard, [this] {
    bindClick(node().at("Image_note"), [this] {
      leave();
      mailFunctions::doRequestMailReport(mail_.getID(), {}, 0);
    });
  });
}

void mailNoticeView::leave() {
  note_->stopActions();
  note_->run(sequence({parallel({moveBy(kSlide, {0, 60}), fadeOut(kSlide)}), [this] {
                         const Fn<void()> gone = gone_;
                         node().removeFromParent();
                         if (gone) gone();
                       }}));
}
