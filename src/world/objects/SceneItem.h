#pragma once
#include "core/CommonOption.h"
#include "core/GSceneBehaviour.h"
#include "core/save/ArchiveInterface.h"
#include "engine/base/Event.h"
#include "world/ScenePosPair.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class PawnController;
class PlaceItemCollider;

enum class PlaceItemType { GROUND_, OPP_GROUND_, WALL_, PHYSICAL_, SEED_, PAINT_BUCKET, ITEM_WALL };
enum class PlaceConversionType { NONE, HORIZONTAL };
enum class PlaceWhere { HOME_, STREET_, OWN_LAND_, WILD_ };
std::vector<const char*> NamesOf(PlaceItemType);
std::vector<const char*> NamesOf(PlaceConversionType);
std::vector<const char*> NamesOf(PlaceWhere);

// A thing in a place: furniture, a plant, a vehicle, a door. It can stand for an item of a bag, and other
// things can stand on it.
class SceneItem : public GSceneBehaviour, public ArchiveInterface {
 public:
  inline static int SCENEITEM_UUID = 0;  // the newest id in use

  int UUID() const { return _uuid; }
  // Called once before the thing is used: by BaseSceneManager for the town's own things, by the creator for
  // others.
  void Init();
  bool HasInit() const { return _hasInit; }

  // ---- Its item and name
  std::string _OwnBegItemId;  // the id of its item
  std::string txtName;        // the name of a thing without an item
  bool _hasClickWord = false;
  std::string _clickWordStr;  // the text that a click shows in the dialogue box
  std::shared_ptr<BegItem> OwnerBegItem() const { return _ownerBegItem; }
  void SetOwnerBegItem(std::shared_ptr<BegItem> item);
  bool CheckOwnBegItemIsNull() const;
  virtual std::string GetTxtName();  // the name in the player's language
  bool IsLandMark() const { return _isLandMark; }
  virtual ScenePosPair GetScenePosPair();
  virtual int GetHouseAddGrade();
  int SOrder() const;  // the drawing order; a click selects the thing with the highest

  // ---- What characters can do with it
  // Why the character can't move it, or can't take it back into a bag: a sentence for the player, or null.
  virtual const char* MoveRefusal(Ref<PawnController> pawn);
  virtual const char* GetRefusal(Ref<PawnController> pawn) {
    return IsEmpty() ? MoveRefusal(pawn) : kHoldsThings;
  }
  bool CanMove(Ref<PawnController> pawn) { return !MoveRefusal(pawn); }
  bool CanGet(Ref<PawnController> pawn) { return !GetRefusal(pawn); }
  static constexpr const char* kBelongsHere = "这是这里原有的，不能挪动";
  static constexpr const char* kHoldsThings = "清空家具内物品后可收回家具，目前仅可移动";
  // Whether nothing stands on it or lies in it that would be gone with it.
  virtual bool IsEmpty() const { return _childSceneItems.empty(); }
  void MoveItem(Ref<PawnController> pawn);
  virtual std::vector<CommonOption> GetSceneItemCommonOptions(Ref<PawnController>) { return {}; }
  // Of the licence that demolishes it; 0: it can't be demolished.
  int SceneItemPlaceLevel() const { return _sceneItemPlaceLevel; }
  virtual bool CanBeRemovingByItem(const std::shared_ptr<BegItem>& tool);

