// Explains the bonuses of an alliance's posts, and the total bonuses of its technologies.
#include <map>
#include <string>

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/items/buffDesRead.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

// The kind of value that comes with a bonus. The numbers are compared with those in the posts' and
// technologies' data, so they can't be changed freely.
enum ValueKind { PerMille = 1, Flat = 2 };
constexpr int kPosts = 5;  // the four officers, and the leader
constexpr double kRowPitch = 50, kWidth = 640;
// The second edition has a plate behind the rows: how much taller it is than the rows, and how far
// it reaches below them.
constexpr double kGroundMargin = 50, kBelowRows = 20;

// The text keys of the kinds of bonus, beginning with kind 1.
constexpr const char* kBonuses[] = {
    "alliance_science_des_31001", "officer_buff_text_1",        "officer_buff_text_2",
    "officer_buff_text_3",        "officer_buff_text_4",        "alliance_science_des_32005",
    "alliance_science_des_32006", "alliance_science_des_32007", "alliance_science_des_32008",
    "alliance_science_des_33005", "alliance_science_des_33006", "alliance_science_des_33007",
    "alliance_science_des_33008", "alliance_science_des_34001", "alliance_science_des_31002",
    "alliance_science_des_32010", "alliance_science_des_32012", "alliance_science_des_33002",
    "alliance_science_des_33003", "alliance_science_des_35001", "alliance_science_des_35002",
    "alliance_science_des_33004", "alliance_science_des_34003", "alliance_science_des_34004",
    "alliance_science_des_34005", "alliance_science_des_34006", "alliance_science_des_35003",
    "alliance_science_des_31003", "alliance_science_des_32009", "alliance_science_des_36001",
    "alliance_science_des_33010", "alliance_science_des_36003", "officer_buff_text_5",
    "alliance_science_des_32011", "alliance_science_des_33012", "alliance_science_des_33013",
    "alliance_science_des_33014", "alliance_science_des_33015", "alliance_science_des_33016"};

// A PerMille value is divided by ten for the percentage: 150 is shown as 15 with a percent sign.
// Values of another kind are written as they are.
std::string amountText(int kind, double value) {
  return kind == PerMille ? VornDAddPercentSign(value / 10) : Value(value).text();
}

std::string inColor(const std::string& text, const char* color) {
  return VornDWrapHtmlTagByStyle(text, Table{{"color", color}});
}

// Fills the layout's five slots from the table of posts, once, at construction. A table with fewer
// posts leaves the remaining slots hidden.
class officerExplainSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    const Table posts = allianceOfficerDesRead::getExpalin();
    for (int i = 1; i <= kPosts; ++i) {
      Node& slot = node().at("node_officer_" + std::to_string(i));
      slot.setVisible(i <= posts.size());
      if (i > posts.size()) continue;
      // The fields count from 1: the key of the title, the kind of value, the value.
      const Value bonus = posts[i]["attribute"];
      setChildText(
          slot, "Text_name",
          i18n(i == kPosts ? "common_text_526" : allianceOfficerDesRead::getOfficerName(i)));
      Text& explain = slot.at<Text>("Text_explain");
      const std::string title = buffDesRead::getTitleBase(bonus[1]),
                        value = leftToRight("+" + amountText(bonus[2].integer(), bonus[3].num()));
      // Only the second edition puts colour tags into the text, so markup is switched on there
      // alone. The other edition gets plain text.
      explain.setMarkup(gzym());
      explain.setText(gzym() ? inColor(title + " ", i == kPosts ? "#ffe13e" : "#a8feff") +
                                   inColor(value, "#57ff16")
                             : title + " " + value);
    }
  }
  double getPanelHeight() const { return node().at("Panel_1").height(); }
};
VIEW_CLASS(officerExplainSingle, .isPart = true);
VIEW_SAMPLE(officerExplainSingle, [] { return Args{}; });

