// Texts for dialogues and player lists.
#pragma once

#include <string>
#include <string_view>

#include "engine/text/text.h"

// Types out the text, one character every `speed` frames. To stop it, for example before the label
// is removed, remove the label's timers.
void VornDTalkModelShowText(Text* text, const std::string& str, int speed = 1,
                            Fn<void()> callback = {}, bool isHtml = false);
// The plain text of a markup text up to its last tag; nothing if it has no tags.
std::optional<std::string> VornDHtmlTextToNormalText(std::string_view xmlText);

// "(ABC)Name", escaped for markup.
std::string VornDWrapAllianceName(const std::string& allianceAbbr,
                                  const std::optional<std::string>& nickName = {});
// "(ABC)Name" with the abbreviation in `color1` and the name in `color2`, escaped for markup.
std::string VornDWrapAllianceNameHtml(const std::string& allianceAbbr,
                                      const std::optional<std::string>& nickName = {},
                                      const std::string& color1 = "#ffeebb",
                                      const std::string& color2 = "#ffffff");
