// A soldier that is special or could become so: its rank, and its present and possible attributes.
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/army/specialSoldiers/specialSoldierRules.h"
#include "app/state/city/armyDesRead.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRow = 48, kEdge = 5;
constexpr Color kNow{22, 7, 0}, kBest{0, 100, 0};

// Shows one soldier, special or not. `ctor` runs first, because `initData` needs the box size that
// it saves. `initData` then looks up whether the soldier is special, and that answer decides which
// nodes are visible, how high the box is and whether the attributes take one column or two.
class specialSoldierInfo : public touchBaseView, public flowScreen {
 public:
  void ctor(const Args&) override {
    VornDCreatAnimation(className(), &node(), false);
    showTitle(*this, i18n("specialsoldier_text_26"));
    template_->setVisible(false);
    bindClick(*detail_,
              [] { VornDShowMsgBox(i18n("specialsoldier_text_33"), i18n("common_text_054")); });
    bindClick(*go_, [] { goToSpecialSoldiers(); });
    // Keeps the full size from the layout. `initData` subtracts from this copy and not from the
    // current size, so a second call doesn't shrink the box further.
    boxSize_ = box_->size();
  }

  // `data`: the soldier's id.
  void initData(const Args& data) override {
    armyId_ = data[0];
    const std::optional<ArmySpecialInfo> special = module<armyCtrl>().getArmySpecialInfo(armyId_);
    node().at("Image_body").showFrame(armyDesRead::getPortrait(armyId_));
    setChildText(node(), "Text_name", armyDesRead::getName(armyId_, special.has_value()));
    node().at("Sprite_lv").showFrame(armyDesRead::getLvImg(armyId_));
    if (special) showRank(*special);
    showAttributes(special.has_value());
    setChildText(node(), "Text_info",
                 i18n(special ? "specialsoldier_text_59" : "specialsoldier_text_58"));

    // `special` is empty for an ordinary soldier, so it has to be tested before the star is read.
    const bool isTop = special && special->getStar() >= kTopRank;
    rank_->setVisible(special.has_value());
    completed_->setVisible(isTop);
    about_->setVisible(!special);
    go_->setVisible(!isTop);
    if (special) {
      detail_->setVisible(!isTop);
      rank_->at("Node_stage").setVisible(!isTop);
    }
    // Only soldiers who aren't special yet have the explanation. Without it the box is shorter.
    const double less = special ? about_->height() - 10 : 0;
    // The box loses the height of the explanation except for 10, and `info_` is placed at the same
    // amount. With an explanation 60 high, `less` is 50: a box of 500 becomes 450 and `info_` gets
    // y = 50. Otherwise `less` is 0 and the full size returns.
    box_->setSize(boxSize_.width, boxSize_.height - less);
    info_->setY(less);
  }

 private:
  // If special soldiers aren't open yet, only a tip with the needed level appears and the panels
  // stay. Otherwise the panels are removed before the guide starts. The method is static, so it
  // uses nothing of this view after the removal.
  static void goToSpecialSoldiers() {
    const armyCtrl::Opening opening = module<armyCtrl>().isOpenSpecial();
    if (!opening.isOpen)
      return void(VornDShowMsgTip(i18n("island_title_4", {{"lv", opening.needLevel}})));
    VornDRemoveAllPanelFromManager();
    mildGuideManager::starMildByNewPlayerQuestID(
        gNewPLayerTaskType::JUMP_TO_SPECIAL_SOLIDER_MACHINE);
  }

  void showRank(const ArmySpecialInfo& special) {
    rank_->at("Image_star").showFrame(specialSoldierRules::rankIcon(special.getStar()));
    setChildText(*rank_, "Text_progress", specialSoldierRules::rankText(special.getStar()));
    int i = 0;
    // `i` is raised before the comparison, so stages count from 1: at stage 2 the first two images
    // show and the rest are hidden.
    for (const Ref<Node>& stage : rank_->at("Node_stage").children())
      stage->at("Image_stage").setVisible(++i <= special.getStage());
  }

  void showAttributes(bool isSpecial) {
    const int count = std::size(ARMY_ATTR_ID.entries);
    // Ten attributes need 10 * 48 + 2 * 5 = 490. The inner height is at least that of the list, so
    // a short list starts at the top and doesn't bounce.
    const double height = std::max(count * kRow + 2 * kEdge, list_->height());
    list_->setInnerSize({list_->width(), height});
    list_->setBounces(height > list_->height());
    int i = 0;
    for (const auto& [key, attribute] : ARMY_ATTR_ID.entries) {
      // The attribute's key names the row, so a later call finds and refills it and adds no
      // duplicate.
      const std::string name = "Panel_Single_" + std::string(key);
      Node* row = list_->inner().child(name);
      if (!row) {
        row = list_->inner().add(template_->clone());
        row->setName(name);
        row->setVisible(true);
        // Done only when the row is made, so a reused row isn't scaled again.
        VornDFScaleX(row->at("Image_6"));
      }
      // Rows run downwards from the top edge: with a height of 490 the first is at 485, the second
      // at 437.
      row->setPosition(list_->width() / 2, height - kEdge - i * kRow);
      row->at("Image_bg").setVisible(i % 2 == 0);
      row->at("Image_icon").showFrame(attribute.icon);
      setChildText(*row, "Text_name", i18n(attribute.name));
      Text& now = row->at<Text>("Text_attr_1");
      Text& best = row->at<Text>("Text_attr_2");
      // A special soldier has just one set of values. It goes into the second column, in the
      // colour of present values, and the first column is hidden together with `Image_6`.
      now.setVisible(!isSpecial);
      row->at("Image_6").setVisible(!isSpecial);
      now.setText(thousandsText(gGetArmyAttrAndSp(armyId_, key)));
      best.setText(thousandsText(gGetArmyAttrAndSp(armyId_, key, true, !isSpecial)));
      best.setTextColor(isSpecial ? kNow : kBest);
      ++i;
    }
  }

  Child<Node> box_{this, "Panel_bg"};
  Child<Node> info_{this, "Node_info"};
  Child<Node> rank_{this, "Node_progress"};
  Child<Node> completed_{this, "Image_completed"};
  Child<Text> about_{this, "Text_des"};
  Child<Button> go_{this, "Button_go"};
  Child<Button> detail_{this, "Button_detail"};
  Child<ScrollView> list_{this, "ScrollView_2"};
  Child<Node> template_{this, "Panel_single"};
  Size boxSize_;
  Value armyId_;
};
VIEW_CLASS(specialSoldierInfo, .height = 1136);
VIEW_SAMPLE(specialSoldierInfo, [] { return Args{505}; });
VIEW_PHASE(specialSoldierInfo, evolved, [] { return Args{405}; });
VIEW_PHASE(specialSoldierInfo, topRank, [] { return Args{705}; });

}  // namespace
