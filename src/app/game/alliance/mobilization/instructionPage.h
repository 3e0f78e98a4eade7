// Pages that explain rules: paragraphs, headings and tables under each other.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/node.h"

class ScrollView;

// A wrapped text.
Ref<Node> instructionText(const std::string& text);

// Lays the elements from the top of the list down and shows the first.
void showInstruction(ScrollView& list, const std::vector<Ref<Node>>& elements);
