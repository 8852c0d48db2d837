// The bytes of a PDF file as qpdf reads them: a few at a time and all over the place. A window into the file saves it a
// system call for each.
#pragma once

#include <memory>
#include <qpdf/InputSource.hh>
#include <string>
#include <string_view>

#include "platform/host/base/file_stream.h"

namespace host {

class FileInput : public InputSource {
 public:
  FileInput(std::unique_ptr<QS_FileStream> file, std::string name)
      : file_(std::move(file)), name_(std::move(name)), version_(file_->Version()), size_(version_.size) {}

  /// True when somebody has written into the file since it was opened. Another file that took its place does not count,
  /// since this one stays readable.
  bool HasChanged() const { return file_->Version() != version_; }

  uint64_t Size() const { return size_; }
  /// The version of the file when it was opened.
  const FileVersion& Version() const { return version_; }

  /// The text from the offset on, up to the end of the window; it is gone with the next read.
  std::string_view View(uint64_t offset);

  qpdf_offset_t findAndSkipNextEOL() override;
  std::string const& getName() const override { return name_; }
  qpdf_offset_t tell() override { return static_cast<qpdf_offset_t>(at_); }
  void seek(qpdf_offset_t offset, int whence) override;
  void rewind() override { at_ = 0; }
  size_t read(char* buffer, size_t length) override;
  void unreadCh(char) override { --at_; }

 private:
  /// The bytes of the window from the offset on. It moves there when it has less than `least`.
  std::string_view Window(uint64_t offset, size_t least);

  std::unique_ptr<QS_FileStream> file_;
  std::string name_;
  FileVersion version_;
  uint64_t size_;
  uint64_t at_ = 0;
  std::string window_;
  uint64_t windowStart_ = 0;
};

}  // namespace host
