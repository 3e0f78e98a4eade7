/*
 * Runs the merging screen in two modes: for gems of the bag, with a strip of levels to choose
 * from, or for one gem in a hole, without the strip. Choosing a level or a change of the bag leads
 * to setToMid, which derives the result, the slots, the buttons and the texts from the current
 * gem. A merge request runs behind a loading mark, which doubles as the sign that an answer is
 * awaited. After a success canPlayMergeAni stays false until the effect has ended, which blocks
 * further merges and makes bagChanged wait.
 */
#include "app/game/items/warGem/wargemCompositeView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelInUse.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemCompositeView);
VIEW_SAMPLE(wargemCompositeView, [] { return Args{930301}; });
VIEW_PHASE(wargemCompositeView, inlaid, [] {
  return Args{930103, true, Table{{"lv", 0}, {"idx", 1}}};
});

namespace {

constexpr int maxIndex = 10;  // higher levels are locked
constexpr double kCellWidth = 120, kStripWay = 560, kScrollSeconds = 0.3;
constexpr double kScreenWidth = 640, kMergeX = 480;
constexpr double kGlowTurn = 30;  // seconds per full turn
constexpr double kWallPitch = 366.5;
constexpr double kLowScreen = 960, kDesign = 1136;
constexpr double kMergeSeconds = 1.5, kEnterSeconds = 0.5;
constexpr int kMergeSound = 5;
constexpr Color kEnough{110, 225, 90}, kShort{255, 122, 100};
// The order must match Slot, because ctor uses its values as indexes into slots_.
constexpr const char* kSlots[] = {"CCS_wargemCompositeSingle_right",
                                  "CCS_wargemCompositeSingle_top", "CCS_wargemCompositeSingle_left",
                                  "CCS_wargemCompositeSingle_bottom"};
enum Slot { kRight, kTop, kLeft, kBottom };

}  // namespace

void wargemCompositeView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3892"));
  extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_title")->setFontSize(24);
  Button& shop = node().at<Button>("Top_Button_help");
  shop.setTitle(i18n("common_text_3882"));
  VornDAutoScaleButtonText(&shop, 140);
  if (gzym()) VornDAutoScaleButtonText(mergeAll_.get(), 180);
  bindClick(shop, [] { openPanel("vipBuyView", {gItemType::WAR_GEM}); });
  merge_->onClick([this] { btnClickCallBack(false); });
  mergeAll_->onClick([this] { btnClickCallBack(true); });
  for (const char* name : kSlots)
    slots_.push_back(extendedChild<wargemCompositeSingle>(*this, name));
  node().at("Node_group").setGroupID(wargemCompositeSingle::kTipGroup, true);
  slots_[kLeft]->toggleTipsPos();
  slots_[kTop]->lowerTip();  // on short screens the title is right above it
  if (Node* glow = node().find("Image_glow")) glow->run(repeatForever(rotateBy(kGlowTurn, -360)));
  strip_->setInertia(0.8);
  initPointAndSize();
}

void wargemCompositeView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_MERGE_RSP", [this](const Table& m) { answered(m); });
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA_BAG", [this](const Table&) { bagChanged(); });
}

// Changes during a merge are shown together with its effect or after it. Other changes come from a
// shop over this screen, or from a late answer to an earlier request, and are shown immediately.
void wargemCompositeView::bagChanged() {
  const bool isMerging = isWaiting() || !canPlayMergeAni;
  if (!isMerging || panelInUse() != this) showNow();
}

void wargemCompositeView::showNow() {
  // The hole is read again instead of relying on curMid, because a merge puts a gem with another
  // id into it. An id of 0 closes the screen.
  const int gem = inlay ? gemInside(otherData) : curMid;
  gem ? setToMid(gem) : closePanel();
}

void wargemCompositeView::onEnterPanel() { enterAction(kEnterSeconds); }

// Repeats the wall in the background up to both ends of the screen, and scales everything down on
// short screens.
void wargemCompositeView::initPointAndSize() {
  const double height = Stage::get().display().height;
  Node& tile = node().at("Center_Node_bg");
  auto copyAt = [&](double y) {
    Node* copy = tile.parent()->add(make<Node>(), tile.z());
    copy->setPosition(kScreenWidth / 2, y);
    for (const Ref<Node>& part : tile.children()) copy->addChild(part->clone());
  };
  const double at = tile.y();
  // The tile already covers half a pitch on either side of its centre, so only the rest needs
  // copies. With a height of 1136 and the tile at 568, 384.75 is left on each side, which takes
  // two copies above and two below.
  const int above = int(std::ceil((height - at - kWallPitch / 2) / kWallPitch));
  const int below = int(std::ceil((at - kWallPitch / 2) / kWallPitch));
  for (int k = 1; k <= above; ++k) copyAt(at + k * kWallPitch);
  for (int k = 1; k <= below; ++k) copyAt(at - k * kWallPitch);
  // A height of 900 gives a scale of about 0.79. From 960 upwards the layout keeps its size.
  if (height < kLowScreen) node().at("Node_Adapt").setScale(height / kDesign);
}

