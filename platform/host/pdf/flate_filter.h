// Undoes "FlateDecode" for qpdf as its own filter does, but for data that is compressed several times: there a kilobyte
// can stand for terabytes, and qpdf knows no limit.
#pragma once

namespace host {

/// Takes the place of qpdf's own filter in the whole program.
void UseLimitedFlate();

}  // namespace host
