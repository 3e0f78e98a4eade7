// Describes a gem in a hole, and offers what can be done with it.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/facade/items/warGemEffect.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/widgets/button.h"

namespace {

constexpr Color kPossible{255, 255, 255}, kImpossible{200, 200, 200};
constexpr int kReplaceSound = 4;

}  // namespace

class wargemRemove : public touchBaseView {
 public:
  // `data`: the gem, and the GemHoleRecord of its hole.
  void initData(const Args& data) override {
    // Runs again from onMessageListener() when the gem in the hole has changed, so whatever
    // depends on gem_ is set here and not in ctor().
    gem_ = data[0].integer();
    hole_ = data[1].table();
    node().at("Image_rp").setVisible(canMergeFurther(gem_));
    node().at("Image_remove_rp").setVisible(gem_ > 0 && warGemltCtrl::isReplaceBestGem(gem_));
    showGem();
    showLevelUp();
  }

  // A late answer to an earlier request may have changed the gem, or taken it out.
  void onMessageListener() override {
    // An unchanged gem needs nothing. Another gem is shown in place with the same hole, while 0
    // means that the hole is now empty, so there is nothing left to describe and the panel closes.
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA_INLAY", [this](const Table&) {
      const int gem = gemInside(hole_);
      if (gem != gem_) gem ? initData({gem, hole_}) : closePanel();
    });
  }

 protected:
  void ctor(const Args&) override {
    bindClick(*levelUp_, [this] { raise("wargemLevelUpView"); });
    // Goes on without asking hasNextLevel(), so this button also works for a gem of the highest
    // level, unlike the other two.
    node().at("btn_remove").onClick([this] {
      VornDPlaySound(soundFileRead::getWarGemSound(kReplaceSound));
      goOn("wargemInfo", {gem_, hole_});
    });
    merge_->setTitle(i18n("common_text_1352"));
    bindClick(*merge_, [this] { raise("wargemCompositeView"); });
  }

 private:
  // A merge result of 0 stands for no further level.
  bool hasNextLevel() const { return warGemltCtrl::getGemMaterialIDAfterMerge(gem_) != 0; }

  void showGem() {
    showTitle(*this, wargemResRead::getName(gem_));
    setChildText(node(), "Text_lv",
                 i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem_)}}));
    setChildText(node(), "Text_des", wargemResRead::getAttrByID(gem_));
    node().at("Sprite_bg").showFrame(wargemResRead::getColorBgNew(gem_));
    node().at("Sprite_bg_color").showFrame(wargemResRead::getBgRound(gem_));
    Node& icon = node().at("Sprite_Icon");
    icon.showFrame(wargemResRead::getIcon(gem_));
    VornDAdjustGemScale(&icon, gem_);
    VornDWarGemItemEffect(gem_, node().at("Sprite_gear"), true);
  }

  void showLevelUp() {
    const bool isPossible = hasNextLevel();
    levelUp_->setTitle(i18n(isPossible ? "warstone_upgrade" : "common_text_283"));
    // Both buttons are dimmed but not disabled, so that a tap still reaches raise(), which tells
    // the player why nothing opens.
    for (Button* button : {&*levelUp_, &*merge_}) {
      button->setTitleColor(isPossible ? kPossible : kImpossible);
      button->setBright(isPossible);
    }
  }

  void raise(const char* screen) {
    // The cast turns the tip's result into void, so that the call can be returned from here.
    if (!hasNextLevel()) return (void)VornDShowMsgTip(i18n("common_text_3900"));
    // wargemLevelUpView::initData() expects this order: the gem, whether it is in a hole, and the
    // hole's record.
    goOn(screen, {gem_, true, hole_});
  }

  void goOn(const char* screen, const Args& data) {
    // Keeps this panel alive until closePanel() has run, even if opening the next one releases it.
    Handle<basePanel> keep(this);
    openPanel(screen, data);
    closePanel();
  }

  Child<Button> levelUp_{this, "btn_composive"}, merge_{this, "btn_merge"};
  int gem_ = 0;
  GemHoleRecord hole_;
};

VIEW_CLASS(wargemRemove);
VIEW_SAMPLE(wargemRemove, [] { return Args{930304, Table{{"lv", 0}, {"idx", 2}}}; });
VIEW_PHASE(wargemRemove, highest, [] { return Args{930410, Table{{"lv", 0}, {"idx", 4}}}; });
