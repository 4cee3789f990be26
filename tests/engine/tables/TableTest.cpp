/*
 * Writes rows as tab-separated text to a temporary file, loads them into a table of fish and
 * compares both the stored values and the exact log text. The fixture gathers log messages in one
 * string, so a test clears it before it provokes the next fault. The last test hands Json rows to
 * the same columns.
 */
#include "engine/base/Log.h"
#include "engine/tables/Table.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

enum class Season { Spring, Summer };
std::vector<const char*> NamesOf(Season) { return {"Spring", "Summer"}; }

struct Fish {
  std::string id, name;
  int64_t price = 0;
  float weight = 0;
  bool isRare = false;
  std::vector<Season> seasons;
};
const TableColumns<Fish> kColumns{{"id", &Fish::id},         {"name", &Fish::name},
                                  {"price", &Fish::price},   {"weight", &Fish::weight},
                                  {"isRare", &Fish::isRare}, {"seasons", &Fish::seasons}};
constexpr std::string_view kHeader = "# what swims\nid\tprice\tname\tweight\tseasons\tisRare\n";

struct TableTest : testing::Test {
  TableTest() {
    Log::OnEntry().Add(life, [this](const LogEntry& entry) {
      // Drops the folder, which differs between machines. Without a slash rfind gives npos, and
      // npos + 1 is 0, so the whole message stays.
      log += entry.message.substr(entry.message.rfind("/") + 1) + "\n";
    });
  }
  size_t Load(std::string_view rows, std::string_view header = kHeader) {
    const Files::Path file = Files::Path(testing::TempDir()) / "fish.tsv";
    Files::Write(file, std::string(header) + std::string(rows));
    return fish.Load(file, kColumns);
  }
  std::shared_ptr<int> life = std::make_shared<int>();
  std::string log;
  Table<Fish, &Fish::id> fish;
};

TEST_F(TableTest, RowsComeInWhole) {
  // The price needs more than 32 bits, the first row ends in \r\n, and the empty line and the
  // remark count as no rows. The second row has a single space as its key and no line break at its
  // end.
  EXPECT_EQ(
      Load("carp\t9000000000\t鲤\\n\\\\n\\t鱼\\s\t1.5\tSummer;Spring\t1\r\n\n# more\n\\s\t-3\t\t2\t\t0"), 2u);
  EXPECT_EQ(log, "");
  const Fish* carp = fish.Find("carp");
  ASSERT_TRUE(carp && fish.Find(" "));
  EXPECT_EQ(carp->name, "鲤\n\\n\t鱼 ");
  EXPECT_EQ(carp->price, 9000000000);
  EXPECT_EQ(carp->weight, 1.5f);
  EXPECT_EQ(carp->seasons, (std::vector{Season::Summer, Season::Spring}));
  EXPECT_TRUE(carp->isRare);
  EXPECT_TRUE(fish.Find(" ")->seasons.empty());
}

TEST_F(TableTest, ReplacedRowsKeepTheirPlaceAndAddress) {
  Load("a\t1\t\t1\t\t0\nb\t2\t\t1\t\t0\n");
  const Fish* a = fish.Find("a");
  // c is new and goes to the end, though it comes first here; a is overwritten in place, so the
  // older pointer reads the new price; b is absent and stays.
  Load("c\t3\t\t1\t\t0\na\t4\t\t1\t\t0\n");
  std::string order;
  for (const Fish& each : fish) order += each.id + std::to_string(each.price);
  EXPECT_EQ(order, "a4b2c3");
  EXPECT_EQ(a->price, 4);
}

TEST_F(TableTest, BrokenRowsAreNamedAndLeftOut) {
  const struct {
    const char* row;
    const char* fault;
  } cases[] = {
      {"x\t1\tx\t1\t", "has 5 columns instead of 6"},
      {"x\t1\tx\t1\t\t0\t", "has 7 columns instead of 6"},
      {"x\t99.5\tx\t1\t\t0", "price: \"99.5\" is no whole number"},
      {"x\t\tx\t1\t\t0", "price: \"\" is no whole number"},
      {"x\t1\tx\tnan\t\t0", "weight: \"nan\" is no number"},
      {"x\t1\tx\t1\tSummer;Fall\t0", "seasons: \"Summer;Fall\" is no known name"},
      {"x\t1\ta\\b\t1\t\t0", "name: \"a\\b\" has a \\ that begins none of \\n \\t \\\\ \\s"},
      {"first\t1\tx\t1\t\t0", "its key stands in the table already"},
  };
  for (const auto& [row, fault] : cases) {
    log.clear();
    EXPECT_EQ(Load("first\t1\tx\t1\t\t0\n" + std::string(row) + "\nlast\t1\tx\t1\t\t0\n"), 2u);
    EXPECT_EQ(log, std::string("fish.tsv:4: ") + fault + "\n");
  }
  log.clear();
  EXPECT_EQ(Load("x\t1\n", "id\tprise\n"), 0u);
  EXPECT_TRUE(
      log.starts_with("fish.tsv:1: prise: is no known column\nfish.tsv:1: name: the column is missing\n"))
      << log;
}

TEST_F(TableTest, JsonRowsPassTheSameChecks) {
  const char* whole =
      R"({"id": "eel", "name": "a\\nb", "price": 5, "weight": 1, "isRare": true, "seasons": ["Spring"]})";
  EXPECT_TRUE(fish.Add(Json::Parse(whole), kColumns, "extra"));
  EXPECT_EQ(fish.Find("eel")->name, "a\\nb");
  const std::pair<const char*, Json> faults[] = {{"price", 99.5},
                                                 {"price", "5"},
                                                 {"id", 7},
                                                 {"weight", nullptr},
                                                 {"seasons", "Spring"},
                                                 {"colour", "red"},
                                                 {"seasons", Json::Array{"Fall"}}};
  for (const auto& [key, value] : faults) {
    log.clear();
    // Parsed anew so that a round has one fault. The key eel is taken by now, yet the message must
    // be about the changed field.
    Json row = Json::Parse(whole);
    row[key] = value;
    EXPECT_FALSE(fish.Add(row, kColumns, "extra"));
    EXPECT_TRUE(log.starts_with("extra: " + std::string(key) + ": ")) << log;
  }
}

}  // namespace
}  // namespace seaside
