// Shows the pranks of other players all over the screen. Touches pass through to what is below.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "app/common/services/sound.h"
#include "app/state/base/soundFileRead.h"
#include "engine/base/curve.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/digest.h"
#include "engine/text/text.h"

namespace {

// Horizontal positions are laid out against this fixed width, while vertical ones come from
// height(), which asks the node.
constexpr double kWidth = 640;
constexpr Color kGreen{45, 150, 65};
constexpr const char *kFlap = "bfflyAnimation", *kButterfly = "et_bffly_01.png",
                     *kPumpkin = "8027.png";
constexpr int kButterflySound = 7, kPumpkinSound = 8;

// Rounds both bounds before drawing, so fractional ones are allowed: at a height of 1136, a lower
// bound of 0.1 * height() is 113.6 and becomes 114.
double whole(double from, double to) {
  return double(Random::whole(std::llround(from), std::llround(to)));
}
double upTo(double most) { return Random::fraction() * most; }

// A flight from one place to another, turning on the way.
struct Flight {
  double wait;
  Point from, to;
  double scaleFrom, scaleTo;
};

}  // namespace

class halloweenActionView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHidePrePanel = false;
    node().setZ(50);
    node().onTouch([this](const Touch& touch) {
      if (touch.phase == TouchPhase::Ended) tapped();
    });
    // One tap both clears the pranks here and reaches whatever lies below, because the touch is
    // not held back.
    node().setSwallowsTouches(false);
    if (!keptAnimation(kFlap)) keepAnimation(kFlap, numberedFrames("et_bffly_%02d.png", 1, 2, 0.1));
  }

  // `data`: either `true` for butterflies only; or `false`, the names of the players behind the
  // pranks, whether the player was away, whether the names stay hidden, and whether the screen
  // flashes.
  void initData(const Args& data) override {
    if (data[0].isTrue()) return showTips();
    const bool isAFK = data[2].isTrue();
    // Must be set before a prank plays, because showPumpkin() divides its 60 pumpkins by it: 30
    // when the player was away, 60 otherwise.
    baseCount_ = isAFK ? 2 : 1;
    std::vector<int> tableRand = {1, 2, 3, 4};  // the kinds of pranks not yet shown
    if (isAFK) tableRand.pop_back();
    const std::vector<Value> fromData = data[1].table().values();
    // One prank per name, each of a different kind, until the kinds run out. Six names give four
    // pranks, or three if the player was away, since kind 4 was taken out.
    for (size_t i = 0; i < fromData.size() && !tableRand.empty(); ++i) {
      const auto kind = tableRand.begin() + Random::whole(0, (long long)(tableRand.size()) - 1);
      playKind(*kind);
      // Erasing comes last because `kind` is an iterator into this vector and is invalid
      // afterwards.
      tableRand.erase(kind);
    }
    const bool noShowName = data[3].isTrue(), isShowWarning = data[4].isTrue();
    if (!noShowName) showName(fromData, isAFK);
    if (isShowWarning) showWarning();
  }

  void onExitPanel() override {
    dropAnimation(kFlap);
    // The warning hangs on the scene and not on this panel's node, so it would go on blinking
    // after the panel has closed. The weak handle is empty if no warning was shown.
    if (warning_) warning_->removeFromParent();
  }

 private:
  double height() const { return node().height(); }

  void playKind(int kind) {
    if (kind == 1) return showSpider();
    if (kind == 2) return showPumpkin();
    if (kind == 3) return showBffly();
    showPumpkinBffly();
  }

  // ---- names

  void showName(const std::vector<Value>& names, bool isAFK) {
    const size_t n = names.size();
    // More names start closer together and rise faster, which keeps the total time short. With 9
    // names the last one ends after 9 * 0.4 + 0.1 + 2 = 5.7 seconds, with 50 after 50 * 0.05 + 0.1
    // + 0.7 = 3.3 seconds.
    const double stagger = n < 10 ? 0.4 : n < 50 ? 0.2 : 0.05;
    const double rise = n < 10 ? 2 : n < 50 ? 1 : 0.7;
    const double middle = height() / 2;
    for (size_t i = 0; i < n; ++i) {
      Text* label = makeLabel(i18n("common_text_2238", {{"name", names[i]}}), "name", 2);
      label->setAnchor(0.5, 0.5);
      label->setPosition(kWidth / 2, middle - (n < 50 ? 100 : 300));
      label->setOpacity(0);
      ++closeCount_;
      label->run(sequence({delay(stagger * double(i + 1)), fadeIn(0.1),
                           parallel({moveTo(rise, {kWidth / 2, middle + 50}),
                                     sequence({delay(rise - 0.3), fadeOut(0.3)})}),
                           [this, label] { ended(label); }}));
    }
    // This label has no animation that ends and is not counted, so it stays until the panel closes
    // and doesn't hold it open.
    if (!isAFK || node().child("afk")) return;
    Text* away = makeLabel(i18n("common_text_2237"), "afk", 3);
    away->setAnchor(VornDFAP(1, 0.5));
    away->setPosition(VornDFPoint(600, middle + 110, kWidth));
  }

  Text* makeLabel(const std::string& words, const char* name, int z) {
    Text* label = node().add(make<Text>(words, 24), z);
    label->setTextColor(kGreen);
    label->setOutline({255, 255, 255}, 2);  // legible over pumpkins and webs
    label->setName(name);
    return label;
  }

  void showWarning() {
    auto alert = make<Image>("common_alert.png");
    const Size screen{kWidth, Stage::get().display().fullHeight()};
    alert->setSize(screen);
    alert->setPosition(screen.width / 2, screen.height / 2);
    Stage::get().scene()->addChild(alert, 7);
    // Blinks without end, so it must stay out of closeCount_, or the panel would never close by
    // itself.
    alert->run(repeatForever(sequence({fadeOut(1), fadeIn(1), delay(0.8)})));
    warning_ = alert;
  }

  // ---- flying and falling pictures

  Sprite* launch(const char* frame, Point at, double scale) {
    Sprite* sprite = node().add(make<Sprite>(frame));
    sprite->setPosition(at);
    sprite->setScale(scale);
    sprite->setOpacity(0);
    // Kept weakly because a sprite that finishes its flight is removed by ended() and stays in
    // this list as an empty or parentless entry.
    sprites_.push_back(Weak<Node>(sprite));
    ++closeCount_;
    return sprite;
  }
  void run(Sprite* sprite, std::vector<Action> steps) {
    // launch() has counted the sprite, and this last step counts it off again. A sprite launched
    // without run() would keep the panel open until a tap.
    steps.push_back([this, sprite] { ended(sprite); });
    sprite->run(sequence(std::move(steps)));
  }

  void fly(const char* frame, const Flight& way) {
    Sprite* sprite = launch(frame, way.from, way.scaleFrom);
    const double turn = Random::fraction();
    sprite->setRotation(whole(-20, 20) + turn);
    // Compares addresses, not letters: callers must pass kButterfly itself for the animation to
    // play.
    if (frame == kButterfly) sprite->run(repeatForever(animate(*keptAnimation(kFlap))));
    run(sprite, {delay(way.wait), fadeIn(0.2),
                 parallel({moveTo(1, way.to), scaleTo(1, way.scaleTo),
                           sequence({rotateBy(0.5, whole(-20, 20) + turn),
                                     rotateBy(0.5, whole(-20, 20) + turn)})}),
                 fadeOut(0.2)});
  }

  // Shows butterflies that fly from right to left.
  void showTips() {
    sound(kButterflySound);
    const double middle = height() / 2;
    for (int i = 0; i < 20; ++i)
      fly(kButterfly, {upTo(1),
                       {whole(600, 640), whole(middle, middle + 160)},
                       {whole(-40, 0), whole(middle - 160, middle)},
                       upTo(0.5) + 0.5,
                       upTo(2) + 1});
  }

  // Shows sprites that fly from the middle in all directions.
  void burst(const char* frame, int count, double leastFrom, double leastTo) {
    const double middle = height() / 2;
    // Starts are spread over 0.1 to 2 seconds. The two minimums are added to random amounts:
    // pumpkins begin at scale 0 to 1 and end at 0.5 to 2.5, butterflies begin at 0.5 to 1.5 and
    // end at 2 to 4.
    for (int i = 0; i < count; ++i)
      fly(frame, {whole(1, 20) / 10,
                  {whole(160, 480), whole(middle - 160, middle + 160)},
                  {whole(0, kWidth), whole(0, height())},
                  upTo(1) + leastFrom,
                  upTo(2) + leastTo});
  }
  void showPumpkinBffly() {
    sound(kPumpkinSound);
    burst(kPumpkin, 60, 0, 0.5);
  }
  void showBffly() {
    sound(kButterflySound);
    burst(kButterfly, 100, 0.5, 2);
  }

  void showSpider() {
    showSpiderMan();
    showSpiderWeb();
  }

  void showSpiderMan() {
    constexpr double kThread = 24;
    for (int i = 0; i < 20; ++i) {
      const double x = whole(20, 620), y = whole(0.1 * height(), 0.9 * height());
      Sprite* spider = launch("frame_Halloween_zhizhu.png", {x, height()}, upTo(2) + 0.5);
      Sprite* thread = spider->add(make<Sprite>("frame_Halloween_zhizhusi.png"), -1);
      thread->setAnchor(0.5, 0);
      thread->setPosition(spider->width() / 2 + 2, spider->height() / 2 + 10);
      // The thread is anchored at its lower end and stretched upwards by the distance that the
      // spider drops: with a height of 1000 and y at 400, the scale is 600 / 24 = 25. As a child
      // it moves along with the spider.
      thread->setScaleY((height() - y) / kThread);
      run(spider, {delay(upTo(0.5)), fadeIn(0.1), moveTo(1.8, {x, y}).eased(curve::easeOutBack),
                   delay(0.3), moveTo(0.9, {x, height() + 100}).eased(curve::easeInBack)});
    }
  }

  void showSpiderWeb() {
    for (int i = 0; i < 15; ++i) {
      Sprite* web = launch("frame_Halloween_zhizhuwang.png",
                           {whole(40, 600), whole(100, 0.7 * height())}, upTo(1));
      web->setRotation(whole(-180, 180));
      run(web,
          {delay(upTo(0.5)), fadeIn(0.1),
           parallel({scaleTo(0.2, whole(1, 4)), moveBy(0.2, {whole(-40, 40), whole(-40, 40)})}),
           delay(1.6), fadeOut(0.2)});
    }
  }

  // Shows pumpkins that drop and bounce, a few of them high.
  void showPumpkin() {
    sound(kPumpkinSound);
    const int count = 60 / baseCount_;
    // Three random draws that may coincide, so one to three pumpkins jump high. They are whole
    // numbers stored as double, so comparing them with double(i) is exact.
    const double high[] = {whole(1, count), whole(1, count), whole(1, count)};
    for (int i = 1; i <= count; ++i) {
      const double x = whole(40, 600), ground = whole(40, 130);
      double jump = whole(0.2 * height(), 0.4 * height());
      if (std::ranges::count(high, double(i))) jump += 0.5 * height();
      const double turn = whole(-20, 20) + Random::fraction();
      // Enlarges the angle away from zero, whatever its sign, so that negating every second result
      // rocks the pumpkin from side to side. A turn of 10 gives -25, 22, -18, 15, -13 and then 0.
      auto further = [turn](double by) { return turn > 0 ? turn + by : turn - by; };
      Sprite* pumpkin = launch(kPumpkin, {x, whole(height() - 100, height() - 40)}, upTo(1) + 0.5);
      pumpkin->setAnchor(0.5, 0.4);
      pumpkin->setRotation(turn);
      // The jump height also sets the number of bounces, one per full 100: a jump of 350 makes 3.
      // The rocking takes 1.12 seconds and the drop with its bounces 2.2, so the pumpkin stands
      // upright before it fades.
      run(pumpkin,
          {delay(whole(1, 10) / 10), fadeIn(0.2),
           parallel({sequence({moveTo(0.2, {x, ground}),
                               jumpTo(2, {x + whole(-60, 60), ground}, jump, int(jump / 100))}),
                     sequence({rotateTo(0.4, -further(15)), rotateTo(0.3, further(12)),
                               rotateTo(0.2, -further(8)), rotateTo(0.1, further(5)),
                               rotateTo(0.1, -further(3)), rotateTo(0.02, 0)})}),
           fadeOut(0.2)});
    }
  }

  static void sound(int number) { VornDPlaySound(soundFileRead::getUiSound(number)); }

  // ---- the end

  void ended(Node* gone) {
    gone->removeFromParent();
    updateClose();
  }
  void updateClose() {
    if (--closeCount_ <= 0) closePanel();
  }

  // Removes the pranks. The names stay until they have finished rising.
  void tapped() {
    VornDPlaySound();
    for (const Weak<Node>& sprite : std::exchange(sprites_, {})) {
      // Sprites that ended by themselves were counted off in ended(); counting them here again
      // could close the panel while names still rise.
      if (!sprite || !sprite->parent()) continue;
      sprite->removeFromParent();
      --closeCount_;
    }
    if (closeCount_ <= 0) closePanel();
  }

  int closeCount_ = 0;  // animations that still run
  int baseCount_ = 1;
  std::vector<Weak<Node>> sprites_;
  Weak<Node> warning_;
};

VIEW_CLASS(halloweenActionView);
VIEW_SAMPLE(halloweenActionView, [] {
  return Args{false, Table::list({"Mina", "Timur"}), false, false, true};
});
VIEW_PHASE(halloweenActionView, away, [] {
  return Args{false, Table::list({"Mina", "Timur", "Elsa", "Noor"}), true};
});
VIEW_PHASE(halloweenActionView, butterflies, [] { return Args{true}; });
