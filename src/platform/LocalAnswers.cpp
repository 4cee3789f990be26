/*
 * Delays an answer by posting a task again until its frame has come. The frame is fixed at the
 * request: with frames = 1, a request in frame 10 is answered from frame 11 on.
 */
#include "platform/LocalAnswers.h"

#include "engine/time/Time.h"

namespace seaside {

int64_t LocalAnswers::Due() const { return Time::instance().FrameCount() + frames; }

void LocalAnswers::Later(std::function<void()> call) const {
  if (frames > 0) Tasks::instance().Post([call = std::move(call), due = Due()] { AtFrame(due, call); });
}

void LocalAnswers::AtFrame(int64_t frame, std::function<void()> call) {
  if (Time::instance().FrameCount() >= frame) return call();
  Tasks::instance().Post([frame, call = std::move(call)] { AtFrame(frame, call); });
}

}  // namespace seaside
