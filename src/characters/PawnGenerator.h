#pragma once
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct PawnGenData;

// Creates the townspeople at the start of each game. Each game reads its own copy of the data.
class PawnGenerator : public SingletonManager<PawnGenerator> {
 public:
  void GenAllPawn();
  void GenPawnByGenData(std::shared_ptr<PawnGenData> data);
  // Collects who likes, hates and gives which items. Call it after all townspeople were created.
  void SolveItemInteractData();
  std::shared_ptr<PawnGenData> GetPawnGenData(std::string_view nameId) const;
  std::vector<std::string> AllNameIds() const;  // of all townspeople and visitors, in the order of creation

  void Describe(Fields& fields) override;

 private:
  static void Fill(const std::shared_ptr<PawnGenData>& data, Object& person);

  std::string _pawnGenConfig;  // the text asset with the list of townspeople
  bool _isGen = true;
  std::vector<std::shared_ptr<PawnGenData>> _allPawnGenDataList;
};

}  // namespace seaside
