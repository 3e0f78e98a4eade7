#include "app/common/language/i18n.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/constdef/city/technologyDef.h"
#include "app/game/city/research/collegeView.h"

namespace {

constexpr double kLow = 1000, kVeryLow = 900;
constexpr double kGroundY = -40, kGroundScale = 0.763, kRingScale = 0.7;

constexpr std::string_view kOrder[] = {
    TECHNOLOGY_ATTR::resource,         TECHNOLOGY_ATTR::cityDevelop, TECHNOLOGY_ATTR::anchor,
    TECHNOLOGY_ATTR::military,         TECHNOLOGY_ATTR::special,     TECHNOLOGY_ATTR::hero,
    TECHNOLOGY_ATTR::advancedMilitary, TECHNOLOGY_ATTR::leader,      TECHNOLOGY_ATTR::soldier};

class zym_collegeView : public collegeView {
 public:
  void ctor(const Args& params) override {
    useController = true;
    collegeView::ctor(params);
  }

  // Shows an arrow while there are more categories below.
  Tab tabMain() override {
    return {{"s1", g_t::empty_fun},
            {"event", g_t::empty_event},
            {"updateInterval", 0},
            {"update", [this](Context&, double) { showArrow(); }},
            {"final", [this](Context&) { arrow_->setVisible(false); }}};
  }

 protected:
  std::span<const std::string_view> order() const override { return kOrder; }

  void initUI() override {
    notice_->setText(i18n("recommend_tec_02"));
    const LayoutAnimation ring = VornDCreatAnimation("collegeZhixianyanjiu");
    ring.node->setPosition(panelResearching_->at("Image_5").position());
    ring.node->at("FNoChange_EF").setScale(kRingScale);
    panelResearching_->addChild(ring.node);
  }

  void UIFit() override {
    const double height = node().height();
    if (height >= kLow) return;
    Node& ground = node().at("Image_top_bg");
    ground.setY(kGroundY);
    if (height < kVeryLow) ground.setScale(kGroundScale);
  }

 private:
  void showArrow() {
    const bool hasMore =
        scroll_->innerSize().height > scroll_->height() && scroll_->innerPosition().y < 0;
    arrow_->setVisible(hasMore);
    if (!hasMore || isJumping_) return;
    isJumping_ = true;
    arrow_->addChild(VornDCreatAnimation("commonArrowJump").node);
  }

  Child<Node> arrow_{this, "Node_arrow"};
  bool isJumping_ = false;
};
VIEW_OVERLAY(collegeView);

}  // namespace
