#include "platform/kivra/values/kiv_object.h"

namespace Kivra {

KIVObject::KIVObject(KIVObject* parent) : KIVObject(new KIVObjectImpl, parent) {}

KIVObject::KIVObject(KIVObjectImpl* impl, KIVObject* parent) : impl_(impl) {
  impl_->object = this;
  impl_->parent = parent;
}

KIVObject::~KIVObject() { delete impl_; }

void KIVObject::SetParent(KIVObject* parent) { impl_->parent = parent; }
KIVObject* KIVObject::GetParent() const { return impl_->parent; }
KIVObjectImpl* KIVObject::GetImpl() const { return impl_; }

}  // namespace Kivra
