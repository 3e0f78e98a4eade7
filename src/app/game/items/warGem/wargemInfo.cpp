// Replaces the gem in a hole with one from the bag, or takes it out.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/facade/items/warGemEffect.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kColumns = 4;
constexpr double kCellWidth = 126, kCellHeight = 145, kExtraHeight = 5;
// Distance of the first column from the edge where rows end.
constexpr double kFirstColumn = 525, kFirstColumnRA = 515;
constexpr double kNameGap = 10, kIconZoom = 1.42;
constexpr Point kLine{270, 24};
constexpr double kOnlyLineY = 242;
constexpr Color kAsleep{200, 200, 200}, kAwake{255, 255, 255};
constexpr int kChangeSound = 4;
constexpr const char* kNoGem = "zym_common_baoshiyouhua_yuandi_03.png";

}  // namespace

// Keeps a list whose first cell is the gem in the hole, and at most one choice in it. Choosing the
// first cell means taking the gem out, any other means replacing it. `act` asks the player,
// `request` sends the order, and gemsChanged brings the list up to date or closes the screen once
// the hole holds something else.
class wargemInfo : public touchBaseView {
 public:
  // `data`: the gem in the hole, and the hole's GemHoleRecord.
  void initData(const Args& data) override {
    // Both fields must be set before fillList, because `entries` takes the hole's colour from
    // hole_ and the order of the gems from gem_.
    gem_ = data[0].integer();
    hole_ = data[1].table();
    showInlaid();
    fillList();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_DISMOUNT_RSP", [this](const Table& reply) {
      endGemRequest(*this, change_, reply, i18n("common_text_3891"));
    });
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_REPLACE_RSP", [this](const Table& reply) {
      endGemRequest(*this, change_, reply, i18n("common_text_3885"));
    });
    // Both messages matter: the list depends on the bag, and its first cell on the hole.
    VornDAddMessages(this, {"MESSAGE_UI_WARGEM_DATA_INLAY", "MESSAGE_UI_WARGEM_DATA_BAG"},
                     [this](const Table&) { gemsChanged(); });
  }

 protected:
  void ctor(const Args&) override {
    template_->setVisible(false);
    showTitle(*this, i18n("warstone_replace_title"));
    bindClick(*action_, [this] { act(); });
    list_->setInertia(0.8);
    chooseNothing();
  }

 private:
  struct Cell {
    GemStack gem;
    Ref<Node> node;
  };

  // ---- the gem in the hole

  void showInlaid() {
    setChildText(node(), "Text_des", wargemResRead::getAttrByID(gem_));
    showNameBeside("Text_lv_select", "Text_old_name", gem_);
    showIcon("Sprite_Icon", "Image_icon", "Node_8", gem_);
  }

  void showNameBeside(const char* levelName, const char* nameName, int gem) {
    Text& level = node().at<Text>(levelName);
    level.setText(i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem)}}));
    Text& name = node().at<Text>(nameName);
    name.setText(wargemResRead::getName(gem));
    // Measured after the level's text is set, since the width depends on it. A box at 100 that is
    // 40 wide puts the name at 150, or at 90 in a mirrored layout.
    const Rect box = level.box();
    name.setX(VornDFIsRA() ? box.x - kNameGap : box.x + box.width + kNameGap);
  }

  void showIcon(const char* iconName, const char* ground, const char* effects, int gem) {
    Node& icon = node().at(iconName);
    icon.showFrame(wargemResRead::getIcon(gem));
    VornDAdjustGemScale(&icon, gem);
    VornDWarGemItemEffect(gem, node().at(effects), true);
    node().at(ground).showFrame(wargemResRead::getColorBgNew(gem));
  }

  // ---- the list: the gem itself, then those that may take its place

  std::vector<GemStack> entries() const {
    std::vector<GemStack> gems;
    for (const GemStack& gem : gemsForHole(warGemltCtrl::getGemHoleColor(hole_.lv(), hole_.idx())))
      gems.push_back(gem);
    // Gems that share the getGemID of the one in the hole come first, and within both groups
    // higher ids come first. If 12 and 14 share it and 20 does not, the order is 14, 12, 20.
    std::ranges::sort(gems, [this](const GemStack& a, const GemStack& b) {
      const int own = wargemResRead::getGemID(gem_);
      const bool isOwnA = wargemResRead::getGemID(a.id()) == own;
      const bool isOwnB = wargemResRead::getGemID(b.id()) == own;
      return isOwnA != isOwnB ? isOwnA : a.id() > b.id();
    });
    // Added after sorting so that it is certain to be first, which fillCell and `select` rely on.
    // Its count of 0 is displayed as 1.
    gems.insert(gems.begin(), Table{{"id", gem_}, {"count", 0}});
    return gems;
  }

  void fillList() {
    cells_.clear();
    list_->inner().removeAllChildren();
    const std::vector<GemStack> gems = entries();
    // Rounds up, so nine gems take three rows. There is at least one row, because the gem in the
    // hole is always listed.
    const int rows = (int(gems.size()) + kColumns - 1) / kColumns;
    // A short list still fills the visible height, so its rows start at the top.
    const double height = std::max(list_->height(), rows * kCellHeight) + kExtraHeight;
    list_->setInnerSize({list_->width(), height});
    for (int i = 0; i < int(gems.size()); ++i) {
      Ref<Node> cell = template_->clone();
      cell->setVisible(true);
      const double column = i % kColumns * kCellWidth;
      // Rows are counted down from the top, and the division drops the remainder: i = 5 is column
      // 1 of row 1, one cell width along and 145 below the first row.
      cell->setPosition(
          VornDFIsRA() ? kFirstColumnRA - column : list_->width() - kFirstColumn + column,
          height - i / kColumns * kCellHeight);
      list_->addChild(cell);
      // Has to be stored before fillCell, which looks the cell up by its position.
      cells_.push_back({gems[std::size_t(i)], cell});
      fillCell(i + 1);
    }
    Node& line = node().at("Image_Line");
    line.setVisible(false);
    // Puts a line between rows, so a single row gets none. Three rows have lines at 169 and 314,
    // while two rows use a fixed height.
    for (int j = 1; j < rows; ++j) {
      Node* copy = list_->add(line.clone());
      copy->setVisible(true);
      copy->setPosition(kLine.x, rows == 2 ? kOnlyLineY : kCellHeight * j + kLine.y);
    }
    list_->jumpToTop();
  }

  void fillCell(int position) {
    const Cell& cell = cells_[std::size_t(position - 1)];
    const int gem = cell.gem.id();
    Node& icon = cell.node->at("Image_item");
    icon.showFrame(wargemResRead::getIcon(gem));
    VornDAdjustGemScale(&icon, gem);
    // Multiplies the scale that is in place after VornDAdjustGemScale, so the order of the two
    // must not change.
    icon.setScale(icon.scale() * kIconZoom);
    const auto config = warGemltCtrl::getGemCfg(gem);
    // A gem without a configuration gets the background of quality 1.
    cell.node->at("Image_bg")
        .showFrame(wargemResRead::getColorBgByQuality(config ? config->quality() : 1));
    cell.node->at("FLIP_Image_Frame").showFrame(wargemResRead::getFrameBgNew(gem));
    VornDWarGemItemEffect(gem, *cell.node);
    cell.node->at("Image_light").setVisible(false);
    cell.node->at("Sprite_inlay").setVisible(position == 1);
    setChildText(*cell.node, "Text_lv",
                 i18n("common_text_100", {{"lv", wargemResRead::getLevel(gem)}}));
    setChildText(*cell.node, "Text_num", numberText(position == 1 ? 1 : cell.gem.count()));
    // Keeps the position and not a reference to the cell, because cells_ still grows while the
    // list is filled and may move its elements.
    bindCellTap(cell.node->at("Panel_item"), [this, position] { select(position); },
                {.alwaysSounds = true});
  }

  void showCount(const Cell& cell, bool isChosen) {
    // The gem in the hole has a count of 0 and is shown as 1. Choosing a gem of which there are
    // five turns "5" into "1/5".
    const std::string count = thousandsText(std::max(1.0, cell.gem.count()));
    setChildText(*cell.node, "Text_num", isChosen ? "1/" + count : count);
    cell.node->at("Image_light").setVisible(isChosen);
  }

  // Fills the list again, because a late answer to an earlier request may change what can be
  // replaced. The chosen gem stays chosen.
  void gemsChanged() {
    // Messages are skipped while the screen is hidden or a request is running. `request` calls
    // this again if the request does not succeed.
    if (!node().isVisible() || change_.isRunning()) return;
    // The screen was opened for one particular gem, so it closes when the hole is empty or holds
    // another.
    if (gemInside(hole_) != gem_) return closePanel();
    const int chosen = selectID;
    // Must be 0 before the list is filled again. Otherwise `select` would reset the cell at the
    // old index, which may no longer exist in a shorter list.
    selectID = 0;
    fillList();
    if (chosen == 0) return;
    // The bag may hold gems with the same id as the one in the hole. Unless that one was chosen,
    // the search skips the first cell, or a planned replacement would turn into a removal.
    for (std::size_t i = remove ? 0 : 1; i < cells_.size(); ++i)
      if (cells_[i].gem.id() == chosen) return select(int(i) + 1);
    chooseNothing();
  }

  // ---- the choice

  void chooseNothing() {
    // Does not clear selectID itself: it is 0 when the screen is made, and gemsChanged clears it
    // beforehand.
    action_->setEnabled(false);
    actionTitle_->setTextColor(kAsleep);
    showChosenArea(false);
    node().at("Image_22").showFrame(kNoGem);
  }

  void showChosenArea(bool isShown) {
    node().at("Node_name_select").setVisible(!isShown);
    node().at("Node_new").setVisible(isShown);
    node().at("Image_New_Lv_Bg").setVisible(isShown);
  }

  void select(int position) {
    action_->setEnabled(true);
    actionTitle_->setTextColor(kAwake);
    // Takes the mark off the cell chosen before. At the first choice there is none, although
    // `index` already says 1.
    if (selectID != 0 && index != position) showCount(cells_[std::size_t(index - 1)], false);
    index = position;
    const Cell& chosen = cells_[std::size_t(position - 1)];
    showCount(chosen, true);
    selectID = chosen.gem.id();
    // Decides the rest of the display and, later, which request is sent.
    remove = position == 1;
    showChosenArea(!remove);
    actionTitle_->setText(i18n(remove ? "common_text_1329" : "common_text_1371"));
    const char* look = remove ? "zym_common_btn_red_long.png" : "zym_common_btn_brown_long.png";
    action_->setImages(look, look, "zym_common_btn_gray_long.png");

    showNameBeside("Text_new_lv", "Text_new_name", selectID);
    showIcon("Sprite_new_Icon", "Image_22", "Node_9", selectID);
    setChildText(node(), "Text_select", wargemResRead::getAttrByID(selectID));
  }

  void act() {
    // Without a choice there is nothing to ask about.
    if (selectID == 0) return;
    const char* question = remove ? "common_text_3890" : "common_text_3899";
    // The choice is copied when the question opens, so the answer applies to the gem that was
    // asked about even if the selection changes meanwhile.
    VornDShowMsgBox(i18n(question), i18n("common_text_204"), {},
                    onYes(own([this, isOut = remove, gem = selectID] { request(isOut, gem); })));
  }

  void request(bool isOut, int gem) {
    if (isOut) VornDPlaySound(soundFileRead::getWarGemSound(kChangeSound));
    VornDCreatrNewLoading(this);
    warGemCtrl& gems = module<warGemCtrl>();
    // Both requests name the hole by its level and index. Only a replacement also needs the id of
    // the new gem.
    change_ = isOut ? gems.reqDismountFromPanel(hole_.lv(), hole_.idx())
                    : gems.ReqReplaceToPanel(hole_.lv(), hole_.idx(), gem);
    change_.then(own([this](const Answer& answer) {
      // Changes that arrived during the request were ignored. After a refusal, look at them now.
      if (!answer.isDone()) node().after(0, [this] { gemsChanged(); });
    }));
  }

  Child<Node> template_{this, "Node_bind"};
  Child<ScrollView> list_{this, "ScrollView_content"};
  Child<Button> action_{this, "btn_replace"};
  Child<Text> actionTitle_{this, "Text_replace"};
  // The gem the screen was opened for. gemsChanged compares the hole with it.
  int gem_ = 0;
  GemHoleRecord hole_;
  // The latest removal or replacement. While it runs, gemsChanged ignores messages.
  Request change_;
  // In the order of the list, with the gem in the hole at index 0. Positions elsewhere count from
  // 1.
  std::vector<Cell> cells_;
  int index = 1;        // the chosen cell, from 1
  int selectID = 0;     // the gem in that cell, 0 until one is chosen
  bool remove = false;  // the chosen gem is the one in the hole
};

VIEW_CLASS(wargemInfo);
VIEW_SAMPLE(wargemInfo, [] { return Args{930304, Table{{"lv", 0}, {"idx", 2}}}; });
