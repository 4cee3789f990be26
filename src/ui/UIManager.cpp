/*
 * Keeps one instance and one status for each panel in the table and moves them together.
 * LoadAllPanels creates the instances closed; ShowPanel and HidePanel then change the status,
 * after which ResortAllPanels rebuilds the front-to-back order from it. PanelWithKeys reads that
 * order, and OnFrame gives the keys to the panel it finds. Most entry points first recreate panels
 * whose objects have gone. Visual hiding is counted apart from the status, so a panel can be open
 * and yet inactive.
 */
#include "ui/UIManager.h"

#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Characters.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "tables/PanelInfoConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

#include <algorithm>
#include <set>

namespace seaside {

namespace {

REGISTER_COMPONENT(UIManager);

// A layout without children is filled during the game, and can get too long. So it must be in a scroll view,
// or have buttons that turn pages.
void CheckLists(const Object& panel) {
  const auto turnsPages = [](const Object* one) {
    return ToLower(one->Name()).find("page") != std::string::npos;
  };
  for (const Ref<Layout>& layout : panel.AllBelow<Layout>(Inactive::Include)) {
    const Object& host = layout->Host();
    // The search for "page" covers the layout's siblings, in upper or lower case, so a
    // "btn_NextPage" beside the layout is enough.
    if (host.Children().empty() && host.Parent() && !host.Parent()->Get<ScrollView>() &&
        std::ranges::none_of(host.Parent()->Children(), turnsPages))
      Log::Error(host.Path() + " can't be read to its end: make it the content of a kit_list");
  }
}

// A field takes the widget of its name, unless that is of another kind: then the field stays empty. A button
// that nothing takes is dead. Those of a list are numbered.
void CheckWidgets(const Object& panel) {
  // One collector serves all components of the panel: Describe reports their fields to OnField,
  // and the set grows. It must be complete before the buttons are checked, since a button may be
  // held by a component elsewhere in the panel.
  struct WidgetFields : Fields {
    const Component* component = nullptr;
    std::set<const Tracked*> taken;
    void OnField(std::string_view name, Field& field) override {
      // A field without a target is reported only if a widget of its name exists. Where there is
      // no such widget, the field may stay empty.
      if (field.IsReference() && !field.Target() && component->Host().FindBelow(name))
        Log::Error(component->Path() + "." + std::string(name) + " needs a widget of another kind");
      taken.insert(field.Target());
    }
  } fields;
  for (const Ref<Component>& component : panel.AllBelow<Component>(Inactive::Include)) {
    fields.component = component.Get();
    component->Describe(fields);
  }
  for (const Ref<GButton>& button : panel.AllBelow<GButton>(Inactive::Include))
    if (const std::string& name = button->Host().Name();
        name.find("btn") != name.npos && !std::isdigit(name.back()) && !fields.taken.contains(button.Get()) &&
        !SourceCode::Names(name))
      Log::Error(button->Path() + " is a button that no code knows");
}

// Creates each panel of the table from its template, checks it and destroys it at once, so that
// the check leaves no panels behind. An id must be named in the source code or be among those
// shown at the start.
const ContentCheck panelsCheck("panels", [] {
  const auto& shownFirst = TotalGameManager::instance->GamedataAssetConfigFile()._startShowPanels;
  for (const std::string& id : PanelInfoConfig::GetKeys()) {
    if (!SourceCode::Names(id) && !Contains(shownFirst, id)) Log::Error("panels.tsv: nothing opens " + id);
    if (const Ref<Object> panel = Templates::instance().Create(PanelInfoConfig::GetData(id)->ResID)) {
      CheckLists(*panel);
      CheckWidgets(*panel);
      panel->DestroyNow();
    } else {
      Log::Error("panels.tsv: " + id + " has no template");
    }
  }
});

// A panel that a sequence opens is drawn before its layouts have their next frame.
void Arrange(const Object& panel) {
  const std::vector<Ref<Layout>> layouts = panel.AllBelow<Layout>();
  // The index is tested before it is lowered, so three layouts run as 2, 1, 0 and an empty list
  // doesn't wrap around.
  for (size_t i = layouts.size(); i-- > 0;) layouts[i]->Arrange();  // from inside out
}

// The animation with which all windows open.
void AnimateOpening(const Ref<Object>& window) {
  // The window starts at 94% of its size and overshoots a little before it rests at 1. Real time
  // is needed because a panel may pause the game's clock as it opens.
  window->SetLocalScale({0.94f, 0.94f});
  Sequence().InRealTime().Tween(
      window, Vec2{1, 1}, 0.18f, [window] { return window->LocalScale(); },
      [window](Vec2 scale) { window->SetLocalScale(scale); }, Ease::OutBack);
}

[[noreturn]] void ThrowUnknown(std::string_view id) {
  throw std::runtime_error("no panel is called \"" + std::string(id) + "\"");
}

}  // namespace

// The names stand in the order of the enumerators; a new status needs its name at the same place.
std::vector<const char*> NamesOf(UIPanelStatus) { return {"NONE", "AFTER_LOAD", "HIDE", "OPEN"}; }

void UIManager::LoadAllPanels() {
  CommonUIUtils::OnGameStart();
  for (const std::string& id : PanelInfoConfig::GetKeys()) {
    // On the first load the entries appear one by one. While an earlier panel runs its Init, a
    // later id still has no entry, and looking it up throws.
    _allPanelRuntimeInfo[id] = {};
    loadPanel(PanelInfoConfig::GetData(id)->ID);
  }
}

void UIManager::loadPanel(std::string_view id) {
  Log::Info("begin loadpanel : " + std::string(id));
  Ref<Object> object = Templates::instance().Create(PanelInfoConfig::GetData(id)->ResID, Host());
  // Without a template an empty object stands in, and below it gets a plain UIPanel. So each
  // loaded id has an instance, and callers needn't expect a gap.
  if (!object) object = World::instance().Create(std::string(id), Host());
  _allLoadPanelHandleList.push_back(object);
  Ref<UIPanel> panel = object->Get<UIPanel>();
  if (!panel) {
    Log::Error("the template of " + std::string(id) + " is no panel");
    panel = object->Add<UIPanel>();
  }
  Guarded([&] { panel->Init(); }, [&] { return panel->Path(); });
  _allPanelInstances[id] = panel;
  Log::Info("load panel : " + object->Name() + " finished");
  // This also replaces an earlier OPEN: a panel that is loaded again comes back closed.
  _allPanelRuntimeInfo[id] = {UIPanelStatus::AFTER_LOAD};
  object->SetActive(false);
}

void UIManager::HideAllEditorPanel() {
  for (const Ref<UIPanel>& panel : Host().AllBelow<UIPanel>()) panel->Host().SetActive(false);
}

void UIManager::ReleaseAllPanel() {
  for (const Ref<Object>& object : _allLoadPanelHandleList)
    if (object) object->Destroy();
  // The empty list is the sign that the game is over: HasPanels and CheckNullAndReloadPanel go by
  // it. If it kept its entries, the next call would create the destroyed panels again.
  _allLoadPanelHandleList.clear();
}

// True for an empty list too, so it doesn't tell whether loading has begun.
bool UIManager::CheckAllPanelIsLoadingFinished() const {
  return std::all_of(_allLoadPanelHandleList.begin(), _allLoadPanelHandleList.end(),
                     [](const Ref<Object>& object) { return static_cast<bool>(object); });
}

void UIManager::CheckNullAndReloadPanel() {
  if (_allLoadPanelHandleList.empty()) return;  // the game is over
  for (const auto& [id, panel] : _allPanelInstances) {
    if (panel) continue;
    Log::Info("panel is null,reload it : " + id);
    // The key is already in the map, so loading replaces the instance and adds nothing to the map
    // that is being walked.
    loadPanel(id);
  }
}

UIPanelRuntimeInfo& UIManager::Info(std::string_view id) {
  UIPanelRuntimeInfo* info = _allPanelRuntimeInfo.Find(id);
  if (!info) ThrowUnknown(id);
  if (info->status == UIPanelStatus::NONE) {
    Log::Warning("居然没加载 666 ");
    loadPanel(id);
  }
  // Loading wrote to this same entry, so the caller sees AFTER_LOAD here and not NONE.
  return *info;
}

// Unlike Info, this loads nothing, so it can return NONE.
UIPanelStatus UIManager::GetPanelStatus(std::string_view id) const {
  const UIPanelRuntimeInfo* info = _allPanelRuntimeInfo.Find(id);
  if (!info) ThrowUnknown(id);
  return info->status;
}

Ref<UIPanel> UIManager::GetPanel(std::string_view id) {
  const Ref<UIPanel>* panel = _allPanelInstances.Find(id);
  if (!panel) ThrowUnknown(id);
  // The pointer leads to the map's entry, so the return below reads the new instance.
  if (!*panel) CheckNullAndReloadPanel();
  return *panel;
}

void UIManager::ShowPanel(std::string_view id) {
  CheckNullAndReloadPanel();
  UIPanelRuntimeInfo& info = Info(id);
  if (info.status == UIPanelStatus::OPEN) return;
  const Ref<UIPanel> panel = _allPanelInstances.At(id);
  const int* hidden = _visualHidePanelDict.Find(id);
  // A panel that is visually hidden opens all the same, but stays inactive until its count is back
  // below 1.
  if (!hidden || *hidden < 1) panel->Host().SetActive(true);
  Guarded([&] { panel->ShowPanel(); }, [&] { return panel->Path(); });
  Arrange(panel->Host());
  // The order of these steps matters: ResortAllPanels picks panels by status, and BeginKeys asks
  // PanelWithKeys, which reads the sorted list. Earlier, the panel wouldn't be found there.
  info = {UIPanelStatus::OPEN};
  ResortAllPanels();
  panel->BeginKeys();
  if (panel->TakesKeys() && id != UIPanelIndex::DownDialogPanel)
    Input::instance().Rest();  // lines are read fast
  if (const Ref<Object> window = panel->Host().Child("window")) AnimateOpening(window);
  Send(MESSAGE_TYPE::PANEL_SHOW, {panel});
  Log::Info("show panel " + std::string(id));
}

void UIManager::HidePanel(std::string_view id) {
  CheckNullAndReloadPanel();
  UIPanelRuntimeInfo& info = Info(id);
  if (info.status != UIPanelStatus::OPEN) return;
  const Ref<UIPanel> panel = _allPanelInstances.At(id);
  // The status is still OPEN here, so an override of HidePanel must not call Close: it would pass
  // the test above and come back without end.
  Guarded([&] { panel->HidePanel(); }, [&] { return panel->Path(); });
  panel->Host().SetActive(false);
  info = {UIPanelStatus::HIDE};
  // The press that closed the panel isn't meant for what lies behind it.
  if (panel->TakesKeys()) Input::instance().Rest();
  ResortAllPanels();
  Send(MESSAGE_TYPE::PANEL_HIDE, {panel});
}

// A null panel, or one that isn't in the map, is ignored.
void UIManager::HidePanel(Ref<UIPanel> panel) {
  CheckNullAndReloadPanel();
  for (const auto& [id, instance] : _allPanelInstances)
    if (panel && instance == panel) return HidePanel(std::string_view(id));
}

void UIManager::ResortAllPanels() {
  CheckNullAndReloadPanel();
  std::vector<std::pair<int, Ref<UIPanel>>> open;
  for (const auto& [id, panel] : _allPanelInstances)
    if (_allPanelRuntimeInfo.At(id).status == UIPanelStatus::OPEN)
      open.push_back({PanelInfoConfig::GetData(id)->SortingOrder, panel});
  // Panels of equal order keep their order in the map, whichever was opened first. With orders 10,
  // 5 and 10 the second goes to the back, and the first and third follow as they stood.
  std::stable_sort(open.begin(), open.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  _openPanels.clear();
  for (const auto& [order, panel] : open) {
    // The size before the push is the panel's index: 0 for the rearmost, then 1, 2 and so on.
    panel->Host().SetSiblingIndex(static_cast<int>(_openPanels.size()));
    _openPanels.push_back(panel);
  }
}

// Searches from the front. Open panels that take no keys are passed over, and so are visually
// hidden ones, since they are inactive.
Ref<UIPanel> UIManager::PanelWithKeys() const {
  const auto takesKeys = [](const Ref<UIPanel>& panel) {
    return panel && panel->IsActive() && panel->TakesKeys();
  };
  const auto panel = std::find_if(_openPanels.rbegin(), _openPanels.rend(), takesKeys);
  return panel == _openPanels.rend() ? nullptr : *panel;
}

void UIManager::VisualHidePanel(std::string_view id) { ChangeVisualHide(id, true); }

void UIManager::VisualShowPanel(std::string_view id) { ChangeVisualHide(id, false); }

void UIManager::ChangeVisualHide(std::string_view id, bool isHidden) {
  CheckNullAndReloadPanel();
  const UIPanelRuntimeInfo& info = Info(id);
  // After two hides the count is 2; one show leaves 1 and the panel stays hidden, the next leaves
  // 0 and it appears. A show without a hide would leave -1, and the next hide would then only
  // reach 0 and hide nothing. The count also changes while the panel is closed, for ShowPanel to
  // read.
  const int hides = _visualHidePanelDict[id] += isHidden ? 1 : -1;
  if (info.status == UIPanelStatus::OPEN) _allPanelInstances.At(id)->Host().SetActive(hides < 1);
}

// Closed panels are counted too, so one that opens in the meantime stays out of sight. The
// matching show must therefore reach the same panels.
void UIManager::VisualHideAllMainScreenPanels() {
  for (const auto& [id, panel] : _allPanelInstances)
    if (panel && panel->IsMainScreenPanel()) VisualHidePanel(id);
}

void UIManager::VisualShowAllMainScreenPanels() {
  for (const auto& [id, panel] : _allPanelInstances)
    if (panel && panel->IsMainScreenPanel()) VisualShowPanel(id);
}

void UIManager::Tick(float frameTime) {
  // Goes by status, so panels that are visually hidden still tick.
  for (const auto& [id, panel] : _allPanelInstances)
    if (_allPanelRuntimeInfo.At(id).status == UIPanelStatus::OPEN) panel->Tick(frameTime);
}

Vec3 UIManager::GetWorldPosFromRectPos(Ref<Rect> rect, Vec2 anchoredPosition) {
  Object& probe = posUseRect->Host();
  // With the rectangle's parent, anchors and pivot, the probe gives the anchored position the same
  // meaning as it has for the rectangle, which itself isn't moved.
  probe.SetParent(rect->Host().Parent(), Keep::Local);
  posUseRect->SetAnchors(rect->AnchorMin(), rect->AnchorMax());
  posUseRect->SetPivot(rect->Pivot());
  posUseRect->SetAnchoredPosition(anchoredPosition);
  const Vec3 position = probe.Position();
  // The position must be read before this, as keeping local values under another parent changes
  // the place in the world. Back under the manager, the probe can't be destroyed along with a
  // foreign parent.
  probe.SetParent(Host(), Keep::Local);
  return position;
}

void UIManager::OnFrame() {
  Ui& ui = Ui::instance();
  if (const Ref<UIPanel> panel = PanelWithKeys()) {
    // Keep may change the selection, so it comes before the choice is shown. The choice is hidden
    // in one case: the panel is costly, nothing is selected and the keys are in use.
    panel->Keys().Keep(*panel);
    panel->ShowChoice(!panel->IsCostly() || ui.Selected() || !ui.IsByKeys());
  } else if (!Input::instance().IsTyping()) {
    ui.Select(nullptr);  // the keys control the character
  }
}

void UIManager::Describe(Fields& fields) {
  FIELDS(posUseRect);
  // Lists the ids in the map's order, not from back to front, and includes open panels that are
  // visually hidden.
  fields.Read("OpenPanels", [this] {
    std::vector<std::string> ids;
    for (const auto& [id, info] : _allPanelRuntimeInfo)
      if (info.status == UIPanelStatus::OPEN) ids.push_back(id);
    return ids;
  });
}

}  // namespace seaside
