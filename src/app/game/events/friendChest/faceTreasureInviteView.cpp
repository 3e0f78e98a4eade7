// All of the player's friends on the social network, page by page. The selected friends are asked
// for help.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/strings/letterCase.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/facade/native/facebookFriendModule.h"
#include "app/game/events/friendChest/faceTreasurePlayer.h"
#include "app/game/events/friendChest/friendLink.h"
#include "app/state/activities/fbTreasureCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

namespace {

// One friend in the grid. The table from initData() is kept, because the name is needed again for
// searching and the ID for asking.
class faceTreasureInviteHead : public View {
 public:
  // Lets a drag of the list begin on the check box.
  void ctor(const Args&) override { check_->setSwallowsTouches(false); }
  void initData(const Table& info) {
    myData_ = info;
    setChildText(node(), "Text_player", returnName());
    showFriendsHead(info, "FaceBookAllAvatar_", node().at("Image_player"));
  }
  // The new state is dropped, since the handler looks at all the check boxes anyway.
  void setFatherClickHandl(Fn<void()> handler) {
    check_->onSelect([handler = std::move(handler)](bool) { handler(); });
  }
  void setMeCheck(bool isSelected) { check_->setSelected(isSelected); }
  bool returnIsCheck() const { return check_->isSelected(); }
  std::string getFID() const { return myData_["fID"].text(); }
  std::string returnName() const { return myData_["fName"].text(); }

 private:
  Table myData_;
  Child<CheckBox> check_{this, "CheckBox_check"};
};
VIEW_CLASS(faceTreasureInviteHead);

// Friends arrive page by page and are added to heads_, which only grows. A search just changes
// which heads are laid out, and the ticks stay on the heads themselves.
class faceTreasureInviteView : public basePanel {
 public:
  void ctor(const Args&) override {
    extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_faceInvite")
        ->setTitle(i18n("common_text_189"));
    isHaveTextField = true;
    VornDCreateFireEffectNode(&node().at("frame_lace_base_2"), &node().at("frame_lace_base_3"));
    bindClick(node().at("Top_Button_search"), [this] { search(); });
    // One button does both: it clears all ticks if there is at least one, and otherwise ticks
    // everyone.
    bindClick(node().at("Bottom_Button_cancel"), [this] { selectAll(!isAnyOneSelected_); });
    bindClick(node().at("Bottom_Button_help"), [this] { askForHelp(); });
    list_->onTouch([this](const Touch& touch) { touched(touch); });
    list_->watch(this, [this](ScrollEvent event) { scrolled(event); });
    // With no heads yet, this gives the inner area the list's own height and sets the tip.
    layOut(heads_);
    VornDCreatrNewLoading(this);
    facebookFriendModule::getFBAllFriends();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS",
                    [this](const Table& m) { receive(m["redata"], false); });
    VornDAddMessage(this, "MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS",
                    [this](const Table& m) { receive(m["redata"], true); });
  }

 private:
  struct Entry {
    Handle<faceTreasureInviteHead> single;
    bool isHide = false;  // hidden because the name doesn't match the search
  };
  using Entries = std::vector<Entry*>;

  // Serves the first page and the later ones. Each reply closes the loading sign, even one that
  // can't be read.
  void receive(const Value& redata, bool isNext) {
    VornDCloseLoading(this);
    std::optional<FriendReply> reply = readFriendReply(redata);
    if (!reply) {
      // Only a later page that brought something unreadable changes the tip. A failed first page
      // leaves the panel as it is.
      if (isNext && !redata.isNothing()) setTip("common_text_2261");
      return;
    }
    for (auto [id, known] : reply->friendList) {
      Ref<Node> head = node().at("Image_head").clone();
      head->setVisible(true);
      list_->inner().addChild(head);
      Handle<faceTreasureInviteHead> single = createView<faceTreasureInviteHead>(head);
      single->setFatherClickHandl([this] { updateSelection(); });
      single->initData(known.table());
      heads_.push_back({single});
    }
    // This waits until all heads are added, because layOut() works with pointers into heads_ and
    // adding may move the entries. It shows every friend, so a new page also ends a search.
    layOut(heads_);
    updateSelection();
  }

  // ---- the grid: from the right, five in a row

  void layOut(std::vector<Entry>& entries) {
    Entries all;
    for (Entry& entry : entries) all.push_back(&entry);
    layOut(all);
  }

  void layOut(const Entries& shown) {
    constexpr int kColumns = 5;
    constexpr double kRow = 170, kFirst = 61;
    // Heads that aren't in the given list are marked hidden, so each layout fully replaces the one
    // before.
    for (Entry& entry : heads_) entry.isHide = std::ranges::find(shown, &entry) == shown.end();
    const double width = list_->width();
    // Twelve friends need three rows, 510 in height. Fewer rows never make the inner area lower
    // than the list, so they start at its top.
    const double height =
        std::max(std::ceil(double(shown.size()) / kColumns) * kRow, list_->height());
    list_->setInnerSize(Size{width, height});
    // With a width of 500, index 0 lands at x 450 and index 4 at x 50. Index 7 is the third from
    // the right in the second row: x 250, and y 231 below the top.
    for (int i = 0; i < int(shown.size()); ++i)
      shown[i]->single->node().setPosition(
          width - i % kColumns * width / kColumns - width / (2 * kColumns),
          height - i / kColumns * kRow - kFirst);
    tip().setPosition(width / 2, -25);
    setTip("common_text_074");
    updateScroll();
  }

