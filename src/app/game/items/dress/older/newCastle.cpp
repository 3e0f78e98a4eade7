// A variant of the older dress screen: the looks are in a row, with a carousel for display above
// them, and dresses can only be bought through the cart. Like its base class, it isn't opened any
// more.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/lists/wheelScrollView.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/game/items/dress/older/oldCastle.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kRowWidth = 215, kRowHeight = 170, kRowY = 100;
constexpr double kFirst = 528.33, kPitch = 208.33;
constexpr Size kCarousel{500, 200};
constexpr double kCardScale = 0.5;

}  // namespace

class newCastle : public oldCastle {
 public:
  // Shows the same dresses again in a carousel, for display only.
  void createSmoothScrollView() {
    Node& place = node().at("Node_Item");
    place.removeAllChildren();
    std::vector<Ref<Node>> cards;
    for (const DressRecord& entry : entries()) {
      // These cards get neither handler, so a tap on one changes neither the choice nor the cart.
      auto card = createView<castleChangeSingle>();
      card->initData(entry);
      card.node()->setScale(kCardScale);
      cards.push_back(card.node());
    }
    auto carousel = VornDCreateSmoothScrollView(cards, kCarousel, 100, 450);
    carousel->scrollView->setClipping(false);
    carousel->setInertiaValue(0.1);
    carousel.node()->setAnchor(0.5, 0.5);
    place.addChild(carousel.node());
    VornDFTarget(*carousel.node());
  }

 protected:
  // oldCastle::ctor calls this and the other overrides. It is an ordinary method that runs after
  // construction, so row_ already exists and the versions of this class are the ones reached.
  void bindOwnControls() override {
    bindBtnClose();
    stageSweeps(false);
  }
  const char* sheet() const override { return "Common/common"; }
  double tabY() const override { return 30; }
  void tabChosen() override { node().at("Button_jump").setVisible(type() == 1); }
  // The base class calls this after updateView, so entries() already holds the dresses of the new
  // tab.
  void tabTapped() override { createSmoothScrollView(); }
  void updateMenuRed() override {}
  void showButtons(const DressRecord&) override {}

  ScrollView& list() const override { return *row_; }
  Size contentSize(int count) const override { return {kRowWidth * count, kRowHeight}; }
  Point placeOf(int index) const override {
    // In a row 640 wide, the first three cells are centered at 111.67, 320 and 528.33 before
    // mirroring. The mirroring uses the inner width, which updateScrollSize therefore sets before
    // it asks for places.
    const double x = row_->width() - kFirst + kPitch * index;
    return {VornDFPosXForRight(x, row_->innerSize().width), kRowY};
  }
  void scrollTo(int index) override {
    // Puts the cell in the middle of the row: with a width of 640 and a cell at 528.33, the
    // content moves to 320 - 528.33 = -208.33, one cell to the left.
    row_->setInnerPosition({row_->width() / 2 - placeOf(index).x, 0});
  }

  double stageHeight() const override {
    return Stage::get().display().height - node().at("spriteLine").y();
  }
  dressStage::Places stagePlaces() const override {
    // The base version calls the virtual stageHeight, so the troops already stand where the height
    // of this screen needs them and only the ground differs.
    dressStage::Places places = oldCastle::stagePlaces();
    places.ground = "worldMap/tiledmap.png";
    return places;
  }
  bool showsChatOnStage() const override { return true; }
  void stageSweeps(bool toWorld) override {
    Text& back = node().at<Text>("Text_back");
    back.setText(i18n(toWorld ? "common_text_006" : "dressup_text_12"));
  }
  double frameScale(int kind) const override {
    return kind > gAvatarFrameId::AVATAR_FRAME_ID_CAMEL ? 1 : oldCastle::frameScale(kind);
  }

 private:
  Child<ScrollView> row_{this, "ScrollView_castle"};
};

VIEW_CLASS(newCastle);
VIEW_OPERATION(newCastle, createSmoothScrollView);
VIEW_SAMPLE(newCastle, [] { return Args{}; });
VIEW_PHASE(newCastle, frame, [] { return chosenLater("newCastle", 9002110); });
