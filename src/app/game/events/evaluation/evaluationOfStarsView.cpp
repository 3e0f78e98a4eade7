// Asks the player how they like the game. Players who like it are sent to the app store, the others
// to the feedback form.
#include "app/common/device/appStore.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/state/activities/evaluationCtrl.h"
#include "engine/widgets/button.h"

namespace {

// Lets the player choose a number of stars and then sends them on by that number. choose() stores
// the count and enables the rate button, which ctor disables, so send() isn't reached by a tap
// before a choice.
constexpr int kStars = 5, kGood = 4;

}  // namespace

class evaluationOfStarsView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isAddToPopManager = true;
    showTitle(*this, i18n("rating_title"));
    for (int i = 1; i <= kStars; ++i) star(i).onClick(own([this, i] { choose(i); }));
    rate_->onClick(own([this] { send(); }));
    rate_->setEnabled(false);
    node().at("Button_later").onClick(own([this] { closePanel(); }));
  }

  // Entering the window already counts as asked, even if the player then picks "later".
  void onEnterPanel() override { module<evaluationCtrl>().setAsked(); }

 private:
  Button& star(int number) { return node().at<Button>("Button_star" + std::to_string(number)); }

  void choose(int count) {
    count_ = count;
    // All stars are redrawn, so going from 4 to 2 turns the third and fourth gray again.
    for (int i = 1; i <= kStars; ++i)
      star(i).setNormalImage(i <= count ? "star_yellow.png" : "star_gray.png");
    rate_->setEnabled(true);
  }

  void send() {
    // Four stars lead to the store only where there is one; otherwise they lead to the form as
    // well.
    if (count_ >= kGood && hasAppStore()) {
      VornDGoToAppStore();
    } else {
      sdkHooks().openFeedback("evaluation");
    }
    closePanel();
  }

  Child<Button> rate_{this, "Button_rate"};
  int count_ = 0;
};

VIEW_CLASS(evaluationOfStarsView);
VIEW_SAMPLE(evaluationOfStarsView, [] { return Args{}; });
