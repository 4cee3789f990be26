#pragma once
#include "engine/base/Ref.h"
#include "engine/time/Tasks.h"
#include "platform/Answer.h"

#include <exception>
#include <map>
#include <memory>
#include <string>

namespace seaside {

// The answers of the local stand-ins. They succeed in the next frame, unless a test changes that.
class LocalAnswers : public Tracked {
 public:
  struct Failure {
    std::string error;
    int code = 0;
  };
  // The key is the operation: `failures["Login"] = {"cancelled", 80002}`.
  std::map<std::string, Failure> failures;
  int frames = 1;  // the frames until the answer; 0 means that there is none

 protected:
  // Does the work on another thread, unless the operation is set to fail.
  template <class T>
  void Give(const std::string& operation, Owner owner, Done<T> done, std::function<T()> work) const {
    if (frames == 0) return;
    const auto answer = std::make_shared<Answer<T>>();
    const auto give = [answer, owner, done] {
      if (done && !owner.IsGone()) done(*answer);
    };
    if (const auto failure = failures.find(operation); failure != failures.end()) {
      answer->error = failure->second.error;
      answer->code = failure->second.code;
      return Later(give);
    }
    Tasks::instance().Run(
        {},
        [answer, work] {
          try {
            answer->value = work();
          } catch (const std::exception& error) {
            answer->error = error.what();
          }
        },
        [give, due = Due()] { AtFrame(due, give); });
  }
  void Later(std::function<void()> call) const;

 private:
  int64_t Due() const;
  static void AtFrame(int64_t frame, std::function<void()> call);
};

}  // namespace seaside
