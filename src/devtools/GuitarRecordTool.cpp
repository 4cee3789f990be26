#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "minigames/panels/GuitarLanes.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

// Makes the beats of a guitar piece: the author taps H, J, K and L along with the song beside it, and copies
// the two lists (`show GuitarRecordTool`) into the piece's chart.
class GuitarRecordTool : public Component {
 public:
  void OnStart() override {
    btn_recording->onClick.Add(this, [this] { ReStartRecording(); });
  }

  void OnFrame() override {
    if (!_isInRecording) return;
    const Input& input = Input::instance();
    for (int lane = 0; const Key key : {Key::H, Key::J, Key::K, Key::L}) {
      if (input.IsDown(key) && !input.IsTyping()) createPoint(lane);
      ++lane;
    }
    _lanes->Move(true);
    _accTime += Time::instance().Frame();
  }

  void Describe(Fields& fields) override { FIELDS(_lanes, btn_recording, _point_time_list, _point_idx_list); }

 private:
  void ReStartRecording() {
    _lanes->ClearAll();
    _accTime = 0;
    _isInRecording = true;
    _point_idx_list.clear();
    _point_time_list.clear();
    Host().Get<AudioSource>()->Play();
  }

  void createPoint(int lane) {
    _lanes->createPoint(lane);
    _point_time_list.push_back(_accTime);
    _point_idx_list.push_back(lane);
  }

  Ref<GuitarLanes> _lanes;
  Ref<GButton> btn_recording;
  bool _isInRecording = false;
  float _accTime = 0;
  std::vector<float> _point_time_list;
  std::vector<int> _point_idx_list;
};

REGISTER_COMPONENT(GuitarRecordTool);

}  // namespace

}  // namespace seaside
