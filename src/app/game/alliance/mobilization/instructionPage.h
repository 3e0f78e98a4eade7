// Pages that explain rules with paragraphs, headings and tables.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

class ScrollView;

// Creates a paragraph of wrapped text, whose label begins `left` points from its left edge.
Ref<Node> instructionText(const std::string& text, double left);

// Places the elements from the top of the list down, and scrolls to the first.
void showInstruction(ScrollView& list, const std::vector<Ref<Node>>& elements);