void wargemCompositeView::initData(const Args& data) {
  const int gem = data[0].integer();
  // Once true it stays true, so a later call without the flag leaves the screen in the mode for
  // holes.
  inlay = inlay || data[1].isTrue();
  otherData = data[2].table();
  initBtnStatus();
  initScroll(gem);
  if (inlay) return setToMid(gem);
  const int level = warGemltCtrl::gemLevel(gem);
  // A gem whose level has no cell in the strip selects nothing, and the middle stays as it was.
  if (level >= 1 && level <= int(cells_.size()))
    itemClickCallBack(gem, level, *cells_[std::size_t(level - 1)]);
}

void wargemCompositeView::initBtnStatus() {
  mergeAll_->setVisible(!inlay);
  hint_->setVisible(inlay);
  merge_->setX(VornDFPosXForRight(inlay ? kScreenWidth / 2 : kMergeX));
}

// ---- the strip of levels

int wargemCompositeView::stripLength() const { return module<warGemCtrl>().getGemListMax(); }

void wargemCompositeView::initScroll(int gemId) {
  node().at("Node_strip").setVisible(!inlay);
  if (inlay) return;
  const int levels = stripLength(), kind = warGemltCtrl::gemKind(gemId);
  // The inner area is never narrower than the strip itself. Twelve levels need 1440.
  const double width = std::max(levels * kCellWidth, strip_->width());
  strip_->setInnerSize({width, strip_->height()});
  for (int level = 1; level <= levels; ++level) {
    // Cells are made once and kept. Later calls add cells only if the strip has become longer, but
    // place all of them again.
    if (level > int(cells_.size())) {
      cells_.push_back(createView<wargemCompositeListSingle>());
      wargemCompositeListSingle& cell = *cells_.back();
      cell.setClickCallBack([this](int gem, int place, wargemCompositeListSingle& tapped) {
        return itemClickCallBack(gem, place, tapped);
      });
      strip_->addChild(cells_.back().node());
      cell.initData(kind + level, level, level > maxIndex, false);
    }
    const double x = kCellWidth * (level - 1);
    Node& cell = cells_[std::size_t(level - 1)]->node();
    // Cells may be wider than their pitch, so they are shifted to centre them on it. A cell 140
    // wide has an edge of 10, which puts level 2 at 120 - 10 = 110. In a mirrored layout the
    // levels run from the right end instead.
    const double edge = (cell.width() - kCellWidth) / 2;  // empty margin of the cell
    cell.setPosition((VornDFIsRA() ? width - x - kCellWidth : x) - edge, stripY());
  }
  // Returns the strip to where refreshMerged found it. The offset is then dropped, so that it
  // applies only once.
  if (savedOffset_) strip_->setInnerPosition(*savedOffset_);
  savedOffset_.reset();
}

bool wargemCompositeView::itemClickCallBack(int gemId, int level, wargemCompositeListSingle& cell) {
  if (selected_ && selected_ != &cell) selected_->setLightShow(false);
  selected_ = &cell;
  cell.setLightShow(true);
  // Turns the level into a scroll position: level 1 gives 0, level 3 gives 240 / 560, about 43
  // percent, and level 6 would give 107, which is cut to 100.
  const double percent = std::clamp(100 * kCellWidth * (level - 1) / kStripWay, 0.0, 100.0);
  strip_->scrollToPercent(VornDFIsRA() ? 100 - percent : percent, kScrollSeconds, false);
  setToMid(gemId);
  return true;
}

// ---- the gem that is merged

void wargemCompositeView::setToMid(int gemId) {
  const int before = std::exchange(curMid, gemId);
  // When the gem in the hole gives way to another, the merge button suddenly offers something new.
  // This records it, and btnClickCallBack then asks whether a tap was meant for that offer. The
  // first gem shown and a refresh of the same gem do not count.
  if (inlay && before != 0 && before != gemId) nextLevel_.hasCome();
  toMid = warGemltCtrl::getGemMaterialIDAfterMerge(gemId);
  std::vector<Material> materials;
  // The gem in the hole is material too, so it is added to the count: with two in the bag, three
  // are owned.
  for (const GemStack& material : warGemltCtrl::getGemMaterialList(toMid))
    materials.push_back({material.id(), int(material.count()),
                         module<warGemCtrl>().getItemCount(material.id()) + (inlay ? 1 : 0)});
  setMaterialItemInfo(materials);
  setBaseItemInfo();
  updateScroll();
}

void wargemCompositeView::setMaterialItemInfo(const std::vector<Material>& materials) {
  const auto own = std::ranges::find(materials, curMid, &Material::id);
  // If the current gem is not among the materials, `needed` stays 0. Both buttons are then
  // disabled and all slots are locked.
  const Material material = own == materials.end() ? Material() : *own;
  enable = material.needed > 0 && material.owned >= material.needed;
  for (Button* button : {&*merge_, &*mergeAll_}) button->setEnabled(enable);
  // Slot j stands for the j-th gem needed. With three needed and two owned, slots 1 and 2 are
  // filled, slot 3 is missing and slot 4 is locked.
  for (int j = 1; j <= int(slots_.size()); ++j)
    slots_[std::size_t(j - 1)]->initData(curMid, material.owned < j, material.needed < j);
}

