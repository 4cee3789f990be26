#include "engine/draw/Screen.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/BatchPainter.h"
#include "engine/draw/Camera.h"
#include "engine/draw/PictureComposer.h"
#include "engine/draw/Pixels.h"
#include "engine/input/Input.h"
#include "engine/ui/Ui.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <cstring>

namespace seaside {

// Targets

Target::Target(int width, int height)
    : _width(std::max(width, 1)),
      _height(std::max(height, 1)),
      _page(Screen::instance().GetDevice().AddPage(_width, _height, Device::Use::Target)) {}

Target::~Target() {
  if (Screen::IsRunning()) Screen::instance().RemovePage(_page);
}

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

struct Screen::State {
  SDL_Window* window = nullptr;
  std::unique_ptr<Device> device;
  BatchPainter painter;
  std::vector<SDL_GameController*> pads;
  Vec2 stick;
  bool isTriggerHeld[2] = {};
  std::optional<int> pointerFinger;  // the one that also comes as a mouse
  bool isInBackground = false;
  int calls = 0;

  void DrawFrame();
  void DrawAll();
  void Prepare();
  void DrawCamera(const Camera& camera, int target, int width, int height);
  void Hear(const SDL_Event& event);
  void OfferTyping();
  Vec2 ToPixel(int x, int y) const;
};

Screen::Screen(const Options& options) : _state(std::make_unique<State>()) {
  if (options.headless) {
    _state->device = Device::MakeSoftware(nullptr, options.width, options.height);
    return;
  }
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // only signals quit without a question
  // Without a display, SDL could choose a driver that has no window. Such a driver is only used if it is set
  // explicitly.
  const bool hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  const std::string_view driver = hasVideo ? SDL_GetCurrentVideoDriver() : "";
  if (!hasVideo || ((driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")))
    throw std::runtime_error("no display; try --headless");
  if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
    Log::Warning(std::string("no pads: ") + SDL_GetError());
  _state->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    options.width, options.height, SDL_WINDOW_RESIZABLE);
  if (!_state->window) throw std::runtime_error(std::string("no window can be opened: ") + SDL_GetError());
  if (const Surface icon(IMG_Load((Files::Content() / "icon.svg").c_str())); icon)
    SDL_SetWindowIcon(_state->window, icon.get());
  _state->device = Device::MakeAccelerated(_state->window);
  if (!_state->device) {
    Log::Warning("no graphics hardware answers; the processor draws");
    _state->device = Device::MakeSoftware(_state->window, options.width, options.height);
  }
  SDL_SetWindowMinimumSize(_state->window, 320, 180);  // the device may have made the window anew
}

Screen::~Screen() {
  for (SDL_GameController* pad : _state->pads) SDL_GameControllerClose(pad);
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

void Screen::SetWindow(int width, int height, bool isWindow, bool waitsForVsync) {
  if (width < 1 || height < 1) return;
  if (!_state->window) return _state->device->Resize(width, height);
  FillMonitor(!isWindow);
  if (isWindow) SDL_SetWindowSize(_state->window, width, height);
  _state->device->SetVsync(waitsForVsync);
}

void Screen::FillMonitor(bool fills) {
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
  _state->OfferTyping();
  SDL_Event event;
  bool isOpen = true;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) {
      isOpen = false;
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE) {
      if (!mayClose || mayClose()) return false;
      if (IsHidden()) SDL_RestoreWindow(_state->window);
      SDL_RaiseWindow(_state->window);
    } else {
      _state->Hear(event);
    }
  }
  return isOpen;
}

bool Screen::IsHidden() const {
  return _state->window && SDL_GetWindowFlags(_state->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

bool Screen::IsInBackground() const { return _state->isInBackground; }

bool Screen::WaitUntilShown() {
  while (IsHidden()) {
    SDL_WaitEvent(nullptr);
    if (!PollEvents()) return false;
  }
  return true;
}

Vec2 Screen::State::ToPixel(int x, int y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  const auto w = static_cast<float>(device->Width()), h = static_cast<float>(device->Height());
  return {static_cast<float>(x) * w / static_cast<float>(std::max(width, 1)),
          h - static_cast<float>(y) * h / static_cast<float>(std::max(height, 1))};
}

void Screen::State::Hear(const SDL_Event& event) {
  using Kind = InputEvent::Kind;
  InputEvent heard{};
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      if (event.key.repeat != 0) return;
      heard.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp;
      heard.key = static_cast<Key>(event.key.keysym.scancode);
      break;
    case SDL_TEXTINPUT:
      heard.kind = Kind::Text;
      heard.text = event.text.text;
      break;
    case SDL_MOUSEMOTION:  // the first finger, too, comes as a mouse
      heard.kind = Kind::PointerMove;
      heard.position = ToPixel(event.motion.x, event.motion.y);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button < SDL_BUTTON_LEFT || event.button.button > SDL_BUTTON_RIGHT) return;
      heard.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp;
      heard.button = event.button.button == SDL_BUTTON_LEFT    ? 0
                     : event.button.button == SDL_BUTTON_RIGHT ? 1
                                                               : 2;
      heard.position = ToPixel(event.button.x, event.button.y);
      break;
    case SDL_MOUSEWHEEL:
      heard.kind = Kind::Wheel;
      heard.amount = event.wheel.preciseY;
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
      heard.kind = Kind::TouchCount;
      heard.amount = static_cast<float>(SDL_GetNumTouchFingers(event.tfinger.touchId));
      if (Input::IsRunning()) Input::instance().Feed(heard);
      [[fallthrough]];
    case SDL_FINGERMOTION: {
      const auto finger = static_cast<int>(event.tfinger.fingerId);
      if (event.type == SDL_FINGERDOWN && !pointerFinger) pointerFinger = finger;
      if (pointerFinger == finger) {
        if (event.type == SDL_FINGERUP) pointerFinger.reset();
        return;
      }
      heard.kind = Kind::Finger;
      heard.button = finger;
      heard.amount = event.type == SDL_FINGERUP ? 0 : 1;
      heard.position = {event.tfinger.x * static_cast<float>(device->Width()),
                        (1 - event.tfinger.y) * static_cast<float>(device->Height())};
      break;
    }
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
      heard.kind = event.type == SDL_CONTROLLERBUTTONDOWN ? Kind::PadDown : Kind::PadUp;
      heard.button = event.cbutton.button;
      break;
    case SDL_CONTROLLERAXISMOTION:
      if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTX || event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTY) {
        const float share = std::max(static_cast<float>(event.caxis.value) / 32767, -1.f);
        if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTX)
          stick.x = share;
        else
          stick.y = -share;
        heard.kind = Kind::PadStick;
        heard.position = stick;
      } else if (event.caxis.axis >= SDL_CONTROLLER_AXIS_TRIGGERLEFT) {
        const bool isRight = event.caxis.axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT;
        const bool isHeld = event.caxis.value > (isTriggerHeld[isRight] ? 8000 : 16000);
        if (isHeld == isTriggerHeld[isRight]) return;
        isTriggerHeld[isRight] = isHeld;
        heard.kind = isHeld ? Kind::PadDown : Kind::PadUp;
        heard.button = isRight ? kRightTrigger : kLeftTrigger;
      } else {
        return;
      }
      break;
    case SDL_CONTROLLERDEVICEADDED:
      if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which)) pads.push_back(pad);
      return;
    case SDL_CONTROLLERDEVICEREMOVED:
      if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.cdevice.which);
          pad && std::erase(pads, pad))
        SDL_GameControllerClose(pad);
      return;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) isInBackground = false;
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) isInBackground = true;
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_LEAVE) {
        heard.kind = event.window.event == SDL_WINDOWEVENT_LEAVE ? Kind::PointerLeft : Kind::FocusLost;
        break;
      }
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        device->Resize(event.window.data1, event.window.data2);
      return;
    case SDL_RENDER_DEVICE_RESET:
      device->Restore();
      if (Pictures::IsRunning()) Pictures::instance().Forget();
      return;
    default:
      return;
  }
  if (Input::IsRunning()) Input::instance().Feed(heard);
}

