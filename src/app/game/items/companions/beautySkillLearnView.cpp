// The skills that books can teach a companion: first those whose books the player has, then the
// others.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/game/items/companions/beautySkillItem.h"
#include "app/game/items/companions/beautySkillSingleIcon.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kColumns = 4, kSlots = 11;
constexpr double kCellWidth = 137, kCellHeight = 146;
constexpr double kEffectScale = 0.89, kEffectRise = 5;
constexpr double kAlone = 320, kBeside = 180;  // x of the "Get more" button
constexpr Color kChosen{255, 253, 231}, kOther{166, 160, 143};

// skillType picks the skills that the tab lists; classifyType picks the group of new books that
// lights its red point.
struct Tab {
  const char* button;
  int skillType, classifyType;
  const char* title;
};
constexpr Tab kTabs[] = {{"Button_tab_1", gHeroSkillType::develop,
                          gItemClassifyType::BEAUTY_SKILL_DEVELOP, "common_text_4272"},
                         {"Button_tab_2", gHeroSkillType::help,
                          gItemClassifyType::BEAUTY_SKILL_AUXILIARY, "common_text_4271"}};

// Each change of tab or of the books rebuilds the whole list through refreshView(). The cells
// belong to the list, while ownSkillCells_ and selectedItem_ only point to them, so these must be
// reset whenever the list is emptied.
class beautySkillLearnView : public touchBaseView {
 public:
  void initData(const Args& data) override {
    beautyId_ = data[0];
    // No tab means that the current type stays and no click is heard; the list is still built.
    onSwitch(nullptr);
  }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT",
                    [this](const Table&) { refreshRedPoint(); });
    // Returns after the first skill book found, so a message with many books rebuilds the list
    // just once.
    VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table& m) {
      for (const Table::Entry& e : m["itemMap"].table())
        if (backpackltCtrl::getItemType(e.key) == gItemType::BEAUTY_SKILL) return refreshView();
    });
  }
  // The player has now seen all new books.
  void onExitPanel() override {
    // The marks are cleared before the message goes out, so those who listen to it already see the
    // new state.
    module<backpackCtrl>().resetNewBeautySkillItems();
    VornDSendMessage("MESSAGE_UI_BEAUTY_SKILL_VIEW_RED_POINT");
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("beauty_title_13"));
    bindClick(*get_, [this] { onGet(); });
    bindClick(*learn_, [this] { onLearn(); });
    for (const Tab& tab : kTabs) {
      Button& button = node().at<Button>(tab.button);
      button.setTitle(i18n(tab.title));
      setChildText(button, "Text_num", "!");
      // The pointer stays valid because kTabs lasts as long as the program.
      button.onClick([this, &tab] { onSwitch(&tab); });
    }
    // These two nodes are only patterns; the list shows clones, which are made visible one by one.
    for (Node* pattern : {&*heading_, &*cell_}) pattern->setVisible(false);
    setChildText(*cell_, "Text_num_new", "!");
    card_ = createView<beautySkillItem>(node().find("CCS_beautySkillItem_icon"));
  }

 private:
  struct Lists {
    std::vector<BeautySkillCell> own, others;
  };
  // Looked up at each use, so that love and skills are current.
  Beauty beauty() const { return module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId_); }

  void onSwitch(const Tab* tab) {
    if (tab) {
      VornDPlaySound();
      curSkillType_ = tab->skillType;
    }
    for (const Tab& one : kTabs) {
      Button& button = node().at<Button>(one.button);
      const bool isChosen = one.skillType == curSkillType_;
      button.setTitleColor(isChosen ? kChosen : kOther);
      // The chosen tab can't be tapped again, which saves a needless rebuild.
      button.setTouchEnabled(!isChosen);
      button.setBright(isChosen);
    }
    refreshView();
  }

  // Sorts the books of one type into those in the bag and the rest. The bag must be read first,
  // because the rest leaves out the skills found there.
  Lists getItemDataListByType(int skillType) const {
    Table own, others;  // by skill; if two books teach the same skill, the second is kept
    auto add = [&](Table& list, const Value& item, double count) {
      const Value skill = backpackltCtrl::getResult(item)[1];
      if (beautyltCtrl::getSkillType(skill) != skillType) return;
      // If the bag holds a book for skill 306, another book for 306 from the general list isn't
      // added to the others.
      if (count == 0 && !own.byId(skill).isNothing()) return;
      list.setById(skill, Table{{"skillId", skill}, {"iid", item}, {"count", count}});
    };
    for (const BagItem& item :
         module<backpackCtrl>().getBackpack(gBackpackDef::BEAUTY_SKILL).getList())
      if (backpackltCtrl::getItemType(item.id()) == gItemType::BEAUTY_SKILL)
        add(own, item.id(), item.count());
    // Count 0 marks a skill without a book; the cells use it to decide whether the skill can be
    // learnt.
    for (const Table::Entry& e : backpackltCtrl::getBeautySkillItems()) add(others, e.key, 0);
    auto sorted = [](const Table& list) {
      std::vector<BeautySkillCell> cells;
      for (const Table::Entry& e : list) cells.emplace_back(e.value);
      // Higher ids come first, so 306 stands before 205.
      std::ranges::sort(cells, std::greater(),
                        [](const BeautySkillCell& cell) { return cell.skillId().num(); });
      return cells;
    };
    return {sorted(own), sorted(others)};
  }

  void refreshView() {
    // The id is taken before the list is emptied, because the selected cell goes with it.
    const Value chosen = selectedItem_ ? selectedItem_->getSkillId() : Value();
    list_->inner().removeAllChildren();
    ownSkillCells_.clear();
    // Until the new selection is made, onLearn() finds nothing chosen and does nothing.
    selectedItem_ = nullptr;
    // The old effect was a child of the list and has been removed with the cells, so a new one is
    // made.
    effectNode_ = VornDCreatAnimation("heroSkillSelectEffect").node;
    effectNode_->setVisible(false);
    effectNode_->setScale(kEffectScale);

    const Lists lists = getItemDataListByType(curSkillType_);
    // The headings and grids are gathered first, since their total height must be known before any
    // of them can be placed.
    struct Piece {
      Ref<Node> node;
      double height;
    };
    std::vector<Piece> pieces;
    std::vector<beautySkillSingleIcon*> cells;
    auto add = [&](const char* title, const std::vector<BeautySkillCell>& skills) {
      // A group without skills gets no heading either.
      if (skills.empty()) return;
      Ref<Node> heading = heading_->clone();
      heading->setVisible(true);
      setChildText(*heading, "Text_top_title", i18n(title));
      pieces.push_back({heading, heading->height()});
      Ref<Node> grid = makeGrid(skills, cells);
      pieces.push_back({grid, grid->height()});
    };
    add("beauty_title_16", lists.own);
    add("beauty_title_15", lists.others);

    double height = 0;
    for (const Piece& piece : pieces) height += piece.height;
    list_->setInnerSize({list_->width(), height});
    // Heights count upwards from the bottom. If the pieces need 332 but the list is 600 high, they
    // start at 600, so a short list still sits at the top.
    double top = std::max(height, list_->height());
    for (const Piece& piece : pieces) {
      // Anchored at the middle of its upper edge, so that the position gives the top of the piece.
      piece.node->setAnchor(0.5, 1);
      piece.node->setPosition(list_->width() / 2, top);
      list_->inner().addChild(piece.node);
      top -= piece.height;
    }
    // Order 10 keeps the effect above the grids.
    list_->inner().addChild(effectNode_, 10);
    list_->jumpToTop();
    // Selects a skill once everything is in its place.
    auto next = std::ranges::find(cells, chosen, &beautySkillSingleIcon::getSkillId);
    // After a change of tab the old skill is usually not in the list, so the first cell is chosen.
    if (next == cells.end()) next = cells.begin();
    // The cell is held weakly, because another rebuild may remove it before the delayed call runs;
    // the call then does nothing.
    if (next != cells.end())
      node().after(0, [this, next = Weak<View>(*next)] {
        if (Ref<View> cell = next.lock())
          onClickedSkillItem(static_cast<beautySkillSingleIcon&>(*cell));
      });
    refreshRedPoint();
  }

  Ref<Node> makeGrid(const std::vector<BeautySkillCell>& skills,
                     std::vector<beautySkillSingleIcon*>& cells) {
    // Rounds up: 4 skills give 7 / 4 = 1 row, and 5 give 8 / 4 = 2.
    const int rows = (int(skills.size()) + kColumns - 1) / kColumns;
    const double width = kCellWidth * kColumns, height = kCellHeight * rows;
    Ref<Node> grid = make<Node>();
    grid->setSize(width, height);
    for (int i = 0; i < int(skills.size()); ++i) {
      Ref<Node> one = cell_->clone();
      one->setVisible(true);
      one->setAnchor(0.5, 0.5);
      // The sixth skill, i = 5, stands in the second column of the second row: x = 137 * 1.5 =
      // 205.5 before mirroring, and y = 292 - 146 * 1.5 = 73. The row comes from a whole-number
      // division.
      one->setPosition(VornDFPosXForRight(kCellWidth * (i % kColumns + 0.5), MirrorWidth(width)),
                       height - kCellHeight * (i / kColumns + 0.5));
      grid->addChild(one);
      const BeautySkillCell& data = skills[std::size_t(i)];
      // The cell's table also serves as the slot, as both use the names skillId and count. The
      // copy keeps the card's data apart from the cell's.
      createView<beautySkillItem>(one->find("skill_single_item"))
          ->initData(BeautySkillSlot(data.table.copy()));
      Handle<beautySkillSingleIcon> icon = createView<beautySkillSingleIcon>(one.get());
      icon->initData(Args{data});
      icon->setHandler([this](beautySkillSingleIcon& cell) { onClickedSkillItem(cell); });
      // Collects the cells of both groups in the order shown, which is what refreshView() searches
      // for the next selection.
      cells.push_back(icon.get());
      if (data.count() > 0) ownSkillCells_.push_back(icon.get());
    }
    return grid;
  }

  void refreshRedPoint() {
    const backpackCtrl& bags = module<backpackCtrl>();
    for (const Tab& tab : kTabs)
      node().at(tab.button).at("Sprite_new").setVisible(bags.haveNewBeautySkills(tab.classifyType));
    const Table news = bags.getNewBeautySkillItems();
    // Only cells with books are visited, since a skill without a book can't have a new one.
    for (beautySkillSingleIcon* cell : ownSkillCells_) {
      // New books are grouped by class and then by item, so the item's class must be found first.
      const Table group = news[backpackltCtrl::getClassifyType(cell->getItemId())].table();
      cell->setNewVisible(group.byId(cell->getItemId()).num() > 0);
    }
  }

  void onClickedSkillItem(beautySkillSingleIcon& cell) {
    selectedItem_ = &cell;
    effectNode_->setVisible(true);
    // The effect isn't a child of the cell, so its place is worked out from a point in the cell,
    // (68.5, 78), which is the centre raised by 5.
    VornDAlignPos(cell.node(), {kCellWidth / 2, kCellHeight / 2 + kEffectRise}, *effectNode_,
                  list_->inner());
    const bool isOwn = cell.getCount() > 0;
    learn_->setVisible(isOwn);
    // Without a book the learn button is hidden and this one stands alone at 320; with one it
    // moves to 180 to make room.
    get_->setX(VornDFPosXForRight(isOwn ? kBeside : kAlone));
    BeautySkillSlot slot;
    slot.beautyId(beautyId_);
    slot.skillId(cell.getSkillId());
    slot.needMultiColor(true);
    card_->initData(slot);
  }

  void onGet() {
    // The tribute panel opens only once love has reached the first stage; before that a tip
    // appears.
    if (beauty().getLove() >= beauty().getStage1Love())
      openPanel("beautyTributeView");
    else
      VornDShowMsgTip(i18n("beauty_des_08"));
  }

  void onLearn() {
    if (!selectedItem_) return;
    // The skill's id is captured now, because the list may be rebuilt while the question is open,
    // and selectedItem_ would then change.
    VornDShowMsgBox(i18n("beauty_des_09"), i18n("common_text_204"), i18n("common_text_185"),
                    onYes(own([this, skill = selectedItem_->getSkillId()] { learn(skill); })));
  }

  void learn(const Value& skill) {
    const Table known = beauty().getSkillList();
    // Slots are numbered from 1, and the search ends at the first empty one, so it relies on the
    // slots being filled without gaps.
    for (int slot = 1; slot <= kSlots && !known.byId(slot).isNothing(); ++slot)
      if (known.byId(slot).num() == skill.num())
        return void(VornDShowMsgTip(i18n("beauty_des_10")));
    // Reached only if the companion doesn't know the skill yet. The panel closes without waiting
    // for the answer.
    module<beautyCtrl>().reqLearnSkill(beautyId_, skill);
    closePanel();
  }

  Child<ScrollView> list_{this, "ScrollView_content"};
  Child<Button> get_{this, "Button_get"}, learn_{this, "Button_learn"};
  Child<Node> heading_{this, "Panel_top_title"}, cell_{this, "Panel_skill_single"};
  Handle<beautySkillItem> card_;
  Ref<Node> effectNode_;
  Value beautyId_;
  int curSkillType_ = gHeroSkillType::develop;
  std::vector<beautySkillSingleIcon*> ownSkillCells_;
  // Null from the start of a rebuild until a cell is selected.
  beautySkillSingleIcon* selectedItem_ = nullptr;
};
VIEW_CLASS(beautySkillLearnView, .height = 906);
VIEW_SAMPLE(beautySkillLearnView, [] { return Args{1}; });

}  // namespace
