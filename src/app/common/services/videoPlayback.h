// Full-screen videos.
#pragma once

#include <string>

#include "engine/devices/videoPlayer.h"
#include "engine/scene/node.h"

// `player` is null on the desktop, which plays no videos.
using VideoCall = Fn<void(VideoPlayer* player)>;

struct VideoCalls {
  VideoCall onCompleteFun = {};
  VideoCall onPanelClick = {};  // a tap beside the skip button
  VideoCall onStopfunc = {};
};

// Plays a video above all panels, and stops one that is still running.
VideoPlayer* VornDCreateVideoPlayer(const std::string& videoFile, const VideoCalls& calls,
                                    const std::string& subTitleUrl = {});
// Plays a video in a node with the children "videoPlayer" and "touchPanel".
VideoPlayer* VornDRegisterVideoPlayerCallBack(Node& node, const std::string& videoFile,
                                              const VideoCalls& calls,
                                              const std::string& subTitleUrl = {});
