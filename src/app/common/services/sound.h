// Sounds by their short names, and the names of files that differ by platform.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// Plays a short effect and gives its path, which stops it. Without a name it is the click of a
// button; with an index the name is looked up in that list of the sound table. The second argument
// means nothing.
std::string VornDPlaySound(std::string_view fileName = {}, const Value& otherData = {},
                           const Value& index = {}, bool isLoop = false);
void VornDStopSound(std::string_view fullName);
// The path; "" for anything but a name, nothing in the regional edition, which has no such sounds.
Value VornDPlayLongSound(const Value& fileName);
void VornDStopLongSound(std::string_view fullName);

// "music/<classify>/<fileName>.mp3"
std::string getAudioFileNameByPlatform(std::string_view fileName, std::string_view classify,
                                       bool isM4a = false);
std::string getImageFileNameByPlatform(std::string_view name, std::string_view format = {});
std::string getDefaultTextureFormat();
