// In the second edition heads have a ring around them, and their frames lie over the picture.
#include "app/facade/players/chatHeadNode.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/chat/chatSkinRead.h"

class zym_chatHeadNode : public chatHeadNode {
 public:
  void reset() override {
    chatHeadNode::reset();
    imgFrame_->setVisible(true);
  }

 protected:
  static constexpr Point kRingMiddle{67, 66};

  Cfg cfg() const override {
    return {.frameMiddle = kRingMiddle,
            .frameLayer = Avatar,
            .alvWidth = 25,
            .alvPos = {33, 38},
            .alvImage = "#zym_common_r%d.png"};
  }

  void initUi() override {
    chatHeadNode::initUi();
    imgPlayerBg_->setFrame("zym_common_touming.png");
    imgFrame_ = addImage("zym_zhujiemian_txkd.png", {92, 92}, kRingMiddle, Below);
  }

  // The plain frame is drawn smaller than those of dresses.
  void initAvatarFrame() override {
    chatHeadNode::initAvatarFrame();
    auto frame = chatSkinRead::getAvatarFrameCfg(data_["avatarFrameId"].integer());
    bool isPlain = frame && frame->img() == "chat_head01.png";
    imgAvatarFrame_->setSize(isPlain ? Size{120, 120} : Size{144, 144});
  }

  void initFlag() override {
    for (Image* part : {imgPlayer_, imgAvatarFrame_, imgFrame_}) part->setVisible(false);
    checkAndCreateaFlag(
        allianceDesRead::createNewFlag({.flag = data_["allianceFlag"].integer(),
                                        .colour = data_["allianceColour"].integer(1)}),
        {kSide / 2, kSide / 2}, 0.22);
  }

 private:
  Image* imgFrame_ = nullptr;
};

VIEW_OVERLAY(chatHeadNode);
