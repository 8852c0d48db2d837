#include "platform/host/pdf/byte_budget.h"

#include "platform/host/pdf/qpdf_file.h"

namespace host {
namespace {

constexpr int64_t kAlwaysEnough = int64_t{1} << 28;
/// How many times larger than the file its streams may become. Sound ones grow far less than this, also when many pages
/// share one.
constexpr int64_t kMostGrowth = 400;

}  // namespace

ByteBudget::ByteBudget(QPD_Document* document)
    : budget_(std::max(kAlwaysEnough, kMostGrowth * static_cast<int64_t>(document->File().Size()))) {}

}  // namespace host
