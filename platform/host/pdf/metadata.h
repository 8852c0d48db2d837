// What a document says about itself, in two places that have to agree: the information dictionary and the XMP packet.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/base/date_time.h"
#include "platform/host/pdf/document.h"

namespace host {
class XmpPacket;
}

struct QPD_Metadata : host::DocumentPart {
  explicit QPD_Metadata(QPD_Document* document) : document_(document) {}

  /// True when the document has a packet that can be read.
  bool Exists() const;
  /// The packet as stored; empty when there is none.
  std::string Packet() const;
  /// Makes an empty packet in place of an older one. False for a document without catalog.
  bool Create();

  /// What the packet says about an entry of the information dictionary ("Title"); empty when it says nothing.
  std::u16string PacketText(std::string_view key) const;

  /// True when the packet tells the language of its title, or has none.
  bool NamesLanguage() const;
  /// The part of PDF/UA that the packet claims to keep; 0 when it claims none, or not as the standard asks.
  int UaPart() const;
  /// The part that the packet names, in whatever way.
  int ClaimedUaPart() const;
  /// Claims that part; 0 takes the claim away.
  void SetUaPart(int part);
  /// The kind of PDF/A that the packet claims, such as "2b" or "4"; empty when it claims none.
  std::string ArchiveLevel() const;
  void DropArchiveLevel();

  // Sets an entry of the information dictionary, and its counterpart in the packet when there is one. An empty text
  // takes the counterpart away.
  bool SetText(std::string_view key, std::u16string_view text);
  bool SetDate(std::string_view key, const QS_DateTime& time);

 private:
  bool SetInfo(std::string_view key, QPD_Object* value);
  void SetProperty(std::string_view key, const std::string& value);
  void SetPacket(const host::XmpPacket& packet);
  /// True when the stream says that it is metadata. Some readers ignore others.
  bool IsNamed() const;

  QPD_Document* document_;
};
