// The leader of a rally chooses which members of the alliance to invite.
#include <set>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/tabMachine/context.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/facade/players/playerHeads.h"
#include "app/facade/players/playerListHelper.h"
#include "app/game/alliance/warHall/rallyInvitations.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr Size kCell{256, 101};
constexpr double kHeadScale = 0.75, kWait = 30;
constexpr double kUnknownAway = 99999;

struct Candidate {
  long long uid;
  double mapId, online;
  int cityLevel;
  Value record;
};

Candidate candidateOf(const Value& record) {
  const Value known = record["uinfo"];
  const bool isKnown = known.isTable();
  return {(long long)record["minfo"]["uid"].num(), known["mapId"].num(),
          isKnown ? known["online"].num() : kUnknownAway,
          isKnown ? known["cityLevel"].integer() : 1, record};
}

}  // namespace

class allianceWarInviteView : public touchBaseView {
 public:
  using touchBaseView::initData;
  // The rally's id.
  void initData(const Args& data) override { massId_ = data[0]; }

  Tab tabMain() override {
    return {{"s1",
             [this](Context& c) {
               VornDCreatrNewLoading(this);
               c.call(playerListHelper::tabRequestAlliance(kWait), "s2");
             }},
            {"s3", [this](Context&) {
               VornDCloseLoading(this);
               sortConditionList();
               initScroll();
               refreshButton();
               node().at("Text_no_one").setVisible(candidates_.empty());
             }}};
  }

 protected:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("invite_new_05"));
    const double seconds = rallyInvitations::coolDown();
    const int minutes = seconds < 60 ? 1 : int(seconds / 60);
    setChildText(node(), "Text_des", i18n("invite_new_01", {{"num", minutes}}));
    node().at("Text_no_one").setVisible(false);
    node().at("Panel_single").setVisible(false);
    node().at<Text>("Text_Invite").setMarkup(true);
    refreshButton();
    bindClick(node().at("Button_Invite"), [this] { invite(); });
  }

 private:
  // Collects the other members. Those who can come immediately, being on the player's map and
  // online, are listed first.
  void sortConditionList() {
    candidates_.clear();
    ownMap_ = 0;
    const allianceMgr& alliance = module<allianceMgr>();
    for (const Table::Entry& rank : alliance.getMemberList())
      for (const Value& record : rank.value.table().values()) {
        if (record["minfo"]["aid"] != alliance.getOwnAid()) continue;  // an applicant, not a member
        Candidate candidate = candidateOf(record);
        if (candidate.uid == ownUid()) {
          ownMap_ = candidate.mapId;
        } else {
          candidates_.push_back(candidate);
        }
      }
    std::ranges::stable_sort(candidates_, [this](const Candidate& a, const Candidate& b) {
      if ((a.mapId == ownMap_) != (b.mapId == ownMap_)) return a.mapId == ownMap_;
      if (a.online != b.online && (a.online <= 0 || b.online <= 0)) return a.online < b.online;
      if (a.cityLevel != b.cityLevel) return a.cityLevel > b.cityLevel;
      return a.uid < b.uid;
    });
  }

  void initScroll() {
    Table rows;
    for (int i = 0; i < int(candidates_.size()); ++i) rows.push(i);
    Ref<eventTable> table = make<eventTable>();
    table->init(rows);
    ScrollView& list = node().at<ScrollView>("ScrollView_invite");
    VornDCreateLayout(list.inner(),
                      {.eTable = table,
                       .scroll = &list,
                       .createCell =
                           [this](const CellInfo&) {
                             Ref<Node> cell = node().at("Panel_single").clone();
                             cell->setVisible(true);
                             return cell;
                           },
                       .refreshCell =
                           [this](const CellInfo& info) {
                             refreshCell(*info.cell, candidates_[info.getData().integer()]);
                           },
                       .getCellSize = [](const Value&) { return kCell; },
                       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
                       .padding = {10, 10, 7, 5},
                       .spacing = {5, 5},
                       .mutableCell = true});
    list.jumpToTop();
  }

  void refreshCell(Node& cell, const Candidate& candidate) {
    const Value known = candidate.record["uinfo"];
    const Table lord{{"base", Table{{"iconID", known["iconID"]},
                                    {"imageId", known["iconID"]},
                                    {"avatar", known["avatar"]},
                                    {"uid", candidate.uid}}}};
    Handle<chatHeadNode> head = VornDCreatePlayerHeadBox(cell.at("Node_Head"), kHeadScale, &lord);
    head->setBtnTouchEnabled(false);
    Text& name = cell.at<Text>("Text_name");
    name.setText(known["nickName"].text());
    const bool isThere = candidate.mapId == ownMap_ && candidate.online == 0;
    cell.at<Image>("Image_bg").setFrame(isThere ? "zym_jijiedi.png" : "zym_jijiedi_an.png");
    cell.at<Image>("Image_check_bg")
        .setFrame(isThere ? "zym_kszc_bg02.png" : "zym_jijiexuanzhedi_an.png");
    name.setTextColor(isThere ? Color{85, 55, 31} : Color{85, 85, 84});
    cell.at("Image_head_mask").setVisible(!isThere);
    Node& check = cell.at("Image_check");
    check.setVisible(checkList_.contains(candidate.uid));
    bindCellTap(cell, [this, &check, isThere, uid = candidate.uid] {
      if (!isThere) return void(VornDShowMsgTip(i18n("invite_new_03")));
      if (!checkList_.erase(uid)) checkList_.insert(uid);
      check.setVisible(checkList_.contains(uid));
      refreshButton();
    });
  }

  void refreshButton() {
    const int count = int(checkList_.size());
    node().at<Button>("Button_Invite").setBright(count > 0);
    Text& caption = node().at<Text>("Text_Invite");
    caption.setTextColor(count ? Color{255, 255, 255} : Color{200, 200, 200});
    std::string text = i18n("invite_new_05");
    if (count)
      text += VornDWrapHtmlTagByStyle("(" + std::to_string(count) + ")", inColor("#FFFA96"));
    caption.setText(text);
  }

  void invite() {
    if (checkList_.empty()) return void(VornDShowMsgTip(i18n("invite_new_02")));
    Table uids;
    for (long long uid : checkList_) uids.push(uid);
    module<kingdomMapCtrl>().reqInviteJoinMass(massId_, uids).then([](const Answer& answer) {
      if (answer.isDone()) VornDShowMsgTip(i18n("invite_new_04"));
    });
    closePanel();
  }

  Value massId_;
  double ownMap_ = 0;
  std::vector<Candidate> candidates_;
  std::set<long long> checkList_;
};

VIEW_CLASS(allianceWarInviteView, .height = 1136);
VIEW_SAMPLE(allianceWarInviteView, [] { return Args{505}; });