void wargemCompositeView::setBaseItemInfo() {
  const bool hasNext = toMid > 0;
  Node &disc = node().at("Sprite_next_bg"), &icon = node().at("Sprite_next_icon");
  for (Node* part : {&disc, &icon, &node().at("Text_next_lv"), &node().at("Image_next_lv")})
    part->setVisible(hasNext);
  setChildText(node(), "Text_name", wargemResRead::getName(curMid));
  setChildText(node(), "Text_attribute",
               hasNext ? wargemResRead::getAttrByID(toMid) : i18n("common_text_3900"));
  // Without a next gem its parts are hidden, and there is no id to look up pictures or a level
  // for.
  if (!hasNext) return;
  disc.showFrame(wargemResRead::getBgRound(toMid));
  icon.showFrame(wargemResRead::getIcon(toMid));
  setChildText(node(), "Text_next_lv",
               i18n("common_text_100", {{"lv", wargemResRead::getLevel(toMid)}}));
}

void wargemCompositeView::updateScroll() {
  // The index starts at 0, so this is the same limit as in initScroll: index 10 is level 11, the
  // first locked one.
  for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i]->updateView(int(i) >= maxIndex);
  hint_->setVisible(inlay && toMid > 0);
  if (!inlay) return;
  hint_->setText(i18n(enable ? "common_text_4090" : "common_text_4091"));
  hint_->setTextColor(enable ? kEnough : kShort);
}

// ---- merging

// A merge is waiting for its answer as long as the loading mark shows. The mark disappears with any
// answer, and also when the answer gets lost.
bool wargemCompositeView::isWaiting() const { return bool(VornDGetLoading(this)); }

void wargemCompositeView::btnClickCallBack(bool mergesAll) {
  // A tap that was not meant for a new offer, or that comes during the effect, only makes a sound.
  // While an answer is awaited a tap does nothing at all.
  if (!nextLevel_.isMeant() || !canPlayMergeAni) return (void)VornDPlaySound();
  if (isWaiting()) return;
  // The mark must be up before the answer arrives, because `answered` ignores a reply that finds
  // no mark.
  VornDCreatrNewLoading(this);
  warGemCtrl& gems = module<warGemCtrl>();
  // A gem in a hole is addressed by the hole's place, while merges in the bag are addressed by the
  // gem to be made.
  merging_ = inlay       ? gems.reqMergeInPanel(otherData.lv(), otherData.idx())
             : mergesAll ? gems.reqMergeAllInBag(toMid)
                         : gems.reqMergeInBag(toMid);
  merging_.then(own([this](const Answer& answer) {
    if (answer.message) return;  // `answered` handles the answer
    // The mark has to go first, because bagChanged shows nothing on this screen while isWaiting is
    // true. Changes held back during the request are then shown.
    VornDCloseLoading(this);
    bagChanged();
  }));
}

// Shows how a merge has ended. Ignores a late answer to an earlier request.
void wargemCompositeView::answered(const Table& reply) {
  if (merging_.isRunning() || !isWaiting()) return;
  VornDCloseLoading(this);
  if (!(reply["err"] == gErrDef::Err_None)) {
    showGemRefusal(reply);
    return bagChanged();
  }
  // The effect goes first, as it clears canPlayMergeAni. From then on bag messages wait for its
  // end, while onMsgRsp still shows the result of the merge at once.
  addMergeEffect();
  onMsgRsp();
}

void wargemCompositeView::onMsgRsp() { refreshMerged(); }

void wargemCompositeView::refreshMerged() {
  // Saved before initScroll, which uses it up. showNow is called directly because bagChanged would
  // hold back during the effect.
  savedOffset_ = strip_->innerPosition();
  initScroll(curMid);
  showNow();
}

Ref<Timeline> wargemCompositeView::playMerge() {
  VornDPlaySound(soundFileRead::getWarGemSound(kMergeSound));
  // Whoever calls playMerge must set this to true again later, as addMergeEffect does, or the
  // merge buttons stay without effect.
  canPlayMergeAni = false;
  return playTimeline(node(), "wargemCompositeView", {.isLooped = false});
}

void wargemCompositeView::addMergeEffect() {
  playMerge();
  node().after(kMergeSeconds, [this] {
    // Set before bagChanged, which would otherwise hold back the changes that arrived during the
    // effect.
    canPlayMergeAni = true;
    bagChanged();
  });
}

// ---- entering

void wargemCompositeView::turnIn(Node& part, double delay) {
  // Stops an entrance that is still running. The new one ends at fixed values, scale 1 and
  // rotation 0, so it can start from any state.
  part.stopActions();
  part.setRotation(-180);
  part.setScale(0);
  part.setOpacity(0);
  part.run(parallel({scaleTo(0.5 * delay, 1), rotateTo(0.5 * delay, 0), fadeIn(delay)}));
}

void wargemCompositeView::enterAction(double delay) {
  turnIn(node().at("Sprite_next_bg"), delay);
  for (const Handle<wargemCompositeSingle>& slot : slots_) slot->enterAction(delay);
}
