/*
 * Shows one group of stationed troops, folded to a line or unfolded with its soldiers, heroes and
 * pets. initData stores the troops and then folds or unfolds the row; later a tap switches it
 * through toggle. fold and unfold both set height_, and toggle then calls resized_ so that the
 * owner can read it again. The panel with the details exists only while the row is unfolded.
 */
#include "app/game/city/embassy/reinforcementsSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/sound.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/facade/world/navigation.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(reinforcementsSingle, .isPart = true);

namespace {

constexpr double kWidth = 600, kHeroX = 200, kPanelX = 20, kGap = 30;

}  // namespace

void reinforcementsSingle::ctor(const Args&) {
  Button& home = node().at<Button>("Button_home");
  home.setTitle(i18n("common_text_302"));
  bindCellTap(home, own([this] {
                // The second of two quick taps may hit the next row, which has moved up.
                if (!isSecondTap()) module<kingdomMapCtrl>().reqBackQueueById(qid_);
              }));
  Node& place = node().at("Text_pos");
  bindCellTap(place, own([this] { gotoHome(); }));
  place.setSwallowsTouches(true);  // a tap on the rest of the row folds it
  // Touches pass through the frame, so that a drag that begins on it can still reach the list.
  frame_->setSwallowsTouches(false);
  frame_->onTouch([this](const Touch& touch) { toggle(touch); });
  height_ = frame_->height();
  fold();
}

void reinforcementsSingle::initData(const StationedTroops& troops, bool isFold) {
  troops_ = troops;
  qid_ = troops.qid();
  setChildText(node(), "Text_name", troops.name());
  VornDGetHeadFromManager(&node().at("Image_head"), troops.headIcon(), troops.avatar(), false,
                          troops.uid());
  setChildText(node(), "Text_power",
               i18n("common_text_555", {{"count", thousandsText(troops.totalPower())}}));
  Text& place = node().at<Text>("Text_pos");
  place.setText(i18n("common_text_2155", {{"x", troops.pos()["x"]}, {"y", troops.pos()["y"]}}));
  VornDDrawTextUnderLine(place, {105, 180, 230}, 3);
  setChildText(node(), "Text_count",
               i18n("common_text_556", {{"count", thousandsText(getTotalArmyCount())}}));
  // Comes last, because unfold builds its panel from troops_.
  isFold ? fold() : unfold();
}

double reinforcementsSingle::getTotalArmyCount() const {
  double total = 0;
  for (const Value& group : troops_.armylist().values()) total += group["num"].num();
  return total;
}

void reinforcementsSingle::toggle(const Touch& touch) {
  // Only a finished tap counts, so a drag that begins on the row doesn't switch it.
  if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
  // A touch on a part of the frame that the list has scrolled out of view is dropped.
  if (!VornDIsNodeVisibleOnScroll(*frame_, scroll_.get(), touch)) return;
  VornDPlaySound();
  isFold_ ? unfold() : fold();
  // The height has to be up to date before the owner is told.
  resized_();
}

void reinforcementsSingle::fold() {
  isFold_ = true;
  arrow_->setRotation(0);
  ground_->setVisible(false);
  bottom_->setVisible(false);
  showPicture(false);
  // The panel is removed and not just hidden; unfold builds a new one.
  if (panel_) panel_->removeFromParent();
  panel_ = nullptr;
  height_ = frame_->height();
}

void reinforcementsSingle::unfold() {
  isFold_ = false;
  arrow_->setRotation(VornDFIsRA() ? -90 : 90);
  showPicture(true);
  Handle<commonTroopsPanel> panel = createView<commonTroopsPanel>();
  panel->initData(Table{{"armys", troops_.armylist()},
                        {"heros", troops_.heros()},
                        {"pets", troops_.pets()},
                        {"width", kWidth},
                        {"heroItemPosx", kHeroX}});
  panel_ = panel.node();
  // With a panel of 300, no extra height and the line at 10, low is 300 and below is 40. The
  // bottom goes to -340, the ground is 340 high, and a frame of 100 makes the row 440 high. The
  // positions are negative because the details hang below the line.
  const double low = panel->getContentSize().height + extraHeight();
  frame_->addChild(panel_);
  panel_->setPosition(kPanelX, -low);
  const double below = kGap + line_->y();
  bottom_->setVisible(true);
  bottom_->setY(-low - below);
  ground_->setVisible(true);
  ground_->setSize(kWidth, low + below);
  height_ = frame_->height() + low + below;
}

void reinforcementsSingle::gotoHome() {
  // Without a position the tap does nothing.
  if (troops_.pos().isEmpty()) return;
  VornDGotoWorldMapPoint(troops_.pos(), true);
  // This also closes the panel that holds the row, so nothing of the row is read afterwards.
  VornDRemoveAllPanelFromManager();
}
