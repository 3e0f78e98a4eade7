/*
 * Gives the bag's list of items its own measures, colours and tab mask. `initUi` prepares the tabs
 * once, and `refreshBtnTextColor` then moves the mask to the chosen tab. The other overrides
 * supply parts for the list: the light for a chosen item and the line in a cell.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/screenFit.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/game/items/bag/bagItemsView.h"

class zym_bagItemsView : public bagItemsView {
 protected:
  const Look& look() const override {
    // Static, because the function returns a reference that must outlive the call.
    static constexpr Look kLook{.tipH = 193,
                                .singleH = 150,
                                .offsetHeight = 6,
                                .scrollHeight = 240,
                                .columnStep = 144,
                                .columnEnd = 30,
                                .columnWidth = 150,
                                .light = {42, 26, 0},
                                .dark = {182, 162, 153},
                                .guideItem = 502206};
    return kLook;
  }

  void initUi() override {
    VornDDeviceFitOffset(*back_);
    setTiled(*maskImage_);
    auto news = make<Node>();
    // This node and the tabs' `Sprite_new` share one group id, so a change of the id has to be
    // made in both places.
    news->setGroupID(gBagViewGroupIdDefine::GROUPID_BAG_ITEMS_VIEW_NEW, true);
    back_->addChild(news);
    for (Button* tab : tabs_) {
      // The arrow is optional: a tab without it is left as it is.
      if (Node* arrow = tab->child("spriteArrow_1")) arrow->setVisible(false);
      tab->at("Sprite_new").setGroupID(gBagViewGroupIdDefine::GROUPID_BAG_ITEMS_VIEW_NEW);
    }
  }

  Ref<Node> createLineLight() const override {
    // Makes a new animation at each call and doesn't add it to the tree; that is left to the
    // caller.
    Ref<Node> light = VornDCreatAnimation("bag_choose").node;
    light->setPosition(64, -65);
    return light;
  }

  void refreshBtnTextColor(Button& chosen) override {
    mask_->setPosition(chosen.position());
    for (Button* tab : tabs_) {
      Text* title = &tab->at<Text>("text_tab");
      title->setTextColor(tab == &chosen ? look().light : look().dark);
      // The mask has a title of its own, so it must take over the text of the tab at whose
      // position it now lies.
      if (tab == &chosen) maskTitle_->setText(title->text());
    }
  }

  void setItemFGX(Node& cell) override {
    auto line = make<Sprite>("zym_common_fgx2.png");
    line->setName("sprite_line");
    line->setPosition(VornDFIsRA() ? -150 : 284, 11);
    cell.addChild(line);
  }

 private:
  Child<Node> back_{this, "Node_back"};
  Child<Node> mask_{this, "Node_tab_mask"};
  Child<Image> maskImage_{this, "FLIP_Image_tab_mask"};
  Child<Text> maskTitle_{this, "text_tab_mask"};
};

VIEW_OVERLAY(bagItemsView, .isPart = true);
