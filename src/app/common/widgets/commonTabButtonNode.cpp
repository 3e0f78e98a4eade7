/*
 * Fills a row with tabs cloned from a hidden template and marks the chosen one by its picture and
 * title colour. `initData` removes the earlier buttons and marks the first tab without running its
 * callback. A tap on another tab moves the mark before that tab's callback runs, so `currentTag`
 * already gives the new tag there.
 */
#include "app/common/widgets/commonTabButtonNode.h"

#include "app/common/language/mirroring.h"
#include "app/common/services/sound.h"

VIEW_CLASS(commonTabButtonNode);

namespace {

constexpr double kGap = 6;
constexpr double kLineHeight = 0.75, kSmallTitle = 17;  // keep two lines off the tab's edges
constexpr Color kChosen{255, 243, 214}, kOther{238, 218, 184};

void showTitle(Button& tab, const std::string& title) {
  tab.title().setLineHeight(kLineHeight);
  tab.setTitle(title);
  // Only a title that wraps is set again in the smaller size.
  if (tab.title().lineCount() < 2) return;
  tab.setTitleSize(kSmallTitle);
  tab.setTitle(title);
}

}  // namespace

void commonTabButtonNode::initData(const std::vector<TabButton>& tabs) {
  for (Button* old : buttons_) old->removeFromParent();
  buttons_.clear();
  template_->setVisible(false);
  chosen_->setVisible(false);
  if (tabs.empty()) return;
  // In a row 612 wide, 3 tabs leave two gaps of 6, so each tab is 200 wide and the x values below
  // are 100, 306 and 512.
  double width = (node().width() - kGap * double(tabs.size() - 1)) / double(tabs.size());
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    Ref<Node> copy = template_->clone();
    auto* button = static_cast<Button*>(copy.get());
    button->setVisible(true);
    button->setTag(tabs[i].tag);
    button->setSize(Size{width, template_->height()});
    double x = width / 2 + double(i) * (width + kGap);
    button->setPosition(VornDFPosXForRight(x, node().width()), template_->y());
    showTitle(*button, tabs[i].textTitle);
    // The tab is captured by value because the handler outlives the caller's list.
    button->onClick([this, tab = tabs[i]] {
      if (tab.tag == current_) return;
      VornDPlaySound();
      updateBtnState(tab.tag);
      tab.callback(tab.tag);
    });
    node().addChild(copy);
    buttons_.push_back(button);
  }
  updateBtnState(tabs.front().tag);
}

void commonTabButtonNode::updateBtnState(int tag) {
  current_ = tag;
  for (Button* button : buttons_) {
    bool isChosen = button->tag() == tag;
    button->setNormalImage((isChosen ? chosen_ : template_)->normalImage());
    button->setTitleColor(isChosen ? kChosen : kOther);
  }
}
