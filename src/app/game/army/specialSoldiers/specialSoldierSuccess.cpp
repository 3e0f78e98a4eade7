// Shows that a soldier has been evolved.
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/army/specialSoldiers/specialSoldierRules.h"
#include "app/state/city/armyDesRead.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kNameWidth = 400, kBadgeGap = 5;

class specialSoldierSuccess : public touchBaseView, public flowScreen {
 public:
  void ctor(const Args&) override {
    VornDCreatAnimation(className(), &node(), false);
    VornDPlaySound("specialist");
    node().at("Node_effect_bg").addChild(VornDCreatAnimation("specialSoldier_Effect_bg").node);
    nameGround_->setRotation(VornDFIsRA() ? -90 : nameGround_->rotation());
    keepEffectSize();
    // A tap anywhere closes the screen, even one on the soldier.
    node().onTouch([this](const Touch& touch) {
      // A touch counts when it ends as a tap, so dragging a finger across the screen doesn't close
      // it.
      if (touch.phase == TouchPhase::Ended && touch.isTap()) closeByPlayer();
    });
  }

  // `data`: the soldier's id.
  void initData(const Args& data) override {
    const Value armyId = data[0];
    const std::string portrait = armyDesRead::getPortrait(armyId);
    for (const char* body : {"Image_body", "Sprite_body_1", "Sprite_body_2"})
      node().at(body).showFrame(portrait);
    auto item = extendedChild<soldierItem>(*this, "CCS_soldierItem");
    item->initData(armyId, module<armyCtrl>().getArmySpecialInfo(armyId));
    Node* name = item->getMember("Text_name");
    Node* badge = item->getMember("Sprite_lv");
    if (!name || !badge) return;
    // The name is fitted first because centring the row and sizing the ground below both depend on
    // the name's width.
    VornDAutoScaleLabel(name, kNameWidth);
    VornDToCenterEx({badge, name}, 0, VornDFIsRA(), kBadgeGap, true);
    nameGround_->setX(badge->x());
    // In the right-to-left case the ground is turned by -90 degrees, so its height runs along the
    // name. The name's width plus 50 therefore goes into the height, with 30 as the thickness: a
    // name of 200 gives 250, and one of 400 or more gives 450.
    nameGround_->setSize(30, std::min(name->width(), kNameWidth) + 50);
  }

 private:
  // Keeps the light at its original size when the screen is scaled.
  void keepEffectSize() {
    // Undoes the scale of ccsView for Node_effect. With a view at x 100 and scale 2, an effect at
    // x 300 gets scale 0.5 and x 100, and 100 + 2 * 100 is 300 again. A missing view counts as
    // scale 1 and changes nothing.
    const Node* view = node().child("ccsView");
    const double scale = view ? view->scale() : 1;
    if (scale == 1) return;
    Node& effect = node().at("Node_effect");
    effect.setScale(1 / scale);
    effect.setPosition((effect.x() - view->x()) / scale, (effect.y() - view->y()) / scale);
  }

  Child<Node> nameGround_{this, "Image_name_bg"};
};
VIEW_CLASS(specialSoldierSuccess, .height = 960);
VIEW_SAMPLE(specialSoldierSuccess, [] { return Args{405}; });

}  // namespace
