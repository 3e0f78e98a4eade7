// The values of a building, or the companions' gifts, level by level.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/cityBase.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double tableRowWidth = 535, kWiderView = 20;
constexpr double kTitleRoom = 180, kBeautyOffset = 100;
constexpr double kStart = 5, kPad = 10, kSqueezed = 40, kRowGap = 8;
constexpr Color kHeader{230, 180, 110}, kCurrent{255, 255, 255}, kOther{190, 170, 140};

}  // namespace

class buildMoreInfoPanel : public touchBaseView {
 public:
  void initData(const Args& data) override {  // {bid, blv}
    const Value bid = data[0]["bid"];
    addScrollView(bid, data[0]["blv"].integer(), buildMoreInfoRead::getMoreInfoData(bid));
  }
  // Lists what the companions give for free at each level of the castle.
  void initDataWithBeauty() {
    // Set before addScrollView(), which reads it for the descriptions and for the distance between
    // the two tables.
    isForBeauty_ = true;
    addScrollView(BUILDID::CASTLE, playerCity().getBuildMaxLv(BUILDID::CASTLE),
                  askModule("beautyltCtrl", "getFreeItemInfoList").table());
  }

 protected:
  void ctor(const Args&) override {
    bindBtnClose();
    setBackGroundColorOpacity(204);
    isHidePrePanel = false;
    // These nodes serve as templates: copyOf() clones them for the rows and columns and makes the
    // clones visible.
    for (const char* part : {"rowMarkCurLvl", "rowMarkSeperator", "columnLine"})
      node().at(part).setVisible(false);
  }

 private:
  // Geometry shared by the rows of one table, so that their cells line up. Columns count from 1:
  // the level is first, the power, if present, last, and those between share one width. With level
  // 65, middle 187.5 and power 95 in four columns, the starts are 5, 70, 257.5 and 445.
  struct Columns {
    int count = 0;
    double level = 0, middle = 0, power = 0;  // widths of the columns
    bool hasPower = false;
    double width(int j) const { return j == 1 ? level : hasPower && j == count ? power : middle; }
    double start(int j) const {
      if (j == 1) return kStart;
      return hasPower && j == count ? tableRowWidth + kStart - power
                                    : kStart + level + (j - 2) * middle;
    }
  };
  static Columns columnsOf(const Table& rows, BuildingId bid);
  // Draws a table upwards from the node's origin and returns its height.
  double createLabel(Node& node, const Table& rows, int currentLv);
  double addRow(Node& node, const Table& row, const Columns& columns, Color color, double y);
  Ref<Node> copyOf(const char* name, Size size, Point place);
  void addScrollView(BuildingId bid, int blv, const Table& rows);

  bool isForBeauty_ = false;
  Value bid_;
};

VIEW_CLASS(buildMoreInfoPanel, .height = 960);
VIEW_OPERATION(buildMoreInfoPanel, initDataWithBeauty);
VIEW_SAMPLE(buildMoreInfoPanel, [] { return Args{Table{{"bid", BUILDID::FARM}, {"blv", 14}}}; });

// Measures the first column, and the last one if it shows power, over all rows, then divides what
// is left of the table's width among the others. The first row sets the number of columns, so the
// other rows should have as many cells.
buildMoreInfoPanel::Columns buildMoreInfoPanel::columnsOf(const Table& rows, BuildingId bid) {
  Columns columns;
  columns.count = rows[1].table().size();
  columns.hasPower = columns.count > 2 && bid != BUILDID::WISHING_WELL;
  for (const Value& row : rows.values()) {
    const auto widthOf = [&](int j) {
      return measureText(row.table()[j]["text"].text(), {.size = 20}).width;
    };
    columns.level = std::max(columns.level, widthOf(1));
    if (columns.hasPower) columns.power = std::max(columns.power, widthOf(columns.count));
  }
  // Adds 15 of padding, but leaves no room for a column that is absent or has only empty texts.
  if (columns.level > 0) columns.level += 15;
  if (columns.power > 0) columns.power += 15;
  const int middles = columns.count - (columns.hasPower ? 2 : 1);
  columns.middle = (tableRowWidth - columns.level - columns.power) / std::max(1, middles);
  return columns;
}

Ref<Node> buildMoreInfoPanel::copyOf(const char* name, Size size, Point place) {
  Ref<Node> copy = node().at(name).clone();
  copy->setVisible(true);
  copy->setAnchor(0, 0);
  copy->setSize(size);
  copy->setPosition(place);
  return copy;
}

// Adds one row whose lower edge is at `y` and returns its height with the gap. The cells are
// placed in a second pass, because they hang from the row's top, which is known only after the
// tallest text has been measured.
double buildMoreInfoPanel::addRow(Node& node, const Table& row, const Columns& columns, Color color,
                                  double y) {
  std::vector<Ref<Text>> cells;
  double height = 0;
  for (int j = 1; j <= row.size(); ++j) {
    const double room = columns.width(j) - kPad;
    Ref<Text> cell = make<Text>("", color == kHeader ? 20 : 18);
    cell->setTextColor(color);
    cell->setAlign(VornDFIsRA() ? Align::Right : Align::Left);
    cell->setAnchor(VornDFIsRA() ? 1 : 0, 1);
    cell->setText(row[j]["text"].text());
    // Text slightly too wide is squeezed, much wider text is wrapped. In a column of 187.5 the
    // room is 177.5: a text of 200 is scaled to about 0.89, while one of 227.5 or more is fitted
    // to several lines.
    if (j == 1 || row[j]["kind"] == "string") {
      const double width = cell->width();
      if (width > room && width < columns.width(j) + kSqueezed) {
        cell->setScaleX(room / width);
      } else if (width > room) {
        VornDMultiLineFitWithoutAutoFit(*cell, {.width = room, .isIsotropic = true});
      }
      height = std::max(height, cell->height() * cell->scaleY());
    } else {
      // Takes the height reached by the cells before it; the first cell is always measured, so
      // there is one to use.
      cell->setTextArea({room, height});
    }
    node.addChild(cell, 1);
    cells.push_back(cell);
  }
  height += kRowGap;
  for (int j = 1; j <= int(cells.size()); ++j) {
    const double x = columns.start(j);
    cells[j - 1]->setPosition(VornDFIsRA() ? tableRowWidth - x : x, y + height - kRowGap / 2);
  }
  return height;
}

