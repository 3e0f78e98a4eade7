/*
 * Changes the fountain for the second edition, mainly by putting a stamp between the answer and
 * the result. present() hands the answer to stampAction(), whose animation calls back at its
 * "popUpNumber" frame, and only then do the shine and the result appear. The seal and the shine
 * are made once and reused, and isStamping_ is true while that frame is still awaited.
 */
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/game/events/fountain/treasureHuntView.h"
#include "engine/scene/action.h"

// The second edition stamps a seal on each wish before it shows the result.
class zym_treasureHuntView : public treasureHuntView {
 protected:
  // The base version isn't called, so banner_ has to be set here: the constructor uses it right
  // afterwards.
  void initUi() override {
    node().at<Text>("Text_count_today").setMarkup(true);
    banner_ = extendedChild<commonFramTitle>(*this, "Size_CCS_commonFramTitle_treasureHunt");
    banner_->setBackgroundAndTitleVisible(false);
    list_->setSwallowsTouches(false);
    // One empty node per group sets the height at which the group is drawn. At 1000, the wells'
    // glow lies above the shine at 999.
    for (auto [group, z] :
         {std::pair{gShuiwujuUiGroupId::shine, 999}, {gShuiwujuUiGroupId::lucky, 1000}}) {
      Ref<Node> anchor = make<Node>();
      anchor->setGroupID(group, true);
      list_->addChild(anchor, z);
    }
  }

  // The wells are created in code, from the top down. In a list 800 high their centres are at y
  // 727, 567, 407, 247 and 87. The pictures must stay in the order of the base's table of kinds,
  // since both go by index.
  void makeWells() override {
    constexpr const char* kGrounds[] = {
        "zym_banner_shuiwuju_corn.png", "zym_banner_shuiwuju_wood.png",
        "zym_banner_shuiwuju_ironore.png", "zym_banner_shuiwuju_silvermine.png",
        "zym_banner_shuiwuju_banknote.png"};
    constexpr double kMiddle = 320, kTop = 73, kPitch = 160;
    for (int i = 0; i < kWells; ++i) {
      wells_.push_back(createView<treasureHuntSingle>());
      Node& well = *wells_.back().node();
      well.setAnchor(0.5, 0.5);
      well.setPosition(kMiddle, list_->height() - kTop - i * kPitch);
      well.at("Image_bg").showFrame(kGrounds[i]);
      list_->addChild(wells_.back().node());
    }
  }

  std::string countText(double wishes) const override {
    return i18n_html(
        "ZYM_common_text_4775", {{"num", thousandsText(wishes)}},
        {{"num", Table{{"color", "#44f20e"}}}, {"__default", Table{{"color", "#dccfbf"}}}});
  }

  std::string freeText(int count) const override {
    return i18n_html(
        "ZYM_buildtext_50", {{"count", count}},
        {{"count", Table{{"color", "#fff997"}}}, {"__default", Table{{"color", "#ffffff"}}}});
  }

  void showCoins(double count) override {
    setChildText(node(), "Text_tool_count", thousandsText(count));
  }

  void present(double must, const Table& drop) override { stampAction(must, drop); }
  void limitReached() override {}
  DropScales dropScales() const override { return {1, 1.4, 1}; }

  // The amount stays for a second and is gone after 1.5. A must above 1 adds a second label, 70
  // higher, which waits 0.2 seconds and then rises by 100 while it fades.
  void setFontAniStyle(double amount, double must) override {
    constexpr double kTurn = -20;
    const Point at = wellPosition();
    addLabel(thousandsText(amount), "fontsEx/zym_font_zhanli.fnt", at, kTurn,
             sequence({delay(1), fadeOut(0.5)}));
    if (must <= 1) return;
    addLabel(VornDFValueSuit("x", Value(must).text()), "fonts/pve_fnt_title.fnt", {at.x, at.y + 70},
             kTurn, sequence({delay(0.2), parallel({fadeOut(1.2), moveBy(1.2, {0, 100})})}));
  }

  int soundTimes() const override { return 1; }

 private:
  // Stamps a seal, and then shows the result. If several answers arrive during one stamp, only the
  // latest is shown.
  void stampAction(double must, const Table& drop) {
    constexpr double kScale = 1.4, kBelow = 50;
    // During a running stamp the seal keeps its place, even if the new answer belongs to another
    // well.
    if (!isStamping_) {
      if (!seal_) {
        seal_ = VornDCreateCSBNode("Seal");
        seal_->setScale(kScale);
        list_->addChild(seal_, 2);
      }
      if (current_.well) seal_->setPosition(wellPosition() - Point{0, kBelow});
      isStamping_ = true;
    }
    // This cuts off a running stamp before its result appears. The new stamp carries the latest
    // answer, and isStamping_ stays true in between.
    seal_->stopActions();
    const LayoutAnimation stamp = VornDCreatAnimation("Seal", seal_.get(), false);
    // The wish is copied now, when the answer arrives. It is put back into current_ before shine()
    // and showResult(), so both deal with the well that was stamped.
    VornDSetFrameEventCallBack(stamp.action.get(),
                               {{"down", [] { VornDPlaySound("tax_stamp"); }},
                                {"popUpNumber", own([this, wish = current_, must, drop] {
                                   // The player may have made a wish at a different well since.
                                   current_ = wish;
                                   shine();
                                   isStamping_ = false;
                                   showResult(must, drop);
                                 })}});
  }

  void shine() {
    if (!shine_) {
      shine_ = VornDCreateCSBNode("treasureHuntShine");
      shine_->setGroupID(gShuiwujuUiGroupId::shine);
      list_->addChild(shine_);
    }
    // The one shine moves to the well of the current wish and starts from the beginning each time.
    shine_->setPosition(wellPosition());
    shine_->stopActions();
    VornDCreatAnimation("treasureHuntShine", shine_.get(), false);
  }

  Ref<Node> seal_, shine_;
  bool isStamping_ = false;
};

VIEW_OVERLAY(treasureHuntView);
