// What a skill of soldiers does.
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/state/city/armyDesRead.h"

class soldiersSkillInfoView : public touchBaseView {
 public:
  // `data`: the skill, and whether the soldier is a special one.
  void initData(const Args& data) override {
    showTitle(*this, "");
    setChildText(node(), "Text_name", armyDesRead::getSkillName(data[0], data[1].isTrue()));
    setChildText(node(), "Text_des", armyDesRead::getSkillDes(data[0]));
  }
};

VIEW_CLASS(soldiersSkillInfoView);
VIEW_SAMPLE(soldiersSkillInfoView, [] { return Args{27}; });
