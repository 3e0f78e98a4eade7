// The skills of a companion, in their eleven slots.
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/items/companions/beautySkillItem.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kSlots = 11, kPaired = 8;  // row 8 shows the last slot's skill once that slot is open
constexpr double kRowHeight = 126, kWidth = 640;
constexpr int kShownClosed = 2;

class beautySkillView : public basePanel {
 public:
  void initData(const Args& data) override {
    beautyId_ = data[0];
    skillList_.clear();
    for (int slot = 1; slot <= kSlots; ++slot) {
      BeautySkillSlot row;
      row.isLocked(true);
      row.beautyId(beautyId_);
      row.cote(slot);
      const Table config = beautyltCtrl::getSkillConfigFromBeauty(beautyId_, slot);
      if (config["unlockisActive"] == kShownClosed) row.skillId(config["initiativeSkillID"]);
      const Value skill = beauty().getSkillList().byId(slot);
      if (!skill.isNothing()) {
        row.skillId(skill);
        row.isLocked(false);
      }
      skillList_.push_back(row);
    }
    if (!skillList_[kSlots - 1].isLocked()) {
      skillList_[kPaired - 1] = BeautySkillSlot(skillList_[kSlots - 1].table.copy());
      skillList_.pop_back();
    }
    refreshView();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_SKILL_VIEW_REFRESH",
                    [this](const Table& m) { refreshCell(m["data"].table()); });
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT",
                    [this](const Table&) { refreshRedPoint(); });
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_REFRESH_VIEW", [this](const Table& m) {
      if (m["data"]["id"].num() == beautyId_.num()) refresh();
    });
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_SKILL_UNLOCKED", [this](const Table& m) {
      if (m["data"]["beautyId"].num() == beautyId_.num()) refresh();
    });
  }

  bool canLearn(bool needTip) {
    if (!beauty().getSkillList().isEmpty()) return true;
    if (needTip) VornDShowMsgBox(i18n("beauty_des_35"), i18n("common_text_204"));
    return false;
  }
  void scrollToBottom() { list_->jumpToBottom(); }

 protected:
  void ctor(const Args&) override {
    Handle<commonFramTitle> title =
        extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_skill");
    title->setTitle(i18n("beauty_title_12"));
    setChildText(*learn_, "Text_num", "!");
    learn_->onClick([this] {
      if (canLearn(true)) return void(openPanel("beautySkillLearnView", {beautyId_}));
      VornDPlaySound();
    });
    bindClick(title->node().at("Button_help"), [] {
      VornDShowHelpMsgTip(i18n("beauty_des_34"),
                          {.align = Align(VornDFLabelR()), .title = i18n("beauty_title_26")});
    });
  }

 private:
  Beauty beauty() const { return module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId_); }

  void refresh() {
    const Point at = list_->offset();
    initData({beautyId_});
    list_->setOffset(at);
  }

  void refreshView() {
    list_->inner().removeAllChildren();
    cells_.clear();
    const double height = kRowHeight * double(skillList_.size());
    list_->setInnerSize({kWidth, height});
    for (std::size_t i = 0; i < skillList_.size(); ++i) {
      Ref<Node> row = VornDCreateCSBNode("beautySkillSingle");
      row->setPosition(kWidth / 2, std::max(height, list_->height()) - kRowHeight * double(i));
      list_->inner().addChild(row);
      cells_.push_back(createView<beautySkillItem>(row.get()));
      skillList_[i].needFixPosY(true);
      skillList_[i].needMultiColor(true);
      cells_[i]->initData(skillList_[i]);
    }
    list_->jumpToTop();
    refreshRedPoint();
  }

  // Shows that a companion has learnt a skill.
  void refreshCell(const Table& data) {
    showSkillLearnSuccessView(data["oldSkillId"], data["newSkillId"]);
    if (data["id"].num() != beautyId_.num()) return;
    BeautySkillSlot row;
    row.skillId(data["newSkillId"]);
    row.beautyId(beautyId_);
    row.needMultiColor(true);
    row.needFixPosY(true);
    const int order = data["order"].integer();
    if (order == kSlots) {
      skillList_[kPaired - 1] = row;
      skillList_.resize(std::min<std::size_t>(skillList_.size(), kSlots - 1));
      return refreshView();
    }
    if (order < 1 || std::size_t(order) > skillList_.size()) return;
    skillList_[std::size_t(order) - 1] = row;
    cells_[std::size_t(order) - 1]->initData(row);
  }

  void showSkillLearnSuccessView(const Value& oldSkillId, const Value& newSkillId) {
    openPanel(
        "beautySkillLearnSuccess",
        {Table{{"beautyId", beautyId_}, {"oldSkillId", oldSkillId}, {"newSkillId", newSkillId}}});
  }

  void refreshRedPoint() {
    learn_->at("Sprite_new")
        .setVisible(canLearn(false) && !module<backpackCtrl>().getNewBeautySkillItems().isEmpty());
  }

  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
  Child<Button> learn_{this, "Button_learn"};
  Value beautyId_;
  std::vector<BeautySkillSlot> skillList_;
  std::vector<Handle<beautySkillItem>> cells_;
};
VIEW_CLASS(beautySkillView);
VIEW_OPERATION(beautySkillView, scrollToBottom);
VIEW_SAMPLE(beautySkillView, [] { return Args{1}; });
VIEW_PHASE(beautySkillView, none, [] { return Args{3}; });

}  // namespace
