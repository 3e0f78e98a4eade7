// Korean particles take their form from the sound before them, which is known only when a text is
// filled. A text holds both forms: "{name}을(를)".
#pragma once

#include <string>

// The text with the form that fits in the place of both. Behind letters of other scripts, whose
// sound nobody knows, both stay.
std::string withKoreanParticles(std::string text);
