#include "app/game/city/research/warTechnologyScrollView.h"

#include <algorithm>

#include "app/common/effects/effectNodes.h"
#include "app/common/nodes/screenFit.h"
#include "app/constdef/city/technologyDef.h"
#include "app/game/city/research/warTechnologyScrollLine.h"
#include "app/game/city/research/warTechnologyScrollSingle.h"

VIEW_CLASS(warTechnologyScrollView, .isPart = true);

namespace {

constexpr double kLayoutHeight = 1136, kTallScreen = 1000;
constexpr Size kContent{640, 3030};
constexpr double kAboveBase = 120, kLeastScroll = 50;
constexpr int kLinesZ = -2, kLineZ = -1;
constexpr const char* kEffects = "Effect/UI_effect/";

void showEffects(Node& holder, const std::vector<ParticleEffect>& effects) {
  if (Node* shown = holder.child("effects")) return VornDResetEffectNode(shown);
  holder.add(VornDCreateEffectNode(effects, kEffects))->setName("effects");
}

}  // namespace

void warTechnologyScrollView::ctor(const Args&) {
  aboveBase_ = kAboveBase;
  leastScroll_ = kLeastScroll;
  VornDDeviceFitOffset(node(), {}, kLayoutHeight);
  scroll_ = &node().at<ScrollView>("Size_ScrollView");
  if (VornDGetDeltaFitHeight(kTallScreen) > 0) {
    scroll_->setInnerSize(kContent);
    scroll_->jumpToTop();
  }
  followScrolling();
  single_->setVisible(false);
  scroll_->addChild(grayLines_, kLinesZ);
  scroll_->addChild(litLines_, kLinesZ);
  addBackgroundEffect();
  initUI();
  autoFit();
}

void warTechnologyScrollView::addBackgroundEffect() {
  showEffects(node().at("Bottom_Node_effect"),
              {{.plist = "et_zhanzhengkeji_02.plist", .pos = {12.66, -286.67}},
               {.plist = "et_chongwudhs_01.plist", .pos = {-3.78, 460.49}, .scale = {5.6, 17.86}}});
  showEffects(node().at("Top_Node_effect_bg"),
              {{.plist = "et_zhanzhengkeji_01.plist", .pos = {3.76, 234.03}},
               {.plist = "et_richangjiangli_05.plist", .pos = {5.9, 315.77}, .rotate = 180}});
}

void warTechnologyScrollView::initData(const Args& data) {
  readTree(data[0].text());
  initLines();
  initCollegeList();
}

// Searches only the earlier technologies for those that a technology requires, because the tree
// lists requirements first.
void warTechnologyScrollView::initLines() {
  for (auto icon = arrTechnologyIcon_.begin(); icon != arrTechnologyIcon_.end(); ++icon) {
    const Table needed = module<technologyCtrl>().getTechnologyDetails(icon->id, 0).tech();
    for (const Value& condition : needed.values()) {
      const auto found = std::find_if(arrTechnologyIcon_.begin(), icon, [&](const Icon& earlier) {
        return earlier.id == condition["tid"];
      });
      if (found != icon) addLine(*icon, *found);
    }
  }
}

void warTechnologyScrollView::addLine(const Icon& icon, const Icon& needed) {
  auto line = createView<warTechnologyScrollLine>(make<Node>());
  line.node()->setPosition(icon.base->x(), icon.base->y() + aboveBase_);
  scroll_->addChild(line.node(), kLineZ);
  line->initData({.id = icon.id,
                  .toid = needed.id,
                  .type = treeType_,
                  .pos = needed.base->position() - icon.base->position()},
                 grayLines_.get(), litLines_.get());
}

Handle<researchTreeSingle> warTechnologyScrollView::makeSingle() {
  return createView<warTechnologyScrollSingle>(single_->clone());
}
