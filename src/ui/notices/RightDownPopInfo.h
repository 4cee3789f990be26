#pragma once
#include <functional>
#include <memory>
#include <string>

namespace seaside {

struct Picture;

// One notice in the lower right corner.
struct RightDownPopInfo {
  enum RightDownPopType { OTHERS_, ITEM_, MAIL_ };
  using RightDownPopDelegate = std::function<void(const std::shared_ptr<RightDownPopInfo>&)>;

  RightDownPopType _type = OTHERS_;
  const Picture* _sprite = nullptr;
  std::string _title, _desc;
  RightDownPopDelegate _on_refuse;  // also told when the notice goes by itself
  RightDownPopDelegate _on_receive;
  std::function<bool()> _isAnswered;  // by another way than its buttons; then it goes at once
  float _time = 2;                    // seconds left
  bool _showTime = false;
};

}  // namespace seaside
