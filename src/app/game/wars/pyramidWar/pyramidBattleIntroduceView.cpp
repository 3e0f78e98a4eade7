// Explains the battle for the pyramid on six pages.
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonScrollIndicatorNumber.h"
#include "app/constdef/edition.h"
#include "app/game/wars/pyramidWar/battleIntroduction.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/pageView.h"

namespace {

constexpr int kPages = 6;
// The distance between the indicator's dots, the gap used to centre the tick box with its words,
// and how far the pages sit below their centred height.
constexpr double kDotStep = 25, kTipGap = 12, kPageDrop = 10;

}  // namespace

class pyramidBattleIntroduceView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("new_battlefield_title_16"));
    pages_->onTurn([this](int) { onPageViewEvent(); });
    pages_->setTurningDistance(50);
    bindClick(*next_, own([this] { onNextClick(); }));
    // Stays hidden unless setNotMoreTipView is called, so opening the screen in the ordinary way
    // offers no tick box.
    check_->setVisible(false);
    CheckBox& box = node().at<CheckBox>("CheckBox_no_more_tip");
    box.setSelected(false);
    box.hearWords(node().at("Text_no_more_tip"));
    box.onSelect(own([this](bool isTicked) { btnCheckCallBack(isTicked); }));
    VornDToCenter(check_.get(), kTipGap, VornDFIsRA());
    // A layout without this node leaves indicator_ empty, which is why onPageViewEvent tests it
    // before use.
    if (Node* dots = node().find("Node_indicator")) {
      indicator_ = createView<commonScrollIndicatorNumber>(dots);
      indicator_->initData(ScrollIndicatorData{kPages, kDotStep, 1});
    }
    addPage();
    // Called by hand for the first page, after the pages have been added, to set the button's
    // title and the lit dot before any turn.
    onPageViewEvent();
  }

  // Lets the player choose not to see the screen again.
  void setNotMoreTipView() {
    node().at("Image_1").setSize(gzym() ? Size{624, 741} : Size{585, 684});
    check_->setVisible(true);
  }

  void onExitPanel() override {
    // Sends the message on leaving if the box is ticked at that moment; ticking and then unticking
    // it sends nothing.
    if (isTicked_) VornDSendMessage("MESSAGE_UI_PYRAMID_SET_NOMORE_TIP_LEARN");
  }

  Node* gameGuide_getTarget(std::string_view itemName, const Table&) override {
    return itemName == "Button_next" ? next_.get() : nullptr;
  }

 private:
  void addPage() {
    for (int i = 1; i <= kPages; ++i) {
      // Each page has its own layout but shares one class, which picks its text by the number
      // passed to initData. That number starts at 1.
      Handle<basePanel> page = VornDCreatePanel("pyramidBattleIntroducePageView",
                                                "pyramidBattlePage_" + std::to_string(i));
      page->initData({i});
      pages_->addPage(page.node());
    }
    // Adding a page realigns all of them, so this is done last.
    for (Node* page : pages_->items()) page->setY(page->height() / 2 - kPageDrop);
  }

  void onNextClick() {
    // currentPage() counts from 0, so on the sixth page it is 5, and 5 + 1 reaches kPages: the
    // button then closes the screen instead of turning the page.
    if (pages_->currentPage() + 1 >= kPages) return closePanel();
    pages_->scrollToPage(pages_->currentPage() + 1);
  }

  void onPageViewEvent() {
    const int page = pages_->currentPage() + 1;
    // The pages run from left to right in every language, but the dots are mirrored.
    if (indicator_) indicator_->setCurLight(VornDFIsRA() ? kPages - page + 1 : page);
    next_->setTitle(i18n(page == kPages ? "common_text_4367" : "common_text_3478"));
  }

  void btnCheckCallBack(bool isTicked) {
    VornDPlaySound();
    isTicked_ = isTicked;
    // The choice is stored at each tick or untick, without waiting for the screen to close.
    VornDConfigSet(kNoMoreIntroduction, isTicked, {.byUID = true});
  }

  bool isTicked_ = false;
  Handle<commonScrollIndicatorNumber> indicator_;  // the first edition only
  Child<PageView> pages_{this, "PageView_1"};
  Child<Button> next_{this, "Button_2"};
  Child<Node> check_{this, "Node_check_center"};
};

VIEW_CLASS(pyramidBattleIntroduceView, .height = 960);
VIEW_OPERATION(pyramidBattleIntroduceView, setNotMoreTipView);
VIEW_SAMPLE(pyramidBattleIntroduceView, [] { return Args{}; });
