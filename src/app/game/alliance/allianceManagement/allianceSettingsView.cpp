// The settings of the alliance that the player may change, each with its editor.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/allianceManagement/allianceSettingsListSingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kWidth = 640, kMoveSeconds = 0.2;
// The space kept above the head of an entry that moves to the top; the rank editor uses 0 instead.
constexpr double kHeadBelowTop = 95;

class allianceSettingsView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHaveTextField = true;
    showTitle(*this, i18n("alliance_settings_title"));
    for (const Value& tag : module<permissionCtrl>().getSettingsMenu().values()) {
      auto entry = createView<allianceSettingsListSingle>();
      entry->initData({tag});
      entry->setClickCallBack(
          own([this](allianceSettingsListSingle* tapped) { updateScrollView(tapped); }));
      list_->inner().addChild(entry.node());
      tableSingle.push_back(entry);
    }
    updateScrollView();
    list_->jumpToTop();
  }

  // Only one entry is open at a time. If its editor has several fields or a list of its own, the
  // entry moves to the top, with free space below the last entry where needed, and the outer list
  // can't be scrolled.
  void updateScrollView(allianceSettingsListSingle* target = nullptr) {
    // Read before the inner size changes, because the correction of the scroll position needs the
    // old values.
    const double before = list_->innerSize().height, y = list_->innerPosition().y;
    double height = 0, aboveTarget = 0;
    for (const auto& entry : tableSingle) {
      // Closes the other entries before their heights are added, so aboveTarget counts closed
      // entries alone.
      if (entry.get() != target) entry->setState(false);
      if (entry.get() == target) aboveTarget = height;
      height += entry->getSingleH();
    }
    const int open = target && target->isOpen() ? target->tag() : 0;
    const bool rests = open == gaSettings::LANGUAGE || open == gaSettings::RANK ||
                       (gzym() && open == gaSettings::WELCOME_MSG);
    const double above = open == gaSettings::RANK ? 0 : kHeadBelowTop;
    // Lets even the last entry reach the top: with 300 above the target, 95 kept free and a list
    // 800 high, the inner height is at least 300 - 95 + 800 = 1005.
    if (rests) height = std::max(height, aboveTarget - above + list_->height());
    list_->setInnerSize({kWidth, height});
    double top = list_->innerSize().height;
    for (const auto& entry : tableSingle) {
      // The node is placed by its own height, but the next one starts below getSingleH, which
      // leaves room for an open editor.
      entry->node().setPosition(kWidth / 2, top - entry->node().height() / 2);
      top -= entry->getSingleH();
    }
    list_->setTouchEnabled(!rests);
    // The position counts from the bottom, so growth has to be subtracted to keep the same entries
    // in sight: from -300, 200 more height gives -500. If the list shrinks by 400 instead, the
    // result of 100 is cut to 0.
    if (!rests)
      return list_->setInnerPosition({0, std::min(0.0, y - (list_->innerSize().height - before))});
    const double headTop = target->node().y() + target->node().height() / 2;
    // In the example above the head's top is at 1005 - 300 = 705, so the offset is 1005 - 705 - 95
    // = 205.
    list_->scrollToOffset({0, list_->innerSize().height - headTop - above},
                          gzym() ? kMoveSeconds : 0);
  }

 private:
  std::vector<Handle<allianceSettingsListSingle>> tableSingle;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_settings"};
};
VIEW_CLASS(allianceSettingsView);
VIEW_SAMPLE(allianceSettingsView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});

}  // namespace
