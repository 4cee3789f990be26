// Components for those who build scenes. Their operations are called by name, from the console or a script.
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/MathTool.h"
#include "core/Singleton.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/ResourceTag.h"
#include "core/save/ArchiveManager.h"
#include "core/save/SaveDocument.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "farm/TreeItem.h"
#include "player/placing/PlaceItemCollider.h"
#include "world/objects/DropItem.h"
#include "world/sky/ColorSetter.h"

#include <numbers>

namespace seaside {

namespace {

// Scatters leaves or fruit in a circle around itself, denser toward the middle.
class DropItemGenGroup : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_gen_number_min, _gen_number_max, _gen_range, _gen_size_range, gen_item_id);
    fields.Read("count", [this] { return Count(); });
    fields.Call("GenDropItems", [this] { GenDropItems(); });
    fields.Call("ClearDropItems", [this] { ClearDropItems(); });
  }

 private:
  int Count() const { return static_cast<int>(Host().AllBelow<DropItem>().size()); }

  void ClearDropItems() {
    for (const Ref<DropItem>& item : Host().AllBelow<DropItem>()) Resources().DestoryInstanceObj(item);
  }

  void GenDropItems() {
    ClearDropItems();
    // Whatever is still below after the clearing counts toward the new number, so the loop makes
    // just the difference.
    const int left = Count();
    // The number is a fraction and is in effect rounded up: 25.3 with none left makes 26 items.
    for (float missing = Random::Real(_gen_number_min, _gen_number_max) - left; missing > 0; --missing) {
      // The distance is drawn evenly, not by area, which crowds the middle: with a range of 2,
      // about half the items fall within 1, a quarter of the area.
      const float distance = Random::Real(0, _gen_range),
                  angle = Random::Real(0, 2 * std::numbers::pi_v<float>);
      const Ref<Object> item = Resources().InstanceObj(gen_item_id, Host());
      item->SetPosition(Host().Position() + Vec3(distance * std::cos(angle), distance * std::sin(angle)));
      item->Get<DropItem>()->Init();
      // Multiplies the scale the item already has, so the range is relative to its own size.
      item->SetLocalScale(item->LocalScale() * Random::Real(_gen_size_range.x, _gen_size_range.y));
    }
  }

  float _gen_number_min = 20, _gen_number_max = 40, _gen_range = 2;
  Vec2 _gen_size_range{0.8f, 1.2f};
  std::string gen_item_id;
};

// Plants trees on the thing that carries it.
class PlantItemHelper : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_plantItemId, _ripeRange, _posXRange);
    fields.Read("count", [this] { return Host().AllBelow<TreeItem>().size(); });
    // Takes both values in one array, as the operation gets a single argument: [10, true] clears
    // and plants 10.
    fields.Call("addPlantItems", [this](const Json& order) {  // [number, whether the old ones go]
      addPlantItems(order[0].AsInt(), order[1].AsBool());
    });
  }

 private:
  void addPlantItems(int number, bool isclear) {
    // Without isclear the list is empty and the old trees stay.
    for (const Ref<TreeItem>& tree : isclear ? Host().AllBelow<TreeItem>() : std::vector<Ref<TreeItem>>()) {
      // Must come before DestroyNow, after which the tree can't be called any more.
      tree->LeaveDependItem();
      tree->Host().DestroyNow();
    }
    // The trees are added to the SceneItem on this same object, so planting needs one; [0, true]
    // plants nothing and just clears.
    const Ref<SceneItem> ground = Host().Get<SceneItem>();
    for (int i = 0; i < number; ++i) {
      const Ref<TreeItem> tree = Resources().InstanceObj(_plantItemId, Host())->Get<TreeItem>();
      ground->AddSceneItem(tree, Host().GetBelow<PlaceItemCollider>());
      // Mirrors about half of the trees by a negative width, which varies the one template.
      tree->Host().SetLocalScale({Random::Chance(0.5f) ? -1.f : 1.f, 1});
      tree->Host().SetLocalPosition({Random::Real(_posXRange.x, _posXRange.y), 0, 0});
      tree->Init();
      tree->SetRipe(Random::Real(_ripeRange.x, _ripeRange.y));
    }
  }

  std::string _plantItemId;
  Vec2 _ripeRange{0.5f, 1}, _posXRange;
};

// Puts a leaf at a random position in a box.
class LeafGenerator : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(col_start, col_end, start_size, end_size, gen_range, gen_obj_id);
    fields.Call("GenOne", [this] { GenOne(); });
  }

 private:
  void GenOne() {
    // The box is centred on this object's position plus its offset; a size of 4 by 2 puts the leaf
    // up to 2 aside and 1 up or down.
    const Vec2 half = gen_range->Size() * 0.5f;
    const Vec2 aside{Random::Real(-half.x, half.x), Random::Real(-half.y, half.y)};
    const Ref<Object> leaf = Resources().InstanceObj(gen_obj_id);
    leaf->SetPosition(Vec3(Vec2(Host().Position()) + gen_range->Offset() + aside, 0));
    // One random number serves both axes, so the size lies on the line from start_size to
    // end_size; the tint draws its own, so size and colour don't go together.
    leaf->SetLocalScale(Lerp(start_size, end_size, Random::Real()));
    leaf->Get<SpriteRenderer>()->SetTint(Gradient({{0, col_start}, {1, col_end}}).At(Random::Real()));
    leaf->SetLocalRotation(Random::Real(0, 360));
  }

  Color col_start, col_end;
  Vec2 start_size, end_size;
  Ref<BoxCollider> gen_range;
  std::string gen_obj_id;
};

