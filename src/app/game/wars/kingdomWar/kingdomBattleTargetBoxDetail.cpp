// What a stage's chest holds.
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/wars/kingdomWar/kingdomBattleTargetBox.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "engine/widgets/button.h"

// Lists the rewards of the chest passed as the first argument. `initWithData` fills the title and
// the points, turns the reward text into id and count pairs, adds a row for each, and then
// stretches the box to fit. Rows are only ever added, so the panel must be filled once.
class kingdomBattleTargetBoxDetail : public touchBaseView {
 public:
  void ctor(const Args&) override {
    constexpr double kPictureScale = 1.3;
    node().at("Image_box").setScale(kPictureScale);
    // Hidden because it is the sample from which `addRow` clones its rows.
    node().at("img_bg_item").setVisible(false);
    bindClick(node().at("btn_ok"), [this] { closePanel(); });
  }

  void initData(const Args& chest) override { initWithData(chest[0]); }

  void initWithData(const StageChest& chest) {
    // Passing true shows the chest open even if its stage hasn't been reached.
    node().at("Image_box").showFrame(chestPicture(chest.index(), true));
    showTitle(*this, i18n(chest.alliance() ? "common_text_3147" : "common_text_3146",
                          {{"num", chest.index()}}));
    setChildText(node(), "Text_info",
                 i18n("common_text_3199", {{"score", thousandsText(chest.goal())}}));
    const Table rewards =
        serviceFunctions::tableFormat(chest.data()["reward"].table(), {"itemid", "count"});
    // Tables count from 1, and `addRow` relies on that for its stripes and positions.
    for (int i = 1; i <= rewards.size(); ++i) addRow(i, rewards[i]["itemid"], rewards[i]["count"]);
    makeRoom(rewards.size());
  }

 private:
  static constexpr double kRow = 56;

  void addRow(int number, const Value& id, const Value& count) {
    constexpr double kNameWidth = 230;
    Ref<Node> row = node().at("img_bg_item").clone();
    row->setVisible(true);
    // Items and resources keep their icons and names in different tables, so the id's kind decides
    // which one is read.
    const bool isItem = VornDJudgeResOrItem(id);
    row->at("item_icon").showFrame(isItem ? itemDesRead::getIcon(id) : resDesRead::getIcon(id));
    Text& name = row->at<Text>("text_name");
    name.setText(isItem ? itemDesRead::getName(id) : resDesRead::getName(id));
    // Names that fit are left alone; wider ones are wrapped at this width.
    if (name.width() > kNameWidth) VornDGetAutoHeightLabel(name, kNameWidth);
    // Odd rows have a background, so the rows are striped from the first one.
    row->at("img_bg").setVisible(number % 2 != 0);
    setChildText(*row, "text_num", _q("x") + thousandsText(count));
    // Places the row's centre, going down from the top of `Node_Reward`: row 1 is at -28, row 2 at
    // -84.
    row->setPosition(0, -(number - 1) * kRow - kRow / 2);
    node().at("Node_Reward").addChild(row);
  }

  // Makes the box tall enough for its rows.
  void makeRoom(int rows) {
    constexpr double kWidth = 640, kBox = 425;
    // Three rows make 425 + 168 = 593.
    const double height = kBox + kRow * rows;
    Node& box = node().at("Image_3");
    box.setSize(kWidth, height);
    node().at("Panel_touch").setSize(kWidth, height - 5);
    // The top part has to move with the height, or it would stay where the shorter box ended.
    node().at("Node_Top").setY(height);
  }
};

VIEW_CLASS(kingdomBattleTargetBoxDetail, .height = 960);
VIEW_SAMPLE(kingdomBattleTargetBoxDetail, [] {
  // The sample leaves out `curGoal` and `isReceived`, which this panel doesn't read.
  const Table stage = conquestWarltCtrl::getStageRewardByType(2)[2].table();
  return Args{
      Table{{"index", 2}, {"alliance", true}, {"goal", stage["needscore"]}, {"data", stage}}};
});
