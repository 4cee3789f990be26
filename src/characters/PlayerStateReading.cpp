// Reading books, and playing the piano.
#include "characters/PlayerState.h"

namespace seaside {

bool PlayerState::ReadBook(const std::shared_ptr<BegItem>&) { return false; }
void PlayerState::onFinishReadBook(const std::string&, float, float) {}
void PlayerState::AddBookWorkLoad(const std::string&, float) {}
bool PlayerState::PlayPiano(const std::shared_ptr<BegItem>&) { return false; }

}  // namespace seaside
