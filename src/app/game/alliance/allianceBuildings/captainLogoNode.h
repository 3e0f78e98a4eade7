// The mark of a garrison's captain. Its tip explains what the captain does for the others. A tap on
// the tip shows the garrison's strength under the captain's command.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"

class captainLogoNode : public baseView {
 public:
  struct Mass {
    double massNum = 0, power = 0;
  };
  void setCaptainUid(PlayerId uid) { uid_ = uid; }
  void setMassInfo(const Mass& mass) { mass_ = mass; }
  void setMarchId(MarchId id) { marchId_ = id; }
  void setHero(const Table& heroes) { heroes_ = heroes; }
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void openTip();
  void openDetail();
  Tab tabOpenDetail();

  Child<Node> leader_{this, "Image_leader"};
  Value uid_, marchId_;
  Mass mass_;
  Table heroes_;
  Weak<Node> tip_;
};
