// Numbers that change over time, and texts that are typed out character by character.
#include "app/common/strings/util_utf8.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/base/log.h"
#include "engine/text/text.h"

namespace {

constexpr double kSecondsPerCharacter = 0.1;
// Lets six frames of 1/60 s count as 0.1 s in spite of rounding errors.
constexpr double kTolerance = 1e-6;

// Sets the start value at once, the values in between on updates, and the end value in s2. That
// last step makes the result exact, since the final frame rarely falls on the end of the time.
class TweenFlow : public Context {
  Tab steps() override {
    static const Tab tab{
        {"s1", &TweenFlow::s1}, {"s1_update", &TweenFlow::update}, {"s2", &TweenFlow::s2}};
    return tab;
  }
  void s1(const Args& args) {
    if (g_t::debug) setNickName("tween");
    setter_ = args[0];
    from_ = args[1].num();
    to_ = args[2].num();
    seconds_ = args[3].num();
    curve_ = args[4];
    setter_.call({from_});
  }
  void update(double elapsed) {
    elapsed_ += elapsed;
    // Also keeps the division below from getting a duration of 0. If the clock hits the end
    // exactly, the setter gets the end value here and once more from s2, after the next update.
    if (elapsed_ > seconds_ || seconds_ <= 0) return thenStop("s1");
    double rate = elapsed_ / seconds_;
    if (curve_.isFunction()) {
      setter_.call({from_ + (to_ - from_) * curve_.call({rate}).num()});
    } else {
      setter_.call({g_t::Tween::_preCal(from_, to_, elapsed_, seconds_, nullptr)});
    }
  }
  void s2() { setter_.call({to_}); }

  Value setter_, curve_;
  double from_ = 0, to_ = 0, seconds_ = 0, elapsed_ = 0;
};

// The first character of a longer text appears at once but isn't counted, so it stays for two
// intervals. "abc" at 0.1 s shows "a" immediately and again at 0.1, "ab" at 0.2 and "abc" at 0.3,
// and the flow ends at 0.4.
class PrintText : public Context {
  Tab steps() override {
    static const Tab tab{{"s1", &PrintText::s1}, {"s1_update", &PrintText::update}};
    return tab;
  }
  void s1(const Args& args) {
    if (g_t::debug) setNickName("printText");
    label_ = Weak<Text>(args[0].object<Text>());
    text_ = args[1].text();
    interval_ = args[2].num(kSecondsPerCharacter);
    count_ = SubStringGetTotalIndex(text_);
    logNote("printText: " + text_);
    if (count_ > 1) show(1);
  }
  void update(double elapsed) {
    waited_ += elapsed;
    if (waited_ < interval_ - kTolerance) return;
    // Keeps the remainder, so that uneven frames don't slow the typing down. One update adds at
    // most one character.
    waited_ -= interval_;
    if (++shown_ > count_) return thenStop();
    show(shown_);
  }
  void show(int characters) {
    if (label_) label_->setText(SubStringUTF8(text_, 1, characters));
  }

  Weak<Text> label_;
  std::string text_;
  int count_ = 0, shown_ = 0;
  double interval_ = 0, waited_ = 0;
};

}  // namespace

const Tab& g_t::tweenTab() {
  static const Tab tab = tabOf<TweenFlow>();
  return tab;
}

const Tab& g_t::printTextTab() {
  static const Tab tab = tabOf<PrintText>();
  return tab;
}

double g_t::Tween::_preCal(double from, double to, double elapsed, double seconds, Curve curve) {
  double rate = elapsed / seconds;
  // Without a curve, both ends are weighted, which gives exactly the end value at a rate of 1.
  // From 10 to 20 after 0.5 of 2 seconds, the result is 12.5.
  return curve ? from + (to - from) * curve(rate) : from * (1 - rate) + to * rate;
}

TabCall g_t::Tween::operator()(Fn<void(double)> setter, double from, double to, double seconds,
                               Curve curve) const {
  // The flow takes its arguments as values, so the functions are wrapped. Without a curve the last
  // one stays empty, and update() then goes linearly.
  Value set([setter](const Args& args) { setter(args[0].num()); });
  Value eased;
  if (curve) eased = Value([curve](const Args& args) { return curve(args[0].num()); });
  return ReadyTab::operator()(set, from, to, seconds, eased);
}
