// Small operations on the nodes of screens.
#pragma once

#include <string>
#include <vector>

#include "engine/pictures/sprite.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/textField.h"

// Scales the node so that it just fits the size. Returns the scale.
double VornDSetBestScale(Node& node, Size size);
bool VornDIsTouchPointIsInPanel(const Touch& touch, const Node& panel);
// Makes the view end at a line: that height above the safe area, or the other node's.
void VornDAutoViewSize(Node& view, double baseY, const Node* baseNode = nullptr);
// The button looks off, and can still be pressed.
void VornDSetBrightFalse(Button& btn);

struct EditBoxParams {
  Color fontColor = {0, 0, 0};
  Fn<void(EditEvent)> func = {};
  InputMode inputMode = InputMode::Any;
};
// Puts an edit box in the place of the text field.
Ref<TextField> VornDChangeToEditBox(TextField* sourceTfd, const EditBoxParams& params = {});
// The largest size, up to `fontSize`, at which the text is narrower than that.
void VornDSetPlaceHolderFontSize(TextField& label, double maxWidth, const std::string& str,
                                 double fontSize);

// Opens the title of a pop-up and lets it shine from then on.
void VornDPlayVCommonPopBoxTitleNodeAni(const Node& parentNode, bool hideLianJieDian = false);
// A text with the other one as its outline, usually the same words in another colour.
Ref<Node> vornDWordArt(const std::string& mainStr, const std::string& deputyStr,
                       std::optional<Size> customSize = {});
// Margins {top, bottom, left, right} of a picture as the part in its middle that stretches.
Rect gConverToCapInsets(const std::vector<double>& margins, Size size);

// The text's width on one line, in points.
double VornDGetTextWidth(std::string_view content, const TextStyle& textInfo = {});
