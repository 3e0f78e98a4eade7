// Changes the lord's portrait: to one of the game's own, with the item that allows it, or to the
// player's own picture, if the phone can send one.
#include "app/common/device/deviceInfo.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/utilAlign.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/native/avatars.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

// Tapping a portrait only marks it; `use` then orders it with the item. The screen closes on the
// message that the item was used, not on the answer to the request.
class lordChangeHeadView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("lord_portrait"));
    bindClick(*use_, [this] { use(); });
    addPortraits();
    // Needs the finished grid, because it sets the mark on each portrait there.
    select(module<lordInfoCtrl>().getBaseInfo().imageId());
    // The button for the player's own picture is taken away here, so the waiting time and its
    // timer aren't started.
    if (isDesktop()) {
      own_->removeFromParent();
      return arrangeAnew(node().at("Node_buttons"));
    }
    bindClick(*own_, &userSDKManager::popSelectAvatarMenu);
    userSDKManager::updateColdDownTime();
    showWait();
    // Counts the waiting time down each second and enables the button when it is over.
    node().every(1, own([this](double) { showWait(); }));
  }

  // `args`: {id = the item's id}.
  void initData(const Args& args) override { itemId_ = args[0]["id"]; }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_LORDINFO_AVATAR_UPDATE", [this](const Table&) { showWait(); });
    VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", [this](const Table& used) {
      // The message comes for every used item, so others are ignored.
      if (!(used["id"] == itemId_)) return;
      // The player hasn't ordered a portrait here: the item was used before this screen was opened.
      if (!hasOrdered_) return select(selected_);
      VornDCloseLoading();
      VornDShowMsgTip(i18n("lord_portrait_changed"));
      closePanel();
    });
  }

 private:
  // Ids are tried from 1 up to the first that isn't a system portrait. The layout's own cell
  // serves as number 1 and as the pattern for the rest.
  void addPortraits() {
    Ref<Node> cell(&node().at("Node_cell"));
    for (int id = 1; lordLocalData::getIsSystemAvatar(id); ++id) {
      Ref<Node> portrait = id == 1 ? cell : cell->clone();
      // The tag carries the id by which `select` finds the chosen portrait.
      portrait->setTag(id);
      portrait->at("Image_head").showFrame(lordLocalData::getHead(id));
      bindClick(portrait->at("Button_head"), [this, id] { select(id); });
      if (id > 1) grid_->addChild(portrait);
    }
    arrangeAnew(*grid_);
  }

  void select(int id) {
    selected_ = id;
    for (const Ref<Node>& portrait : grid_->children())
      portrait->at("Image_selected").setVisible(portrait->tag() == id);
    const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
    // The current portrait can't be ordered again, unless the player shows a picture of their own.
    // With image 3 and no such picture, 3 is disabled and 4 enabled; with one, 3 is enabled too,
    // as a way back.
    use_->setEnabled(id != lord.imageId() || !lord.avatar().empty());
  }

  // Shows how long the player must wait before sending another picture.
  void showWait() {
    const double seconds = userSDKManager::getAvatarLastTime().seconds;
    own_->setEnabled(seconds <= 0);
    // An empty text hides the notice once no time is left.
    wait_->setText(seconds > 0
                       ? i18n("lord_portrait_wait", {{"time", VornDConvertSecondToString(seconds)}})
                       : "");
  }

  void use() {
    VornDCreatrNewLoading();
    // Set before the request, so that the message counts as this order's even if it arrives before
    // the answer.
    hasOrdered_ = true;
    module<backpackCtrl>()
        .reqUseItem(itemId_, 1, Table{{"imageId", selected_}})
        .then(own([this](const Answer& answer) {
          // A failed order is forgotten, so a later message about the item doesn't close the
          // screen. Selecting again brings the button in line with the lord's current data.
          hasOrdered_ = answer.isDone();
          select(selected_);
        }));
  }

  // Identifies the item to spend, and also which messages concern this screen.
  Value itemId_;
  int selected_ = 0;
  bool hasOrdered_ = false;
  Child<Node> grid_{this, "Node_portraits"};
  Child<Button> use_{this, "Button_use"};
  Child<Button> own_{this, "Button_own"};
  Child<Text> wait_{this, "Text_wait"};
};
VIEW_CLASS(lordChangeHeadView, .height = 960);
VIEW_SAMPLE(lordChangeHeadView, [] { return Args{Table{{"id", 500201}, {"count", 1}}}; });

}  // namespace
