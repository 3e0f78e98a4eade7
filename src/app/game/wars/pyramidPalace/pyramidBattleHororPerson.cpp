// The star players of a past season.
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/wars/pyramidPalace/starCheers.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

namespace {

// The cell width follows from this: a scroll view 640 points wide gives cells of about 213.
constexpr int kInRow = 3;
constexpr double kCellHeight = 275, kGap = 5;
constexpr Point kPlusPlace{0, 15};

}  // namespace

class pyramidBattleHororPerson : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Hall_of_Fame_text_17"));
    // Serves only as a pattern for the cells, which `createSingle` clones and makes visible.
    template_->setVisible(false);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON",
                    [this](const Table& m) {
                      // A reply for a season that is no longer shown is dropped.
                      if (m["clientData"].integer() != seasonNo_) return;
                      // Without cheers of the player's own, an empty table takes the place of the
                      // old one, so nothing is left over from the previous reply.
                      spot_ = m["spot"].isTable() ? m["spot"].table() : Table();
                      initData(m["data"].table());
                    });
    VornDAddMessage(
        this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER",
        [this](const Table& m) { cheered(m["data"].table(), m["clientData"].integer()); });
    // Asks for the same season again. The reply goes through the first listener and replaces both
    // the stars and the player's own cheers.
    VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH",
                    [this](const Table&) { req4Data(seasonNo_); });
  }

  // `data`: the season's number.
  void initData(const Args& data) override {
    setSeasonNo(data[0].integer());
    req4Data(seasonNo_);
  }
  void setSeasonNo(int seasonNo) { seasonNo_ = seasonNo; }
  void req4Data(int seasonNo) {
    awaitContents(*this, *scroll_, [seasonNo] {
      return module<pyramidNewPostSeasonWarCtrl>().reqPersonHororLordList(seasonNo);
    });
  }

 private:
  void initData(const Table& stars) {
    stars_ = stars;
    if (list_) {
      // Later calls keep the list and its offset, so a cheer doesn't throw the player back to the
      // top.
      const Point place = scroll_->offset();
      list_->setList(stars_);
      scroll_->setOffset(place);
      return list_->updateScroll();
    }
    list_ = createView<dynamicScroll>(scroll_.get());
    list_->init(stars_,
                [this](int, const Value& star, Node* reused) { return createSingle(star, reused); },
                {scroll_->width() / kInRow, kCellHeight});
  }

  // Changes the records themselves: the star's own screen may share them, and reads them when it
  // receives the same message after this screen.
  void cheered(const Table& reply, int seasonNo) {
    // The season is compared as well as the uid, since the same player can be a star in several
    // seasons. `cheerNumChanged` tells `createSingle` to show the "+1" when it next fills this
    // star's cell.
    for (const Value& star : stars_.values())
      if (seasonNo == seasonNo_ && star["uid"].num() == reply["uid"].num())
        star.table().merge(
            {{"cheerNum", reply["retdata"]["praiseNum"]}, {"cheerNumChanged", true}});
    // Only the fields that the reply contains are replaced. `spot_` is changed in place, because
    // the star's own screen was given the same table.
    for (const char* field : {"spotInfo", "spotCount"})
      if (const Value told = reply["retdata"][field]; !told.isNothing()) spot_.set(field, told);
    // Fills the cells again from the changed records, which updates the counts and dims the
    // button.
    initData(stars_);
  }

  Ref<Node> createSingle(const PalacePlayer& star, Node* reused) {
    Ref<Node> cell(reused);
    if (!cell) cell = template_->clone();
    cell->setVisible(true);
    Button& detail = cell->at<Button>("Button_Detail");
    detail.setTitle(i18n("common_text_1720"));
    // The star is the one shown when the cell was filled, while the season and `spot_` are read at
    // the tap and so include later cheers.
    bindCellTap(detail, own([this, star] {
                  openPanel("pyramidBattleHororPersonDetailInfo", {star, seasonNo_, spot_});
                }));
    Node& cheer = cell->at("Button_Cheer");
    bindCellTap(cheer, own([this, star] { cheerStar(spot_, seasonNo_, star); }));
    // Dims the button without unbinding it, so a tap still reaches `cheerStar`.
    VornDSetGray(&cheer, hasCheered(spot_, seasonNo_, star), true);
    showPlayer(*cell, star);
    Text& count = cell->at<Text>("Text_Cheer_Num");
    count.setText(std::to_string(star.cheerNum()));
    // Comes after the count is set, because the row's width depends on its digits.
    VornDToCenter(&cell->at("Node_Cheer"), kGap, VornDFIsRA());
    if (star.table["cheerNumChanged"].isTrue()) {
      // The mark is removed from the shared record before the effect starts. Otherwise the "+1"
      // would appear again whenever scrolling fills a cell with this star. The copy is needed
      // because `star` is const; it still refers to the same record.
      Table(star.table).set("cheerNumChanged", {});
      showPlusOne(count, *cheer.parent(), kPlusPlace);
    }
    return cell;
  }

  Table stars_, spot_;
  int seasonNo_ = 0;
  Handle<dynamicScroll> list_;
  Child<Node> template_{this, "Node_Person_Template"};
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_Persons"};
};

VIEW_CLASS(pyramidBattleHororPerson);
VIEW_SAMPLE(pyramidBattleHororPerson, [] { return Args{3}; });
