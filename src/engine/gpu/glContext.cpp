#include "engine/gpu/glContext.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <string>

#include "engine/base/log.h"

namespace {

bool isDeviceOpen = false;

class WindowContext : public GlContext {
 public:
  WindowContext(SDL_Window* window, SDL_GLContext context) : window_(window), context_(context) {
    isDeviceOpen = true;
  }
  ~WindowContext() override {
    isDeviceOpen = false;
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
  }
  SDL_Window* window() const override { return window_; }
  void size(int* width, int* height) const override {
    SDL_GL_GetDrawableSize(window_, width, height);
  }
  void present() override { SDL_GL_SwapWindow(window_); }

 private:
  SDL_Window* window_;
  SDL_GLContext context_;
};

class OffscreenContext : public GlContext {
 public:
  OffscreenContext(EGLDisplay display, EGLContext context, EGLSurface surface)
      : display_(display), context_(context), surface_(surface) {
    isDeviceOpen = true;
  }
  ~OffscreenContext() override {
    isDeviceOpen = false;
    eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    if (surface_ != EGL_NO_SURFACE) eglDestroySurface(display_, surface_);
    eglDestroyContext(display_, context_);
    eglTerminate(display_);
  }
  void size(int* width, int* height) const override { *width = *height = 0; }

 private:
  EGLDisplay display_;
  EGLContext context_;
  EGLSurface surface_;
};

// A display that needs neither a window system nor a surface, where the driver has one.
EGLDisplay surfacelessDisplay() {
  auto getDisplay = PFNEGLGETPLATFORMDISPLAYEXTPROC(eglGetProcAddress("eglGetPlatformDisplayEXT"));
  if (!getDisplay) return EGL_NO_DISPLAY;
  EGLDisplay display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
  return display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr) ? display
                                                                               : EGL_NO_DISPLAY;
}

EGLDisplay anyDisplay() {
  EGLDisplay display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
  return display != EGL_NO_DISPLAY && eglInitialize(display, nullptr, nullptr) ? display
                                                                               : EGL_NO_DISPLAY;
}

std::unique_ptr<GlContext> openOn(EGLDisplay display, bool needsSurface) {
  if (display == EGL_NO_DISPLAY || !eglBindAPI(EGL_OPENGL_ES_API)) return nullptr;
  const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE,
                           needsSurface ? EGL_PBUFFER_BIT : 0, EGL_NONE};
  EGLConfig config;
  EGLint count = 0;
  if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0) return nullptr;
  EGLSurface surface = EGL_NO_SURFACE;
  if (needsSurface) {
    // Frames are drawn into textures; the surface only lets the context be used.
    const EGLint size[] = {EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
    surface = eglCreatePbufferSurface(display, config, size);
  }
  const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
  EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
  if (context == EGL_NO_CONTEXT || !eglMakeCurrent(display, surface, surface, context))
    return nullptr;
  return std::make_unique<OffscreenContext>(display, context, surface);
}

std::unique_ptr<GlContext> failedWindow(const char* what) {
  logWarning(std::string(what) + ": " + SDL_GetError());
  return nullptr;
}

}  // namespace

bool GlContext::isOpen() { return isDeviceOpen; }
std::string GlContext::version() { return reinterpret_cast<const char*>(glGetString(GL_VERSION)); }

std::unique_ptr<GlContext> GlContext::inWindow(const char* title, int width, int height) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return failedWindow("no display for a window");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // Some devices give fewer to those who don't ask.
  for (SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
    SDL_GL_SetAttribute(channel, 8);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  SDL_Window* window =
      SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) return failedWindow("no window");
  SDL_GLContext context = SDL_GL_CreateContext(window);
  if (!context) {
    SDL_DestroyWindow(window);
    return failedWindow("no OpenGL ES 3 in a window");
  }
  SDL_GL_SetSwapInterval(1);
  return std::make_unique<WindowContext>(window, context);
}

std::unique_ptr<GlContext> GlContext::withoutWindow() {
  if (auto context = openOn(surfacelessDisplay(), false)) return context;
  if (auto context = openOn(anyDisplay(), true)) return context;
  logWarning("no OpenGL ES 3 without a window: nothing will be drawn");
  return nullptr;
}
