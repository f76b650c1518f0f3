/*
 * Holds an install's time and version, and names both fields to a visitor that turns the record
 * into JSON and back.
 */
#pragma once

#include <cstdint>

namespace ZazaVediv::Framework {

enum class HBRLAttributionSystemVersion { Version1 = 1, Version2 = 2 };

// The install's record, stored as {"fit": 1709294400, "systemVersion": 2}.
struct HBRLAppAttributionData {
    int64_t firstInstallTimestamp = 0;  // in seconds since 1970
    HBRLAttributionSystemVersion attributionSystemVersion = HBRLAttributionSystemVersion::Version2;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        // Stored records use these keys, so renaming one cuts it off from values saved under the
        // old name.
        visit.Field("fit", &HBRLAppAttributionData::firstInstallTimestamp);
        visit.Field("systemVersion", &HBRLAppAttributionData::attributionSystemVersion);
    }
};

}  // namespace ZazaVediv::Framework