  // Heads far from the view aren't drawn.
  void updateScroll() {
    // The offset is the lower edge of the visible part. With a list 600 high and an offset of
    // 1000, heads from y 700 to 2200 are drawn, so there is a margin on both sides.
    const double offset = -list_->innerPosition().y, view = list_->height();
    for (Entry& entry : heads_) {
      const double y = entry.single->node().y();
      entry.single->node().setVisible(!entry.isHide && y >= std::max(0.0, offset - 0.5 * view) &&
                                      y <= offset + 2 * view);
    }
  }

  // Notes whether the drag is long, in any direction. After a long drag, the list asks for more
  // friends when it springs back at its lower end.
  void touched(const Touch& touch) {
    // A drag by 60 and 90 measures about 108 and counts as long. From then on the mark stays, even
    // if the finger returns or lifts, until the next touch begins or the list springs back.
    constexpr double kLong = 100;
    const Point way = touch.at - touch.begin;
    const bool isLong = touch.phase == TouchPhase::Moved && std::hypot(way.x, way.y) > kLong;
    if (!isLong && touch.phase != TouchPhase::Began) return;
    isDisEnough_ = isLong;
    setTip(isLong ? "common_text_084" : "common_text_074");
  }

  void scrolled(ScrollEvent event) {
    updateScroll();
    // The mark is read and cleared in one step, and only on a bounce at the lower end, so one long
    // drag asks for one page at most.
    if (event != ScrollEvent::BounceBottom || !std::exchange(isDisEnough_, false)) return;
    // Shows all friends again and resets the tip before the request goes out.
    layOut(heads_);
    // If there are no heads yet, the first page may have been lost, so it is requested again.
    facebookFriendModule::getFBAllFriends(!heads_.empty());
  }

  Text& tip() { return node().at<Text>("Text_tip"); }
  void setTip(const char* textKey) { tip().setText(i18n(textKey)); }

  // ---- searching and choosing

  void search() {
    TextField& field = node().at<TextField>("Top_TextField_search");
    // Both sides are compared without case, and a match anywhere in the name is enough. An empty
    // field matches everyone and so ends the search.
    const std::string searched = withoutCase(field.text());
    Entries found;
    for (Entry& entry : heads_)
      if (withoutCase(entry.single->returnName()).find(searched) != std::string::npos)
        found.push_back(&entry);
    field.setText("");
    if (!found.empty()) return layOut(found);
    // Without a match, all heads disappear but keep their places, and the tip stays as it was.
    for (Entry& entry : heads_) entry.isHide = true;
    updateScroll();
  }

  // Heads hidden by a search are changed too, though askForHelp() passes over them while they are
  // hidden.
  void selectAll(bool isSelected) {
    for (Entry& entry : heads_) entry.single->setMeCheck(isSelected);
    updateSelection();
  }

  // Must run after each change of a tick or of heads_, because the lower button takes both its
  // title and its action from isAnyOneSelected_.
  void updateSelection() {
    isAnyOneSelected_ = std::ranges::any_of(
        heads_, [](const Entry& entry) { return entry.single->returnIsCheck(); });
    node()
        .at<Button>("Bottom_Button_cancel")
        .setTitle(i18n(isAnyOneSelected_ ? "common_text_2246" : "common_text_404"));
  }

  void askForHelp() {
    // The IDs are joined with commas, for example 12,57. Ticked friends hidden by the search are
    // left out.
    std::string ids;
    for (const Entry& entry : heads_)
      if (!entry.isHide && entry.single->returnIsCheck())
        ids += (ids.empty() ? "" : ",") + entry.single->getFID();
    // If nobody remains, the player gets a tip, and nothing is sent or recorded.
    if (ids.empty()) {
      VornDShowMsgTip(i18n("common_text_2266"));
      return;
    }
    facebookFriendModule::call4HelpFB(
        i18n("common_text_2260", {{"game", i18n("common_text_1012")}}), ids);
    // The level and progress of the chest are recorded right after the request, without waiting
    // for its outcome.
    const FriendChest chest = module<fbTreasureCtrl>().getData();
    facebookFriendModule::recordInfo({{"type", 2},
                                      {"chestlv", chest.lv()},
                                      {"chestsc", chest.cur()},
                                      {"chestscMax", chest.total()}});
  }

  std::vector<Entry> heads_;
  bool isAnyOneSelected_ = true, isDisEnough_ = false;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
};
VIEW_CLASS(faceTreasureInviteView);
VIEW_SAMPLE(faceTreasureInviteView, [] { return Args{}; });

}  // namespace
