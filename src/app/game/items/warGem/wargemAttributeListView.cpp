// Lists the bonuses of the gems in the holes, grouped by the colour of the holes.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kGroupWidth = 523, kGroupTitle = 45, kGroupRow = 38;

}  // namespace

class wargemAttributeListView : public touchBaseView {
 public:
  void initData(const Args&) override { refresh(); }
  void onMessageListener() override {
    VornDAddMessages(this, {"MESSAGE_UI_WARGEM_DATA", "MESSAGE_UI_WARGEM_DATA_INLAY"},
                     [this](const Table&) { refresh(); });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("soul_stone_title_08"));
    titleRow_->setVisible(false);
    attributeRow_->setVisible(false);
    VornDCreatrNewLoading(this);
  }

 private:
  // Returns the sum of the bonuses for each attribute, from the gems in the holes of one colour.
  // The sums are in the order of the holes.
  static std::vector<GemBonus> sumsOf(const HolePlace& place, const Table& panel) {
    std::vector<GemBonus> sums;
    for (const GemHole& hole : place.data()) {
      const auto bonus =
          wargemResRead::getAttrBuff(warGemCtrl::gemIn(panel, hole.castleLv(), hole.idx()));
      if (!bonus) continue;
      const auto same = std::ranges::find_if(
          sums, [&](const GemBonus& sum) { return sum.type() == bonus->type(); });
      if (same == sums.end())
        sums.push_back(*bonus);
      else
        same->count(same->count() + bonus->count());
    }
    return sums;
  }

  void refresh() {
    VornDCloseLoading(this);
    const Table panel = module<warGemCtrl>().getGemPanel();
    const std::vector<HolePlace> places = holePlaces();

    for (const Ref<Node>& row : rows_) row->removeFromParent();
    rows_.clear();
    for (const HolePlace& place : places) {
      const std::vector<GemBonus> sums = sumsOf(place, panel);
      addTitle(place, std::max(1, int(sums.size())));
      if (sums.empty()) addAttribute(i18n("dressup_text_44"), "");
      for (const GemBonus& sum : sums) {
        const auto [name, value] = wargemResRead::getAttrNameEx(sum.type(), sum.count());
        addAttribute(i18n(name.empty() ? "???" : name),
                     i18n("common_text_1470",
                          {{"char", value.empty() ? Value(0) : Value(value)}, {"num", ""}}));
      }
    }
    stackRows();
  }

  void addTitle(const HolePlace& place, int attributes) {
    Ref<Node> row = titleRow_->clone();
    row->at("Sprite_icon").showFrame(place.iconBg());
    setChildText(*row, "Text_name", i18n(place.desc()));
    row->at("Image_group").setSize(kGroupWidth, kGroupTitle + kGroupRow * attributes);
    rows_.push_back(row);
  }

  void addAttribute(const std::string& name, const std::string& value) {
    Ref<Node> row = attributeRow_->clone();
    setChildText(*row, "Text_name", name);
    setChildText(*row, "Text_value", value);
    rows_.push_back(row);
  }

  void stackRows() {
    double height = 0;
    for (const Ref<Node>& row : rows_) height += row->height();
    list_->setInnerSize({list_->width(), height});
    double y = std::max(height, list_->height());
    for (const Ref<Node>& row : rows_) {
      y -= row->height();
      row->setVisible(true);
      row->setAnchor(0, 0);
      row->setPosition(0, y);
      list_->addChild(row);
    }
  }

  Child<ScrollView> list_{this, "ScrollView_list"};
  Child<Node> titleRow_{this, "Panel_title"};
  Child<Node> attributeRow_{this, "Panel_attribute"};
  std::vector<Ref<Node>> rows_;
};

VIEW_CLASS(wargemAttributeListView);
VIEW_SAMPLE(wargemAttributeListView, [] { return Args{}; });
