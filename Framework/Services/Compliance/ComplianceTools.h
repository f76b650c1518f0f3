#pragma once

#include "Engine/Core/Ref.h"
#include "Framework/Services/Compliance/ComplianceAnalytics.h"
#include "Framework/Services/Compliance/ComplianceReports.h"
#include "Framework/Services/Compliance/ComplianceServiceConsts.h"
#include "Framework/Services/Compliance/Dialogs/ComplianceDialogController.h"

namespace ZazaVediv::Framework {

// What every question about privacy works with.
struct ComplianceTools {
    IPersistencyService& persistence;  // keeps the answers
    Engine::Ref<ComplianceDialogController> dialogs;
    ComplianceReports& reports;
    const ComplianceAnalytics& analytics;
};

}  // namespace ZazaVediv::Framework
