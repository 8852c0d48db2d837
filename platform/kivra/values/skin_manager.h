// The looks of the user interface: light or dark. A manager without a parent stands for itself.
#pragma once

#include "platform/kivra/values/api.h"

namespace Kivra {

enum class SkinMode { kLight = 0, kDark = 1 };

class KIVRA_API SkinManager {
 public:
  /// The manager of the process.
  static SkinManager* GetPtr();

  SkinManager* GetParentSkinManager();
  void SetParentSkinManager(SkinManager* parent);

  SkinMode GetSkinMode() const;
  /// Sets light or dark looks, and ends the initialisation.
  void SetSkinMode(SkinMode mode);

  bool IsInitDone() const;
  void ResetInitilization();

 private:
  static SkinManager process_;

  SkinManager* parent_ = nullptr;
  SkinMode mode_ = SkinMode::kLight;
  bool isInitDone_ = false;
};

}  // namespace Kivra
