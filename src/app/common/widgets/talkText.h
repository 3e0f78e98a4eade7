// Texts in talks and lists of players.
#pragma once

#include <string>
#include <string_view>

#include "engine/text/text.h"

// Writes the text one character after another, each after `speed` frames. Removing the label's
// timers ends it.
void VornDTalkModelShowText(Text* text, const std::string& str, int speed = 1,
                            Fn<void()> callback = {}, bool isHtml = false);
// What a text in markup says up to its last tag; nothing without any tag.
std::optional<std::string> VornDHtmlTextToNormalText(std::string_view xmlText);

// "(ABC)Name", escaped for markup.
std::string VornDWrapAllianceName(const std::string& allianceAbbr,
                                  const std::optional<std::string>& nickName = {});
// The same in two colours.
std::string VornDWrapAllianceNameHtml(const std::string& allianceAbbr,
                                      const std::optional<std::string>& nickName = {},
                                      const std::string& color1 = "#ffeebb",
                                      const std::string& color2 = "#ffffff");
