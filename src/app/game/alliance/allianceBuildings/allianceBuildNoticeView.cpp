// Describes a building of another alliance on the map, and leads to that alliance's profile.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceQuery.h"
#include "engine/widgets/button.h"

class allianceBuildNoticeView : public touchBaseView {
 public:
  // {the building's kind, its alliance's id, whether it is in the player's own kingdom}
  void initData(const Args& data) override {
    aid_ = data[1];
    showTitle(*this, allianceDesRead::getBuildName(data[0]));
    setChildText(node(), "Text_des", allianceDesRead::getBuildDes(data[0]));
    look_->setTouchEnabled(data[2].isTrue());
    look_->setBright(data[2].isTrue());
  }

  void onMessageListener() override {
    if (isWaiting_) listen();
  }

 protected:
  void ctor(const Args&) override {
    bindClick(*look_, [this] {
      if (!isWaiting_) listen();
      isWaiting_ = true;
      module<allianceQuery>().reqAllianceByID(aid_, {});
    });
  }

 private:
  // Opens the alliance's profile at the first answer after the tap. Ignores answers about other
  // alliances, which were requested earlier, at other buildings.
  void listen() {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [this](const Table& message) {
      if (message["alliance"].isTable() &&
          Alliance(message["alliance"]).property().aid() != aid_.num())
        return;
      // An answer without an alliance is a refusal, after which the player can ask again.
      if (!std::exchange(isWaiting_, false) || !message["alliance"].isTable()) return;
      openPanel("allianceInfoView", {message["alliance"]});
      closePanel();
    });
  }

  Child<Button> look_{this, "Button_look"};
  Value aid_;
  bool isWaiting_ = false;
};

VIEW_CLASS(allianceBuildNoticeView);
VIEW_SAMPLE(allianceBuildNoticeView, [] { return Args{gAllianceBuilding::PALACE, 3106, true}; });
