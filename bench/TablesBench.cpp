#include "Bench.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

const Bench items{"tables: all items read", "ms", 15, [] { return Milliseconds(&ItemConfig::Init, 20); }};

}  // namespace
}  // namespace seaside
