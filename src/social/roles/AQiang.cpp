/*
 * Runs a hair salon. Its offers are read from a config into three lists when the role is
 * initialised, and each opening of the panel builds the choices afresh from those lists and the
 * player's present look. The player's own style and colour come first and cost nothing.
 * Independently of the salon, each frame asks the table of shows for the next one and begins it.
 */
#include "social/roles/AQiang.h"

#include "characters/equipment/PeopleEquipment.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/save/LoadEach.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "social/roles/StoryShow.h"
#include "tables/ItemConfig.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/clothes/HairStylePanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(AQiang);

constexpr StoryShow kShows[] = {{"plot_aqiang_0", "scene_zhuzilin", 6, 11, 900},
                                {"plot_aqiang_1", "scene_lifadian", 17, 21, 1800},
                                {"plot_aqiang_2", "scene_lifadian", 17, 21, 2700}};
constexpr int kForMen = 1, kForWomen = 2;

// Throws on an unknown id. An offer that names one, as its own item or in its price, therefore
// ends before it is added to a list.
const ItemConfig& RowOf(const Json& id) {
  if (const ItemConfig* row = ItemConfig::GetData(id.AsText())) return *row;
  throw std::runtime_error("there is no item \"" + id.AsText() + "\"");
}

std::vector<CommonBuyNeedItem> PriceOf(const Json& offer) {
  std::vector<CommonBuyNeedItem> price;
  // The number is held between 0 and 9,999,999, so a configured -5 becomes 0.
  for (const Json& need : offer.At("need_item_list").Items())
    price.emplace_back(RowOf(need.At("need_item_id")).ID,
                       std::clamp(need.At("need_number").AsInt(), 0, 9'999'999));
  return price;
}

}  // namespace

void AQiang::Init(Ref<PawnController> pawn) {
  Lovable::Init(pawn);
  Guarded([this] { ReparseHairStyleConfig(); }, [this] { return Path(); });
}

void AQiang::ReparseHairStyleConfig() {
  // Emptied first, so that reading the config again doesn't double the offers.
  _hairstyle_male_list.clear();
  _hairstyle_female_list.clear();
  _haircolor_list.clear();
  const Json offers = GameDataAssetConfigFile::LoadTextAsset(
      TotalGameManager::instance->GamedataAssetConfigFile()._hairstyle_choice_config);
  LoadEach(offers["hairstyle_choice"].Items(), "an offer of the salon is left out",
           [this](const Json& offer) {
             const ItemConfig& hair = RowOf(offer.At("res_id"));
             const HairStyleChoice style{hair.ID, hair.textName, PriceOf(offer)};
             // A style for gender 1 goes to the men's list alone, one for gender 2 to the women's
             // alone. With 0 or no gender both tests pass, and the style goes into both lists.
             if (offer.Get("gender", 0) != kForWomen) _hairstyle_male_list.push_back(style);
             if (offer.Get("gender", 0) != kForMen) _hairstyle_female_list.push_back(style);
           });
  LoadEach(offers["haircolor_choice"].Items(), "an offer of the salon is left out",
           [this](const Json& offer) {
             Color color;
             detail::Read(color, "#" + offer.At("hex").AsText(), nullptr);
             _haircolor_list.push_back({color, offer.At("name").AsText(), PriceOf(offer)});
           });
}

void AQiang::ShowHairStylePanel() {
  const PlayerState& player = *Player();
  const Ref<PeopleEquipment> hair = player.GetEquipment(EquipType::TOU_FA);
  const HairStyleChoice ownStyle{hair ? hair->Host().TemplateId() : "", "我的发型", {}};
  const HairColorChoice ownColor{player.ThisHairColor(), "我的发色", {}};

  HairStylePanel& panel = *UIManager::instance->GetPanel<HairStylePanel>();
  // The assignment drops what an earlier opening left in the panel. The player's own style is put
  // first and skipped in the loop, so it isn't listed twice.
  panel._hairstyle_choice_list = {ownStyle};
  for (const HairStyleChoice& style : player.Gender() ? _hairstyle_male_list : _hairstyle_female_list)
    if (style._res_id != ownStyle._res_id) panel._hairstyle_choice_list.push_back(style);
  // What only a hair card or a gift has brought can be had again, too. It costs nothing.
  std::vector<HairStyleChoice>& styles = panel._hairstyle_choice_list;
  // The search covers the list as it grows, so a style that is on sale here keeps its price and
  // isn't offered a second time for free.
  for (const ItemConfig& row : ItemConfig::Rows())
    if (player.HasHairStyleMade(row.ID) &&
        std::ranges::find(styles, row.ID, &HairStyleChoice::_res_id) == styles.end())
      styles.push_back({row.ID, row.textName, {}});
  panel._haircolor_choice_list = {ownColor};
  for (const HairColorChoice& color : _haircolor_list)
    if (color._col != ownColor._col) panel._haircolor_choice_list.push_back(color);
  UIManager::instance->ShowPanel(UIPanelIndex::HairStylePanel);
}

void AQiang::OnFrame() {
  if (const StoryShow* next = StoryShow::NextOf(kShows, *this)) next->Begin();
}

void AQiang::Describe(Fields& fields) {
  Lovable::Describe(fields);
  fields.Call("ShowHairStylePanel", [this] { ShowHairStylePanel(); });
}

}  // namespace seaside
