/*
 * Tells things when they enter or leave the detector's area. Both events pass the object through
 * the SetSeen overloads, which look for a pawn, a vehicle, a music source, a window or a
 * SeeShowItem and skip what isn't there. Leaves also get a Body on the way in and lose it on the
 * way out.
 */
#include "player/LeafDector.h"

#include "ai/AIController.h"
#include "core/audio/BGMManager.h"
#include "engine/physics/Body.h"
#include "engine/scene/Layers.h"
#include "world/buildings/SceneWindows.h"
#include "world/objects/SeeShowItem.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(LeafDector);

// A null pawn and one that isn't an AIController both end the cast in null and are passed over.
void SetSeen(const Ref<PawnController>& pawn, bool isSeen) {
  if (const auto townsperson = dynamic_cast<AIController*>(pawn.Get()))
    townsperson->SetIsInPlayerSight(isSeen);
}

void SetSeen(const Ref<VehicleBase>& vehicle, bool isSeen) {
  if (!vehicle) return;
  vehicle->_isInPlayerSight = isSeen;
  for (const Ref<PawnController>& rider : vehicle->AllPawns()) SetSeen(rider, isSeen);
}

// The background music is quieter near a thing that plays music.
void SetHeard(const Ref<MusicSource>& source, bool isHeard) {
  BGMManager& music = *BGMManager::instance;
  if (!source) return;
  // Only a source that is playing on entry becomes the near one. On exit it is cleared only if it
  // is still the current one: if A and then B enter while playing and A leaves, B stays.
  if (isHeard && source->GetIsPlay())
    music.SetThisNearMusicSource(source);
  else if (!isHeard && music.ThisNearMusicSource() == source)
    music.SetThisNearMusicSource(nullptr);
}

void SetSeen(const Ref<Object>& obj, bool isSeen) {
  SetHeard(obj->Get<MusicSource>(), isSeen);
  if (const Ref<SceneWindows> window = obj->Get<SceneWindows>()) window->SetIsInTriggered(isSeen);
  const Ref<Object> parent = obj->Parent();
  // The object's own SeeShowItem comes first. The parent's is used only if it has none, so a part
  // can stand for the whole.
  if (const Ref<SeeShowItem> item = obj->Get<SeeShowItem>())
    item->SetIsSeen(isSeen);
  else if (const Ref<SeeShowItem> whole = parent ? parent->Get<SeeShowItem>() : nullptr)
    whole->SetIsSeen(isSeen);
}

bool IsLeaf(const Object& obj) {
  static const int leaf = Layers::Index("leaf");
  return obj.Layer() == leaf;
}

}  // namespace

void LeafDector::OnEnterObj(Ref<Object> obj) {
  SceneDector::OnEnterObj(obj);
  // A leaf that already has a Body keeps it and doesn't get a second one.
  if (IsLeaf(*obj) && !obj->Get<Body>())
    obj->Add<Body>([](Body& body) {
      body.SetDrag(3);
      body.SetAngularDrag(1);
    });
  SetSeen(obj->Get<PawnController>(), true);
  SetSeen(obj->Get<VehicleBase>(), true);
  SetSeen(obj, true);
}

void LeafDector::OnExitObj(Ref<Object> obj) {
  SceneDector::OnExitObj(obj);
  if (!obj) return;
  if (IsLeaf(*obj))
    if (const Ref<Body> body = obj->Get<Body>()) body->Destroy();
  // A rider stays shown with the vehicle.
  if (const Ref<PawnController> pawn = obj->Get<PawnController>(); pawn && !pawn->TVehicle())
    SetSeen(pawn, false);
  SetSeen(obj->Get<VehicleBase>(), false);
  SetSeen(obj, false);
}

}  // namespace seaside
