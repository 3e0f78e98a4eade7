// The kinds of troops of a building, one page each.
#include <vector>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonScrollIndicatorNumber.h"
#include "app/constdef/city/buildDef.h"
#include "app/game/army/troops/soldierInfo.h"
#include "app/state/city/armyLogic.h"
#include "engine/layout/layout.h"
#include "engine/widgets/pageView.h"

// Shows the kinds of a building as pages that the player turns. `initData` adds an empty clipped
// panel for each kind, and `pageAt` fills a panel the first time its page or a neighbour is shown.
// `showPage` runs at the start and after each turn, and keeps the dots and arrows in step. A kind
// has the same index in `indexPage_` and in `pages_`. The refreshes by timer and by message touch
// only the pages that are already filled.
class soldiersInfoTipView : public touchBaseView {
 public:
  // `data`: the kind to show first, its count, the training screen's CurSoldier, and the building's
  // kinds.
  void initData(const Args& data) override {
    int first = 0;
    for (const TrainKind& kind : List<TrainKind>(data[3].table())) {
      // The size is read before `addPage` appends, so it is the index that this kind is about to
      // get: after two pages, the third kind gets 2. A kind that isn't in the list leaves the
      // first page chosen.
      if (kind.armyid() == data[0].integer()) first = int(indexPage_.size());
      addPage(kind.armyid());
    }
    // Fills the first page early, because its height sets the size of all panels.
    if (!indexPage_.empty()) infoH_ = pageAt(first).node().height();
    // An empty list still gets one blank page, so `pages_` then has a page that `indexPage_`
    // lacks.
    if (indexPage_.empty()) pages_->addPage(make<Panel>());
    for (Node* father : pages_->items()) father->setSize(630, infoH_);
    pages_->setSize(630, infoH_ + 5);
    dots_->node().setY(pages_->box().y + 47);
    dots_->initData({.count = pages_->pageCount(), .intervalWidth = 20, .begin = 1});
    pages_->setCurrentPage(first);
    showPage(first);
  }

  // The flag is handed over when a page is filled, so it has to be set before `initData` to reach
  // the first pages.
  void setHideDissolve(bool isHidden) { hideDissolve_ = isHidden; }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ARMY_DISMISSAL", [this](const Table&) { updateSoldiers(); });
    VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) {
      for (Page& page : indexPage_)
        if (page.info) page.info->fill(page.armyId);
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
    // The numbers of soldiers can change while the screen is open.
    node().every(1, [this](double) { updateSoldiers(); });
  }

 private:
  struct Page {
    int armyId;
    Ref<Node> father;
    Handle<soldierInfo> info = {};  // made when the page comes near
  };

  void updateSoldiers() {
    for (Page& page : indexPage_)
      if (page.info) page.info->updateSoldier();
  }

  void addPage(int armyId) {
    Ref<Panel> father = make<Panel>();
    father->setName("Node_father");
    father->setClipping(true);
    pages_->addPage(father);
    indexPage_.push_back({armyId, father});
  }

  // Fills the page on first use and returns the same view afterwards. The index must lie within
  // `indexPage_`; `showPage` checks that for the neighbours.
  soldierInfo& pageAt(int index) {
    Page& page = indexPage_[std::size_t(index)];
    if (!page.info) {
      page.info = createView<soldierInfo>(page_->clone());
      page.info->setHideDissolve(hideDissolve_);
      page.info->fill(page.armyId);
      page.info->node().setPosition(-5, 0);
      page.father->addChild(page.info.node());
    }
    return *page.info;
  }

  void showPage(int page) {
    // With 5 pages `last` is 4, so page 1 lights dot 2, or dot 4 when the dots are mirrored.
    const int last = pages_->pageCount() - 1;
    for (int near = page - 1; near <= page + 1; ++near)
      if (near >= 0 && near < int(indexPage_.size())) pageAt(near);
    // The pages are ordered from left to right in every language, unlike the dots.
    dots_->setCurLight(VornDFIsRA() ? last - page + 1 : page + 1);
    left_->setVisible(page > 0);
    right_->setVisible(page == 0 || page < last);
  }

  Child<PageView> pages_{this, "pagviewSoldier"};
  Child<Node> left_{this, "btnLeft"}, right_{this, "btnRight"};
  Handle<commonScrollIndicatorNumber> dots_ = {};
  Ref<Node> page_;  // the template of all pages
  std::vector<Page> indexPage_;
  double infoH_ = 0;
  bool hideDissolve_ = false;
};

namespace {
// `initData` reads only the first and the fourth value, so the two between them can be empty.
Args pagesOf(int bid, int armyId) {
  return {armyId, 0, Table(), armyLogic::getCanTrainList(bid).list};
}
}  // namespace

VIEW_CLASS(soldiersInfoTipView);
VIEW_OPERATION(soldiersInfoTipView, setHideDissolve);
VIEW_SAMPLE(soldiersInfoTipView, [] { return pagesOf(BUILDID::BARRACKS, 405); });
VIEW_PHASE(soldiersInfoTipView, trap, [] { return pagesOf(BUILDID::FORTRESS, 801); });
