// All war gems in the bag.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/items/warGem/wargemItem.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/warGems/warGemCtrl.h"

namespace {

constexpr Point kGridPlace{10, 870};

}  // namespace

class wargemBagView : public basePanel {
 public:
  // Once the player has looked at the bag, none of its gems is new any more.
  void onExitPanel() override { module<warGemCtrl>().removeNewItems(); }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3878"));
    grid_ = createView<wargemItem>();
    grid_->node().setPosition(VornDFIsRA() ? -kGridPlace.x : kGridPlace.x, kGridPlace.y);
    node().at("Top_Node").addChild(grid_.node(), 0);
    grid_->initData();
  }

 private:
  Handle<wargemItem> grid_;
};

VIEW_CLASS(wargemBagView);
VIEW_SAMPLE(wargemBagView, [] { return Args{}; });
VIEW_PHASE(wargemBagView, empty, [] {
  for (const GemStack& gem : module<warGemCtrl>().getGemBagList())
    askModule("warGems", "gain", {gem.id(), -gem.count()});
  return Args{};
});
