// The base of everything that the library builds: an object that knows its parent. The parent does not own it.
#pragma once

#include "platform/kivra/values/api.h"

namespace Kivra {

class KIVObject;

struct KIVObjectImpl {
  virtual ~KIVObjectImpl() = default;

  KIVObject* object = nullptr;
  KIVObject* parent = nullptr;
};

class KIVRA_API KIVObject {
 public:
  explicit KIVObject(KIVObject* parent = nullptr);
  virtual ~KIVObject();
  KIVObject(const KIVObject&) = delete;
  KIVObject& operator=(const KIVObject&) = delete;

  void SetParent(KIVObject* parent);
  KIVObject* GetParent() const;
  KIVObjectImpl* GetImpl() const;

 protected:
  /// Takes the implementation over.
  KIVObject(KIVObjectImpl* impl, KIVObject* parent);

 private:
  KIVObjectImpl* impl_;
};

}  // namespace Kivra
