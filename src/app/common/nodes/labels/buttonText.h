// Titles that fit their buttons, texts in a fixed box, and lines under texts. Functions for any
// label are in labelFit.h.
#pragma once

#include <optional>
#include <string>

#include "app/common/nodes/labels/labelFit.h"
#include "engine/widgets/button.h"

// Wraps the title in the middle of an area that is `dx` times as wide and `dy` times as high as the
// button.
void VornDAutoSizeButtonTextScale(Node* btn, double dx = 0.85, double dy = 0.85);
// Wraps and centres the title in an area of `size`, by default the button's, which `padding` makes
// narrower.
void VornDAutoSizeButtonText(Button* btn, std::optional<Size> size = {}, double padding = 0);
// Scales the title down to the width. Returns the scale.
double VornDAutoScaleButtonText(Node* btn, double width);
void VornDSetButtonTextScale(Button* btn, double scale);
// Puts the title on one line and squeezes it into the width, by default the button's.
void VornDSingleLineScaleBtn(Button& btn, std::optional<double> width = {},
                             bool isIsotropic = false);
// Fits the title into a box, by default as large as the title's own area. `padding` and
// `isIsotropic` are ignored.
void VornDButtonMultiLineFit(Button& btn, std::optional<double> width = {},
                             std::optional<double> padding = {},
                             std::optional<double> tempHeight = {}, bool isIsotropic = false);
// Widens the button if its title, on one line, has less than `shrink` points to spare within
// `width`, by default the button's.
void VornDFitButtonForText(Button& button, std::optional<double> width = {}, double shrink = 25);

// Gives the text a fixed box, whatever its length.
Text* VornDSetTextWidthHeight(Text* txt, Size size);
// Sets the text, on one line if it fits the width, else wrapped in the box.
void gSetTextAutoSize(Text* label, std::string_view msg, Size maxSize);

// Draws a line under the text, as wide as the text. `sPos` and `ePos` set other end points, from
// the text's lower left corner. Each text has at most one such line; a second call changes it.
Node* VornDDrawTextUnderLine(Text& text, Color color = {251, 201, 166}, double rough = 1,
                             std::optional<Point> sPos = {}, std::optional<Point> ePos = {});
void VornDHideTextUnderLine(Text& text, bool isRemove = false);

// A button that fits its title into a box, which by default is as large as the title's own area.
class autoFitButton : public View {
 public:
  void ctor(const Args& size) override;  // width, height
  void setAutoFitString(const std::string& text);
};
