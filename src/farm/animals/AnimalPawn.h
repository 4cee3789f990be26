#pragma once
#include "characters/state/ManProperty.h"
#include "core/CommonOption.h"
#include "core/save/ArchiveInterface.h"
#include "dialog/DialogableTarget.h"
#include "engine/scene/Object.h"

#include <memory>
#include <optional>

namespace seaside {

class AnimalActiveSpace;
class AnimalItemBody;
class BaseScene;
class BegItem;
class GoalAgent;
class SceneEntrance;
enum class DialogType;

enum class AnimalType { BIG_ANIMAL, SMALL_ANIMAL, BIRD, FISH, FLY_BUGS };
enum class ActiveState { Normal, Sleep, Eat, Produce };
std::vector<const char*> NamesOf(AnimalType);

// An animal. It belongs to the place in which it is, follows the goals of its goal agent, and has a body only
// while the player is near. With a positive scale it faces left.
class AnimalPawn : public Component, public ArchiveInterface, public DialogableTarget {
 public:
  // Creates an animal from the template `id`. Returns none if that is no animal.
  static Ref<AnimalPawn> Create(std::string_view id, Ref<Object> parent, Vec3 position);
  virtual void Init();      // call it once, after the animal was put into its place
  virtual void OnRemove();  // removes its listeners from the clock

  // ---- Kind and age
  int star_level = 1;
  const std::string& ReleventItemId() const { return _releventItemId; }
  std::string AnimalName() const;  // in the player's language
  AnimalType TAnimalType() const { return _animalType; }
  virtual std::string GetTextureItemId() const;
  bool IsMale() const { return _isMale; }
  void SetIsMale(bool isMale) { _isMale = isMale; }
  bool IsMature() const { return _isMature; }
  void SetIsMature(bool isMature);
  int LifeDayCount() const { return _lifeDayCount; }
  Ref<GoalAgent> TGoalAgent() const { return _goalAgent; }
  Ref<BaseScene> Scene() const;

  // ---- Needs and mood
  ManProperty _val_hungry{0, 100, 60};  // 100: completely full
  bool IsHungry() const { return Satiety() < 0.3f; }
  bool IsFull() const { return Satiety() > 0.8f; }
  bool IsInEatting() const { return _isInEating; }
  // Returns false if it is eating already, or if that is no food.
  virtual bool OnEatFeed(const BegItem& item);
  int HappyVal() const { return _happy_val; }
  bool IsHappy() const { return _happy_val > 0; }
  bool HasBeenCaress() const { return _hasBeenCaress; }
  void SetHasBeenCaress(bool isCaredFor);
  bool NeedSleep() const { return _needSleep; }
  void SetNeedSleep(bool needs);
  bool WantSleep() const { return _wantSleep; }
  bool IsInSleep() const { return _isInSleep; }
  void SetIsInSleep(bool sleeps);
  ActiveState ThisActState() const { return _thisActiveState; }
  void SetThisActState(ActiveState state);

  float IntBlood() const { return _intBlood; }
  void SetIntBlood(float value);                        // it dies at 0
  float IntBloodCopy() const { return _intBloodCopy; }  // the value at the start
  bool IsDead() const { return _isDead; }
  virtual bool BeAttacked(float attackVal, bool isSpecialAttack);
  virtual void OnDead();

  // ---- Movement. Speeds are in units per second.
  Ref<AnimalActiveSpace> TActiveSpace() const { return _activeSpace; }
  void SetTActiveSpace(Ref<AnimalActiveSpace> space) { _activeSpace = space; }
  void UpdateActiveSpace();  // puts it on the ground of its place if it has no space yet
  virtual float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  Vec2 TargetPos() const { return _targetPos; }
  void MoveTo(Vec2 target) { _targetPos = target; }
  void stopMovement();
  bool CheckIsArriveTarget() const;
  void SetTargetHook(Ref<Object> hook);  // it follows this object instead
  bool IsInWalking() const { return _isInWalking; }
  bool IsLeft() const { return _isleft; }
  void Face(bool isLeft);
  Ref<SceneEntrance> TEntrance() const { return _tentrance; }