// The system's input method only gets the keys while something is being written.
void Screen::State::OfferTyping() {
  const Ref<Object> selected = Ui::IsRunning() ? Ui::instance().Selected() : nullptr;
  const Ref<Selectable> field = selected ? selected->Get<Selectable>() : nullptr;
  const bool isWriting = field && field->KeepsKeys();
  if (isWriting == (SDL_IsTextInputActive() == SDL_TRUE)) return;
  if (!isWriting) return SDL_StopTextInput();
  const Vec2 middle = Ui::instance().ScreenPoint(*selected);
  const SDL_Rect place{static_cast<int>(middle.x), device->Height() - static_cast<int>(middle.y), 1, 30};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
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
  if (painter.LoadMissing()) DrawAll();
  painter.End();
  calls = painter.Calls();
}

// The pictures of what may be seen soon are composed beside the game.
void Screen::State::Prepare() {
  constexpr int64_t kFrames = 3;  // between two looks
  if (!Pictures::IsRunning() || Pictures::instance().Frame() % kFrames != 0) return;
  for (const Ref<Camera>& camera : Camera::Active())
    if (camera && !camera->GetTarget()) camera->Prepare();
  if (Ui::IsRunning()) Ui::instance().Prepare();
}

void Screen::State::DrawAll() {
  painter.ResetCalls();
  const std::vector<Ref<Camera>> cameras = Camera::Active();
  for (const Ref<Camera>& camera : cameras)
    if (const Target* target = camera ? camera->GetTarget().get() : nullptr)
      DrawCamera(*camera, target->Page(), target->Width(), target->Height());
  const int width = device->Width(), height = device->Height();
  painter.Begin(*device, Device::kScreen, width, height);
  device->Clear({0, 0, 0, 1});
  for (const Ref<Camera>& camera : cameras)
    if (camera && !camera->GetTarget()) DrawCamera(*camera, Device::kScreen, width, height);
  if (Ui::IsRunning()) {
    painter.Begin(*device, Device::kScreen, width, height);
    Guarded([&] { Ui::instance().Draw(painter); }, [] { return "the interface"; });
  }
}

