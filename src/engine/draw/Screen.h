#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class Camera;
class Device;
class Painter;

// A picture that cameras draw into: a portrait, a mirror, a thumbnail.
class Target {
 public:
  Target(int width, int height);
  ~Target();
  Target(const Target&) = delete;
  Target& operator=(const Target&) = delete;
  int Width() const { return _width; }
  int Height() const { return _height; }
  int Page() const { return _page; }  // to draw it with Painter::PageTriangles
  // As its cameras see the world now.
  std::vector<uint8_t> Pixels() const;  // RGB, top row first
  std::string Png() const;

 private:
  int _width, _height, _page;
};

// A PNG file of RGB pixels, top row first. It takes tens of milliseconds; any thread may do it.
std::string EncodePng(int width, int height, const std::vector<uint8_t>& rgb);

// The window and its device; headless there is no window, and pixels are made only when asked for.
class Screen : public Service<Screen> {
 public:
  struct Options {
    bool headless = false;
    int width = 1280, height = 720;
    std::string title = "海湾日子";
  };
  // Pad buttons have the numbers of SDL's game controllers; these two are the triggers.
  static constexpr int kLeftTrigger = 30, kRightTrigger = 31;
  explicit Screen(const Options& options);
  ~Screen();

  bool HasWindow() const;
  int Width() const;
  int Height() const;
  void SetWindow(int width, int height, bool isWindow, bool waitsForVsync);
  void ShowCursor(bool isShown);
  void SetTitle(const std::string& title);

  // For the engine: devices to Input, false once the window was closed; then one frame of all cameras and the
  // interface over them.
  bool PollEvents();
  bool IsHidden() const;  // minimised: nobody sees a frame
  bool WaitUntilShown();  // false once the window was closed
  void RunFrame();
  // What the last frame showed (a headless frame is drawn now), as PNG.
  bool SavePicture(const std::filesystem::path& file);
  int DrawCalls() const;  // of the last drawn frame

  // A page of pixels of its own, such as glyphs; RGBA, straight alpha.
  int AddPage(int width, int height);
  void UpdatePage(int page, int x, int y, int width, int height, const void* rgba, int pitch);
  void RemovePage(int page);

  // For the rest of the drawing.
  Device& GetDevice();
  // Draws what the camera sees right now into the target, whatever it usually draws into.
  void DrawCamera(const Camera& camera, const Target& target);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
