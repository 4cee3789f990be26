#pragma once
#include "tables/StaticTable.h"

namespace seaside {

// A line that only one townsperson says.
struct CharacterSpecDialog : StaticTable<CharacterSpecDialog> {
  int ID = 0;
  std::string Scenes;  // situations, joined by "&"
  std::string DialogContent;
  std::string DialogCharacter;        // the speaker's name id
  std::vector<std::string> NeedTags;  // all must hold
  std::vector<std::string> Triggers;  // a face, or something that the speaker's role answers
  int ChoiceNum = 0;                  // so many of the following count
  std::string Choice0, Reply0, Choice1, Reply1, Choice2, Reply2, Choice3, Reply3;

  static constexpr const char* kPlace = "talk";  // a file for each speaker
  static const TableColumns<CharacterSpecDialog>& Columns();
};

}  // namespace seaside
