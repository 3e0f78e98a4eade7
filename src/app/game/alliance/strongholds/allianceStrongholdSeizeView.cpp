// The strongholds that the player's alliance holds or fights for.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/progress/playerVersions.h"
#include "app/facade/world/navigation.h"
#include "app/facade/world/nearestTile.h"
#include "app/game/alliance/strongholds/allianceStrongholdStudySingle.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/world/allianceTerritoryV3Read.h"
#include "app/state/world/mapPictures.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

// The size of a card, used for converting it and for getCellSize; both must agree for the grid to
// line up.
constexpr Size kCard{211, 267};
}  // namespace

// The list is laid out once over the table `cards_`, which starts out empty. The constructor asks
// for the strongholds, and the neutral territory message then refills that table through
// showStudies. Changes on the map and in the alliance's queues only ask again; they don't touch
// the cards themselves.
class allianceStrongholdSeizeView : public basePanel {
 public:
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_NEUTRAL",
                    [this](const Table& m) { showStudies(m["data"].table()); });
    VornDAddMessage(this, "MESSAGE_SERVER_WORLD_MAP_INSTANCE_MODIFY", [this](const Table& m) {
      // One message can carry many changed objects. The first neutral building among them ends the
      // loop, so a message causes at most one request.
      for (const Value& object : m["data"].table().values())
        if (object["objType"] == gMapObjTypeDef::mapTypeNeutralBuild) return refreshStudy();
    });
    // The alliance's marches decide which strongholds of others are listed.
    VornDAddMessages(
        this,
        {"MESSAGE_ALLIANCE_BUILD_QUEUE_ADD_NEW", "MESSAGE_ALLIANCE_BUILD_QUEUE_UPDATE_NEW",
         "MESSAGE_ALLIANCE_BUILD_QUEUE_REMOVE_NEW"},
        [this](const Table&) { refreshStudy(); });
  }

  // Gives the guide the nodes it can point at. The names are the guide's own: "play_des" stands
  // for Image_68. An unknown name gives null.
  Node* gameGuide_getTarget(std::string_view itemName, const Table&) override {
    if (itemName == "play_des") return &node().at("Image_68");
    if (itemName == "Button_addtion") return &node().at("Button_addtion");
    return nullptr;
  }

 protected:
  // The layout uses the map's pictures of strongholds, so their texture is needed first.
  Ref<Node> makeNode(const ViewTarget& target) override {
    mapPictures::texture();
    return basePanel::makeNode(target);
  }

  void ctor(const Args&) override {
    showTitle(*this, i18n("AllianceArea_text_12"));
    // Hidden until showStudies knows the answer; otherwise the player would be told that there are
    // no strongholds while the request is still under way.
    node().at("Center_Node_empty").setVisible(false);
    Button& jump = node().at<Button>("Button_jump");
    jump.setTitle(i18n("common_text_382"));
    bindClick(jump, [this] { onJump(); });
    // The picture is wrapped as a tag, so it can be put into the translated text in place of
    // `image1` like any other parameter.
    const std::string mark = VornDWrapReplaceTag(Table{{"param", "#zym_jixianshuxing_bzxd.png"},
                                                       {"width", 16},
                                                       {"height", 20},
                                                       {"custom", "Sprite"},
                                                       {"offsety", 5},
                                                       {"scale", 1}});
    // Kept in a member, and so for as long as the view, because the handle would otherwise end
    // with the constructor.
    description_ = HtmlRichText::create(&node().at<Text>("Text_play_des"));
    description_->label().setText(i18n_html("AllianceArea_text_63", {{"image1", mark}}));
    Button& bonuses = node().at<Button>("Button_addtion");
    bonuses.setTitle(i18n("AllianceArea_text_36"));
    bindClick(bonuses, [] { openPanel("allianceSeizeAddtionView"); });
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                     {{"step", gGuideModuleStepCfg_zym::STRONGHOLD_STUDY}});
    // The list must exist before the request is made, since awaitContents is given it and the
    // answer fills its table.
    makeList();
    awaitContents(*this, *list_, &askForStudies);
  }

 private:
  // Shared by the first request and by the later refreshes, so both ask for the same thing.
  static Request askForStudies() {
    return module<allianceLargeRes>().reqAllianceNeutralBuild(module<allianceMgr>().getOwnAid());
  }

  void refreshStudy() { keepAsking(*this, &askForStudies); }

  // Receives all strongholds at once, keyed by id. An empty table clears the list and shows the
  // note for an empty page.
  void showStudies(const Table& strongholds) {
    node().at("Center_Node_empty").setVisible(strongholds.isEmpty());
    // The sorting compares keys, not records, so each key is first resolved to its stronghold and
    // then through `bid` to a level.
    const auto level = [&](const Value& key) {
      return worldMapDefine::getNeutralBuildingLv(strongholds.byId(key)["bid"]);
    };
    // The reversed comparison puts the highest level first: levels 1, 3, 2 are shown as 3, 2, 1.
    cards_->initWithMap(strongholds,
                        [&](const Value& a, const Value& b) { return level(b) < level(a); });
  }

  // Called once. The layout shares `cards_` with showStudies, so new data needs no new layout. The
  // cards start at the right edge when VornDFIsRA() holds, otherwise at the left.
  void makeList() {
    VornDCreateLayout(list_->inner(),
                      {.eTable = cards_,
                       .scroll = list_.get(),
                       .createCell =
                           [](const CellInfo&) {
                             const Ref<Node> card =
                                 createView<allianceStrongholdStudySingle>().node();
                             // The card's root takes no touches itself. Opening a stronghold hangs
                             // on the button inside the card, which lets touches through to the
                             // list.
                             card->setTouchEnabled(false);
                             VornDConvertToLayoutNode(card.get(), {0.5, 0.5}, kCard);
                             return card;
                           },
                       .refreshCell =
                           [](const CellInfo& info) {
                             // The layout hands back a plain node, so the card's class is looked
                             // up from it before it gets its record.
                             info.cell->as<allianceStrongholdStudySingle>().initData({info.data});
                           },
                       .getCellSize = [](const Value&) { return kCard; },
                       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left});
  }

  // Whether the strongholds are still locked, which happens only in the second edition. If so,
  // tells the player which chapter of the tasks unlocks them.
  static bool isHeldBack() {
    // The first edition ends here, before it asks modules that belong to the second.
    if (!gzym()) return false;
    const double current = askModule("kestPlayerChapterTaskCtrl", "getCurChapterID").num();
    const Value needed = askModule("zym_playerVersionRead", "getCurConfitionByDiffType",
                                   {"ALLIANCE_STRONGHOLD", VornDGetChapterVersion_zym()})[1];
    // The needed chapter itself still counts as locked. With 5 as the needed chapter, 5 holds the
    // player back and 6 doesn't. A current chapter of 0 doesn't lock either.
    if (current == 0 || current > needed.num()) return false;
    // Showing the tip is part of the check, so call this only in answer to something the player
    // did.
    VornDShowMsgTip(i18n("ZYM_buildtext_09_new",
                         {{"num", askModule("newPlayerTaskRead", "getNameByCID_kest", {needed})}}));
    return true;
  }

  void onJump() {
    // Has to come first: a player who is held back sees the tip and stays on this page.
    if (isHeldBack()) return;
    // Goes to the nearest of the tiles that allianceTerritoryV3Read lists, not to one of the
    // strongholds on the cards.
    VornDGotoWorldMapPoint(nearestTile(allianceTerritoryV3Read::getNeutralBuildTiles()), true);
    VornDRemoveAllPrePanelFromManager(this);
  }

  Child<ScrollView> list_{this, "Size_ScrollView_list"};
  Handle<HtmlRichText> description_;
  // Created with the view, not with the first data, because makeList hands it to the layout before
  // there is an answer.
  Ref<eventTable> cards_ = make<eventTable>();
};

VIEW_CLASS(allianceStrongholdSeizeView);
VIEW_SAMPLE(allianceStrongholdSeizeView, [] { return Args{}; });
