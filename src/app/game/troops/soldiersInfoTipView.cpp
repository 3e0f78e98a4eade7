// The kinds of a building, a page for each.
#include <vector>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonScrollIndicatorNumber.h"
#include "app/constdef/buildDef.h"
#include "app/game/troops/soldierInfo.h"
#include "app/state/city/armyLogic.h"
#include "engine/layout/layout.h"
#include "engine/widgets/pageView.h"

// The page view holds the current page, and the arrows and dots follow it through `showPage`.
// `ctor` loads the template that `initData` clones once for each kind. Pages and `indexPage_`
// count from 0, the list of kinds and the dots from 1.
class soldiersInfoTipView : public touchBaseView {
 public:
  // The kind to show first, its count, the opener's choice, and the building's kinds.
  void initData(const Args& data) override {
    const List<TrainKind> allSoldier = data[3].table();
    for (const TrainKind& kind : allSoldier) addPage(kind.armyid());
    // Without kinds a blank page is added, but `indexPage_` stays empty, which is why the
    // dismissal message checks it before use.
    if (indexPage_.empty()) pages_->addPage(make<Node>("Node_father"));
    pages_->setSize(630, infoH_ + 5);
    dots_->node().setY(pages_->box().y + 47);
    dots_->initData({.count = pages_->pageCount(), .intervalWidth = 20, .begin = 1});
    // The kind at place 3 of the list is page 2. If no kind matches, the page view stays where it
    // is.
    for (int i = 1; i <= allSoldier.size(); ++i)
      if (allSoldier[i].armyid() == data[0].integer()) pages_->setCurrentPage(i - 1);
    showPage(pages_->currentPage());
  }

  // Call it before `initData`: a page takes the value over when it is added, and later changes
  // don't reach it.
  void setHideDissolve(bool isHidden) { hideDissolve_ = isHidden; }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ARMY_DISMISSAL", [this](const Table&) {
      // Only the page in view is brought up to date.
      if (!indexPage_.empty()) indexPage_[std::size_t(pages_->currentPage())]->updateSoldier();
    });
  }

 protected:
  void ctor(const Args&) override {
    page_ = loadLayout("soldierInfo");
    dots_ =
        extendedChild<commonScrollIndicatorNumber>(*this, "CCS_commonScrollIndicatorNumber_page");
    pages_->setTurningDistance(50);
    pages_->onTurn([this](int page) { showPage(page); });
    bindClick(*left_, [this] { pages_->scrollToPage(pages_->currentPage() - 1); });
    bindClick(*right_, [this] { pages_->scrollToPage(pages_->currentPage() + 1); });
  }

 private:
  void addPage(int armyId) {
    auto page = createView<soldierInfo>(page_->clone());
    page->setHideDissolve(hideDissolve_);
    // The height of the page filled last remains in `infoH_`, and `initData` sizes the whole page
    // view by it.
    infoH_ = page->fill(armyId);
    Ref<Node> father = make<Panel>();
    father->setName("Node_father");
    father->setSize(630, infoH_);
    father->addChild(page.node());
    page->node().setPosition(-5, 0);
    pages_->addPage(father);
    indexPage_.push_back(page);
  }

  void showPage(int page) {
    // With five pages, page 0 lights dot 1, or dot 5 where the dots are mirrored.
    const int last = pages_->pageCount() - 1;
    // Pages lie from left to right in every language, unlike dots.
    dots_->setCurLight(VornDFIsRA() ? last - page + 1 : page + 1);
    left_->setVisible(page > 0);
    right_->setVisible(page == 0 || page < last);
  }

  Child<PageView> pages_{this, "pagviewSoldier"};
  Child<Node> left_{this, "btnLeft"}, right_{this, "btnRight"};
  Handle<commonScrollIndicatorNumber> dots_ = {};
  Ref<Node> page_;  // the template of all pages
  std::vector<Handle<soldierInfo>> indexPage_;
  double infoH_ = 0;
  bool hideDissolve_ = false;
};

namespace {
// Matches the four places that `initData` is given, of which it reads the first, the kind to show,
// and the last, the list of kinds.
Args pagesOf(int bid, int armyId) {
  return {armyId, 0, Table(), armyLogic::getCanTrainList(bid).list};
}
}  // namespace

VIEW_CLASS(soldiersInfoTipView);
VIEW_OPERATION(soldiersInfoTipView, setHideDissolve);
VIEW_SAMPLE(soldiersInfoTipView, [] { return pagesOf(BUILDID::BARRACKS, 405); });
VIEW_PHASE(soldiersInfoTipView, trap, [] { return pagesOf(BUILDID::FORTRESS, 801); });
