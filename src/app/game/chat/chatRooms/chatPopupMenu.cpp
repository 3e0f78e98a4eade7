// The menu of actions for another player, or for a message by that player.
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/playerOperations.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"

namespace {

using namespace chatConst::OpId;

// Every row takes `kPitch`, and the last row always lies `kAround` above the bottom. `kHeading` is
// added to the frame only after the buttons are placed, so the extra room is at the top, by the
// title.
constexpr double kWidth = 580, kPitch = 75, kAround = 50, kHeading = 30;
constexpr double kColumns[] = {160, 420}, kAlone = kWidth / 2;
constexpr double kTitleBelowTop = 35;

class chatPopupMenu : public touchBaseView {
 public:
  // {name, data: ids of chatConst::OpId, other: an OperationTarget}
  void initData(const Args& data) override {
    opIds = data[0]["data"].table();
    other = data[0]["other"].table();
    // The order matters: the rows are counted only after sorting has dropped operations, and the
    // buttons need the height to count downwards from it.
    sortOperations();
    title_->setText(data[0]["name"].text());
    // The integer division rounds up, so an odd button gets a row of its own: 9 operations make 5
    // rows, a height of 5 * 75 + 50 = 425 and a frame of 455.
    double height = (opIds.size() + 1) / 2 * kPitch + kAround;
    addButtons(height);
    fitFrame(height + kHeading);
  }

  // `handle` is called with the action that was carried out.
  void setHandle(const Value& handle) { handle_ = handle; }

 protected:
  void deviceFitOffset() override {
    touchBaseView::deviceFitOffset();
    node().at("Bottom_Node").setY(Stage::get().display().insetBottom);
  }

 private:
  // Sorts the operations. `opIds` is the calling screen's own table, so its order changes, too.
  void sortOperations() {
    dropUnbuiltOperations(opIds);
    std::vector<Value> ids = opIds.values();
    std::sort(ids.begin(), ids.end(),
              [](const Value& a, const Value& b) { return a.num() < b.num(); });
    // A Table counts from 1 and the vector from 0, hence the shift.
    for (int i = 0; i < int(ids.size()); ++i) opIds.set(i + 1, ids[i]);
  }

  void addButtons(double height) {
    Node& area = node().at("Panel_touch");
    Node& pattern = node().at("Button_1");
    chatFunctions::PlayerMenu named{opIds, other.coordinates(), other.players()};
    int count = opIds.size();
    // The pattern is itself the first button, so it has to be hidden when no operation is left.
    pattern.setVisible(count > 0);
    for (int i = 1, numbered = 0; i <= count; ++i) {
      Ref<Node> button = i == 1 ? Ref<Node>(&pattern) : pattern.clone();
      if (i > 1) area.addChild(button);
      int opId = opIds[i].integer();
      bool isNumbered = opId == OpCoordinate || opId == OpViewPlayer;
      // Numbered from 1 in the order of the buttons; all others get 0. The same index goes to the
      // title here and to `runPlayerOperation` later, so that both mean the same entry.
      int index = isNumbered ? ++numbered : 0;
      button->setTag(opId);
      static_cast<Button&>(*button).setTitle(chatFunctions::getMenuName(opId, named, index));
      // A lone button is centred at 290. Otherwise odd places go to 160 and even ones to 420.
      double x = count == 1 ? kAlone : kColumns[(i - 1) % 2];
      // Buttons 1 and 2 are one pitch below `height`, 3 and 4 two pitches. With a height of 425,
      // the fifth row is at 425 - 375 = 50.
      button->setPosition(VornDFPosXForRight(x, kWidth), height - (i + 1) / 2 * kPitch);
      bindClick(*button, [this, opId, index] { choose(opId, index); });
    }
  }

  void fitFrame(double height) {
    for (const char* name : {"Panel_touch", "Panel_cut", "Image_bg"})
      node().at(name).setSize(kWidth, height);
    for (const char* name : {"Panel_cut", "Image_bg"}) node().at(name).setY(height / 2);
    for (const char* name : {"Text_name", "Image_1"}) node().at(name).setY(height - kTitleBelowTop);
  }

  void choose(int opId, int index) {
    // The handler runs before the panel closes. It is optional: without a function in `handle_`,
    // the menu just closes.
    Fn<void()> done = own([this, opId] {
      if (handle_.isFunction()) handle_.function()({opId});
      closePanel();
    });
    runPlayerOperation(opId, other, index, done);
    // `OpCoordinate` has already closed all panels, and `OnKickOutAlliance` calls `done` once the
    // player has agreed.
    if (opId != OpCoordinate && opId != OnKickOutAlliance) done();
  }

  Table opIds;
  OperationTarget other;
  Value handle_;
  Child<Text> title_{this, "Text_name"};
};
VIEW_CLASS(chatPopupMenu);
VIEW_OPERATION(chatPopupMenu, setHandle);

// A sample menu for a player from another alliance, whose message contains coordinates.
Args sample(const Table& operations) {
  return {Table{{"name", "[IRM] Aurelia of the Long Meadows"},
                {"data", operations},
                {"other", Table{{"playerId", 20007},
                                {"nickName", "Aurelia of the Long Meadows"},
                                {"allianceAbbr", "IRM"},
                                {"allianceId", 3106},
                                {"content", "A level 6 gold mine at 308:239"},
                                {"coordinates", Table::list({Table{{"x", 308}, {"y", 239}}})}}}}};
}
VIEW_SAMPLE(chatPopupMenu, [] {
  return sample(Table::list({OpViewInfo, OpSendFlower, OpCopy, OpTranslate, OpSendEmail, OpShield,
                             OpReportHeadImg, OpCoordinate, OpReport}));
});
// A single operation shows the centred button, which the larger sample doesn't reach.
VIEW_PHASE(chatPopupMenu, single, [] { return sample(Table::list({OpCopy})); });

}  // namespace
