#pragma once
#include "engine/base/Service.h"
#include "engine/base/Vector.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace seaside {

class Camera;
class Device;
class Painter;

// A picture on which cameras draw: a portrait, a mirror, a thumbnail.
class Target {
 public:
  Target(int width, int height);
  ~Target();
  Target(const Target&) = delete;
  Target& operator=(const Target&) = delete;
  int Width() const { return _width; }
  int Height() const { return _height; }
  int Page() const { return _page; }  // for Painter::PageTriangles
  // The present view of its cameras.
  std::vector<uint8_t> Pixels() const;  // RGB, top row first
  std::string Png() const;

 private:
  int _width, _height, _page;
};

// Writes RGB pixels as a PNG file, top row first. This takes tens of milliseconds; any thread can call it.
std::string EncodePng(int width, int height, const std::vector<uint8_t>& rgb);

// The window and its device. In headless runs there is no window, and pixels are drawn only on request.
class Screen : public Service<Screen> {
 public:
  struct Options {
    bool headless = false;
    int width = 1280, height = 720;
    std::string title = "海湾日子";
  };
  explicit Screen(const Options& options);
  // Says why the program can't run: on the error stream, and to whoever has started it from a menu.
  static void TellFailure(const char* why, bool inWindow);
  ~Screen();

  bool HasWindow() const;
  int Width() const;
  int Height() const;
  void SetWindow(int width, int height, bool isWindow, bool waitsForVsync);
  void FillMonitor(bool fills);  // without a frame, or back to the window
  void ShowCursor(bool isShown);
  void SetTitle(const std::string& title);

  // Called when the player closes the window. If it returns false, the program goes on.
  std::function<bool()> mayClose;
  // Draws the interface, above what all cameras see.
  std::function<void(Painter&)> drawAbove;
  // Gives the keys to the system's input method while something is being written in this part of the screen.
  void OfferKeys(const std::optional<Box>& place);

  // Called by the engine. PollEvents passes the devices' events to Input, and returns false after the window
  // was closed, or the system has ended the program. RunFrame draws all cameras, and the interface above
  // them.
  bool PollEvents();
  bool IsHidden() const;        // the window is minimised
  bool IsInBackground() const;  // the player has left for another window
  bool WaitUntilShown();        // returns false if the window was closed
  void RunFrame();
  // The last frame as a PNG file. In a headless run, it is drawn now.
  bool SavePicture(const std::filesystem::path& file);
  int DrawCalls() const;  // in the last drawn frame

  // Used by the other drawing classes.
  Device& GetDevice();
  void RemovePage(int page);
  // Draws the camera's present view on the target, even if the camera usually draws elsewhere.
  void DrawCamera(const Camera& camera, const Target& target);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
