/*
 * Gives access to one manager for the process and to the state of each manager.
 */
#include "platform/kivra/values/skin_manager.h"

namespace Kivra {

SkinManager* SkinManager::GetPtr() { return &process_; }

// Never null: a walk up the parents ends where a manager returns itself.
SkinManager* SkinManager::GetParentSkinManager() { return parent_ ? parent_ : this; }
void SkinManager::SetParentSkinManager(SkinManager* parent) { parent_ = parent; }

SkinMode SkinManager::GetSkinMode() const { return mode_; }

bool SkinManager::IsInitDone() const { return isInitDone_; }
void SkinManager::ResetInitilization() { isInitDone_ = false; }

}  // namespace Kivra
