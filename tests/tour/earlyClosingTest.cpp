// The check closes screens before the server answers, and before the player answers a question.
#include <gtest/gtest.h>

#include <set>

#include "app/common/dialogs/msgBox.h"
#include "app/common/panels/basePanel.h"
#include "app/realm/base/rule.h"
#include "app/state/base/playerModule.h"
#include "tour/earlyClosing.h"

namespace {

constexpr Question<void(int number)> reqOrder{"orderCtrl.reqOrder"};
const Rule order(reqOrder, [](int) { return Answer(); });

std::set<std::string> heardClosed;

class orderingScreen : public basePanel {
 public:
  void ctor(const Args&) override { send(1, "opening"); }

 protected:
  Ref<Node> makeNode(const ViewTarget&) override {
    Ref<Node> node = make<Node>("orders");
    node->setSize(640, 1136);
    addButton(*node, 100, [this] { send(2, "tap"); });
    addButton(*node, 300, [this] {
      VornDShowMsgBox("Really?", "Yes", "No", onYes([this, self = Weak<View>(this)] {
                        if (!self) return void(heardClosed.insert("question"));
                        send(3, "yes");
                      }));
    });
    return node;
  }

 private:
  static void addButton(Node& screen, double x, Fn<void()> act) {
    Node* button = screen.add(make<Node>("button"));
    button->setPosition(x, 100);
    button->setSize(100, 100);
    button->onClick(std::move(act));
  }
  void send(int number, const std::string& occasion) {
    reqOrder(number).then([occasion, self = Weak<View>(this)](const Answer&) {
      if (!self) heardClosed.insert(occasion);
    });
  }
};
VIEW_CLASS(orderingScreen);

}  // namespace

TEST(EarlyClosingTest, ScreensCloseBeforeEachKindOfAnswer) {
  heardClosed.clear();
  EXPECT_EQ(closeEarly("orderingScreen", {.edition = "kest", .language = "en", .height = 1136}),
            std::vector<std::string>());
  EXPECT_EQ(heardClosed, (std::set<std::string>{"opening", "question", "tap", "yes"}));
}
