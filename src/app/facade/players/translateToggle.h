// The button next to a text written by another player. It switches between the original and a
// translation into the player's language.
//
//   toggle_ = createView<translateToggle>(node().find("Button_translate"));
//   toggle_->onShow([this](const std::string& text) { notice_->setText(text); });
//   toggle_->setContent(alliance.property().manifesto(), state_);
#pragma once

#include <string>

#include "engine/scene/view.h"

class translateToggle : public View {
 public:
  // `show` is called with the text to show, whenever that changes.
  void onShow(Fn<void(const std::string& text)> show) { show_ = std::move(show); }
  // `keeper` stores the translation and whether it is shown. A list passes the text's own record,
  // so that the player's choice stays when another cell shows the text. If `content` is empty, the
  // button is hidden.
  void setContent(const std::string& content, const Table& keeper);

  void onExit() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void toggle();
  void answered(const Table& message);
  void forget(const std::string& content);  // allows another request for this text
  void refresh();

  Fn<void(const std::string&)> show_;
  std::string content_;
  Table keeper_;
  Table awaited_;  // the keepers of texts whose translation was requested, by text
};
