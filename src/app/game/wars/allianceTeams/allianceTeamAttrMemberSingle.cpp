// A member and the teams that they show, in the list of all members.
#include <algorithm>
#include <array>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/facade/players/playerAvatarBox.h"
#include "app/game/wars/allianceTeams/teamTexts.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "engine/text/textFit.h"

namespace {

constexpr double kLineWidth = 146;  // the width of each of the three texts in a row
constexpr double kTitleWidth = 130, kHigh = 62;

Table highlight(const char* name) { return {{name, inColor(gzym() ? "#007000" : "#ffdf8a")}}; }

}  // namespace

// One of the member's teams.
class allianceTeamAttrMemberLittleSingle : public basePanel {
 public:
  void initData(const Args& pageAndGround) override {
    const TeamPage page = pageAndGround[0];
    Text& title = node().at<Text>("Text_title");
    title.setText(teamTexts::army(page.armyType()));
    fitText(title, {kTitleWidth, node().height()});
    std::array<std::string, 3> additions;
    bool hasRoom = true;
    for (int i = 1; i <= 3; ++i) {
      Text& line = lineOf(i);
      // Markup comes on before the width is measured, so that the tags don't count as text.
      line.setMarkup(true);
      additions[std::size_t(i - 1)] = VornDWrapHtmlTagByStyle(
          teamTexts::addition(page.armyAdds()[i]), inColor(gzym() ? "#007000" : "#7de27d"));
      line.setText(attribute(i) + " " + additions[std::size_t(i - 1)]);
      // Once one line is wider than kLineWidth, hasRoom stays false, and the other lines are still
      // filled. A width of exactly 146 fits.
      hasRoom = hasRoom && line.contentSize().width <= kLineWidth;
    }
    if (!hasRoom) {
      // All three lines change together, even if only one was too wide, so the row looks the same
      // across.
      for (int i = 1; i <= 3; ++i) {
        lineOf(i).setText(attribute(i) + "\n" + additions[std::size_t(i - 1)]);
        VornDAutoScaleLabel(&lineOf(i), kLineWidth);
      }
      beHigh();
    }
    node().at("Panel_bg").setVisible(pageAndGround[1].isTrue());
  }
  // Valid only after initData, which may raise the row to kHigh. Panel_bg keeps its height when it
  // is hidden.
  double getHeight() const { return node().at("Panel_bg").height(); }

 private:
  Text& lineOf(int i) const { return node().at<Text>("Text_single_des_" + std::to_string(i)); }
  static std::string attribute(int i) { return i18n("common_text_" + std::to_string(318 + i)); }

  // Makes the row taller. Values go below their names in languages that have no room for both on a
  // line.
  void beHigh() {
    Node& ground = node().at("Panel_bg");
    ground.setSize(ground.width(), kHigh);
    node().setSize(node().width(), kHigh);
    // Moves Panel_bg and its siblings to y = 31, the middle of the new height.
    for (const Ref<Node>& part : ground.parent()->children()) part->setY(kHigh / 2);
  }
};
VIEW_CLASS(allianceTeamAttrMemberLittleSingle, .isPart = true);
VIEW_SAMPLE(allianceTeamAttrMemberLittleSingle, [] {
  return Args{Table{{"armyType", 6}, {"armyAdds", Table::list({125, 240.5, 90})}}, true};
});

// One entry of the list: four blocks, of which the hidden ones take no room. initData fills the
// blocks, then stack places them and sets the height that the list reads from the node.
class allianceTeamAttrMemberSingle : public basePanel {
 public:
  void ctor(const Args&) override {
    VornDDrawTextUnderLine(*detail_, detail_->textColor(), 3);
    // The tap area follows the width of the text, which differs by language, plus 40.
    link_->setSize(detail_->width() + 40, link_->height());
    bindCellTap(*link_, [this] { onViewDetail(); }, {.slack = 2 * TOUCH_MOVED_ERROR_VALUE});
    power_->setMarkup(true);
    teamNum_->setMarkup(true);
    head_ = createView<playerAvatarBox>();
    head_->setBtnTouchEnabled(false);
    if (gzym()) head_->setPlayerAvatarZYMStyle();
    // half is taken after scaling, so the offset centres the avatar on Node_avatar: an item 100
    // wide at scale 0.9 goes to -45, -45. The width serves for both axes, which takes the avatar
    // as square.
    const double scale = gzym() ? 0.75 : 0.9, half = head_->getItemWidth() * scale / 2;
    head_->node().setPosition(-half, -half);
    head_->node().setScale(scale);
    node().at("Node_avatar").addChild(head_.node());
  }

  void initData(const Args& row) override {
    data_ = row[0];
    refreshView();
  }

