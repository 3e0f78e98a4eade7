// The first step of the older way to a paid red packet: the amount. Nothing opens it any more:
// sendRedPacketNewView has taken its place.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/storePrices.h"
#include "app/state/chat/propCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class sendRedPacketRechargeView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  void createSingleClass(const Table& offer, double y);
  void selectOne(int index);

  Table offers_;
  std::vector<Ref<Node>> cells_;
  int selected_ = -1;
  Child<Button> next_{this, "Button_next"};
};

VIEW_CLASS(sendRedPacketRechargeView);
VIEW_SAMPLE(sendRedPacketRechargeView, [] { return Args{}; });

void sendRedPacketRechargeView::ctor(const Args&) {
  constexpr double kFirst = 51, kPitch = 140, kHead = 101, kFoot = 80, kAbove = 50;
  showTitle(*this, i18n("common_text_3479"));
  bindClick(*next_, [this] { openPanel("sendRedPacketRechargeNext", {offers_[selected_ + 1]}); });
  next_->setEnabled(false);
  bindClick(node().at("Button_help"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::REDPACKET_RECHARGE);
  });
  offers_ = module<propCtrl>().getRechargeRedEnvelopesList();
  for (int i = 1; i <= offers_.size(); ++i)
    createSingleClass(offers_[i].table(), -kFirst - kPitch * i + kPitch / 2);
  node().at("Image_single").setVisible(false);
  ScrollView& list = node().at<ScrollView>("Top_Size_ScrollView_gift");
  const double height = kHead + kPitch * offers_.size();
  list.setInnerSize({list.width(), std::max(list.height(), height + kFoot)});
  node().at("Node_content").setPosition(list.width() / 2, list.innerSize().height - kAbove);
  next_->setY(-height);
  if (!cells_.empty()) selectOne(0);
}

void sendRedPacketRechargeView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_RECHARGECENTER_REDPACKETSUCCESS",
                  [this](const Table&) { closePanel(); });
}

void sendRedPacketRechargeView::createSingleClass(const Table& offer, double y) {
  Ref<Node> cell = node().at("Image_single").clone();
  cell->setVisible(true);
  cell->setY(y);
  setChildText(*cell, "Text_price", paymentManager::judgePrice(offer["rid"], offer["price"]).text);
  setChildText(*cell, "BitmapFontLabel_gold", offer["result"][2].text());
  cell->at("Sprite_gold").showFrame(offer["img"].text());
  cell->at("Image_select").setVisible(false);
  bindCellTap(*cell,
              [this, index = int(cells_.size())] { selectOne(index == selected_ ? -1 : index); });
  node().at("Node_content").addChild(cell);
  cells_.push_back(cell);
}

void sendRedPacketRechargeView::selectOne(int index) {
  selected_ = index;
  for (int i = 0; i < int(cells_.size()); ++i)
    cells_[std::size_t(i)]->at("Image_select").setVisible(i == index);
  next_->setEnabled(index >= 0);
}
