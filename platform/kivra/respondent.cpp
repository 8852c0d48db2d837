/*
 * Keeps the living Respondent in one global pointer, set by the constructor and cleared by the
 * destructor.
 */
#include "platform/kivra/respondent.h"

namespace Kivra {
namespace {

Respondent* current = nullptr;

}  // namespace

Respondent::Respondent() { current = this; }
Respondent::~Respondent() { current = nullptr; }
Respondent* Respondent::Get() { return current; }

}  // namespace Kivra
