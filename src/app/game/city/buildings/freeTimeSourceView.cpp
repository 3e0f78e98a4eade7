// Lists how the player can get more free time, which is the remaining time of a job that can be
// skipped for free.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/city/cityltCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kCell{548, 100}, kPicture{72, 72};

}  // namespace

class freeTimeSourceSingle : public View {
 public:
  // {originName, originIcon, jumpData}, and the row's number from 1.
  void initData(const Table& source, int index) {
    node().at("Panel_bg").setVisible(index % 2 == 1);
    node().at<Text>("Text_des").setText(i18n(source["originName"].text()));
    Image& picture = node().at<Image>("img_source");
    picture.setFrame(source["originIcon"].text());
    VornDSetBestScale(picture, kPicture);
    Button& jump = node().at<Button>("Button_jump");
    jump.setTitle(i18n("common_text_678"));
    bindClick(jump, [data = source["jumpData"].table().copy()] {
      const Table jumpData = data;  // copied, because closing the panels destroys this button
      VornDRemoveAllPanelFromManager();
      taskDetailRead::doTaskJump({}, jumpData);
    });
  }
};
VIEW_CLASS(freeTimeSourceSingle);

class freeTimeSourceView : public touchBaseView {
 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("free_time_tips_01"));
    Node& row = node().at("Panel_single");
    row.setVisible(false);
    ScrollView& scroll = node().at<ScrollView>("ScrollView_info");
    VornDCreateLayout(scroll.inner(),
                      {.eTable = make<eventTable>(cityltCtrl::getFreeTimeSourceData()),
                       .scroll = &scroll,
                       .createCell =
                           [template_ = Ref<Node>(&row)](const CellInfo&) {
                             const Ref<Node> cell = template_->clone();
                             cell->setVisible(true);
                             cell->setAnchor(0, 0);
                             return createView<freeTimeSourceSingle>(cell).node();
                           },
                       .refreshCell =
                           [](const CellInfo& info) {
                             info.cell->as<freeTimeSourceSingle>().initData(info.getData().table(),
                                                                            info.index);
                           },
                       .getCellSize = [](const Value&) { return kCell; },
                       .noBounce = true});
  }
};

VIEW_CLASS(freeTimeSourceView, .height = 960);
VIEW_SAMPLE(freeTimeSourceView, [] { return Args{}; });
