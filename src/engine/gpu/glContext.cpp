/*
 * Opens an OpenGL ES 3 context, either in an SDL window or off screen through EGL. It also holds
 * two values for the whole program: whether a device is open, and how often one was lost. Textures
 * and draw targets store the count when they are created and compare it later, so raising it in
 * `renew` marks everything made before as gone. Both values are shared by all contexts, so they
 * describe one device at a time.
 */
#include "engine/gpu/glContext.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <string>

#include "engine/base/log.h"

namespace {

bool isDeviceOpen = false;
int lost = 0;

class WindowContext : public GlContext {
 public:
  WindowContext(SDL_Window* window, SDL_GLContext context) : window_(window), context_(context) {
    isDeviceOpen = true;
  }
  ~WindowContext() override {
    // Cleared first, so that textures destroyed from now on make no device calls. The context then
    // goes before the window it draws in.
    isDeviceOpen = false;
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
  }
  // The window already has a new context when this is called.
  void renew() override {
    ++lost;
    // Takes over the context that SDL has made current, so that later deletion applies to this
    // one.
    context_ = SDL_GL_GetCurrentContext();
    // The interval belongs to the context, so it has to be set again for the new one.
    SDL_GL_SetSwapInterval(1);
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
  // Takes over the display and the surface: the destructor releases both, even when `open` was
  // never called or failed.
  OffscreenContext(EGLDisplay display, EGLConfig config, EGLSurface surface)
      : display_(display), config_(config), surface_(surface) {}
  ~OffscreenContext() override {
    // The context has to be let go before its surface and display are.
    close();
    if (surface_ != EGL_NO_SURFACE) eglDestroySurface(display_, surface_);
    eglTerminate(display_);
  }
  bool open() {
    const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
    context_ = eglCreateContext(display_, config_, EGL_NO_CONTEXT, version);
    // The flag is set in the same step as the result, so `isOpen` is true only if the context
    // could also be made current.
    return isDeviceOpen =
               context_ != EGL_NO_CONTEXT && eglMakeCurrent(display_, surface_, surface_, context_);
  }
  // Makes a new context on the same display and surface. If that fails, `isOpen` stays false.
  void renew() override {
    ++lost;
    close();
    open();
  }
  // There is no window, so there is no size to report.
  void size(int* width, int* height) const override { *width = *height = 0; }

 private:
  void close() {
    isDeviceOpen = false;
    // A context that is still current would not be destroyed until it is released, so this comes
    // first.
    eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    if (context_ != EGL_NO_CONTEXT) eglDestroyContext(display_, context_);
  }

  EGLDisplay display_;
  EGLConfig config_;
  EGLSurface surface_;
  EGLContext context_ = EGL_NO_CONTEXT;
};

// Returns a display that needs neither a window system nor a surface; EGL_NO_DISPLAY when the
// driver has none.
EGLDisplay surfacelessDisplay() {
  // The function belongs to an extension, so it is looked up while running instead of being
  // linked.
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
  // The surface type is given even when it is 0, because EGL would otherwise ask for
  // configurations that can draw in windows, which a display without a window system may lack.
  const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE,
                           needsSurface ? EGL_PBUFFER_BIT : 0, EGL_NONE};
  EGLConfig config;
  EGLint count = 0;
  // The call also succeeds when nothing matches, and only the count tells.
  if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0) return nullptr;
  EGLSurface surface = EGL_NO_SURFACE;
  if (needsSurface) {
    // Frames are drawn into textures; the surface only lets the context be used.
    const EGLint size[] = {EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
    surface = eglCreatePbufferSurface(display, config, size);
  }
  auto context = std::make_unique<OffscreenContext>(display, config, surface);
  // The context object already owns the display and surface here, so a failed `open` releases them
  // as the object is destroyed.
  return context->open() ? std::move(context) : nullptr;
}

// Logs SDL's reason and returns null, so that a caller can give up in one statement.
std::unique_ptr<GlContext> failedWindow(const char* what) {
  logWarning(std::string(what) + ": " + SDL_GetError());
  return nullptr;
}

}  // namespace

bool GlContext::isOpen() { return isDeviceOpen; }
int GlContext::lostCount() { return lost; }
// Needs a current context: without one `glGetString` returns null, and no string can be made from
// that.
std::string GlContext::version() { return reinterpret_cast<const char*>(glGetString(GL_VERSION)); }

std::unique_ptr<GlContext> GlContext::inWindow(const char* title, int width, int height) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return failedWindow("no display for a window");
  // SDL reads these attributes when it creates the window and the context, so they have to be set
  // before both.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // Some devices provide fewer bits per channel unless more are requested.
  for (SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
    SDL_GL_SetAttribute(channel, 8);
  // The window needs no depth buffer of its own, as `DrawTarget::setShapes` adds one to a target
  // on request.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  SDL_Window* window =
      SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) return failedWindow("no window");
  SDL_GLContext context = SDL_GL_CreateContext(window);
  if (!context) {
    // No object owns the window yet, so it has to be destroyed by hand.
    SDL_DestroyWindow(window);
    return failedWindow("no OpenGL ES 3 in a window");
  }
  SDL_GL_SetSwapInterval(1);
  return std::make_unique<WindowContext>(window, context);
}

std::unique_ptr<GlContext> GlContext::withoutWindow() {
  // The display without surfaces is tried first, since it works where no window system runs. The
  // default display follows, with a surface of one pixel. Null means that neither worked, and the
  // caller has to go on without a device.
  if (auto context = openOn(surfacelessDisplay(), false)) return context;
  if (auto context = openOn(anyDisplay(), true)) return context;
  logWarning("no OpenGL ES 3 without a window: nothing will be drawn");
  return nullptr;
}