class explainSingle : public basePanel {
 public:
  // {kind of bonus, kind of value, value}
  void initData(const Args& args) override {
    const int kind = args[0].integer();
    // Kinds count from 1 and the array from 0, so kind 1 reads kBonuses[0]. There is no range
    // check here: the caller must pass a kind from 1 to the array's size, and sums keeps only such
    // kinds.
    setChildText(node(), "Text_explainName", i18n(kBonuses[kind - 1]));
    setChildText(node(), "Text_explainAddition",
                 leftToRight(amountText(args[1].integer(), args[2].num())));
  }
  double getPanelHigh() const { return node().at("Panel_1").height(); }
};
VIEW_CLASS(explainSingle, .isPart = true);
VIEW_SAMPLE(explainSingle, [] { return Args{1, int(PerMille), 150}; });

// A vtype of 0 means that no technology has set the kind of value yet.
struct Sum {
  int vtype = 0;
  double value = 0;
};

// The sum of the bonuses of all technologies, by kind.
std::map<int, Sum> sums() {
  // The map keeps its keys in order, so the rows appear by rising kind, whatever the order of the
  // technologies.
  std::map<int, Sum> resTable;
  for (const Value& group : module<allianceScience>().getScienceGroup().values())
    for (const AllianceTechnology& science : List<AllianceTechnology>(group.table())) {
      if (science.lv() <= 0) continue;
      // The text packs three numbers: two characters for the kind of bonus, two for the kind of
      // value, and the amount from the fifth on. "0101150" is kind 1, PerMille, 150.
      const std::string power = allianceltCtrl::getPower(science.id(), science.lv());
      // With fewer than five characters there is no amount, and std::stod would throw on the empty
      // rest.
      if (power.size() < 5) continue;
      const int kind = std::stoi(power.substr(0, 2));
      if (kind < 1 || kind > int(std::size(kBonuses))) continue;
      Sum& sum = resTable[kind];
      // The first technology of a kind decides how the sum is written; later ones only add their
      // amounts.
      if (!sum.vtype) sum.vtype = std::stoi(power.substr(2, 2));
      sum.value += std::stod(power.substr(4));
    }
  return resTable;
}

// Stacks the posts, a title and one row for each kind of bonus in a scroll view, working downwards
// with y falling from the top.
class alliancerOfficerExplainView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("alliance_officer_8"));
    ScrollView& list = node().at<ScrollView>("Top_Size_ScrollView_explain");
    auto posts = extendedChild<officerExplainSingle>(*this, "CCS_officerExplainSingle_explain");
    Node& title = node().at("Top_imgTitleBg");
    const std::map<int, Sum> resTable = sums();

    // Adds up the height of the contents. Three kinds of bonus take 3 * 50 = 150 below the posts
    // and the title, and the second edition needs 20 more for the plate's lower edge.
    double y = posts->getPanelHeight() + title.height() + kRowPitch * double(resTable.size()) +
               (gzym() ? kBelowRows : 0);
    list.setInnerSize({kWidth, y});
    // Starts from the height that the list reports and not from the one requested, so the posts
    // sit at the top of the actual inner area.
    y = list.innerSize().height - posts->getPanelHeight();
    posts->node().setY(y);
    title.setPosition(kWidth / 2, y - title.height() / 2);
    y -= title.height();
    Node& ground = node().at("Image_bottom_bg");
    ground.setVisible(gzym() && !resTable.empty());
    ground.setSize(ground.width(), kRowPitch * double(resTable.size()) + kGroundMargin);
    // y is now the upper edge of the rows. With three rows the plate is 200 high and goes from y +
    // 30 to y - 170, which is 20 below the last row.
    ground.setY(y + kGroundMargin - kBelowRows);
    for (const auto& [kind, sum] : resTable) {
      auto row = createSingl();
      row->initData({kind, sum.vtype, sum.value});
      // y moves down by one pitch before it is used, and the row is placed at the middle of its
      // strip. The first row takes y - 50 to y and is centred at y - 25.
      row->node().setPosition(kWidth / 2, (y -= kRowPitch) + kRowPitch / 2);
      list.inner().addChild(row.node());
    }
    list.jumpToTop();
  }

  static Handle<explainSingle> createSingl() { return createView<explainSingle>(); }
};
VIEW_CLASS(alliancerOfficerExplainView);
VIEW_SAMPLE(alliancerOfficerExplainView, [] { return Args{}; });

}  // namespace
