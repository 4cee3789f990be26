#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

// Sets a story mark when a condition is true, and removes the mark until then.
class MarkInvoker : public ArchiveInterface {
 public:
  explicit MarkInvoker(std::string markId = "") : _markId(std::move(markId)) {}
  static std::shared_ptr<MarkInvoker> CreateMarkInvoker(std::string_view mark_type);  // for loading a save

  std::string _markId;
  bool _isInFinity = false;  // continues to watch after the mark was set

  const std::string& GetUniqueId() const { return _markId; }
  virtual bool Check() const { return true; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

class SecondStampMarkInvoker : public MarkInvoker {
 public:
  explicit SecondStampMarkInvoker(std::string markId = "", int timeStamp = 0)
      : MarkInvoker(std::move(markId)), _secondTimeStamp(timeStamp) {}

  bool Check() const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int _secondTimeStamp;
};

class DelegateMarkInvoker : public MarkInvoker {
 public:
  using InvokerFunc = std::function<bool()>;

  DelegateMarkInvoker(std::string markId, InvokerFunc checkFunc)
      : MarkInvoker(std::move(markId)), _checkFunc(std::move(checkFunc)) {
    _isInFinity = true;
  }

  bool Check() const override { return _checkFunc(); }

 private:
  InvokerFunc _checkFunc;
};

// Sits on an object with a trigger. The mark is set while the player is inside.
class SceneFateMarkInvoker : public Component {
 public:
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;
  void Describe(Fields& fields) override;

 private:
  std::string _markId;
};

}  // namespace seaside