  double getPanelHeight() const {
    double height = 0;
    for (const Node* block : blocks())
      if (block->isVisible()) height += block->height();
    return height;
  }

 private:
  // From top to bottom; stack relies on this order.
  std::vector<Node*> blocks() const {
    return {&node().at("Panel_member"), &*content_, &*noTeam_, &node().at("Panel_banner")};
  }

  void refreshView() {
    const MemberTeams::Player player = data_.playerInfo();
    Text& name = node().at<Text>("Text_user_name");
    name.setText(player.nickName());
    head_->node().setVisible(!player.table.isEmpty());
    if (!player.table.isEmpty())
      head_->initWithData({{"imageId", player.imageId()}, {"avatar", player.avatar()}});
    power_->setText(i18n_html("common_text_1418", {{"power", thousandsText(data_.totPower())}},
                              highlight("power")));
    teamNum_->setText(
        i18n_html("armyattr_text_20", {{"army", ""}, {"num", data_.teamNum()}}, highlight("num")));
    // Has to come before stack, since it sets the height of content_ and shows or hides noTeam_.
    showPages();
    const auto isShown = [](const Value& page) { return TeamPage(page).isShownToMembers(); };
    bool hasDetails = false;
    // Looks at oriPages, so the link stays when the chosen army leaves other shown teams out of
    // the list. The panel that it opens reads oriPages too.
    for (const Table::Entry& page : data_.oriPages()) hasDetails |= isShown(page.value);
    detail_->setVisible(hasDetails);
    link_->setVisible(hasDetails);
    stack();
  }

  std::vector<TeamPage> getNeedShowPages() const {
    std::vector<std::pair<int, TeamPage>> shown;
    for (const Table::Entry& e : data_.pages())
      if (const TeamPage page = e.value; page.isShownToMembers())
        shown.emplace_back(Value(e.key).integer(), page);
    // The keys are compared as numbers; as text, "10" would come before "2".
    std::ranges::stable_sort(shown, {}, &std::pair<int, TeamPage>::first);
    std::vector<TeamPage> pages;
    for (const auto& [number, page] : shown) pages.push_back(page);
    return pages;
  }

  // Works in two passes, because y grows upwards and the first row's place depends on the height
  // of all rows. Two rows of 62 make content_ 124 high; their middles go to 124 - 31 = 93 and 62 -
  // 31 = 31.
  void showPages() {
    content_->removeAllChildren();
    // A teamNum of 0 leaves the list empty whatever pages holds, and the notice is shown instead.
    const std::vector<TeamPage> pages =
        data_.teamNum() ? getNeedShowPages() : std::vector<TeamPage>();
    noTeam_->setVisible(pages.empty());
    double height = 0;
    std::vector<Handle<allianceTeamAttrMemberLittleSingle>> rows;
    for (const TeamPage& page : pages) {
      rows.push_back(createView<allianceTeamAttrMemberLittleSingle>());
      // The size already counts the new row, so the first row gets a ground, the second none, and
      // so on.
      rows.back()->initData(Args{page, rows.size() % 2 == 1});
      height += rows.back()->getHeight();
    }
    content_->setSize(content_->width(), height);
    for (const auto& row : rows) {
      const double own = row->getHeight();
      row->node().setAnchor(0.5, 0.5);
      row->node().setPosition(content_->width() / 2, height - own / 2);
      content_->addChild(row.node());
      height -= own;
    }
  }

  // Stacks the visible blocks from the top down.
  void stack() {
    double top = getPanelHeight();
    node().setSize(node().width(), top);
    Node& frame = node().at("Image_frame");
    // Uses the full height, so it must run before the loop below lowers top.
    frame.setSize(frame.width(), top - 8);
    // With visible blocks of 60, 124 and 10, top starts at 194 and the blocks get y = 134, 10 and
    // 0.
    for (Node* block : blocks())
      if (block->isVisible()) block->setY(top -= block->height());
  }

  void onViewDetail() { openPanel("allianceTeamAttrDetailView", {data_}); }

  Child<Text> detail_{this, "Text_detail"};
  Child<Node> link_{this, "Button_detail"};
  Child<Text> power_{this, "Text_user_power"}, teamNum_{this, "Text_team_num"};
  Child<Node> content_{this, "Panel_content"}, noTeam_{this, "Panel_no_team"};
  Handle<playerAvatarBox> head_;
  MemberTeams data_;
};
VIEW_CLASS(allianceTeamAttrMemberSingle, .isPart = true);
VIEW_SAMPLE(allianceTeamAttrMemberSingle, [] {
  return Args{Table{{"playerInfo", Table{{"nickName", "Ragnhild"}, {"imageId", 12}}},
                    {"totPower", 2378077}}};
});
