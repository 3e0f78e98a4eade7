// The target of a march: its picture, its name and its place on the map, with a button that leads
// there.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"

class allianceWarCitySingle : public baseView {
 public:
  // The `to` record of a march.
  void initData(const Table& target);

 protected:
  void ctor(const Args& params) override;
  virtual void initUi() {}

  struct Look {
    std::string name;
    Ref<Node> picture;
    double scale = 1;
  };
  static Ref<Node> pictureOf(const std::string& frame);
  static Ref<Node> effectOf(const Table& boss);  // the boss's picture on the map
  // The look of a target of an unknown kind.
  static Look unknown();
  virtual double cityScale() const { return 1; }
  // The look of a kind of target that looks different in each edition. Players' cities have
  // `cityScale` instead.
  virtual Look lookOf(const Table& target);
  static void addFlag(Node& picture, const Ref<Node>& flag, double scale);

 private:
  std::optional<Look> commonLook(const Table& target);
  void showPicture(const Look& look);

  Child<Node> jump_{this, "Button_jump"};
  Child<Node> cut_{this, "Panel_cut"};
  Child<Text> name_{this, "Text_name"};
  Weak<Node> picture_;
  Table target_;
};
