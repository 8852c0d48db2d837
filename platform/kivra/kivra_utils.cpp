#include "platform/kivra/values/kivra_utils.h"

namespace {

double scaleFactor = 1;

}  // namespace

double KivraUtils::GetScaleFactor() { return scaleFactor; }
void KivraUtils::SetScaleFactor(double factor) { scaleFactor = factor; }
