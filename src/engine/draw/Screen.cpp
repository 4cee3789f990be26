/*
 * Paints the active cameras into the window or into targets, and passes the window's events on.
 * RunFrame draws through DrawFrame and DrawAll, then prepares pictures and presents the result.
 * PollEvents hands events to Hear, which keeps the device's size up to date before WindowEvents
 * gets them. All painting shares one device and one painter, which work on one page at a time. A
 * null window marks headless running: RunFrame then paints nothing, and pixels arise only when
 * SavePicture or Target::Pixels asks for them.
 */
#include "engine/draw/Screen.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/BatchPainter.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PictureComposer.h"
#include "engine/draw/Pixels.h"
#include "engine/input/WindowEvents.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

namespace seaside {

// Targets

Target::Target(int width, int height)
    : _width(std::max(width, 1)),
      _height(std::max(height, 1)),
      _page(Screen::instance().GetDevice().AddPage(_width, _height, Device::Use::Target)) {}

// A target can outlive the screen, and its page is only given back while there is a screen to take
// it.
Target::~Target() {
  if (Screen::IsRunning()) Screen::instance().RemovePage(_page);
}

// Draws the cameras of this target anew before reading, so the pixels show the present state and
// not the last frame. This also calls their onDraw and onDrawn once more.
std::vector<uint8_t> Target::Pixels() const {
  Screen& screen = Screen::instance();
  for (const Ref<Camera>& camera : Camera::Active())
    if (camera && camera->GetTarget().get() == this) screen.DrawCamera(*camera, *this);
  std::vector<Rgba> pixels;
  screen.GetDevice().Read(_page, pixels);
  return ToRgb(pixels);
}

std::string Target::Png() const { return EncodePng(_width, _height, Pixels()); }

// The screen

namespace {

// A window of at most this size, so that its buttons can be reached.
std::pair<int, int> FitToDisplay(int width, int height) {
  SDL_Rect room;
  // Without known bounds the wished size stays as it is.
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return {width, height};
  return {std::min(width, room.w), std::min(height, room.h)};
}

}  // namespace

void Screen::TellFailure(const char* why, bool inWindow) {
  std::fprintf(stderr, "%s\n", why);
  if (inWindow) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "seaside", why, nullptr);
}

// What the screen owns. `window` and `events` stay empty when headless, while `device` is set in
// both cases.
struct Screen::State {
  SDL_Window* window = nullptr;
  std::unique_ptr<Device> device;
  BatchPainter painter;
  std::optional<WindowEvents> events;
  bool isInBackground = false;
  SDL_Rect field{};  // where text is written
  // Taken over at the end of DrawFrame, so drawing a single target between frames doesn't change
  // the number.
  int calls = 0;

  void DrawFrame();
  void DrawAll();
  void Prepare();
  void DrawCamera(const Camera& camera, int target, int width, int height);
  void Hear(const SDL_Event& event);
};

