// Titles made to fit their buttons, texts with a fixed box, and lines drawn at texts. What applies
// to any label stands in labelFit.h.
#pragma once

#include <optional>
#include <string>

#include "app/common/nodes/labels/labelFit.h"
#include "engine/widgets/button.h"

// The title wraps, in the middle of an area that is a share of the button's size.
void VornDAutoSizeButtonTextScale(Node* btn, double dx = 0.85, double dy = 0.85);
// The same within a size, by default the button's, less `padding` in width.
void VornDAutoSizeButtonText(Button* btn, std::optional<Size> size = {}, double padding = 0);
// Scales the title down to the width; gives the scale.
double VornDAutoScaleButtonText(Node* btn, double width);
void VornDSetButtonTextScale(Button* btn, double scale);
// The title on one line, squeezed into the width, by default the button's.
void VornDSingleLineScaleBtn(Button& btn, std::optional<double> width = {},
                             bool isIsotropic = false);
// Gives the button the class autoFitButton and sets its title anew.
void VornDButtonMultiLineFit(Button& btn, std::optional<double> width = {},
                             std::optional<double> padding = {},
                             std::optional<double> tempHeight = {}, bool isIsotropic = false);
// Widens the button until its title has `shrink` points to spare within `width`, by default its
// own.
void VornDFitButtonForText(Button& button, std::optional<double> width = {}, double shrink = 25);

// A fixed box, whatever the text.
Text* VornDSetTextWidthHeight(Text* txt, Size size);
// Sets the text, on one line if it fits the width, else wrapped in the box.
void gSetTextAutoSize(Text* label, std::string_view msg, Size maxSize);

// A line at the text: below it and as wide as it is, unless told from where to where, from the
// text's lower left. There is one for each text; drawing it again changes it.
Node* VornDDrawTextUnderLine(Text& text, Color color = {251, 201, 166}, double rough = 1,
                             std::optional<Point> sPos = {}, std::optional<Point> ePos = {});
void VornDHideTextUnderLine(Text& text, bool isRemove = false);

// A button that fits its title into a box, by default that of the title.
class autoFitButton : public View {
 public:
  void ctor(const Args& size) override;  // width, height
  void setAutoFitString(const std::string& text);
};
