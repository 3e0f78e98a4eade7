// The form of a red packet that anybody can open by tapping its phrase.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/chat/redPackets/redPacketForm.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/itemDesRead.h"

// The gold comes from propCtrl and the words from a list of phrases, so the number of shares is
// all that the player types.
class nodeSecret : public redPacketForm {
 public:
  void ctor(const Args& params) override;
  void initData(int itemID) override;

 protected:
  std::string obstacle() const override;
  bool isFilled() const override { return !shares_->isEmpty(); }
  void send() override;

 private:
  void limitReceivers(int limit);

  Table phrases_;
  Handle<foldedChoice> choice_;
};

VIEW_CLASS(nodeSecret, .isPart = true);

namespace {

// Values of getSecretLimit. With another value the player keeps the choice between alliance and
// kingdom.
enum Limit { OnlyAlliance = 1, OnlyKingdom = 2 };

}  // namespace

// showPacketLabels also writes Text_goldTitle and Text_msgTitle, so the words set here have to
// come after it.
void nodeSecret::ctor(const Args&) {
  for (auto [label, text] : {std::pair{"Text_goldTitle", "item_name_811151"},
                             {"Text_msgTitle", "skydrop_title_3"},
                             {"Text_giftDes", "skydrop_des_8"},
                             {"Text_goldDes", "skydrop_des_16"}})
    setChildText(node(), label, i18n(text));
  if (gzym()) VornDAutoScaleLabel(node().find("Text_kingdom"), 230);
  bindClick(node().at("Button_faq"),
            [] { userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::GOLD_GIFT); });
}

void nodeSecret::initData(int itemID) {
  const propCtrl& packets = module<propCtrl>();
  itemID_ = itemID;
  const Table limits = packets.getSecretGiftNum();
  shares_->init(limits[1].integer(), limits[2].integer(), "common_text_1828",
                [this] { updateCreateBtnTouchEnable(); });
  node().at("common_jinbi_7").showFrame(itemDesRead::getIcon(redenvelopesCtrl::kFestivalGold));
  limitReceivers(packets.getSecretLimit());
  setChildText(node(), "Text_gold", Value(packets.getSecretGoldNum()).text());
  phrases_ = packets.getSecretList();
  std::vector<std::string> texts;
  for (const Value& phrase : phrases_.values()) texts.push_back(i18n(phrase["orderDes"].text()));
  choice_ = createView<foldedChoice>(node().find("Panel_Sort"));
  choice_->init({.list = node().find("Panel_Sort"),
                 .row = node().find("Panel_Default"),
                 .button = node().find("Button_22_0"),
                 .arrow = node().find("FLIP_Image_37")},
                texts, [this, texts](int index) {
                  // The handler outlives initData, so it holds its own copy of the texts. Their
                  // index counts from 0.
                  setChildText(node(), "Text_61", texts[std::size_t(index)]);
                  updateCreateBtnTouchEnable();
                });
  Node& ground = node().at("Panel_1");
  ground.setSwallowsTouches(false);
  ground.onClick([this] { choice_->touchCloseSort(); });
}

void nodeSecret::limitReceivers(int limit) {
  if (limit != OnlyAlliance && limit != OnlyKingdom) return;
  const bool isAlliance = limit == OnlyAlliance;
  Node &alliance = node().at("Node_alliance"), &kingdom = node().at("Node_kingdom");
  // The kingdom takes the place of the alliance, which is hidden in this case.
  if (!isAlliance) kingdom.setPosition(alliance.position());
  alliance.setVisible(isAlliance);
  kingdom.setVisible(!isAlliance);
  receivers_->changeType(isAlliance);
  // Has to follow changeType, which makes the box that isn't chosen tappable again.
  receivers_->lock();
}

// An incomplete form reports no obstacle, so updateCreateBtnTouchEnable switches its button off.
// Once the form is filled in, a wrong time turns the button grey but lets a tap show the reason.
// btnSendCallback asks again at the tap, so a time that has ended since is noticed.
std::string nodeSecret::obstacle() const {
  return !isFilled() || module<propCtrl>().isSecretTime() ? "" : i18n("skydrop_des_2");
}

void nodeSecret::send() {
  if (choice_->chosen() < 0) return;
  // The second phrase has chosen() 1 and order 2, which serves both as its place in phrases_ and
  // as the nOrderId that useItem adds to the request.
  const int order = choice_->chosen() + 1;
  useItem(module<propCtrl>().getSecretGoldNum(), i18n(phrases_[order]["orderDes"].text()),
          {{"nOrderId", order}});
}
