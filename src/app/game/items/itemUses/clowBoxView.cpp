// A box that springs open. It holds a few items, or a clown.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/usedItemScreen.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

namespace {

constexpr const char *kBox = "clowBoxAnimation", *kClown = "clowAnimation";
constexpr double kFrameSeconds = 0.1, kShown = 2;
constexpr double kLeft = 25;  // how far the box and the clown are left of the middle
constexpr Color kInk{55, 30, 5};

// Made at program start. It ties this item effect to the view and passes on only the items won.
const FeatureEntry<UsedItemScreen> box({gItemEffectDef::BOXSCRIPT, [](const Table& gained) {
                                          openPanel("clowBoxView", {gained["won"]});
                                        }});

}  // namespace

// initData() picks one of two scenes, the box alone or the box with the clown. Both reach
// showResult(), either through timed steps or early through tapped(). After the result the box
// scene closes by itself, while the clown stays until the player taps.
class clowBoxView : public basePanel {
 public:
  void ctor(const Args&) override {
    setBackGround(204);
    isHidePrePanel = false;
    node().setZ(50);
    node().onTouch([this](const Touch& touch) {
      // Acts only when the finger is lifted, so one tap counts once.
      if (touch.phase == TouchPhase::Ended) tapped();
    });
    keepPictures();
  }

  // `data`: [{id, count}] of the items won. If it is empty, the box holds a clown.
  void initData(const Args& data) override {
    tableResult_ = data[0].table();
    tableResult_.isEmpty() ? showClow() : showBox();
  }

  // Leaving by the return button counts as a tap, so the result is still shown.
  void onCloseByReturnBtn() override { tapped(); }

  void onExitPanel() override {
    dropAnimation(kBox);
    dropAnimation(kClown);
  }

 private:
  Point middle() const { return {node().width() / 2, node().height() / 2}; }

  // Loads only what isn't kept yet, so it can be called before each use. At 0.1 seconds a frame,
  // the 12 pictures of the box last 1.2 seconds and the 11 of the clown 1.1.
  static void keepPictures() {
    if (!keptAnimation(kBox))
      keepAnimation(kBox, numberedFrames("et_clown_box_%02d.png", 1, 12, kFrameSeconds));
    if (!keptAnimation(kClown))
      keepAnimation(kClown, numberedFrames("et_clown_red_%02d.png", 1, 11, kFrameSeconds));
  }

  Sprite* play(const char* animation, const char* first, int z) {
    keepPictures();  // an earlier box unloads them when it closes
    Sprite* sprite = node().add(make<Sprite>(first), z);
    sprite->setPosition(middle().x - kLeft, middle().y);
    // z also picks the delay: the box at 0 waits 0.1 seconds, the clown at 1 starts at once.
    sprite->run(sequence({delay(z ? 0 : 0.1), animate(*keptAnimation(animation))}));
    return sprite;
  }

  void showBox() {
    spriteBox_ = play(kBox, "et_clown_box_01.png", 0);
    // The result comes at 0.6 seconds, while the box is still moving. The timer runs on the box
    // sprite, which tapped() removes.
    spriteBox_->run(sequence({delay(0.6), [this] { showResult(); }}));
  }

  void showClow() {
    spriteBox_ = play(kBox, "et_clown_box_01.png", 0);
    // The delays add up: smoke at 0.2 seconds, the clown at 0.3 and the result at 1.3, just before
    // the clown's 1.1 seconds are over.
    spriteBox_->run(sequence({delay(0.2), [this] { showSmoke(); }, delay(0.1),
                              [this] { spriteClow_ = play(kClown, "et_clown_red_01.png", 1); },
                              delay(1), [this] { showResult(); }}));
  }

  void showSmoke() {
    // The smoke is placed relative to the box, and its z of 99 puts it in front of both the box
    // and the clown.
    const Point at = spriteBox_->position();
    node().addChild(
        VornDCreateEffectNode(
            {{.plist = "et_xiaochouyan_01.plist", .pos = {at.x + 17, at.y - 85}, .scale = 1.5},
             {.plist = "et_xiaochouyan_02.plist", .pos = {at.x + 10, at.y - 87}, .scale = 1.2},
             {.plist = "et_xiaochouParticle_01.plist", .pos = {at.x + 14, at.y - 90}},
             {.plist = "et_xiaochouParticle_02.plist", .pos = {at.x + 12, at.y - 92}},
             {.plist = "et_xiaochouParticle_03.plist", .pos = {at.x + 11, at.y - 100}}},
            "Effect/UI_effect/"),
        99);
  }

  void showResult() {
    // Set first, so that a later tap only closes the panel and doesn't show the result again.
    isShow_ = true;
    if (tableResult_.size() == 1) {
      VornDPopGainItem(tableResult_[1]["id"], tableResult_[1]["count"].num());
    } else if (tableResult_.size() > 1) {
      Table counts;
      // The gift view takes counts keyed by item id, so the list is turned into such a table.
      for (const Value& item : tableResult_.values()) counts.setById(item["id"], item["count"]);
      // With nothing won, the form depends on the clown. If he is on screen the words appear in a
      // bubble. After a tap his sprite is gone and the panel is about to close, so a separate tip
      // shows the same words.
      VornDOpenGiftView(counts);
    } else if (!spriteClow_) {
      VornDShowMsgTip(i18n("common_text_2769"));
    } else {
      showBubble();
    }
    // Only the box scene gets the two-second timer. After a tap spriteBox_ is null and tapped()
    // closes the panel itself.
    if (spriteBox_ && !spriteClow_) node().run(sequence({delay(kShown), [this] { closePanel(); }}));
  }

  void showBubble() {
    const Point at{middle().x, middle().y + 190};
    Sprite* bubble = node().add(make<Sprite>("frame_guide_05.png"));
    bubble->setPosition(at);
    bubble->setScale(0.7, 0.6);
    bubble->setOpacity(0);
    bubble->run(fadeIn(0.5));
    // The words begin to fade in after 0.3 seconds and are done at 0.6, just after the bubble at
    // 0.5.
    Text* words = node().add(make<Text>(i18n("common_text_2769"), 22), 1);
    words->setTextColor(kInk);
    words->setAlign(Align(VornDFLabelR()));
    words->setVerticalAlign(VerticalAlign::Center);
    words->setTextArea({300, 100});
    words->setAnchor(0.5, 0.5);
    words->setPosition(at);
    words->setOpacity(0);
    words->run(sequence({delay(0.3), fadeIn(0.3)}));
  }

  // Skips to the result and closes.
  void tapped() {
    VornDPlaySound();
    // Clearing both pointers before showResult() matters: it reads them to choose between tip and
    // bubble and to decide on the closing timer.
    for (Weak<Sprite>* sprite : {&spriteBox_, &spriteClow_}) {
      if (*sprite) (*sprite)->removeFromParent();
      *sprite = nullptr;
    }
    // Stops the closing timer that an earlier result may have started on the node, since the panel
    // is closed below.
    node().stopActions();
    if (!isShow_) showResult();
    closePanel();
  }

  Table tableResult_;
  bool isShow_ = false;
  // The node tree owns the sprites. These pointers are only tested and used while a sprite is
  // there.
  Weak<Sprite> spriteBox_, spriteClow_;
};

VIEW_CLASS(clowBoxView);
VIEW_SAMPLE(clowBoxView, [] { return Args{}; });
VIEW_PHASE(clowBoxView, won, [] {
  return Args{Table::list({Table{{"id", 200102}, {"count", 2}}})};
});
