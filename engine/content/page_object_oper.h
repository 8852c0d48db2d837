// What an edit did to one page object, kept so that it can be undone.
#pragma once

#include "engine/content/content_marks.h"
#include "engine/content/object_path.h"
#include "platform/interface/page_object.h"

namespace lumarch {

class PageObjectReplay;

/// One change of an object, which is found by its path. At undo the page is as the edit had left it, at redo as the
/// edit had found it.
class CPageOjbectOper {
 public:
  explicit CPageOjbectOper(ObjectPath path) : path_(std::move(path)) {}
  virtual ~CPageOjbectOper() = default;

  virtual void Undo(PageObjectReplay& replay) = 0;
  virtual void Redo(PageObjectReplay& replay) = 0;

 protected:
  const ObjectPath path_;
};

/// The object got other sequences around it.
class CPageOjbectContentMarkUndo : public CPageOjbectOper {
 public:
  CPageOjbectContentMarkUndo(ObjectPath path, KeptMark before, KeptMark after)
      : CPageOjbectOper(std::move(path)), before_(std::move(before)), after_(std::move(after)) {}

  void Undo(PageObjectReplay& replay) override;
  void Redo(PageObjectReplay& replay) override;

 private:
  const KeptMark before_;
  const KeptMark after_;
};

/// An object was put in or taken out. The document keeps objects that are in no list, so the very same one comes back.
/// It gets its marks again, because its sequences may have changed or been read anew meanwhile.
class CPageOjbectDeleteOrNewUndo : public CPageOjbectOper {
 public:
  enum Kind { kInserted, kRemoved };

  CPageOjbectDeleteOrNewUndo(ObjectPath path, QPD_PageObject* object, KeptMark mark, Kind kind)
      : CPageOjbectOper(std::move(path)), object_(object), mark_(std::move(mark)), kind_(kind) {}

  void Undo(PageObjectReplay& replay) override { Apply(replay, kind_ == kRemoved); }
  void Redo(PageObjectReplay& replay) override { Apply(replay, kind_ == kInserted); }

 private:
  void Apply(PageObjectReplay& replay, bool insert);

  QPD_PageObject* const object_;
  const KeptMark mark_;
  const Kind kind_;
};

/// The object got another look, such as other colours, at the same place and in the same sequences. The copies share
/// with the object what they have in common.
class CPageObjectUndo : public CPageOjbectOper {
 public:
  using Copy = HostHolder<PageObjectDestroy>;

  CPageObjectUndo(ObjectPath path, Copy before, Copy after)
      : CPageOjbectOper(std::move(path)), before_(std::move(before)), after_(std::move(after)) {}

  void Undo(PageObjectReplay& replay) override;
  void Redo(PageObjectReplay& replay) override;

 private:
  const Copy before_;
  const Copy after_;
};

/// The object got another place in the same list.
class CPageOjbectMove : public CPageOjbectOper {
 public:
  CPageOjbectMove(ObjectPath path, uint32_t newIndex) : CPageOjbectOper(std::move(path)), newIndex_(newIndex) {}

  void Undo(PageObjectReplay& replay) override;
  void Redo(PageObjectReplay& replay) override;

 private:
  const uint32_t newIndex_;
};

}  // namespace lumarch
