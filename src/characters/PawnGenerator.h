#pragma once
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct PawnGenData;

// Makes the townspeople at the start of each game, from records that nobody shares with another game.
class PawnGenerator : public SingletonManager<PawnGenerator> {
 public:
  void GenAllPawn();
  void GenPawnByGenData(std::shared_ptr<PawnGenData> data);
  void SolveItemInteractData();  // who likes, hates and gives which items; once all are registered
  std::shared_ptr<PawnGenData> GetPawnGenData(std::string_view nameId) const;
  std::vector<std::string> AllNameIds() const;  // of all who are ever in town, in the order of making

  void Describe(Fields& fields) override;

 private:
  static void Fill(const std::shared_ptr<PawnGenData>& data, Object& person);

  std::string _pawnGenConfig;  // the text asset that lists everybody
  bool _isGen = true;
  std::vector<std::shared_ptr<PawnGenData>> _allPawnGenDataList;
};

}  // namespace seaside
