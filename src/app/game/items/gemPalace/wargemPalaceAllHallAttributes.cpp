/*
 * Fills a scrolling list with one row per sub-hall and reads a row's attributes from `warGemCtrl`
 * when the row is filled. `ctor` makes the list, and `initData` gives it the sub-halls and the
 * callback `fill`. A data message sets the same sub-halls again, because only their values can
 * have changed.
 */
#include "app/game/items/gemPalace/wargemPalaceAllHallAttributes.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/player/warGemHallDef.h"
#include "app/game/items/gemPalace/hallAttributes.h"
#include "app/state/warGems/wargemResRead.h"

VIEW_CLASS(wargemPalaceAllHallAttributes);
VIEW_SAMPLE(wargemPalaceAllHallAttributes, [] { return Args{}; });

namespace {

constexpr double kGap = 8;
constexpr int kFew = 3;  // a sub-hall with exactly this many attributes lists them lower
constexpr double kFewY = 200, kManyY = 223;

// Relies on the enum values being consecutive from `INFANTRYDF` to `WAR`; a type outside that
// range gets no row.
Table allSubHalls() {
  Table types;
  for (int type = gWarGemHallSmallType::INFANTRYDF; type <= gWarGemHallSmallType::WAR; ++type)
    types.push(type);
  return types;
}

}  // namespace

void wargemPalaceAllHallAttributes::ctor(const Args&) {
  template_->setVisible(false);
  list_ = createView<dynamicScroll>(&node().at("ScrollView_list"));
}

void wargemPalaceAllHallAttributes::initData(const Args&) {
  showTitle(*this, i18n("soulstone_hall_text_10"));
  list_->init(allSubHalls(),
              [this](int, const Value& type, Node* reused) { return fill(type.integer(), reused); },
              {template_->width(), template_->height() + kGap});
}

void wargemPalaceAllHallAttributes::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE",
                  [this](const Table&) { list_->setList(allSubHalls()); });
}

Ref<Node> wargemPalaceAllHallAttributes::fill(int subHallType, Node* reused) {
  Ref<Node> row = reused ? Ref<Node>(reused) : template_->clone();
  // The template is hidden in `ctor`, so a clone must be shown.
  row->setVisible(true);
  row->at("Sprite_Type").showFrame(wargemResRead::getSubSoulHallIconByType(subHallType));
  setChildText(*row, "Text_Name", i18n(wargemResRead::getSubSoulHallNameByType(subHallType)));
  showAttributes(*row, module<warGemCtrl>().getSubHallAttrOverView(subHallType));
  return row;
}

void wargemPalaceAllHallAttributes::showAttributes(Node& row,
                                                   const List<HallAttribute>& attributes) {
  showHallAttributes(row, attributes, kLines);
  // Set for each row, since a reused one may have had another number of attributes: 3 give y 200,
  // 2 or 4 give 223.
  row.at("Node_Attributes").setY(attributes.size() == kFew ? kFewY : kManyY);
}
