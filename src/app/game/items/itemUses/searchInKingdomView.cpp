// Chooses the player who gets a present.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/facade/players/allianceMemberSingle.h"
#include "app/game/items/itemUses/playerSearchView.h"

// Opens with a search for a given name or with the player's own alliance, and announces the chosen
// player in a message. It doesn't know what the choice is for: the code that opened it listens for
// the message and goes on from there.
class searchInKingdomView : public playerSearchView {
 public:
  void ctor(const Args& params) override {
    playerSearchView::ctor({10});
    extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_invite")
        ->setTitle(i18n("item_name_501901"));
    bindClick(node().at("Button_search"), [this] {
      // An empty field starts no search, so the present list stays.
      if (!field_->text().empty()) searchFor(field_->text());
    });
  }

  // `data`: a name to search for. Without a name, the members of the player's own alliance are
  // listed.
  void initData(const Args& data) override {
    const std::string name = data[0].text();
    field_->setText(name);
    // Without a name and without an alliance there are no members to list, so the code falls
    // through to a search with the empty name.
    if (name.empty() && !ownAid().isNothing()) return askMembers(ownAid());
    searchFor(name);
  }

  // Sets whether the rows filled from now on show the alliance's abbreviation before the name.
  void showAbbr(bool isShown) { isAbbr_ = isShown; }

 private:
  Ref<Node> makeRow() override {
    const auto row = VornDCreatePanel("allianceMemberSingle").as<allianceMemberSingle>();
    // The row hands over the player it shows at the tap, so a row that is filled again needs no
    // new handler.
    row->setHandle([this](memberRow&, const Value& player) { choose(player); });
    return row.node();
  }

  void fillRow(Node& row, const Value& player) override {
    auto& card = row.as<allianceMemberSingle>();
    card.showAbbr(isAbbr_);
    // While search results are listed, the last value is nothing, because they don't belong to one
    // alliance.
    card.initData({nullptr, player, listedAid()});
  }

  void choose(const Value& player) {
    // Players without an alliance have an empty abbreviation, which is sent as nothing.
    const Value abbr = get(player, "allianceAbbr");
    VornDSendMessage("MESSAGE_MAIL_UI_GIVE_PRESENT_PEOPLE_SELECTED",
                     {{"name", get(player, "nickName")},
                      {"abbr", abbr.text().empty() ? Value() : abbr},
                      {"uid", get(player, "uid")}});
    closePanel();
  }

  bool isAbbr_ = false;
};

VIEW_CLASS(searchInKingdomView);
VIEW_OPERATION(searchInKingdomView, showAbbr);
VIEW_SAMPLE(searchInKingdomView, [] { return Args{}; });
VIEW_PHASE(searchInKingdomView, nobody, [] { return Args{"Zzz"}; });
