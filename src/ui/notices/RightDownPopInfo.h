#pragma once
#include <functional>
#include <memory>
#include <string>

namespace seaside {

struct Picture;

// The content of one notice in the lower right corner.
struct RightDownPopInfo {
  enum RightDownPopType { OTHERS_, ITEM_, MAIL_ };
  using RightDownPopDelegate = std::function<void(const std::shared_ptr<RightDownPopInfo>&)>;

  RightDownPopType _type = OTHERS_;
  const Picture* _sprite = nullptr;
  std::string _title, _desc;
  RightDownPopDelegate _on_refuse;  // runs also when the notice times out
  RightDownPopDelegate _on_receive;
  // True if the question was answered elsewhere; the notice then disappears at once.
  std::function<bool()> _isAnswered;
  float _time = 2;  // the seconds that remain
  bool _showTime = false;
};

}  // namespace seaside
