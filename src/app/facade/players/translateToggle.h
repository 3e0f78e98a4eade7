// The button beside a text that another player wrote. It shows the text in the player's language,
// and back.
//
//   toggle_ = createView<translateToggle>(node().find("Button_translate"));
//   toggle_->onShow([this](const std::string& text) { notice_->setText(text); });
//   toggle_->setContent(alliance.property().manifesto(), state_);
#pragma once

#include <string>

#include "engine/scene/view.h"

class translateToggle : public View {
 public:
  // Gets the text to show, whenever that changes.
  void onShow(Fn<void(const std::string& text)> show) { show_ = std::move(show); }
  // What is known of the translation is kept in `keeper`: a list gives the record itself, so that
  // any cell shows it as the last one did. Without content there is nothing to translate.
  void setContent(const std::string& content, const Table& keeper);

  void onExit() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void toggle();
  void answered(const Table& message);
  void forget(const std::string& content);  // it can be asked for again
  void refresh();

  Fn<void(const std::string&)> show_;
  std::string content_;
  Table keeper_;
  Table awaited_;  // the keepers of the texts whose translations were asked for, by text
};
