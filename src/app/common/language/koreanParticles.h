// The form of a Korean particle depends on the sound before it, which is known only when a text is
// filled. A text therefore holds both forms: "{name}을(를)".
#pragma once

#include <string>

// Replaces both forms with the one that fits. After letters of other scripts, whose sound is
// unknown, both stay.
std::string withKoreanParticles(std::string text);
