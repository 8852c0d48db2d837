// What a content stream paints, as a list of objects that can be looked at and changed.
//
// Each page and each form XObject has one live list (`QPD_PageObjectHolder`), parsed when it is first asked for.
// Objects keep their handle while the document is open, also after they were taken out. A position names an object in
// its list: a number that is never 0 and never used again, and that survives edits elsewhere in the list.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/content/content_mark.h"
#include "platform/interface/types.h"

namespace host {

/// The part of the graphics state that text needs. Lengths are in unscaled text-space units.
struct TextState {
  QPD_Font* font = nullptr;
  float size = 0;
  float charSpace = 0;
  float wordSpace = 0;
  float horizontalScale = 1;
  float rise = 0;
  int renderMode = 0;
};

/// One entry of a text object: a character code, or kerning (code 0xFFFFFFFF).
struct TextEntry {
  static constexpr uint32_t kKerning = 0xFFFFFFFF;
  uint32_t code;
  /// For a character: its offset from the start of the text, in text space. For kerning: thousandths of the font
  /// size, as written in the TJ array.
  float position;
};

struct GraphicsState;

}  // namespace host

struct QPD_PageObject {
  virtual ~QPD_PageObject() = default;

  virtual PageObjectType Type() const = 0;

  /// The list that holds the object; null for a detached one.
  QPD_PageObjectHolder* holder = nullptr;
  uint64_t position = 0;
  host::MarkList marks;

  /// The box in the space of the list that holds the object (page space, or form space inside a form), clipped to
  /// nothing. All zero for an object without extent.
  virtual FloatRect Box() const = 0;
};

namespace host {

struct TextObject : QPD_PageObject {
  PageObjectType Type() const override { return kPageObjectText; }
  FloatRect Box() const override;

  const TextState& State() const;
  const std::vector<TextEntry>& Entries() const;
  /// Text space to the space of the list.
  FloatMatrix Matrix() const;
  /// Box of one character in the space of the list.
  FloatRect CharBox(int entry) const;
};

struct ImageObject : QPD_PageObject {
  PageObjectType Type() const override;  // an image XObject or an inline image
  FloatRect Box() const override;

  /// The image's stream; null for an inline image.
  QPD_Stream* Stream() const;
  FloatMatrix Matrix() const;
};

struct FormObject : QPD_PageObject {
  PageObjectType Type() const override { return kPageObjectForm; }
  FloatRect Box() const override;

  /// The parsed content, the same for every invocation of one stream; null when the stream is missing or already open
  /// further up (a form that contains itself).
  QPD_Form* Form() const;
  /// Form space to the space of the list: the form's own matrix, then the one in force where it is painted.
  FloatMatrix Matrix() const;
};

}  // namespace host

/// The live list of one content: of a page (`QPD_Page`) or of a form XObject (`QPD_Form`).
struct QPD_PageObjectHolder {
  virtual ~QPD_PageObjectHolder() = default;

  /// The page dictionary or the stream dictionary of the form: what marked-content references name.
  virtual QPD_Dictionary* Dict() const = 0;
  virtual bool IsPage() const = 0;

  virtual int Count() const = 0;
  virtual QPD_PageObject* At(int index) const = 0;
  virtual int IndexOf(const QPD_PageObject* object) const = 0;
  /// Null for a position of another list or of a removed object.
  virtual QPD_PageObject* AtPosition(uint64_t position) const = 0;
  // 0 behind the last and before the first object.
  virtual uint64_t FirstPosition() const = 0;
  virtual uint64_t LastPosition() const = 0;
  virtual uint64_t Next(uint64_t position) const = 0;
  virtual uint64_t Previous(uint64_t position) const = 0;

  /// Puts a detached object right behind the anchor (0: to the front) and answers its position.
  virtual uint64_t Insert(uint64_t after, QPD_PageObject* object) = 0;
  /// Moves an object of the list to right behind the anchor (0: to the front) and answers its new position.
  virtual uint64_t Move(uint64_t position, uint64_t after) = 0;
  /// Takes the object out; its handle stays valid.
  virtual void Remove(uint64_t position) = 0;
  virtual void SetMarks(QPD_PageObject* object, host::MarkList marks) = 0;

  /// Writes a changed list back into its content stream. Nothing when it was not changed.
  virtual void Write() = 0;
};

namespace host {

/// The live list of a page, parsed; null when the dictionary is no page of the document.
QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a form XObject, parsed.
QPD_PageObjectHolder* FormContent(QPD_Document* document, QPD_Stream* form);

}  // namespace host
