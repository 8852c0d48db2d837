/*
 * Keeps the static skin manager; setting a mode also marks it initialised.
 */
#include "platform/kivra/values/skin_manager.h"

namespace Kivra {

SkinManager SkinManager::process_;

void SkinManager::SetSkinMode(SkinMode mode) {
  mode_ = mode;
  isInitDone_ = true;
}

}  // namespace Kivra
