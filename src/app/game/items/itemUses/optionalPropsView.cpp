// Chooses the item that a pack gives, and how many packs to open.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/safeResources.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/items/itemUses/optionalPropsSingleView.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/itemLogic.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kMostOfScreen = 0.9;
constexpr Color kGray{200, 200, 200}, kWhite{255, 255, 255}, kInk{65, 65, 65};

// Returns the resource that a protected one is part of. Protected crystal is counted separately and
// keeps its id.
Value convertToNormalId(const Value& id) {
  return id == gIDDef::CRYSTAL_SAFE ? id : Value(wholeResource(id.integer()));
}

std::string shortNumber(double count) { return VornDConvertNumberWithUnit(count).text(); }

}  // namespace

// Keeps two choices, the selected row and the number of packs from the slider, and redraws the
// notice when either changes. The order in initData matters: the rows come first, because
// initSlider looks among them for the missing resource, and the selection comes last, because it
// needs a row to mark.
class optionalPropsView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("choose_item_text_01"));
    hideNotice();
    if (gzym()) {
      VornDChangeTextToHtml(*notice_);
      noticeGround_->showFrame("itemuse_notice_paper.png");
      notice_->setTextColor(kInk);
    }
    // The row in the layout serves only as a pattern to clone. The reference keeps it alive once
    // it is out of the panel.
    template_ = &node().at("Node_single");
    template_->removeFromParent();
    slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
    slider_->setSliderCallBack([this](double value) { sliderCallBack(value); });
    bindClick(*confirm_, [this] { onBtnConfirm(); });
    showConfirm(false);
    fitPanel();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", [this](const Table& used) {
      // The message can be about another item, so only the use of this pack closes the panel.
      if (used["id"].num() == tableItemData_["id"].num()) closePanel();
    });
    VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
      // The notice includes the amount that the player owns, so it goes stale when resources
      // change. Without a selected row there is no notice to refresh.
      if (curSelectedSingle_) updateResNotice();
    });
  }

  // `data`: {id, count, otherData}. These are the pack, how many the player has, and {needResCount,
  // curResId, ownResCount, notEnough} of a resource that the player is short of.
  void initData(const Args& data) override {
    if (data[0].isTable()) tableItemData_ = data[0].table();
    need_ = tableItemData_["otherData"].table();
    initScroll();
    initSlider();
    if (!need_["curResId"].isNothing()) selectItemById(need_["curResId"]);
  }

 private:
  void fitPanel() {
    Node& panel = node().at("Center_Panel_touch");
    const double screen = Stage::get().display().height;
    if (gzym() && screen < 960) return panel.setScale(0.75);
    // Shrinks a tall panel to 90% of the screen's height and leaves a lower one alone. On a screen
    // of 1000, a panel of 1200 is scaled by 900 / 1200 = 0.75.
    if (panel.height() >= kMostOfScreen * screen)
      panel.setScale(kMostOfScreen * screen / panel.height());
  }

  // ---- items to choose from

  void initScroll() {
    // The list is flat, with ids and counts in turn, and its indexes start at 1. Four entries make
    // two rows: the first reads entries 1 and 2, the second 3 and 4.
    const Table flat = backpackltCtrl::getResult(tableItemData_["id"]).table();
    const int count = flat.size() / 2;
    const Node& ground = template_->at("FLIP_Panel_bg");
    const double pitch = ground.height() * ground.anchor().y - (gzym() ? 5 : 0);
    list_->holder().removeAllChildren();
    itemNodes_.clear();
    // The old rows are gone, so the selection and the confirm button have to be reset with them.
    curSelectedSingle_ = nullptr;
    showConfirm(false);
    list_->setInnerSize({list_->width(), pitch * count});
    list_->setBounces(pitch * count > list_->height());
    for (int i = 0; i < count; ++i) {
      itemNodes_.push_back(createView<optionalPropsSingleView>(template_->clone()));
      optionalPropsSingleView& row = *itemNodes_.back();
      list_->addChild(itemNodes_.back().node());
      // Heights count from the bottom, so the first row hangs from the top of the inner area and
      // the next ones go down. With an inner height of 300 and a pitch of 100, the rows are at
      // 300, 200 and 100.
      row.node().setPosition(list_->width() / 2, list_->innerSize().height - pitch * i);
      row.setScroll(list_.get());
      row.setSelectCallback([this](optionalPropsSingleView& tapped) { selectItem(tapped); });
      row.initData({{"itemId", flat[2 * i + 1]}, {"count", flat[2 * i + 2]}, {"itemOrder", i + 1}});
    }
  }

  // Starts with as many packs as cover the missing resource. If the player isn't short of anything,
  // starts with all packs if they are usually opened together, otherwise with one.
  void initSlider() {
    const double held = tableItemData_["count"].num();
    const double most = itemLogic::getItemUseCount(tableItemData_["id"], held);
    double start = itemDesRead::getIsAllUse(tableItemData_["id"]) ? most : 1;
    // The start depends on the shortage only if all three values are present. Otherwise the
    // default from above stays.
    if (!need_["needResCount"].isNothing() && !need_["curResId"].isNothing() &&
        !need_["ownResCount"].isNothing()) {
      // The shortage names the plain resource, so its id is converted to the protected one before
      // it is compared with the rows.
      const Value wanted = VornDConverToSafeId(need_["curResId"]);
      const auto gives = std::ranges::find_if(
          itemNodes_, [&](const auto& row) { return row->getItemId().num() == wanted.num(); });
      // A resource that isn't in the pack counts as 1 per pack. The lower limit of 1 also keeps a
      // count of zero out of the division below.
      const double each = gives == itemNodes_.end() ? 1 : std::max(1.0, (*gives)->getItemCount());
      // Rounds up so that the packs cover the whole need: 12000 missing at 5000 per pack gives
      // 2.4, so 3 packs. If only 2 can be used, the slider starts at 2, and it never starts below
      // 1.
      start = std::max(1.0, std::min(std::ceil(need_["needResCount"].num() / each), most));
    }
    const Color color = gzym() ? Color{255, 234, 0} : Color{175, 175, 175};
    slider_->initData(
        {.maxValue = most,
         .minValue = 1,
         .curValue = start,
         .editBoxData = {.color = color, .align = gzym() ? Align::Left : Align::Center}});
    Text& all = node().at<Text>("Text_denominator");
    all.setDirectionMark(TextDirectionMark::None);
    // Shows how many packs the player holds, which can differ from the slider's maximum.
    all.setText("/" + thousandsText(held));
  }

  // ---- the choice

  void selectItemById(const Value& plainResId) {
    // Compares plain resources, so a protected item in the pack matches a need for the plain one.
    // The first match wins. Without a match nothing is selected, and the confirm button stays off.
    for (const auto& row : itemNodes_)
      if (convertToNormalId(row->getItemId()).num() == plainResId.num()) return selectItem(*row);
  }

  void selectItem(optionalPropsSingleView& chosen) {
    // Clears every mark first, so that only the tapped row ends up marked.
    for (const auto& row : itemNodes_) row->unSelect();
    chosen.select();
    curSelectedSingle_ = &chosen;
    showConfirm(true);
    updateResNotice();
  }

  void showConfirm(bool isEnabled) {
    confirm_->setEnabled(isEnabled);
    if (gzym()) confirm_->setTitleColor(isEnabled ? kWhite : kGray);
  }

  void sliderCallBack(double value) {
    // Ignores zero and negative values and keeps the last usable count. onBtnConfirm asks the
    // slider separately whether its value is too low.
    if (value > 0) curSelectedCount_ = value;
    curSelectedSingle_ ? updateResNotice() : hideNotice();
  }

  void hideNotice() {
    notice_->setVisible(false);
    noticeGround_->setVisible(false);
  }

  // Shows only the text. Callers that want the paper behind it switch that on themselves.
  void showNotice(const std::string& text) {
    notice_->setText(text);
    notice_->setVisible(true);
  }

  // Shows the resource's new total or, in the second edition, how many items the packs give.
  void updateResNotice() {
    // Needs a selected row; the callers check for one or have just set it.
    const Value id = curSelectedSingle_->getItemId();
    if (!VornDJudgeResOrItem(id)) return showResource(convertToNormalId(id));
    if (!gzym()) return hideNotice();
    const Value result = backpackltCtrl::getResult(id);
    // The contents can be a single value, a flat list of id and count, or a list of tables with
    // both.
    const Value first = result.isTable() ? result[1] : result;
    const Value gain = first.isTable() ? first["id"] : first;
    const bool isResource = serviceFunctions::isResourceID(gain);
    // For a resource, the notice counts what is inside the items. If an item holds 500, a pack
    // gives 2 of them and 3 packs are opened, it shows 3000 of the resource. For other contents it
    // names the item itself and shows 6.
    const double each = !isResource ? 1 : first.isTable() ? first["count"].num() : result[2].num();
    const double items = curSelectedSingle_->getItemCount() * curSelectedCount_;
    showNotice(i18n("ZYM_common_text_4985", {{"name", publicRead::getName(isResource ? gain : id)},
                                             {"num", shortNumber(each * items)}}));
    noticeGround_->setVisible(true);
  }

  void showResource(const Value& id) {
    // Adds what the packs give to the stock, without the stock's fraction: 3 packs of 5000 and a
    // stock of 1234.7 give 16234.
    const double total =
        curSelectedCount_ * curSelectedSingle_->getItemCount() + std::floor(gGetResCount(id));
    const double target = need_["ownResCount"].num();
    // The total is compared with a target only while the player is short of this very resource.
    // Selecting another row gives the plain notice. With a target of 900000, a total of 899999
    // gets the colour for missing and 900000 doesn't.
    const bool isCompared = need_["notEnough"].isTrue() && !need_["needResCount"].isNothing() &&
                            target > 0 && need_["curResId"].num() == id.num();
    const Table words{{"num1", curSelectedCount_},
                      {"num2", shortNumber(total)},
                      {"num3", shortNumber(target)},
                      {"resname", publicRead::getName(id)}};
    if (isCompared) {
      VornDChangeTextToHtml(*notice_);
      const bool isMissing = total < target;
      const char* color =
          gzym() ? (isMissing ? "#be1400" : "#414141") : (isMissing ? "#FA2800" : "#AFAFAF");
      Table styles{{"num2", inColor(color)}};
      if (gzym()) styles.set("__default", inColor("#414141"));
      showNotice(i18n_html("common_text_4616", words, styles));
    } else if (gzym()) {
      showNotice(i18n_html("common_text_4545", words,
                           {{"num2", inColor("#006402")}, {"__default", inColor("#414141")}}));
    } else {
      // An earlier comparison may have switched this label to markup, and the words here are
      // plain.
      notice_->setMarkup(false);
      showNotice(i18n("common_text_4545", words));
    }
    noticeGround_->setVisible(true);
  }

  void onBtnConfirm() {
    // The count is 0 until the slider has reported a positive value, so this also stops a
    // confirmation before that.
    if (!curSelectedSingle_ || curSelectedCount_ < 1 || slider_->isTooLow()) return;
    // The chosen item is named by its place in the pack, counted from 1, not by its id. The panel
    // closes without waiting for the answer.
    module<backpackCtrl>().reqUseItem(tableItemData_["id"], curSelectedCount_,
                                      Table{{"group", curSelectedSingle_->getItemOrder()}});
    closePanel();
  }

  // need_ holds no values when the panel is opened without a shortage, so its fields are tested
  // before they decide anything.
  Table tableItemData_, need_;
  Ref<Node> template_;
  std::vector<Handle<optionalPropsSingleView>> itemNodes_;
  // Points into itemNodes_, which owns the rows, so it must be cleared whenever they are rebuilt.
  Weak<optionalPropsSingleView> curSelectedSingle_;
  double curSelectedCount_ = 0;
  Handle<commonSlider> slider_;
  Child<ScrollView> list_{this, "ScrollView_item"};
  Child<Text> notice_{this, "Text_des_tip"};
  Child<Node> noticeGround_{this, "Image_tip_bg"};
  Child<Button> confirm_{this, "Button_Confirm"};
};

VIEW_CLASS(optionalPropsView);
VIEW_SAMPLE(optionalPropsView, [] { return Args{Table{{"id", 802651}, {"count", 10}}}; });
VIEW_PHASE(optionalPropsView, needed, [] {
  return Args{Table{{"id", 802651},
                    {"count", 10},
                    {"otherData", Table{{"needResCount", 12000},
                                        {"curResId", gIDDef::FOOD},
                                        {"ownResCount", 900000},
                                        {"notEnough", true}}}}};
});