  // ---- Whether it is shown
  bool OwningSceneIsShow() const { return _owningSceneIsShow; }
  void SetOwningSceneIsShow(bool isShown);
  bool SelfIsShow() const { return _selfIsShow; }
  void SetSelfIsShow(bool isShown);
  Ref<AnimalItemBody> TBody() const { return _body; }
  bool ShowAnimalTitle() const { return _showAnimalTitle; }
  void ShowDialogCloud(DialogType type, std::string_view text, float seconds);
  void PlayShout();

  // ---- Contact with the player and with things
  virtual bool CanInteract() const { return _canInteract && !_isDead; }
  virtual void OnInteract() {}
  virtual std::optional<CommonOption> GetAnimalOption() { return std::nullopt; }
  virtual std::string GetInteractDesc() { return ""; }
  virtual void OnResponse(Ref<Object> other);  // something touched the body
  virtual void OnExitObj(Ref<Object> other) {}
  virtual void OnDetectedNewObj(Ref<Object> obj, bool isAdd);
  Ref<Object> GetObj() override { return Host(); }
  void SetIsInDialog(bool val) override { _isInDialog = val; }
  bool IsInDialog() const { return _isInDialog; }

  virtual void OnNewDay();
  virtual void OnNewHour() { updateWantSleep(); }
  virtual void OnNewMinute() {}

  void DescribeSave(SaveFields fields) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 protected:
  virtual void OnGenerateBody();
  virtual void OnPlayerPass() {}
  virtual void OnBecomeMature();
  virtual void updateBodyList() {}  // chooses the look
  void OnUpdateAnimation();
  void UpdateBodyPos();  // puts the feet on the animal's position
  void updateWantSleep();
  void PassHour();  // makes it hungrier, and less friendly without the player's care
  float Satiety() const { return _val_hungry.ThisVal() / _val_hungry.MaxVal(); }
  void Walk(float seconds);

  // For animals that the player can talk to
  CommonOption InteractOption();
  void Caress();
  void Talk(std::string_view pageId, const std::string& text, const std::vector<CommonOption>& answers = {});
  void ChooseFood(std::function<void(const std::shared_ptr<BegItem>& food, int number)> feed);
  // Feeds it from the player's bag. It eats one at a time, and the player is told so when offering more.
  bool EatFromBag(const std::shared_ptr<BegItem>& food, int number);

  std::string _animalName;  // in Chinese
  int _happy_val = 0;
  int _matureDayCount = 10;
  float _thisLastCaressHour = 0;
  std::vector<Ref<Object>> _detectedObjList;

 private:
  void UpdateShow();
  void ShowMovement();
  void WalkOnGround(float seconds);
  void Swim(float seconds);

  std::string _releventItemId;
  AnimalType _animalType = AnimalType::BIG_ANIMAL;
  bool _isMale = false, _isMature = false, _isDead = false;
  int _lifeDayCount = 0;
  float _intBlood = 10, _intBloodCopy = 10, _deadWaitTime = 0.2f;
  bool _hasBeenCaress = false;
  float _caressContainsHours = 4;
  bool _isInSleep = false, _needSleep = false, _wantSleep = false, _isInEating = false, _isInDialog = false;
  float _lazyRatio = 0.5f;
  ActiveState _thisActiveState = ActiveState::Normal;
  Ref<GoalAgent> _goalAgent;

  Ref<AnimalActiveSpace> _activeSpace;
  float _speed = 1;
  bool _isAverageSpeed = false;  // if false, it slows down near the target
  Vec2 _targetPos, _velocity;
  Ref<Object> _targetHook;
  bool _isInWalking = false, _isleft = true;
  Ref<SceneEntrance> _tentrance;

  Ref<AnimalItemBody> _body;
  bool _owningSceneIsShow = false, _selfIsShow = false, _isNearPlayer = false;
  bool _showAnimalTitle = true, _canInteract = false;
};

}  // namespace seaside
