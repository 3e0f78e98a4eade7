#include "app/game/city/research/researchTree.h"

#include <algorithm>
#include <cmath>

#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/city/collegeDesRead.h"

namespace {

// A jump to a technology places it this high in the view, as a share of the view's height.
constexpr double kShownAt = 0.6;

}  // namespace

void researchTreeSingle::openDetails(const Args& technology) {
  constexpr std::string_view kDetails = "collegeDetailsView";
  if (!VornDSearchPanelFromManagerByName(kDetails)) openPanel(kDetails, technology);
}

void researchTree::followScrolling() {
  scroll_->onScroll([this](ScrollEvent) { initCollegeList(); });
}

void researchTree::readTree(const std::string& type) {
  treeType_ = type;
  const Table ids = collegeDesRead::getTree(type);
  for (Node* base :
       VornDGetChildsArrayByName(&node(), "CCS_collegeScrollSingle_", {.count = ids.size()}))
    arrTechnologyIcon_.push_back({ids[int(arrTechnologyIcon_.size()) + 1], base, {}});
}

void researchTree::initCollegeList() {
  const double offset = -scroll_->innerPosition().y, height = scroll_->height();
  if (offsetY_ && std::abs(offset - *offsetY_) < leastScroll_) return;
  offsetY_ = offset;
  const double from = std::max(0.0, offset - height / 2), to = offset + height * 1.5;
  const auto isNear = [&](const Icon& icon) {
    return icon.base->y() >= from && icon.base->y() <= to;
  };
  for (Icon& icon : arrTechnologyIcon_) {
    if (!icon.view.get() || isNear(icon)) continue;
    icon.view.node()->setVisible(false);
    if (Node* finger = icon.view->btnBg().child("mildEffect")) finger->removeFromParent();
    tableSpare_.push_back(std::exchange(icon.view, {}));
  }
  for (std::size_t i = 0; i < arrTechnologyIcon_.size(); ++i) {
    Icon& icon = arrTechnologyIcon_[i];
    if (icon.view.get() || !isNear(icon)) continue;
    if (tableSpare_.empty()) {
      icon.view = makeSingle();
      scroll_->addChild(icon.view.node());
    } else {
      icon.view = tableSpare_.back();
      tableSpare_.pop_back();
    }
    icon.view.node()->setVisible(true);
    icon.view->initData(icon.id, treeType_);
    icon.view.node()->setPosition(icon.base->x(), icon.base->y() + aboveBase_);
    icon.view.node()->setZ(int(i) + 1);
  }
}

int researchTree::jumpToTechnologyByID(TechnologyId tid) {
  const auto found =
      std::ranges::find_if(arrTechnologyIcon_, [tid](const Icon& icon) { return icon.id == tid; });
  const bool isThere = found != arrTechnologyIcon_.end();
  if (isThere) {
    const double height = scroll_->height();
    const double y = std::max(std::min(0.0, kShownAt * height - found->base->y()),
                              height - scroll_->innerSize().height);
    scroll_->setInnerPosition({scroll_->innerPosition().x, y});
  }
  initCollegeList();
  return isThere ? int(found - arrTechnologyIcon_.begin()) + 1 : 1;
}

researchTreeSingle* researchTree::getCollegeSingleById(TechnologyId tid) {
  if (tid.num() == 0) return nullptr;  // the guide names no technology
  const std::size_t index = jumpToTechnologyByID(tid);
  return index <= arrTechnologyIcon_.size() ? arrTechnologyIcon_[index - 1].view.get() : nullptr;
}