double buildMoreInfoPanel::createLabel(Node& node, const Table& rows, int currentLv) {
  if (rows.isEmpty()) return 0;
  const Columns columns = columnsOf(rows, bid_);
  double y = 0;
  // Starts at the last row, because `y` grows upwards and the first row, the header, has to end up
  // on top.
  for (int i = rows.size(); i >= 1; --i) {
    const Table row = rows[i].table();
    // A `currentLv` of 0 marks no row, and the header is never marked.
    const bool isCurrent = i > 1 && currentLv > 0 && row[1]["text"].num() == currentLv;
    const Color color = i == 1 ? kHeader : isCurrent ? kCurrent : kOther;
    const double height = addRow(node, row, columns, color, y);
    // On an even row the mark of the current level replaces the separator. Marks go in at order 0,
    // below the texts at order 1.
    if (isCurrent || i % 2 == 0)
      node.addChild(
          copyOf(isCurrent ? "rowMarkCurLvl" : "rowMarkSeperator", {tableRowWidth, height}, {0, y}),
          0);
    y += height;
  }
  // One line fewer than there are columns, drawn last because its length is the height of the
  // whole table.
  for (int k = 0; k + 1 < columns.count; ++k) {
    const double x = columns.level + k * columns.middle;
    node.addChild(copyOf("columnLine", {2, y}, {VornDFIsRA() ? tableRowWidth - x : x, 0}), 1);
  }
  return y;
}

void buildMoreInfoPanel::addScrollView(BuildingId bid, int blv, const Table& rows) {
  bid_ = bid;
  const std::string name = buildDescribeRead::getName(bid);
  const int warLv = buildLogic::transformBuildLvToWarLv(blv);
  const bool isWonder = bid == BUILDID::MIRACLE;
  std::string title = isWonder ? name
                               : i18n("common_text_334",
                                      {{"name", name}, {"lv", std::min(blv, CASTLE_MAXLV_NOWAR)}});
  Node& titles = node().at("Node_title");
  titles.at<Text>("Text_name").setText(i18n("common_text_377", {{"name", name}}));
  titles.at<Text>("Text_des")
      .setText(isForBeauty_ ? i18n("beauty_des_01") : buildDescribeRead::getDes(bid));

  // Every row of a wonder goes to the war table; for other buildings only the rows after number
  // CASTLE_MINLV_WAR do.
  Table ordinary, war;
  for (int i = 1; i <= rows.size(); ++i)
    (isWonder || i > CASTLE_MINLV_WAR ? war : ordinary).push(rows[i]);

  ScrollView& view = node().at<ScrollView>("Top_Size_ScrollView_info");
  view.setSize(view.width() + kWiderView, view.height());
  Ref<Node> table = make<Node>(), warTable = make<Node>();
  view.addChild(table);
  view.addChild(warTable);
  // Once a war level is reached, 0 keeps the ordinary table from marking a row, since the current
  // level is then in the war table.
  const double height =
      createLabel(*table, ordinary, warLv > 0 ? 0 : std::min(blv, CASTLE_MAXLV_NOWAR));
  for (Node* part : {table.get(), warTable.get()}) part->setX(VornDFIsRA() ? kWiderView : 0);
  titles.setAnchor(0, 0);
  const Ref<Node> warTitles = titles.clone();
  // Keeps the titles alive between leaving their old parent and joining the table.
  const Ref<Node> held(&titles);
  titles.removeFromParent();
  table->addChild(held);
  held->setPosition(0, height);
  double total = height + kTitleRoom, warHeight = 0;
  // The war table lies below the ordinary one, which is raised by the height of the war rows and
  // titles. With heights of 900 and 300 the ordinary table starts at 480 and the total is 1560.
  // The gifts have no war description and save 100, which gives 380 and 1460.
  if (blv >= CASTLE_MAXLV_NOWAR && !war.isEmpty()) {
    const double offset = isForBeauty_ ? kBeautyOffset : 0;
    warHeight = createLabel(*warTable, war, warLv);
    warTable->addChild(warTitles);
    warTitles->setPosition(0, warHeight);
    warTitles->at<Text>("Text_name").setText(i18n("common_text_1958", {{"build", name}}));
    warTitles->at<Text>("Text_des")
        .setText(isForBeauty_ ? std::string() : buildDescribeRead::getWarDes(bid));
    table->setY(warHeight + kTitleRoom - offset);
    total += warHeight + kTitleRoom - offset;
    if (warLv > 0) title = i18n("common_text_1957", {{"build", name}, {"lv", warLv}});
  }
  showTitle(*this, title);
  if (ordinary.isEmpty()) {
    // A building without ordinary levels shows only the titles until its war levels begin.
    const bool isWar = warHeight > 0;
    total = std::max(warHeight + kTitleRoom, view.height());
    table->setVisible(!isWar);
    (isWar ? warTable : table)->setY(total - warHeight - kTitleRoom);
  } else if (total < view.height()) {
    // Raises the table so that the room for its titles ends at the view's top edge.
    table->setY(view.height() - height - kTitleRoom);
  }
  view.setInnerSize({tableRowWidth, total});
  view.jumpToTop();
}
