#include "app/facade/city/cityOverlays.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/widgets/sidesScale9Node.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildName.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kWindow = 480;  // side of the square around the building that stays clear
constexpr int kBehind = -1, kNameZ = 10000;
constexpr const char* kBorder = "common_troopdetail_frame_black.png";
const Key kMask("_bg"), kTopBorder("_bgTopBorder"), kBottomBorder("_bgBottomBorder");

Size screen() { return {Stage::get().display().width, Stage::get().display().height}; }

// The point that is `way` below the upper edge of a screen 1136 points high. On other screens the
// distance is scaled, and on screens lower than `designH` the point is a little higher.
Point belowTop(double way, double designH) {
  const double height = screen().height;
  return {screen().width / 2, height - height / 1136 * way + (height < designH ? 50 : 0)};
}

// ---- the mask that darkens the screen around a building

struct MaskPlace {
  double top;         // how far the mask reaches above the screen
  double borderDrop;  // from the top of the mask down to the upper border
};
constexpr MaskPlace kPanelMask{0, 26};

Sprite* addBorder(Node& mask, Key name, double rotation) {
  Ref<Sprite> border = make<Sprite>(kBorder);
  border->setName(name);
  border->setAnchor(1, 0.5);
  border->setOpacity(178.5);
  border->setRotation(rotation);
  border->setScaleY(mask.width() / border->height());
  return mask.add(border);
}

sidesScale9Node* addMask(Node& self, Size size, const Rect& window, double top) {
  Ref<sidesScale9Node> mask =
      make<sidesScale9Node>("common_zhezhao.png", Rect{4, 4, 96, 96}, size, window);
  mask->setName(kMask);
  mask->setSubSpritesOpacity(128);
  mask->setAnchor(0.5, 1);
  mask->setPosition(screen().width / 2, screen().height + top);
  addBorder(*mask, kTopBorder, -90);
  addBorder(*mask, kBottomBorder, 90)->setPosition(size.width / 2, 0);
  return self.add(mask, kBehind);
}

// Sizes the mask and its two borders, which never reach into the clear square.
void updateMask(Node& self, double bottomHeight, Point middle, const MaskPlace& place) {
  const Size size{screen().width, screen().height - bottomHeight};
  const double windowTop = screen().height - middle.y - kWindow / 2;
  const Rect window{middle.x - kWindow / 2, windowTop, kWindow, kWindow};
  auto* mask = static_cast<sidesScale9Node*>(self.child(kMask));
  if (mask)
    mask->setSize(size, window);
  else
    mask = addMask(self, size, window, place.top);
  Node *top = mask->child(kTopBorder), *bottom = mask->child(kBottomBorder);
  top->setPosition(size.width / 2, size.height - place.borderDrop);
  top->setScaleX(std::min(1.0, windowTop / top->width()));
  const double below = std::max(0.0, size.height - windowTop - kWindow);
  bottom->setScaleX(std::min(1.0, below / bottom->width()));
}

// ---- names

// Shows and hides the name when a message asks for it, as long as the node is on the stage.
class nameOnTouch : public View {
 public:
  BuildName param;

  void onEnter() override {
    VornDAddMessage(this, "MESSAGE_SHOW_NAME_ON_TOUCH", [this](const Table&) { show(); });
    VornDAddMessage(this, "MESSAGE_HIDE_NAME_ON_TOUCH", [this](const Table&) {
      if (label_) label_->setVisible(false);
    });
  }
  void onExit() override { VornDRemoveMessageByTarget(this); }

 private:
  void show() {
    sceneView* city = VornDCurrentSceneShowView("mainCityView");
    if (city && city->call("getSelectedBuild").object() == node().parent()) return;
    if (param.isBusy()) return;
    if (label_) return label_->setVisible(true);
    if (!city) return;
    const Handle<cityBuildName> label =
        createView<cityBuildName>({}, {Table{{"name", param.name}}});
    label->node().setPosition(param.pos);
    label_ = label.node();
    node().addChild(label_, kNameZ);
  }

  Ref<Node> label_;
};
VIEW_CLASS(nameOnTouch);

}  // namespace

Point VornDGetBuildingHightlightCenterWinPos(double designH) { return belowTop(450, designH); }
Point VornDGetGarrisonCenterWinPos(double designH) { return belowTop(300, designH); }

Point VornDGetBuildingHightlightCenterWinPosZYM() {
  return {screen().width / 2, screen().height - screen().height / 960 * 330};
}

void VornDUpdateBuildingBg(Node& self, double bottomHeight, const BuildingBg& how) {
  const Point middle = gzym()
                           ? how.toPosInParent.value_or(VornDGetBuildingHightlightCenterWinPosZYM())
                           : VornDGetBuildingHightlightCenterWinPos(how.designH);
  updateMask(self, bottomHeight, middle, kPanelMask);
  if (how.nodeWar) how.nodeWar->setY(middle.y);
}

void VornDUpdateBuildingBg(Node& self, const Node& bottomPanel, const BuildingBg& how) {
  VornDUpdateBuildingBg(self, bottomPanel.height(), how);
}

void VornDUpdateBuildingBg2(Node& self, const Node& bottomPanel, double designH) {
  updateMask(self, bottomPanel.height(), VornDGetBuildingHightlightCenterWinPos(designH),
             {screen().height < 960 ? 100.0 : 125.0, 40});
}

void VornDShowNameOnTouchEvent(Node& target, const BuildName& param) {
  if (!target.view<nameOnTouch>()) createView<nameOnTouch>(&target)->param = param;
}
