// Components for those who make figures and their colours. Their operations are called by name.
#include "characters/PawnState.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Curve.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"

#include <map>

namespace seaside {

namespace {

// Plays a character's poses on a body that belongs to nobody.
class PlayerTester : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_body);
    fields("_currentAnimationState_0", _currentAnimationState[0]);
    fields("_currentAnimationState_1", _currentAnimationState[1]);
    fields.Call("updateAnimationTrigger", [this](const Json& state) { Play<PawnState>(state, 0); });
    fields.Call("updateSecondAnimationTrigger",
                [this](const Json& state) { Play<SecondPawnState>(state, 1); });
    fields.Call("ShowBody", [this] { _body->SetActive(true); });
    fields.Call("HideBody", [this] {
      // The body stays active for another second, so the fade to the idle pose is seen before it
      // goes.
      changeAnimationState("none", 1);
      changeAnimationState("idle", 0);
      Sequence().Wait(1).Call(this, [this] { _body->SetActive(false); });
    });
  }

 private:
  // Reads the name as a value of State, then lets AnimationOf give the animation for it. The two
  // triggers differ just in the type and the layer.
  template <class State>
  void Play(const Json& name, int layer) {
    State state{};
    detail::Read(state, name, nullptr);
    changeAnimationState(AnimationOf(state), layer);
  }

  void changeAnimationState(const std::string& state, int layer) {
    // A state that is already current isn't started again; fading to another one first, as
    // HideBody does with idle, lets it play anew.
    if (_currentAnimationState[layer] == state) return;
    _currentAnimationState[layer] = state;
    _body->Get<Animator>()->CrossFade(state, 0.1f, layer);
  }

  Ref<Object> _body;
  std::string _currentAnimationState[2];
};

// Knows the bones of the skeleton "root" below it by their names.
class BoneManager : public Component {
 public:
  // Null for an unknown name; ApplyCacheBones relies on that.
  Ref<Object> GetBone(const std::string& name) const {
    const auto found = _boneDict.find(name);
    return found != _boneDict.end() ? found->second : nullptr;
  }

  void OnStart() override { Init(); }
  void Describe(Fields& fields) override {
    fields.Call("Init", [this] { Init(); });
  }

 private:
  void Init() {
    // Starts afresh, so that calling Init again after a change to the skeleton neither keeps old
    // bones nor meets their names as duplicates.
    _boneDict.clear();
    Add(*Host().FindBelow("root"));
  }

  void Add(Object& bone) {
    // An inactive bone is left out together with all below it, so its names may occur again
    // elsewhere.
    if (!bone.IsActive()) return;
    if (!_boneDict.emplace(bone.Name(), bone).second)
      throw std::runtime_error("two bones are called " + bone.Name());
    for (Object* child : bone.Children()) Add(*child);
  }

  std::map<std::string, Ref<Object>> _boneDict;
};

// Notes the bones of the mesh beside it by name, and finds them again in another skeleton.
class TestBoneTool : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_cacheBoneStrs, _spriteBones);
    fields.Call("ShowBones", [this] { _spriteBones = Mesh().Bones(); });
    // The names outlast the skeleton: cache them under the old one, move the mesh below another
    // BoneManager, then apply them.
    fields.Call("CacheBones", [this] {
      _cacheBoneStrs.clear();
      for (const Ref<Object>& bone : Mesh().Bones()) _cacheBoneStrs.push_back(bone->Name());
    });
    fields.Call("ApplyCacheBones", [this] { ApplyCacheBones(); });
  }

 private:
  SkinnedMesh& Mesh() const { return *Host().Get<SkinnedMesh>(); }

  // Gathers the whole list before the mesh is touched, so a missing bone leaves the mesh as it
  // was. The list keeps the order of the cached names, so each bone takes the index of its
  // namesake.
  void ApplyCacheBones() {
    std::vector<Ref<Object>> bones;
    for (const std::string& name : _cacheBoneStrs) {
      bones.push_back(Host().GetAbove<BoneManager>()->GetBone(name));
      if (!bones.back()) return Log::Error("cant find bone : " + name);
    }
    Mesh().SetBones(std::move(bones));
  }

  std::vector<std::string> _cacheBoneStrs;
  std::vector<Ref<Object>> _spriteBones;
};

// Writes a gradient as a picture one pixel wide, with its beginning at the bottom.
class GenTexTool : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_gradient);
    fields.Call("GenGradientTex", [this](const Json& pixels) { GenGradientTex(pixels.AsInt()); });
    fields.Call("SaveTex", [this] { SaveTex(); });
  }

 private:
  static constexpr int kMostPixels = 8192;

  void GenGradientTex(int pixels) {
    // Checked before the old picture is cleared, so a bad height leaves that one to be saved.
    if (pixels < 1 || pixels > kMostPixels) throw std::runtime_error("no picture is that high");
    _tex.clear();
    // The rows go from top to bottom, so the last part of the gradient comes first: with 4 pixels
    // it is sampled at 0.75, 0.5, 0.25 and 0.
    for (int row = pixels - 1; row >= 0; --row) {
      const Color color = _gradient.At(static_cast<float>(row) / static_cast<float>(pixels));
      // One byte a channel, rounded: 0.5 becomes 128.
      for (const float channel : {color.r, color.g, color.b, color.a})
        _tex.push_back(static_cast<uint8_t>(std::lround(Clamp01(channel) * 255)));
    }
  }

  void SaveTex() const {
    if (_tex.empty()) return Log::Error("there is no gradient to save");
    const Files::Path file = Files::Data() / "SaveImages" / "genTex.png";
    // Four bytes make a pixel, so 16 bytes are a picture 4 high.
    if (!Files::Write(file, EncodePng(1, static_cast<int>(_tex.size() / 4), _tex)))
      Log::Error(file.string() + " can't be written");
  }

  Gradient _gradient;
  std::vector<uint8_t> _tex;
};

REGISTER_COMPONENT(PlayerTester);
REGISTER_COMPONENT(BoneManager);
REGISTER_COMPONENT(TestBoneTool);
REGISTER_COMPONENT(GenTexTool);

}  // namespace

}  // namespace seaside
