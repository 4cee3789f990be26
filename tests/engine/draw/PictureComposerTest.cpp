/*
 * Builds small pictures from JSON and reads single pixels back, to see that shapes, blending,
 * tints and refusals come out right. Compose wraps a list of layers into a record, the composer
 * draws it, and At picks out points that Channels compares with a little slack. The catalogue is
 * tested without drawing: records go in through Add, and what Find gives back is compared as JSON,
 * with references to colours and other records filled in.
 */
#include "engine/base/Log.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

namespace seaside {
namespace {

struct Channels {
  int r, g, b, a;
  // Where the left side has no alpha, the colours are not compared, as nothing of them can be
  // seen. Elsewhere 127 matches 130 but not 131.
  friend bool operator==(const Channels& a, const Channels& b) {  // as near as two ways of rounding
    const auto near = [](int x, int y) { return std::abs(x - y) <= 3; };
    return near(a.a, b.a) && (a.a == 0 || (near(a.r, b.r) && near(a.g, b.g) && near(a.b, b.b)));
  }
  friend std::ostream& operator<<(std::ostream& out, const Channels& c) {
    return out << c.r << ' ' << c.g << ' ' << c.b << ' ' << c.a;
  }
};
constexpr Channels kNone{0, 0, 0, 0}, kRedRgba{255, 0, 0, 255}, kBlueRgba{0, 0, 255, 255};

// Takes the bytes to be red, green, blue and alpha in that order. Pitch counts bytes and may
// exceed width times 4. Nothing checks the bounds, so x and y must lie inside the surface.
Channels At(const Surface& surface, int x, int y) {
  const uint8_t* pixel = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch + x * 4;
  return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

// A picture of 40 x 40.
Surface Compose(const std::string& layers, float density = 1) {
  return PictureComposer::Compose(Json::Parse("{\"size\": [40, 40], \"layers\": [" + layers + "]}"), density);
}

TEST(PictureComposer, PutsLayersWhereTheyBelong) {
  struct Case {
    const char* layer;  // in red
    int x, y;           // painted
    int clearX, clearY;
  };
  // Scaling [10, 10, 4, 4] by 5 in height about its own centre covers y from 2 to 22, so 3 is
  // painted. Three copies in steps of 10 start at 0, 10 and 20, so 22 is painted and 32 is not.
  // The last group has a size but no place: it sits in the middle of the picture and turns there,
  // which leaves its old corner at 15, 15 clear.
  for (const Case& one : std::initializer_list<Case>{
           {R"("circle": [10, 10, 8])", 10, 4, 2, 2},
           {R"("ellipse": [20, 20, 18, 5])", 4, 20, 20, 12},
           {R"("rect": [10, 10, 20, 4])", 28, 12, 28, 16},
           {R"("rect": [10, 10, 20, 20], "round": 10)", 20, 11, 11, 11},
           {R"("polygon": [0, 0, 40, 0, 0, 40])", 5, 5, 35, 35},
           {R"("path": "M30 10 h6 v20 H30 z")", 33, 28, 28, 28},
           {R"("rect": [10, 18, 20, 4], "turn": 90)", 20, 12, 12, 20},
           {R"("rect": [0, 0, 4, 4], "at": [30, 20])", 32, 22, 2, 2},
           {R"("rect": [10, 10, 4, 4], "scale": [1, 5])", 12, 3, 6, 12},
           {R"("rect": [0, 0, 4, 4], "repeat": {"count": 3, "step": [10, 10]})", 22, 22, 32, 32},
           {R"("rect": [36, 0, 8, 8], "wraps": true)", 2, 2, 6, 2},
           {R"("group": [{"rect": [0, 0, 4, 4], "fill": "#FF0000"}], "at": [20, 0], "scale": 2)", 26, 6, 18,
            2},
           {R"("group": [{"rect": [0, 0, 10, 10], "fill": "#FF0000"}], "size": [10, 10], "turn": 45)", 20, 14,
            15, 15},
       }) {
    for (const int density : {1, 2}) {
      const Surface surface =
          Compose(std::string("{") + one.layer + R"(, "fill": "#FF0000"})", float(density));
      EXPECT_EQ(At(surface, one.x * density, one.y * density), kRedRgba) << one.layer;
      EXPECT_EQ(At(surface, one.clearX * density, one.clearY * density), kNone) << one.layer;
    }
  }
}

TEST(PictureComposer, MixesLayers) {
  // Half-clear red fills the left half, so x = 10 lies over it and x = 30 beside it. Half blue on
  // top gives an alpha of 0.5 + 0.5 * 0.5 = 0.75, about 192; red keeps 0.25 / 0.75 of the colour,
  // or 85, and blue gets 170. Colours are thus not multiplied by alpha.
  const std::string base = R"({"rect": [0, 0, 20, 40], "fill": "#FF000080"}, )";
  struct Case {
    const char* layer;
    Channels painted, clear;  // over the base, and beside it
  };
  // With "inside" the alpha underneath stays at 128 and the colour changes; with "cuts" the colour
  // stays and the alpha halves to 64. A cut within a group takes away from that group alone, so
  // the red base survives the last case.
  for (
      const Case& one : std::initializer_list<Case>{
          {R"({"rect": [0, 0, 40, 40], "fill": "#0000FF80"})", {85, 0, 170, 192}, {0, 0, 255, 128}},
          {R"({"group": [{"rect": [0, 0, 40, 40], "fill": "#0000FF"}], "opacity": 0.5})",
           {85, 0, 170, 192},
           {0, 0, 255, 128}},
          {R"({"rect": [0, 0, 40, 40], "fill": "#0000FF", "inside": true})", {0, 0, 255, 128}, kNone},
          {R"({"rect": [0, 0, 40, 40], "fill": "#0000FF80", "inside": true})", {127, 0, 128, 128}, kNone},
          {R"({"rect": [0, 0, 40, 40], "fill": "#0000FF80", "cuts": true})", {255, 0, 0, 64}, kNone},
          {R"({"group": [{"rect": [0, 0, 40, 40], "fill": "#0000FF"}, {"rect": [0, 0, 20, 40], "fill": "#000000", "cuts": true}]})",
           {255, 0, 0, 128},
           kBlueRgba},
      }) {
    const Surface surface = Compose(base + one.layer);
    EXPECT_EQ(At(surface, 10, 20), one.painted) << one.layer;
    EXPECT_EQ(At(surface, 30, 20), one.clear) << one.layer;
  }
}

TEST(PictureComposer, TintKeepsTheShading) {
  const Surface striped = Compose(R"({"tint": "#0000FF", "group": [
      {"rect": [0, 0, 20, 40], "fill": "#C00000"}, {"rect": [20, 0, 10, 40], "fill": "#600000"},
      {"rect": [30, 0, 10, 40], "fill": "#FFFFFF"}]})");
  // The reds were 192 and 96, and the lighter stripe must still stand out by more than 60. White
  // has no hue to replace and comes through unchanged.
  EXPECT_GT(At(striped, 10, 10).b, At(striped, 25, 10).b + 60);
  EXPECT_EQ(At(striped, 35, 10), (Channels{255, 255, 255, 255}));
}

// A sound layer goes first, so the faulty one is number 2, counted from one. An exception that is
// not a std::runtime_error fails the test too.
TEST(PictureComposer, NamesTheLayerAtFault) {
  for (const char* layer :
       {R"({"fill": "#FF0000"})", R"({"circle": [1, 2], "fill": "#FF0000"})",
        R"({"rect": [0, 0, 9, 9], "fill": "red"})", R"({"rect": [0, 0, 9, 9], "fill": {"from": "#FF0000"}})",
        R"({"path": "M0 0 \"/><x", "fill": "#FF0000"})", R"({"path": "L 5 5", "fill": "#FF0000"})",
        R"({"path": "M0 0 h1e30", "fill": "#FF0000"})", R"({"circle": [0, 0, 1e30], "fill": "#FF0000"})",
        R"({"rect": "wide"})", R"(7)", R"({"rect": [0, 0, 1, 1], "repeat": {"count": 100000000}})"}) {
    try {
      Compose(std::string(R"({"rect": [0, 0, 9, 9], "fill": "#FF0000"}, )") + layer);
      ADD_FAILURE() << layer;
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(std::string_view(error.what()).substr(0, 9), "layer 2: ") << layer;
    }
  }
}

TEST(PictureCatalogue, FillsInWhatRecordsReferTo) {
  PictureCatalogue catalogue;
  // A record's own "sea" may be made from the palette's "$sea" without going round in circles.
  // When flag_blue sets main to "$sea", it gets the sea of flag, so the fill becomes "#0000FF -1
  // 50%": first the change made by the colour, then the one made by the layer.
  catalogue.SetPalette(Json::Parse(R"({"sea": "#0000FF", "sand": "#FFEE00"})"));
  catalogue.Add(Json::Parse(R"({
    "flag": {"size": [8, 8], "colors": {"main": "#FF0000", "sea": "$sea -1"}, "layers": [{"fill": "$main 50%"}, {"fill": "$sea"}]},
    "flag_blue": {"use": "flag", "colors": {"main": "$sea"}, "pivot": [0.5, 0]},
    "flag_*": {"use": "flag", "colors": {"main": "$*"}},
    "fruit_*": {"each": {"fig": "#111111", "big_plum": {"size": [9, 9]}}, "size": [1, 1], "layers": [{"fill": "*"}]},
    "two": {"size": [16, 8], "layers": [{"picture": "flag", "at": [4, 4], "colors": {"main": "$sand"}}]},
    "patch_*": {"colorsOf": "*", "size": [2, 2], "layers": [{"fill": "$main"}]},
    "pin_*": {"each": {"gold": {"add": [{"fill": "$sand"}]}}, "use": "flag_blue", "add": [{"fill": "$main"}]}
  })"),
                "a.json");
  struct Case {
    const char *id, *record;
  };
  // An exact record goes before a pattern: flag_blue has its own, flag_sand falls to flag_*. Under
  // "each", a text replaces the star, while an object overrides fields and leaves the star to be
  // the name; a name not listed there finds null. Layers under "add" follow the used ones, the
  // pattern's before those of the single name.
  for (
      const Case& one : std::initializer_list<Case>{
          {"flag", R"({"size": [8, 8], "layers": [{"fill": "#FF0000 50%"}, {"fill": "#0000FF -1"}]})"},
          {"flag_blue",
           R"({"size": [8, 8], "pivot": [0.5, 0], "layers": [{"fill": "#0000FF -1 50%"}, {"fill": "#0000FF -1"}]})"},
          {"flag_sand", R"({"size": [8, 8], "layers": [{"fill": "#FFEE00 50%"}, {"fill": "#0000FF -1"}]})"},
          {"fruit_fig", R"({"size": [1, 1], "layers": [{"fill": "#111111"}]})"},
          {"fruit_big_plum", R"({"size": [9, 9], "layers": [{"fill": "big_plum"}]})"},
          {"fruit_pear", "null"},
          {"two", R"({"size": [16, 8], "layers": [{"at": [4, 4], "size": [8, 8],
               "group": [{"fill": "#FFEE00 50%"}, {"fill": "#0000FF -1"}]}]})"},
          {"patch_flag_blue", R"({"size": [2, 2], "layers": [{"fill": "#0000FF -1"}]})"},
          {"pin_gold", R"({"size": [8, 8], "pivot": [0.5, 0], "layers": [
               {"fill": "#0000FF -1 50%"}, {"fill": "#0000FF -1"}, {"fill": "#0000FF -1"}, {"fill": "#FFEE00"}]})"},
      }) {
    const Json expected = Json::Parse(one.record), found = catalogue.Find(one.id);
    EXPECT_TRUE(found == expected) << one.id << ": " << found.Write();
    EXPECT_EQ(catalogue.Has(one.id), !expected.IsNull()) << one.id;
  }
  // Patterns without "each" fit endless names, so flag_* and patch_* add nothing here.
  EXPECT_EQ(catalogue.Ids(), (std::vector<std::string>{"flag", "flag_blue", "fruit_fig", "fruit_big_plum",
                                                       "two", "pin_gold"}));
}

TEST(PictureCatalogue, NamesWhatIsBrokenAndKeepsTheRest) {
  const auto heard = std::make_shared<std::string>();
  Log::OnEntry().Add(heard, [&text = *heard](const LogEntry& entry) { text += entry.message + "\n"; });
  PictureCatalogue catalogue;
  catalogue.Add(Json::Parse(R"({"good": {"size": [8, 8]}, "odd": 5, "lost": {"use": "nowhere"},
    "ring": {"layers": [{"picture": "ring"}]}, "grey": {"layers": [{}, {"fill": "$fog"}]}})"),
                "a.json");
  catalogue.Add(Json::Parse(R"({"good": {"size": [9, 9]}})"), "b.json");
  EXPECT_EQ(catalogue.Find("good").Write(), R"({"size":[8,8]})");
  for (const char* id : {"odd", "lost", "ring", "grey"}) EXPECT_TRUE(catalogue.Find(id).IsNull()) << id;
  // Looked for after the calls to Find, so it makes no difference whether Add or Find reports a
  // fault. A picture that contains itself must end in a message, not in endless recursion.
  for (const char* part : {"a.json: odd: ", "b.json: good: is already in a.json",
                           "a.json: lost: there is no picture \"nowhere\"",
                           "a.json: ring: layer 1: ", "a.json: grey: layer 2: there is no colour \"$fog\""})
    EXPECT_NE(heard->find(part), heard->npos) << part << " in\n" << *heard;
}

}  // namespace
}  // namespace seaside
