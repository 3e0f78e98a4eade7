/*
 * Draws one gem stack as a cell and reports taps on it. initData stores the stack, hides the
 * holder for a record without an id, and otherwise lets showGem fill a picture that is built for
 * the first gem and reused for later ones. The mark depends on warGemCtrl's list of new items as
 * well as on the stack, so refreshMark runs after initData and again when the removal message
 * arrives.
 */
#include "app/game/items/warGem/wargemItemSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/facade/items/warGemEffect.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(wargemItemSingle);

Ref<Node> wargemItemSingle::makeNode(const ViewTarget&) { return loadLayout("wargemItemSingle"); }

void wargemItemSingle::ctor(const Args&) {
  bindCellTap(*button_, [this] {
    // The id is read before the callback runs, because the callback receives this cell and may
    // give it another gem. The gem that was tapped is the one to take off the list.
    const int id = gem_.id();
    tapped_(*this);
    if (id != 0) module<warGemCtrl>().removeItemsByID(id);
  });
}

void wargemItemSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_DATA_NEW_REMOVE_BAG",
                  [this](const Table&) { refreshMark(); });
}

void wargemItemSingle::initData(const GemStack& gem) {
  gem_ = gem;
  holder_->setVisible(!isEmpty());
  if (!isEmpty()) showGem();
  refreshMark();
}

void wargemItemSingle::showGem() {
  if (!picture_) {
    picture_ = loadLayout("wargemItemGem");
    picture_->at<Text>("Text_num").setShadow({0, 0, 0}, {0.5, -0.5}, 0.5);
    holder_->addChild(picture_);
  }
  const int id = gem_.id();
  // Without a config the background falls back to quality 1.
  const auto config = warGemltCtrl::getGemCfg(id);
  picture_->at("Image_bg")
      .showFrame(wargemResRead::getColorBgByQuality(config ? config->quality() : 1));
  picture_->at("Image_Frame").showFrame(wargemResRead::getFrameBgNew(id));
  Node& icon = picture_->at("Image_item");
  icon.showFrame(wargemResRead::getIcon(id));
  VornDAdjustGemScale(&icon, id);

  Node& shine = picture_->at("exp_wargem");
  shine.setVisible(wargemResRead::isUniversalWargemId(id));
  // The picture is reused, so the animation is added once and afterwards only shown or hidden with
  // its parent.
  if (shine.isVisible() && shine.children().empty())
    shine.addChild(VornDCreatAnimation("expWargemEffect").node);

  Text& level = picture_->at<Text>("Text_num_level");
  level.setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(id)}}));
  const std::string color = wargemResRead::getFrameBgNewLvColor(id);
  if (!color.empty()) level.setTextColor(VornDHtmlColor2RGB(color));
  // Puts a reused cell back from "1/12" to "12".
  setNumStyle(false);
  VornDWarGemItemEffect(id, *picture_);
}

void wargemItemSingle::setNumStyle(bool isFraction) {
  if (picture_)
    setChildText(*picture_, "Text_num", (isFraction ? "1/" : "") + thousandsText(gem_.count()));
}

void wargemItemSingle::refreshMark() {
  mark_->setVisible(!hidesMark_ && !isEmpty() &&
                    module<warGemCtrl>().getNewItems().has(std::to_string(gem_.id())));
}
