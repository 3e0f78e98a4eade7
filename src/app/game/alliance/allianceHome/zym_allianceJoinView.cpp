// The second edition: each row looks linked to the row above, and the price of founding an alliance
// has a coin beside it.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/constValue.h"
#include "app/game/alliance/allianceHome/allianceJoinView.h"
#include "app/game/alliance/allianceHome/allianceListSingle.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr int kTopRowZ = 1000;

class zym_allianceJoinView : public allianceJoinView {
 public:
  // Updates the rows' marks when the player has changed the black or white list.
  void onMessageListener() override {
    allianceJoinView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_ALLIACNE_REFRESH_BLACKWHITE",
                    [this](const Table&) { rows_->refill(); });
  }

 protected:
  void initCfg() override { rowHeight_ = 159; }
  void initUI() override { coin_->setVisible(false); }

  void showPrice(bool isFree) override {
    std::string_view image =
        isFree ? "zym_common_btn_claim_long.png" : "zym_common_btn_brown_long.png";
    create_->setImages(image, image, "zym_common_btn_gray_long.png");
    coin_->setVisible(!isFree);
    free_->setText(isFree ? i18n("common_text_049") : "");
    cost_->setText(
        isFree ? ""
               : i18n("alliance_text_2", {{"gold", gConstValue::ALLIANCE_CREATE_ALLIANCE_GOLD}}));
    if (!isFree) VornDToCenter(node().find("Node_1"), 0);
  }

  void refreshRow(int index, allianceListSingle& row) override {
    allianceJoinView::refreshRow(index, row);
    row.node().setZ(kTopRowZ - index - 1);
    for (const char* link : {"zym_lianmeng_bg007_1", "zym_lianmeng_bg007_1_0"})
      row.node().at(link).setVisible(index > 0);
  }

 private:
  Child<Sprite> coin_{this, "Sprite_gold"};
  Child<Text> cost_{this, "Text_title_0"};
  Child<Text> free_{this, "Text_free"};
};
VIEW_OVERLAY(allianceJoinView);

}  // namespace
