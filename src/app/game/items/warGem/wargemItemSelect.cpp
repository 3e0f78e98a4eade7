// Chooses a gem of the bag for an empty hole.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/game/items/warGem/wargemItem.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

constexpr Color kAsleep{193, 193, 193}, kAwake{255, 255, 255};
constexpr int kInlaySound = 3;

}  // namespace

// Joins a gem grid in inlay mode with a button that asks for confirmation and then requests the
// mounting. The request's start and reply come back as messages, which show the loading sign and
// finish the request.
class wargemItemSelect : public touchBaseView {
 public:
  // `data`: the hole's colour, and its GemHoleRecord.
  void initData(const Args& data) override {
    hole_ = data[1].table();
    // The colour serves as the gem type. Inlay mode makes the grid return the hole's lv and idx
    // along with the gem.
    grid_->initData(data[0].integer(), true, hole_.table, true);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_MOUNT_REQ",
                    [this](const Table&) { VornDCreatrNewLoading(this); });
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_MOUNT_RSP", [this](const Table& reply) {
      endGemRequest(*this, change_, reply, i18n("common_text_3885"));
    });
    // A late answer to an earlier request may have filled the hole.
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA_INLAY", [this](const Table&) {
      // While the loading sign is up, a request from this panel is still running, and its own
      // reply handler deals with the end. Only without one does a filled hole close the panel
      // here.
      if (node().isVisible() && !VornDGetLoading(this) && gemInside(hole_)) closePanel();
    });
  }

  Node* gameGuide_getTarget(std::string_view itemName, const Table&) override {
    if (itemName != "gemSingle") return VornDGetChildByName(this, itemName);
    // Chooses the first gem, if there is one, and then points the guide at the button that mounts
    // it.
    grid_->gameGuide_getTarget(itemName);
    return inlay_.get();
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3880"));
    VornDAutoScaleLabel(&node().at("Text_title"), 270);
    grid_ = extendedChild<wargemItem>(*this, "CCS_wargemItem_node");
    // The marks must be set before initData, because the grid passes this setting to its cells
    // when it creates them.
    grid_->setnoShowRpMark(true);
    grid_->setSelectMark(true);
    // Runs on each new choice in the grid and brightens the button.
    grid_->setSelectHandle([this] { showInlay(true); });
    showInlay(false);
    bindClick(*inlay_, [this] { ask(); });
  }

 private:
  void showInlay(bool isBright) {
    // This changes the look only. ask checks for a choice itself and shows a tip if there is none.
    inlay_->setBright(isBright);
    inlay_->setTitleColor(isBright ? kAwake : kAsleep);
  }

  void ask() {
    const Table chosen = grid_->getSelectItem();
    if (!chosen["isSelect"].isTrue()) return (void)VornDShowMsgTip(i18n("warstone_insert_error_1"));
    // The id is read before the question appears, so the answer applies to the gem named in it
    // even if the grid changes meanwhile.
    const int gem = chosen["itemData"]["id"].integer();
    const std::string question = i18n("common_text_3884", {{"level", wargemResRead::getLevel(gem)},
                                                           {"name", wargemResRead::getName(gem)}});
    VornDShowMsgBox(question, i18n("common_text_204"), {}, onYes(own([this, gem] {
                      VornDPlaySound(soundFileRead::getWarGemSound(kInlaySound));
                      // The request is stored before the message goes out, so that change_ is set
                      // by the time a reply is handled.
                      change_ = module<warGemCtrl>().reqMountInPanel(gem, hole_.lv(), hole_.idx());
                      VornDSendMessage("MESSAGE_UI_WARGEM_MOUNT_REQ");
                    })));
  }

  Child<Button> inlay_{this, "gem_help"};
  Handle<wargemItem> grid_;
  GemHoleRecord hole_;
  Request change_;
};

VIEW_CLASS(wargemItemSelect);
VIEW_SAMPLE(wargemItemSelect, [] { return Args{3, Table{{"lv", 1}, {"idx", 2}}}; });
