// A skill of a special soldier: what it does, and what its next level does and requires.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/constdef/activityDef.h"
#include "app/game/army/specialSoldiers/specialSoldierNeeds.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr Color kTopLevel{0, 100, 0}, kBelow{45, 25, 15};
constexpr double kTitleGap = 10;
constexpr Size kTopLevelBox{606, 368};

class specialSoldierUpgradeView : public specialSoldierNeeds {
 public:
  specialSoldierUpgradeView() : specialSoldierNeeds("ScrollView_condition", "Button_upgrade") {}

  void ctor(const Args& params) override {
    specialSoldierNeeds::ctor(params);
    bindBtnClose();
    ok_->setTitle(i18n("common_text_335"));
    setChildText(node(), "Text_curTitle", i18n("common_text_279"));
    setChildText(node(), "Text_nextTitle", i18n("common_text_280"));
    node().at("Text_maxLv").setVisible(false);
    for (const char* effect : {"cur", "next"}) {
      const std::string name = std::string("Text_") + effect;
      VornDAlignNodeArray({&node().at(name + "Title"), &node().at(name + "Value")}, VornDFIsRA(),
                          {kTitleGap});
    }
  }

  // `data`: the soldier's record, and the skill's index.
  void initData(const Args& data) override {
    isLucky_.reset();
    soldier_ = data[0].table();
    // An index for which the soldier has no skill falls back to 1. The technology is then looked
    // up with skill_, not with the index passed in, so the two agree.
    skill_ = soldier_.skill(data[1].integer()) ? data[1].integer() : 1;
    technologyId_ = soldier_.skill(skill_);
    // Stays ahead of the lines that read details_ and technology_, which this method doesn't fill
    // itself.
    updateLuckyState();
    setChildText(node(), "Text_curValue", details_.currentLevelEffect());
    setChildText(node(), "Text_nextValue", details_.nextLevelEffect());
    const int level = technology_.currentLevel(), most = technology_.maxLevel();
    Text& levels = node().at<Text>("Text_lv");
    levels.setText(std::to_string(level) + "/" + std::to_string(most));
    levels.setTextColor(level >= most ? kTopLevel : kBelow);
    setChildText(node(), "Text_des", collegeDesRead::getDes(technologyId_));
    showTechnologyIcon();
    Text& name = node().at<Text>("Text_name");
    name.setText(collegeDesRead::getName(technologyId_));
    // Comes last because it hides texts filled above and makes the box smaller. Nothing in this
    // class brings the hidden nodes back.
    if (isTopLevel()) showTopLevel();
  }

  // Hands the base class the index that initData settled on, after the fallback to 1.
  int skill() const override { return skill_; }

  // Without a technology, or at the top level, there is no upgrade to count down to, so the state
  // "s1" gets a function that does nothing.
  Tab tabCountDown() override {
    return technology_.table.isEmpty() || isTopLevel() ? Tab{{"s1", g_t::empty_fun}}
                                                       : specialSoldierNeeds::tabCountDown();
  }

 private:
  // Doesn't upgrade by itself: it reports an event that names neither soldier nor skill, so
  // whoever receives it has to know which skill is open.
  void confirm() override { tell({{"name", "upgrade_technology"}}); }
  bool isTopLevel() const { return technology_.currentLevel() >= technology_.maxLevel(); }

  void showTopLevel() {
    for (const char* gone :
         {"Node_btn", "Node_condition", "Text_nextValue", "Text_nextTitle", "Text_luckyDes"})
      node().at(gone).setVisible(false);
    Node& note = node().at("Text_maxLv");
    note.setVisible(true);
    note.setY(81);
    node().at("Node_des").setY(190);
    Node& ground = node().at("Image_bg2");
    Node& box = node().at("Node_box");
    // Uses the old height, so it must run before the ground is resized. A ground 568 high loses
    // 200, and the box moves by 100. On a second call the ground already has the new height and
    // the box stays where it is.
    box.setY(box.y() + (ground.height() - kTopLevelBox.height) / 2);  // keeps the box centred
    ground.setSize(kTopLevelBox);
    // The touch panel shrinks with the ground so that the two keep the same extent.
    node().at("Panel_touch").setSize(kTopLevelBox);
  }

  int skill_ = 1;
};
VIEW_CLASS(specialSoldierUpgradeView, .height = 960);
VIEW_SAMPLE(specialSoldierUpgradeView, [] {
  return Args{*specialSoldierltCtrl::getSpecialInfo(405), 1};
});
VIEW_PHASE(specialSoldierUpgradeView, topLevel, [] {
  return Args{*specialSoldierltCtrl::getSpecialInfo(705), 2};
});
VIEW_PHASE(specialSoldierUpgradeView, luckyDay, [] {
  // The effect is set before the arguments are returned, so the view is given its data with the
  // lucky day already in force.
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  return Args{*specialSoldierltCtrl::getSpecialInfo(405), 2};
});

}  // namespace
