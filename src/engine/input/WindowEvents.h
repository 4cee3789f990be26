#pragma once
#include "engine/base/Vector.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_gamecontroller.h>

#include <vector>

namespace seaside {

struct InputEvent;

// Tells Input what a window hears from keys, the mouse, fingers and pads.
class WindowEvents {
 public:
  explicit WindowEvents(SDL_Window* window);
  ~WindowEvents();
  WindowEvents(const WindowEvents&) = delete;
  WindowEvents& operator=(const WindowEvents&) = delete;

  // Positions become pixels of a screen of this size.
  void Hear(const SDL_Event& event, Vec2 screen);
  // Call it after the last event of a frame. Until then, some events wait for others.
  void EndFrame();

 private:
  void HearKey(const SDL_KeyboardEvent& event);
  void FeedWritten();
  void HearLayout();
  void HearMouse(const SDL_MouseButtonEvent& event, Vec2 screen);
  void HearFinger(const SDL_TouchFingerEvent& event, Vec2 screen);
  void HearStick(const SDL_ControllerAxisEvent& event);
  void FeedStick(int side);
  void HearTrigger(const SDL_ControllerAxisEvent& event);
  void AddPad(int index);
  void RemovePad(SDL_JoystickID id);
  Vec2 ToPixel(int x, int y, Vec2 screen) const;

  SDL_Window* _window;
  std::vector<InputEvent> _written;  // keys and texts of this frame
  std::vector<SDL_GameController*> _pads;
  struct Stick {
    float at[2] = {};  // across and up
    bool isTold[2] = {};
  };
  // Of the left and the right hand
  Stick _sticks[2];
  bool _isTriggerHeld[2] = {};
};

}  // namespace seaside
