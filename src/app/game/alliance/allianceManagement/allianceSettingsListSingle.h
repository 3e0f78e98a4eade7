// An entry of the alliance's settings, which contains its editor while it is open.
#pragma once

#include "app/common/panels/basePanel.h"

class allianceSettingsListSingle : public basePanel {
 public:
  using Callback = Fn<void(allianceSettingsListSingle* entry)>;

  void ctor(const Args& params) override;
  // {gaSettings}
  void initData(const Args& args) override;
  void setClickCallBack(Callback callback) { callback_ = std::move(callback); }
  void setState(bool isOpen);
  bool isOpen() const { return isLaunched; }
  int tag() const { return singleTag; }
  double getSingleH() const;  // including the editor

 private:
  int singleTag = 0;
  bool isLaunched = false;
  Handle<basePanel> childNode;
  double editorHeight_ = 0;
  Callback callback_;
  Child<Node> head_{this, "Button_single"};
};
