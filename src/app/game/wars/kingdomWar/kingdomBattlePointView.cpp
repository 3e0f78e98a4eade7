// What a thousand soldiers of each level are worth in the conquest war.
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/state/contests/conquestWarltCtrl.h"

class kingdomBattlePointView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2201"));
    setTiled(node().at("Image_scrollBg"));
    Node& sample = node().at("Image_copy");
    sample.setVisible(false);
    points_ = conquestWarltCtrl::getConquestWarScoreList();
    list_ = createView<GridScrollView>(node().find("ScrollView_listPrice"));
    list_->init(
        {.col = 1, .h = sample.height()}, points_.size(),
        [&sample] {
          Ref<Node> row = sample.clone();
          row->setVisible(true);
          return row;
        },
        [this](Node& row, int index) { fill(row, index); });
  }

 private:
  void fill(Node& row, int level) {
    setChildText(row, "Text_lv", std::to_string(level));
    setChildText(row, "Text_num", points_[level].text());
    row.at("Image_sheer").setVisible(level % 2 != 0);
  }

  Table points_;
  Handle<GridScrollView> list_;
};

VIEW_CLASS(kingdomBattlePointView);
VIEW_SAMPLE(kingdomBattlePointView, [] { return Args{}; });
