// One hall of the gem palace: its sub-halls, what they add, and the heroes in their seats.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/constdef/edition.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/army/teamHeroes.h"
#include "app/game/items/gemPalace/hallAttributes.h"
#include "app/game/items/gemPalace/hallHero.h"
#include "app/game/items/gemPalace/wargemPalaceAppointHeroSelectView.h"
#include "app/game/items/gemPalace/wargemPalaceHallTypeSingle.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/layout/layout.h"

namespace {

constexpr int kSeats = 6, kLines = 5;
constexpr Size kSeatName{120, 56};
constexpr double kRowWidth = 640, kRowGapZym = 10, kTypeGapZym = 10;
constexpr double kTypeX = 40, kTypeRoom = 632;
constexpr Color kSeatText{243, 227, 192}, kSeatTextZym{22, 22, 22}, kNameOnPaper{58, 29, 12};

}  // namespace

// Shows one hall at a time. `initData` fills the panel in each case: the arrows call it with the
// neighbouring hall, the data message with the same one. Requests to appoint or dismiss a hero
// aren't followed by a refresh here; the data message brings it.
class wargemPalaceAppointHallView : public basePanel {
 public:
  // `data`: the hall's type, 1 to 5.
  void initData(const Args& data) override {
    // Compared before `hallType` changes: the same hall keeps its scroll position, another one
    // starts at the top.
    const bool isSame = hallType == data[0].integer();
    hallType = data[0].integer();
    updateList(isSame);
    const Table subHalls = wargemResRead::getAllSubHallType(hallType);
    // The rate of the first sub-hall stands for the whole hall, so this relies on its sub-halls
    // sharing one rate. Tables count from 1.
    setChildText(node(), "Text_Rate",
                 i18n("soulstone_hall_text_13", {{"num", hallRateText(subHalls[1].integer())}}));
    setChildText(
        node(), "Text_Lv",
        hallName() + " " +
            i18n("common_text_100", {{"lv", module<warGemCtrl>().getSoulHallLv(hallType)}}));
    update_->setTitle(i18n("soulstone_hall_text_11", {{"name", i18n("common_text_055")}}));
    VornDAutoScaleButtonText(update_.get(), gzym() ? 200 : 250);
    showEmblem();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE", [this](const Table&) {
      // `hallType` is 0 until the first `initData`, and a message before that has no hall to show.
      if (hallType != 0) initData({hallType});
    });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("soulstone_hall_text_01"));
    template_->setVisible(false);
    list_ = createView<dynamicScroll>(&node().at("Top_Size_ScrollView"));
    bindClick(*update_, [this] { goToGems(); });
    bindClick(node().at("Button_Left"), [this] { step(-1); });
    bindClick(node().at("Button_Right"), [this] { step(1); });
    bindClick(node().at("Button_Help"), [this] { showRule(); });
    if (gzym()) node().at("Image_Type_bottom").setX(VornDFPosXForRight(kTypeX, kTypeRoom));
  }

 private:
  std::string hallName() const { return i18n(wargemResRead::getSoulHallNameByType(hallType)); }

  void step(int by) {
    const int count = wargemResRead::getSoulHallCount();
    // Goes round in both directions. With 5 halls, a step of -1 from hall 1 gives (0 - 1 + 5) % 5
    // + 1 = 5, and a step of 1 from hall 5 gives (4 + 1 + 5) % 5 + 1 = 1. Without `+ count` the
    // first would give 0, as `%` keeps the sign in C++.
    initData({(hallType - 1 + by + count) % count + 1});
  }

  // Opens the war gems of the hall's colour, which raise the hall's level.
  void goToGems() {
    // Keeps this panel alive to the end of the method, as `hallType` is read and `closePanel`
    // called after another panel has been shown.
    Handle<basePanel> keep(this);
    constexpr int kHoles = 1;  // the tab with the holes
    Handle<basePanel> gems = VornDCreateUinquePanel("wargemView");
    gems->call("switchToTargetType", {kHoles});
    gems->show();
    gems->call("jumpToTargetColor", {hallType});
    closePanel();
  }

  void showRule() {
    const Table styles{{"s1", Table{{"color", gzym() ? "#F5D2AF" : "#BEAA8C"}}},
                       {"__default", Table{{"color", gzym() ? "#F5D2AF" : "#AFAFAF"}}}};
    VornDShowHelpMsgTip(i18n_embed_html(wargemResRead::getSoulHallRuleByType(hallType), styles),
                        {.align = Align(VornDFLabelR()), .title = hallName(), .isRichText = true});
  }

  void showEmblem() {
    node().at("Image_Type_bottom").showFrame(wargemResRead::getSoulHallBgIconByType(hallType));
    // `initData` runs again for each message and each step; without this the emblems would pile
    // up.
    emblem_->removeAllChildren();
    // Each hall has its own layout with the type in its name, so a new hall needs a new layout.
    Ref<Node> picture = loadLayout("wargemPalaceHallTypeSingle_" + std::to_string(hallType));
    emblem_->addChild(picture);
    Handle<wargemPalaceHallTypeSingle> hall = createView<wargemPalaceHallTypeSingle>(picture);
    hall->initData(hallType, {});
    hall->showForAppointView();
  }

  // ---- the sub-halls

  void updateList(bool keepsPlace) {
    const Table subHalls = wargemResRead::getAllSubHallType(hallType);
    // The list gets its callback and cell size once, on the first call; later calls only replace
    // its sub-halls. `std::exchange` tests the flag and sets it in one step.
    if (!std::exchange(isListMade_, true))
      return list_->init(
          subHalls, [this](int, const Value& type, Node* row) { return fill(type.integer(), row); },
          {kRowWidth, template_->height() + (gzym() ? kRowGapZym : 0)});
    // Read before `setList`, which may move the content.
    const Point place = list_->scroll().innerPosition();
    list_->setList(subHalls);
    if (keepsPlace)
      list_->scroll().setInnerPosition(place);
    else
      list_->scroll().jumpToTop();
    list_->updateScroll();
  }

  Ref<Node> fill(int subHall, Node* reused) {
    Ref<Node> row = reused ? Ref<Node>(reused) : template_->clone();
    row->setVisible(true);
    row->at("Sprite_Type").showFrame(wargemResRead::getSubSoulHallIconByType(subHall));
    setChildText(*row, "Text_Name", i18n(wargemResRead::getSubSoulHallNameByType(subHall)));
    setChildText(*row, "Text_Attr_Title", i18n("alliance_officer_8"));
    if (gzym()) VornDToCenter(&row->at("Node_25"), kTypeGapZym, VornDFIsRA(), true);
    showHallAttributes(*row, module<warGemCtrl>().getSubHallAttrOverView(subHall), kLines);
    const Table seats = module<warGemCtrl>().getSoulHallHerosBySubHallType(subHall);
    for (int position = 1; position <= kSeats; ++position)
      fillSeat(*row, subHall, position, seats[position]);
    Button& more = row->at<Button>("Button_More");
    more.setTitle(i18n("common_text_1720"));
    VornDAutoScaleButtonText(&more, 90);
    // The panel behind this button has nothing to list while no seat is taken.
    more.setVisible(module<warGemCtrl>().anyHeroInSoulHallHerosBySubHallType(subHall));
    bindClick(more, [subHall] { openPanel("wargemPalaceAppointAttrListView", {subHall}); });
    return row;
  }

  // `hero` tells three states: nothing means that the seat is locked, 0 that it is free, and a
  // positive number is the hero's id. So nothing shows the unlock level, 0 a card without a hero,
  // and 7 the hero with id 7.
  void fillSeat(Node& row, int subHall, int position, const Value& hero) {
    auto seat = cellChild<rewardHeroItem>(row, "CCS_rewardHeroItem_" + std::to_string(position));
    seat->setIsShowRemoveButtonMode(true);
    seat->setNameBestSize(kSeatName);
    if (gzym()) seat->setNameDefaultColor(kNameOnPaper);
    // Handlers are set on each fill, because a reused row may now stand for another sub-hall, and
    // its seats would otherwise act on the former one.
    seat->setHandler([this, subHall, position](const Table&, rewardHeroItem&) {
      chooseHero(subHall, position);
    });
    seat->setRemoveHandler([subHall, position](const Table&, rewardHeroItem&) {
      module<warGemCtrl>().reqWarGemHallDisappointHero(subHall, position);
    });
    const bool isLocked = hero.isNothing();
    Table data{{"isLocked", isLocked}};
    if (hero.num() > 0) data.set("heroId", hero);
    seat->initData(data);
    seat->setEnabledTouchAsLock(!isLocked);
    if (isLocked)
      seat->setCustomName(
          i18n("hero_skill_button_01",
               {{"level", wargemResRead::getSubHallUnlockLevels(subHall, position)}}));
    if (hero.num() <= 0)
      seat->node().at<Text>("Text_Hero_Name").setTextColor(gzym() ? kSeatTextZym : kSeatText);
  }

  // ---- appointing

  // The present hero comes from `warGemCtrl`, not from the card: the card is empty as soon as a
  // dismissal is sent, but the hero holds the seat until the answer arrives.
  void chooseHero(int subHall, int position) {
    const Table seats = module<warGemCtrl>().getSoulHallHerosBySubHallType(subHall);
    // A free seat gives 0, which `heroesForSeat` takes as no present hero.
    const HallHeroChoice choice = heroesForSeat(subHall, position, seats[position].integer());
    // An empty choice can also mean that the player's war heroes all sit in this sub-hall already,
    // as those are left out.
    if (choice.heroDataList().size() == 0)
      return offerHeroDraw(*this, i18n("soulstone_hall_text_47"));
    auto view = VornDCreatePanel("wargemPalaceAppointHeroSelectView")
                    .as<wargemPalaceAppointHeroSelectView>();
    view->setIsAutoCloseMode(true);
    // `result` holds the chosen hero's data and then the action; an action other than "confirm"
    // appoints nobody.
    view->setHandler([](const Args& result) {
      if (result[1] == "confirm") appoint(result[0].table());
      return Value();
    });
    view->initData({choice});
    view->show();
  }

  // Static, with the numbers copied into `request`, so that a late answer in the box doesn't need
  // this panel.
  static void appoint(const Table& chosen) {
    const int hero = chosen["heroId"].integer(), subHall = chosen["subHallType"].integer(),
              position = chosen["subHallPos"].integer();
    if (hero == 0) return;
    auto request = [=] { module<warGemCtrl>().reqWarGemHallAppointHero(hero, subHall, position); };
    const Value now = chosen["currSubHallType"];
    // A hero without another seat is appointed at once. One with a seat elsewhere needs a yes
    // first, and the box names the hall above that sub-hall, not the sub-hall itself.
    if (!chosen["isAppointed"].isTrue() || now.isNothing()) return request();
    const int hall = wargemResRead::getSuperHallType(now.integer());
    VornDShowMsgBox(
        i18n("hero_assign_des_05", {{"type", i18n(wargemResRead::getSoulHallNameByType(hall))}}),
        i18n("common_text_204"), {}, onYes(request));
  }

  Child<Node> template_{this, "Panel_Template"};
  Child<Node> emblem_{this, "Node_SubArmyType"};
  Child<Button> update_{this, "Button_GoTo_Update"};
  Handle<dynamicScroll> list_;
  int hallType = 0;
  bool isListMade_ = false;
};

VIEW_CLASS(wargemPalaceAppointHallView);
VIEW_SAMPLE(wargemPalaceAppointHallView, [] { return Args{1}; });
VIEW_PHASE(wargemPalaceAppointHallView, war, [] { return Args{5}; });
