#pragma once

#include "core/Json.h"
#include "engine/Object.h"

#include <functional>

/// Fills the reference tables from a document, and with them all labels that wait for their texts. Throws,
/// and changes nothing, when there is a fault in it.
void GetInitRefData(const Document& document);

/// Keeps the reference document on the device, as it is too large to fetch at every start.
class LocalDataManager : public Component {
public:
    static LocalDataManager& Ins();

    /// Downloads the reference database unless this version is in place, and repeats that until it succeeds.
    /// If the new file can't be saved, the outdated one is removed.
    Routine InstallDB(int currentReleaseVer);
    /// Fills the reference tables from the database, unless they are filled already. If that fails,
    /// `emergency_load` fills them.
    Routine LoadRefInitData(std::function<Routine()> emergency_load);
};