void Screen::State::DrawCamera(const Camera& camera, int target, int width, int height) {
  Guarded([&] { camera.onDraw(); }, [&] { return camera.Path(); });
  painter.Begin(*device, target, width, height);
  if (camera.Clears()) {
    painter.End();
    device->Clear(camera.Background());
  }
  camera.Draw(painter, {static_cast<float>(width), static_cast<float>(height)});
  Guarded([&] { camera.onDrawn(); }, [&] { return camera.Path(); });
}

void Screen::DrawCamera(const Camera& camera, const Target& target) {
  const auto draw = [&] { _state->DrawCamera(camera, target.Page(), target.Width(), target.Height()); };
  draw();
  if (_state->painter.LoadMissing()) draw();
  _state->painter.End();
}

bool Screen::SavePicture(const std::filesystem::path& file) {
  _state->DrawFrame();
  std::vector<Rgba> pixels;
  _state->device->Read(Device::kScreen, pixels);
  const std::string png = EncodePng(Width(), Height(), ToRgb(pixels));
  return !png.empty() && Files::Write(file, png);
}

// Pages

int Screen::AddPage(int width, int height) {
  return _state->device->AddPage(width, height, Device::Use::Kept);
}

void Screen::UpdatePage(int page, int x, int y, int width, int height, const void* rgba, int pitch) {
  std::vector<Rgba> pixels(static_cast<size_t>(width) * height);
  for (int row = 0; row < height; ++row)
    std::memcpy(&pixels[static_cast<size_t>(row) * width],
                static_cast<const uint8_t*>(rgba) + static_cast<ptrdiff_t>(row) * pitch, width * 4u);
  std::transform(pixels.begin(), pixels.end(), pixels.begin(), Premultiply);
  _state->device->UpdatePage(page, x, y, width, height, pixels.data());
}

void Screen::RemovePage(int page) { _state->device->RemovePage(page); }

}  // namespace seaside
