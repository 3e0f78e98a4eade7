/*
 * Fills a strip with one button for each operation offered for a tapped player; a press runs
 * runPlayerOperation on that player. initData does the whole work and keeps the menu, so that the
 * strip can be built again when a player is blocked or unblocked while it is on screen.
 */
#include "app/facade/chat/rankingsTouchSingle.h"

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/playerOperations.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(rankingsTouchSingle);
VIEW_SAMPLE(rankingsTouchSingle, [] {
  using namespace chatConst::OpId;
  return Args{Table{
      {"name", "Aurelia of the Long Meadows"},
      {"data", Table::list({OpSendEmail, OpViewInfo, OpShield, OpSendFlower, OnKickOutAlliance})},
      {"other", Table{{"playerId", 20007}, {"nickName", "Aurelia of the Long Meadows"}}}}};
});

namespace {

constexpr int kInRow = 5;
constexpr double kPitch = 112;

}  // namespace

void rankingsTouchSingle::ctor(const Args& params) {
  if (!params.empty()) initData(params[0].table());
}

// Updates the button for blocking when a player has been blocked or unblocked.
void rankingsTouchSingle::onEnter() {
  VornDAddMessages(this, {"MESSAGE_CHAT_SHIELD_USER", "MESSAGE_CHAT_UNSHIELD_USER"},
                   [this](const Table&) {
                     // The messages may arrive before a menu was given, and then there is nothing
                     // to rebuild.
                     if (!menu_.isEmpty()) initData(menu_);
                   });
}

// The handler holds `this`, so it must go when the view leaves the screen.
void rankingsTouchSingle::onExit() { VornDRemoveMessageByTarget(this); }

void rankingsTouchSingle::initData(const Table& menu) {
  using namespace chatConst::OpId;
  menu_ = menu;
  OperationTarget target = menu["other"].table();
  // Of the two ids only the fitting one is offered: a menu with OpShield shows OpUnShield for a
  // player who is already blocked.
  const int blocking = chatFunctions::getIsShield(target.playerId()) ? OpUnShield : OpShield;
  Table operations;
  for (const Value& id : menu["data"].table().values())
    operations.push(id == OpShield || id == OpUnShield ? Value(blocking) : id);
  // Must come before the places are computed, as these depend on the number of buttons.
  dropUnbuiltOperations(operations);
  setChildText(node(), "Text_name", menu["name"].text());
  Node& pattern = node().at("Node_operation");
  Node& row = node().at("Node_operations");
  row.removeAllChildren();
  std::vector<Point> places = centredRows(operations.size(), kInRow, {kPitch, 0});
  for (int i = 0; i < int(places.size()); ++i) {
    // The places count from 0, the entries of a Table from 1.
    int opId = operations[i + 1].integer();
    Ref<Node> operation = pattern.clone();
    operation->setVisible(true);
    // Mirrors the row, so that a button placed at -112 moves to 112.
    operation->setPosition(VornDFIsRA() ? -places[i].x : places[i].x, places[i].y);
    operation->at<Image>("Image_sign").setFrame(chatConst::rankingsImg(opId));
    setChildText(*operation, "Text_operation", chatFunctions::getMenuName(opId));
    for (const char* pressed : {"Button_operation", "Text_operation"})
      bindClick(operation->at(pressed), [opId, target] { runPlayerOperation(opId, target); });
    row.addChild(operation);
  }
}
