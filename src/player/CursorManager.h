/*
 * Stores a number for the pointer's look, which is kArrow until SetTCursorType replaces it.
 */
#pragma once
#include "core/Singleton.h"

namespace seaside {

// The pointer's look.
class CursorManager : public SingletonManager<CursorManager> {
 public:
  static constexpr int kArrow = 0;

  int TCursorType() const { return _cursorType; }
  void SetTCursorType(int type) { _cursorType = type; }

 private:
  int _cursorType = kArrow;
};

}  // namespace seaside
