// The check reports a screen that stays incomplete after a lost answer, but not one where the
// player can go on.
#include <gtest/gtest.h>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/realm/base/rule.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/playerModule.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"
#include "tour/recovery.h"

namespace {

constexpr double kRow = 400;

constexpr Question<void(int page)> reqPage{"newsCtrl.reqPage"};
const Rule page(reqPage, [](int page) -> Answer { return {"MY_NEWS", {{"page", page}}}; });

// Requests its contents only once, and another page when its list is pulled past the end.
class onceAskedScreen : public basePanel {
 public:
  void ctor(const Args&) override { reqPage(1); }
  void onMessageListener() override {
    VornDAddMessage(this, "MY_NEWS", [this](const Table& news) {
      // Only an answer clears the flag. When the answer to page 2 is lost or refused, it stays set
      // and `askForMore` sends nothing more: this is the "next page" fault that the test expects.
      isAsking_ = false;
      showPage(news["page"].integer());
    });
  }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> node = make<Node>("news");
    node->setSize(640, 1136);
    list_ = node->add(make<ScrollView>());
    list_->setSize({640, kRow});
    list_->setDirection(ScrollView::Direction::Vertical);
    list_->onScroll([this](ScrollEvent event) {
      // `pages_` is 0 until page 1 has come and 2 after the next one, so pulling asks for more
      // only in between.
      if (event == ScrollEvent::BounceBottom && pages_ == 1) askForMore();
    });
    return node;
  }
  // `std::exchange` sets the flag and returns its old value, so a second pull sends nothing while
  // the first is unanswered.
  virtual void askForMore() {
    if (!std::exchange(isAsking_, true)) reqPage(2);
  }
  int pages_ = 0;

 private:
  void showPage(int page) {
    pages_ = page;
    list_->setInnerSize({640, kRow * page});
    list_->add(make<Text>(page == 1 ? "The news" : "More of them"));
  }
  ScrollView* list_ = nullptr;
  bool isAsking_ = false;
};

// Recovers from each failure: tapping "again" requests page 1, and every pull requests page 2
// without looking at `isAsking_`. So the check must find nothing here.
class everAskingScreen : public onceAskedScreen {
 public:
  void ctor(const Args&) override {
    onceAskedScreen::ctor({});
    Node* again = node().add(make<Node>("again"));
    again->setSize({100, 100});
    again->onClick([] { reqPage(1); });
  }

 protected:
  void askForMore() override { reqPage(2); }
};

// Requests its list again by itself, but not the next page.
class keepAskingScreen : public onceAskedScreen {
 public:
  void ctor(const Args&) override {
    // Replaces the request of the base `ctor`, which isn't called here. Only page 1 goes through
    // `keepAsking`; pulling still depends on `isAsking_`, so a lost next page stays lost.
    keepAsking(*this, [] { return reqPage(1); });
  }
};

// Has two titles, one of them hidden, each with an X.
class twoTitlesScreen : public basePanel {
 protected:
  explicit twoTitlesScreen(bool closesByTheShown) : closesByTheShown_(closesByTheShown) {}
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> node = make<Node>("twoTitles");
    node->setSize(640, 1136);
    for (const bool isShown : {false, true}) {
      Node* title = node->add(make<Node>("title"));
      title->setVisible(isShown);
      Node* cross = title->add(make<Node>("Button_close"));
      cross->setSize({60, 60});
      // With `closesByTheShown_` false, the hidden title's X gets `closes` = (false == false) =
      // true and the visible one's gets false, so the only X that a player sees does nothing.
      cross->onClick([this, closes = isShown == closesByTheShown_] {
        if (closes) closePanel();
      });
    }
    return node;
  }

 private:
  bool closesByTheShown_;
};
struct deadCrossScreen : twoTitlesScreen {
  deadCrossScreen() : twoTitlesScreen(false) {}
};
struct liveCrossScreen : twoTitlesScreen {
  liveCrossScreen() : twoTitlesScreen(true) {}
};
VIEW_CLASS(deadCrossScreen);
VIEW_CLASS(liveCrossScreen);
VIEW_CLASS(onceAskedScreen);
VIEW_CLASS(keepAskingScreen);
VIEW_CLASS(everAskingScreen);

// Joins the faults in the order found, each followed by "; ", so the tests also compare their
// order and number; "" means that there are none.
std::string faultsOf(const std::string& screen) {
  std::string faults;
  for (const PoorScreen& poor :
       poorAfterFailures(screen, {.edition = "kest", .language = "en", .height = 1136}))
    faults += poor.fault + "; ";
  return faults;
}

}  // namespace

TEST(RecoveryTest, FindsWhereAPlayerIsStuck) {
  EXPECT_EQ(faultsOf("onceAskedScreen"), "lost; next page lost; refused; next page refused; ");
  EXPECT_EQ(faultsOf("keepAskingScreen"), "next page lost; next page refused; ");
  EXPECT_EQ(faultsOf("everAskingScreen"), "");
}

TEST(RecoveryTest, FindsAnXThatNeverWorks) {
  // The visible X does nothing even when no answer fails, so "always" is expected alone, without a
  // fault for each kind of failure.
  EXPECT_EQ(faultsOf("deadCrossScreen"), "always; ");
  EXPECT_EQ(faultsOf("liveCrossScreen"), "");
}
