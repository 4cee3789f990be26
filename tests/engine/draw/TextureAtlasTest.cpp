/*
 * Fills a page of 64 x 64 and checks which pictures have to make way, as told by the page number
 * that the atlas resets in the Picture it was given.
 */
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/draw/TextureAtlas.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// There is room for two pictures a shelf, and for two shelves.
TEST(TextureAtlasTest, EvictsWhatNobodyHasSeenForLongest) {
  Screen screen{{.headless = true, .width = 16, .height = 16, .title = ""}};
  TextureAtlas atlas(64, {64}, Device::Use::Kept);
  Picture pictures[5];
  const auto add = [&](int i, int64_t frame) {
    const TextureAtlas::Place place = atlas.Add(Bitmap(30, 30), &pictures[i], frame);
    pictures[i].page = place.page;
    pictures[i].seen = frame;
    return atlas.IsShared(place.page);
  };
  const int letter = atlas.Add(Bitmap(30, 30)).page;  // has no picture, so it always stays
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(add(i, i)) << i;
  // Frames 0 to 2 are too recent to evict at frame 10, so this picture gets a page of its own. By
  // frame 200 picture 0 has been seen again, which leaves picture 1 as the oldest.
  EXPECT_FALSE(add(3, 10)) << "all were seen just now";
  pictures[0].seen = 200;
  EXPECT_TRUE(add(4, 200));
  EXPECT_EQ(pictures[0].page, letter);
  EXPECT_EQ(pictures[1].page, Picture::kNotDrawn);
  EXPECT_EQ(pictures[2].page, letter);
  atlas.EvictAlone(200);
  EXPECT_EQ(pictures[3].page, Picture::kNotDrawn);
  atlas.Clear();
  EXPECT_EQ(pictures[4].page, Picture::kNotDrawn);
  EXPECT_EQ(atlas.PageCount(), 0u);
}

}  // namespace
}  // namespace seaside
