// Sounds by their short names, and the names of files that differ by platform.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// Plays a short effect and returns its path, with which it can be stopped. Without a name, plays
// the click of a button. With `index`, `fileName` names a list in the sound table, and `index` is
// the sound's number in that list. `otherData` is ignored.
std::string VornDPlaySound(std::string_view fileName = {}, const Value& otherData = {},
                           const Value& index = {}, bool isLoop = false);
void VornDStopSound(std::string_view fullName);
// Plays a long sound and returns its path, or "" if `fileName` isn't a text. Returns nothing in the
// Vietnamese version, which has no such sounds.
Value VornDPlayLongSound(const Value& fileName);
void VornDStopLongSound(std::string_view fullName);

// "music/<classify>/<fileName>.mp3"
std::string getAudioFileNameByPlatform(std::string_view fileName, std::string_view classify,
                                       bool isM4a = false);
std::string getImageFileNameByPlatform(std::string_view name, std::string_view format = {});
std::string getDefaultTextureFormat();