// Headless running returns before SDL's video is started, so it needs no display. Otherwise the
// window comes first, then the device that draws into it, then the events.
Screen::Screen(const Options& options) : _state(std::make_unique<State>()) {
  if (options.headless) {
    _state->device = Device::MakeSoftware(nullptr, options.width, options.height);
    return;
  }
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else long words come in pieces
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // only signals quit without a question
  // Without a display, SDL could choose a driver that has no window. Such a driver is only used if it is set
  // explicitly.
  const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  const std::string_view driver = hasVideo ? SDL_GetCurrentVideoDriver() : "";
  if (!hasVideo || ((driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")))
    throw std::runtime_error("no display; try --headless");
  if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
    Log::Warning(std::string("no pads: ") + SDL_GetError());
  const auto [width, height] = FitToDisplay(options.width, options.height);
  _state->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    width, height, SDL_WINDOW_RESIZABLE);
  if (!_state->window) throw std::runtime_error(std::string("no window can be opened: ") + SDL_GetError());
  // A missing icon is no error; the window then keeps the system's.
  if (const Surface icon(IMG_Load((Files::Content() / "icon.svg").c_str())); icon)
    SDL_SetWindowIcon(_state->window, icon.get());
  _state->device = Device::MakeAccelerated(_state->window);
  if (!_state->device) {
    Log::Warning("no graphics hardware answers; the processor draws");
    _state->device = Device::MakeSoftware(_state->window, width, height);
  }
  SDL_SetWindowMinimumSize(_state->window, 320, 180);  // the device may have made the window anew
  _state->events.emplace(_state->window);
}

// The events and the device were made from the window, so they go before it. Headless running
// started no SDL subsystems here and has none to quit.
Screen::~Screen() {
  _state->events.reset();
  _state->device.reset();
  if (!_state->window) return;
  SDL_DestroyWindow(_state->window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER);
}

bool Screen::HasWindow() const { return _state->window != nullptr; }
int Screen::Width() const { return _state->device->Width(); }
int Screen::Height() const { return _state->device->Height(); }
Device& Screen::GetDevice() { return *_state->device; }
int Screen::DrawCalls() const { return _state->calls; }

// Sizes below 1 are ignored. With a window, the device isn't resized here: it follows when the
// size change arrives in Hear. The window leaves full screen before it gets its new size.
void Screen::SetWindow(int width, int height, bool isWindow, bool waitsForVsync) {
  if (width < 1 || height < 1) return;
  if (!_state->window) return _state->device->Resize(width, height);
  FillMonitor(!isWindow);
  if (isWindow) SDL_SetWindowSize(_state->window, width, height);
  _state->device->SetVsync(waitsForVsync);
}

void Screen::FillMonitor(bool fills) {
  // The desktop kind of full screen keeps the monitor's resolution.
  if (_state->window) SDL_SetWindowFullscreen(_state->window, fills ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Screen::ShowCursor(bool isShown) {
  if (_state->window) SDL_ShowCursor(isShown ? SDL_ENABLE : SDL_DISABLE);
}

void Screen::SetTitle(const std::string& title) {
  if (_state->window) SDL_SetWindowTitle(_state->window, title.c_str());
}

// Devices

bool Screen::PollEvents() {
  if (!_state->window) return true;
  SDL_Event event;
  bool isOpen = true;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) {
      // The loop goes on, so the events that are still waiting are heard before false is returned.
      isOpen = false;
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE) {
      // Without a mayClose handler the window closes at once. If the handler refuses, the window
      // is brought back and to the front.
      if (!mayClose || mayClose()) return false;
      if (IsHidden()) SDL_RestoreWindow(_state->window);
      SDL_RaiseWindow(_state->window);
    } else {
      _state->Hear(event);
    }
  }
  _state->events->EndFrame();
  return isOpen;
}

// Without a window this is false, so WaitUntilShown returns at once when headless.
bool Screen::IsHidden() const {
  return _state->window && SDL_GetWindowFlags(_state->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

bool Screen::IsInBackground() const { return _state->isInBackground; }

bool Screen::WaitUntilShown() {
  while (IsHidden()) {
    // With a null pointer the event stays in the queue, so PollEvents still gets to handle it.
    SDL_WaitEvent(nullptr);
    if (!PollEvents()) return false;
  }
  return true;
}

void Screen::State::Hear(const SDL_Event& event) {
  // The device's textures are lost after such a reset, so the pictures must not count on their old
  // pages.
  if (event.type == SDL_RENDER_DEVICE_RESET) {
    device->Restore();
    if (Pictures::IsRunning()) Pictures::instance().Forget();
  }
  if (event.type == SDL_WINDOWEVENT) {
    const SDL_WindowEvent& change = event.window;
    if (change.event == SDL_WINDOWEVENT_FOCUS_GAINED) isInBackground = false;
    if (change.event == SDL_WINDOWEVENT_FOCUS_LOST) isInBackground = true;
    if (change.event == SDL_WINDOWEVENT_SIZE_CHANGED) device->Resize(change.data1, change.data2);
  }
  // Comes after the resize, so that the events are measured against the new size.
  events->Hear(event, {static_cast<float>(device->Width()), static_cast<float>(device->Height())});
}

void Screen::OfferKeys(const std::optional<Box>& place) {
  if (!_state->window) return;
  const bool isOffered = SDL_IsTextInputActive() == SDL_TRUE;
  if (!place) {
    if (isOffered) SDL_StopTextInput();
    return;
  }
  // Boxes count y from the bottom and SDL from the top, so the upper edge becomes the field's y:
  // at height 720, a box from 100 to 140 starts at 720 - 140 = 580.
  const SDL_Rect field{static_cast<int>(place->min.x), Height() - static_cast<int>(place->max.y),
                       static_cast<int>(place->Size().x), static_cast<int>(place->Size().y)};
  if (!SDL_RectEquals(&field, &_state->field)) SDL_SetTextInputRect(&field);  // the candidates lie there
  _state->field = field;
  if (!isOffered) SDL_StartTextInput();
}

// Frames

void Screen::RunFrame() {
  if (Pictures::IsRunning()) Pictures::instance().BeginFrame();
  if (!_state->window || IsHidden()) return;
  _state->DrawFrame();
  _state->Prepare();
  _state->device->Present();
}

void Screen::State::DrawFrame() {
  DrawAll();
  // The first pass finds out which pictures are missing. Once they are loaded everything is drawn
  // again, so the frame is complete, but the cameras' handlers run twice. ResetCalls in DrawAll
  // keeps the first pass out of the count.
  if (painter.LoadMissing()) DrawAll();
  painter.End();
  calls = painter.Calls();
}

// The pictures of what may be seen soon are composed beside the game.
void Screen::State::Prepare() {
  constexpr int64_t kFrames = 3;  // between two looks
  // Looks at frames 0, 3, 6 and so on.
  if (!Pictures::IsRunning() || Pictures::instance().Frame() % kFrames != 0) return;
  for (const Ref<Camera>& camera : Camera::Active())
    if (camera && !camera->GetTarget()) camera->Prepare();
}

void Screen::State::DrawAll() {
  painter.ResetCalls();
  // A copy, so that a handler that changes the active cameras can't disturb the loops.
  const std::vector<Ref<Camera>> cameras = Camera::Active();
  // Targets come first, so that the cameras of the screen can show what was painted into them in
  // this same frame.
  for (const Ref<Camera>& camera : cameras)
    if (const Target* target = camera ? camera->GetTarget().get() : nullptr)
      DrawCamera(*camera, target->Page(), target->Width(), target->Height());
  const int width = device->Width(), height = device->Height();
  painter.Begin(*device, Device::kScreen, width, height);
  device->Clear({0, 0, 0, 1});
  for (const Ref<Camera>& camera : cameras)
    if (camera && !camera->GetTarget()) DrawCamera(*camera, Device::kScreen, width, height);
  if (const auto& drawAbove = Screen::instance().drawAbove) {
    painter.Begin(*device, Device::kScreen, width, height);
    Guarded([&] { drawAbove(painter); }, [] { return "the interface"; });
  }
}

void Screen::State::DrawCamera(const Camera& camera, int target, int width, int height) {
  // Runs before Begin, because a handler may call Target::Pixels, which turns the shared painter
  // to another page.
  Guarded([&] { camera.onDraw(); }, [&] { return camera.Path(); });
  painter.Begin(*device, target, width, height);
  if (camera.Clears()) {
    // Clear goes to the device directly and not through the painter, so the painter is ended
    // first.
    painter.End();
    device->Clear(camera.Background());
  }
  camera.Draw(painter, {static_cast<float>(width), static_cast<float>(height)});
  Guarded([&] { camera.onDrawn(); }, [&] { return camera.Path(); });
}

// Draws one camera outside the frame, with the same second pass as DrawFrame if pictures were
// missing.
void Screen::DrawCamera(const Camera& camera, const Target& target) {
  const auto draw = [&] { _state->DrawCamera(camera, target.Page(), target.Width(), target.Height()); };
  draw();
  if (_state->painter.LoadMissing()) draw();
  _state->painter.End();
}

// Draws a frame of its own and reads it back without presenting it, so this works headless too. An
// empty PNG means that encoding failed, and then no file is written.
bool Screen::SavePicture(const std::filesystem::path& file) {
  _state->DrawFrame();
  std::vector<Rgba> pixels;
  _state->device->Read(Device::kScreen, pixels);
  const std::string png = EncodePng(Width(), Height(), ToRgb(pixels));
  return !png.empty() && Files::Write(file, png);
}

void Screen::RemovePage(int page) { _state->device->RemovePage(page); }

}  // namespace seaside