  // ---- Placing it, and the things that stand on it
  using ChildSceneItemEvent = Event<Ref<SceneItem>, Ref<PlaceItemCollider>>;
  ChildSceneItemEvent onAddSceneItemEvent, onRemoveSceneItemEvent;
  PlaceItemType PItemType() const { return _placeItemType; }
  PlaceConversionType TPlaceConversionType() const { return _placeConversioType; }
  bool CheckCanPlace(PlaceWhere where) const;
  Ref<PlaceItemCollider> RootPlaceCollider() const { return _rootPlaceCollider; }
  std::vector<Ref<PlaceItemCollider>> GetPlaceColliders() const { return _placeColliders; }
  Ref<PlaceItemCollider> DependPCollider() const { return _dependPCollider; }  // the collider it stands on
  void SetDependPCollider(Ref<PlaceItemCollider> collider) { _dependPCollider = collider; }
  int PLayer() const { return _placeLayer; }
  void SetPLayer(int layer) { _placeLayer = layer; }
  virtual bool CanAddSceneItem(Ref<SceneItem>, Ref<PlaceItemCollider>) { return true; }
  virtual bool AddSceneItem(Ref<SceneItem> child, Ref<PlaceItemCollider> collider);
  // The child keeps its position.
  bool RemoveSceneItem(Ref<SceneItem> child, Ref<PlaceItemCollider> collider);
  void LeaveDependItem();  // removes it from the thing it stands on
  std::vector<Ref<SceneItem>> ChildSceneItemList() const { return _childSceneItems; }
  int GetChildSceneItemCount() const { return static_cast<int>(_childSceneItems.size()); }
  Ref<SceneItem> GetSceneItemByBegItem(const std::shared_ptr<BegItem>& item) const;
  void Conversion();                    // mirrors it
  virtual void OnPlaceFinished();       // the player has placed it
  virtual void OnRemovePlaced();        // it goes into a bag or is pulled down, and leaves here what is in it
  virtual void OnMoveFinished(Vec3) {}  // the argument is the old position
  virtual void OnDectorEnter() {}       // it came into the player's reach
  virtual void OnDectorExit() {}

  // ---- Whether it is shown. These hooks are called on changes only.
  bool OwningSceneIsShow() const { return _owningSceneIsShow; }
  void SetOwningSceneIsShow(bool isShown);
  // The place is shown, and the thing is at most 10 units from the player or the middle of the view.
  bool SelfIsShow() const { return _selfIsShow; }
  void SetSelfIsShow(bool isShown);
  bool IsNearPlayer() const { return _isNearPlayer; }
  void SetIsNearPlayer(bool isNear);
  virtual void UpdateOwningSceneIsShowStatus() {}
  virtual void UpdateSelfIsShowStatus() {}
  virtual void OnPlayerPass() {}
  // BaseSceneManager calls this each frame for all things of shown places.
  static void UpdateShownItems(Vec2 playerPos);

  // ---- Saving
  virtual bool EnableArchive() const { return _enableArchive; }  // whether its place saves it
  void SetEnableArchive(bool enable) { _enableArchive = enable; }
  bool CanBeRemoved() const { return _canBeRemoved; }  // loading removes it if the save doesn't list it
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  // Creates an item from its record in a save. Returns none, with a warning, if that is impossible.
  static Ref<SceneItem> CreateFromSave(const std::string& id, const Json& json, Ref<Object> parent);
  static bool LoadGuarded(SceneItem& item, const Json& json);  // reports a broken record as a warning

  void Describe(Fields& fields) override;
  void OnEnable() override;
  void OnReset() override;

 protected:
  virtual void InitFunc();  // overrides must call this one

 private:
  void UpdateShow(Vec2 playerPos);
  void tickClearChildSceneItems();
  void LoadChild(const Json& json);

  int _uuid = 0;
  std::shared_ptr<BegItem> _ownerBegItem;
  bool _isLandMark = false, _canBeRemoved = false, _enableArchive = true;
  bool _owningSceneIsShow = false, _selfIsShow = false, _isNearPlayer = false, _hasInit = false;
  bool _isListed = false;  // BaseSceneManager's list for each frame contains it
  Ref<PlaceItemCollider> _dependPCollider;
  int _placeLayer = 0;
  PlaceItemType _placeItemType = PlaceItemType::GROUND_;
  std::vector<Ref<PlaceItemCollider>> _placeColliders;
  Ref<PlaceItemCollider> _rootPlaceCollider;
  PlaceConversionType _placeConversioType = PlaceConversionType::NONE;
  bool _hasConversion = false;
  std::vector<Ref<SceneItem>> _childSceneItems;
  std::vector<PlaceWhere> _placeWhereList{PlaceWhere::HOME_, PlaceWhere::OWN_LAND_, PlaceWhere::STREET_,
                                          PlaceWhere::WILD_};
  int _sceneItemPlaceLevel = 0;
  std::vector<std::string> _owningAddTag;  // tags that are added to its item
};

}  // namespace seaside