// Makes a crowd of bare plants, to see what they cost.
class PerformaceManager : public SingletonManager<PerformaceManager> {
 public:
  void Describe(Fields& fields) override {
    fields("sprite", _sprite);
    FIELDS(_thisGameobjectCount);
    fields.Call("GeneratePlantItem", [this](const Json& number) { Generate(number.AsInt(), false); });
    fields.Call("GeneratePlantItemWithSprite",
                [this](const Json& number) { Generate(number.AsInt(), true); });
    fields.Call("DestoryAllChilds", [this] {
      // Goes through a copy, since destroying a child may change the list of children.
      for (Object* child : std::vector(Host().Children())) child->Destroy();
      _thisGameobjectCount = 0;
    });
  }

 private:
  // Adds to the plants of earlier calls. Without a sprite a plant has no renderer, so comparing
  // both operations sets the cost of the plants themselves apart from that of drawing them.
  void Generate(int number, bool isSeen) {
    for (int i = 0; i < number; ++i, ++_thisGameobjectCount) {
      const Ref<Object> plant = World::instance().Create("plant");
      plant->Add<PlantItem>();
      plant->SetParent(Host());
      if (isSeen) plant->Add<SpriteRenderer>()->SetSprite(_sprite);
      plant->Add<ResourceTag>();
    }
  }

  std::string _sprite;
  // Kept by hand: Generate raises it and DestoryAllChilds sets it to 0, so a plant removed in
  // another way still counts.
  int _thisGameobjectCount = 0;
};

// Makes a save readable, lists what follows the light of the day, and compares two colliders.
class TestTool : public Component {
 public:
  void Describe(Fields& fields) override {
    FIELDS(_allNoneRenderItem, _allNoneSpriteMeshItem, _allLightItems, _allColorSetter, _colliderA,
           _colliderB);
    fields.Read("TColliderAContainsColliderB", [this] {
      // False as long as either collider isn't set; the test must come first, as both are
      // dereferenced.
      return _colliderA && _colliderB && MathTool::ColliderAContainesColliderB(*_colliderA, *_colliderB);
    });
    fields.Call("ConvertArchive", [](const Json& name) { ConvertArchive(name.AsText()); });
    fields.Call("ReFindNoneRenderItems", [this] {
      // Fills the lists that ChangeAllNoneRenderItemMats works on, so this has to be called before
      // it.
      _allNoneRenderItem = UnlitBelow<SpriteRenderer>();
      _allNoneSpriteMeshItem = UnlitBelow<SkinnedMesh>();
    });
    fields.Call("ChangeAllNoneRenderItemMats", [this](const Json& path) {
      Ref<SceneLight> light;
      detail::Read(light, path, &Host());
      LightLike(light, _allNoneRenderItem);
      LightLike(light, _allNoneSpriteMeshItem);
    });
    fields.Call("ReFindLightItems", [this] { _allLightItems = Host().AllBelow<Light2DColorSetter>(); });
    fields.Call("ReFindColorSetters", [this] { _allColorSetter = Host().AllBelow<ColorSetter>(); });
  }

 private:
  // Writes a readable copy beside the save and leaves the save as it is: "slot1" gives "slot1.nc".
  static void ConvertArchive(const std::string& filename) {
    // Only files of this folder.
    const Files::Path save = SaveDocument::Folder() / Files::Path(filename).filename();
    std::string bytes;
    // A name that ends in a slash has no filename and leads to the folder itself, which the first
    // test turns away before anything is read.
    if (!std::filesystem::is_regular_file(save) || !Files::Read(save, bytes))
      return Log::Warning("Archieve file is empty");
    ArchiveManager::ByteArrayToFile(save.string() + ".nc", SaveDocument::Unscrambled(std::move(bytes)));
  }

  // Those without a SceneLight of their own or above them.
  template <class T>
  std::vector<Ref<T>> UnlitBelow() const {
    std::vector<Ref<T>> items = Host().AllBelow<T>();
    std::erase_if(items, [](const Ref<T>& item) { return item->Host().template GetAbove<SceneLight>(); });
    return items;
  }
  template <class T>
  static void LightLike(Ref<SceneLight> light, const std::vector<Ref<T>>& items) {
    // A list may be older than the scene, so empty references are passed over.
    for (const Ref<T>& item : items)
      if (item) GlobalDefinition::ChangeAllMats(item->Host(), light);
  }

  std::vector<Ref<SpriteRenderer>> _allNoneRenderItem;
  std::vector<Ref<SkinnedMesh>> _allNoneSpriteMeshItem;
  std::vector<Ref<Light2DColorSetter>> _allLightItems;
  std::vector<Ref<ColorSetter>> _allColorSetter;
  Ref<Collider> _colliderA, _colliderB;
};

REGISTER_COMPONENT(DropItemGenGroup);
REGISTER_COMPONENT(PlantItemHelper);
REGISTER_COMPONENT(LeafGenerator);
REGISTER_COMPONENT(PerformaceManager);
REGISTER_COMPONENT(TestTool);

}  // namespace

}  // namespace seaside
