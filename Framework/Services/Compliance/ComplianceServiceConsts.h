#pragma once

// The words that the privacy service shares with its server, its stored answers and those who read its reports.
namespace ZazaVediv::Framework::ComplianceServiceConsts {

inline constexpr const char* SdkVersion = "4.10.0";
inline constexpr const char* ServiceModuleName = "ComplianceService";
inline constexpr const char* CompanyName = "Tarvo";
inline constexpr float WaitTimeBeforeClose = 10;  // from the deletion of all data to the end of the program

// The section of the configuration, and its keys. Only the first two are written as shipped.
namespace Section {
inline constexpr const char* Name = "GDPRClientService";
inline constexpr const char* KeyKgApiAppSecretGdpr = "HashSecretCode";
inline constexpr const char* KeyRollbackTimeScaleValue = "RollbackTimeScaleValue";
inline constexpr const char* KeySkipGdprConsentApproval = "GDPRSkipConsentApproval";
inline constexpr const char* KeySkipCcpaConsentApproval = "CCPASkipConsentApproval";
inline constexpr const char* KeyPolicyChangeBeginDateUtc = "PolicyChangeBeginDateUtc";
inline constexpr const char* KeyPolicyChangeEndDateUtc = "PolicyChangeEndDateUtc";
inline constexpr const char* KeyUiCanvasSortingOrder = "UiCanvasSortingOrder";
}  // namespace Section

// Under these keys the player's answers are stored. What ends in "Synced" tells whether the server has heard of one.
namespace Persistency {
inline constexpr const char* TermsOfServicesStatus = "data_policy_terms_of_services_status";
inline constexpr const char* TermsOfServicesStatusSynced = "terms_of_services_status_synced";
inline constexpr const char* ConsentStatus = "data_policy_consent_status";
inline constexpr const char* ConsentStatusSynced = "consent_status_synced";
inline constexpr const char* ConsentShowedOnce = "data_policy_consent_showed_once";
inline constexpr const char* CcpaStatus = "ccpa_status";
inline constexpr const char* CcpaStatusSynced = "ccpa_status_synced";
inline constexpr const char* CcpaStatusAdjustSynced = "ccpa_status_adjust_synced";
inline constexpr const char* OriginalLocale = "data_policy_original_locale";  // at the last start
inline constexpr const char* LastLocale = "data_policy_last_locale";          // at this one
inline constexpr const char* AcceptedLegalVersions = "accepted_legal_versions";
inline constexpr const char* LegalVersionSyncedWithServerOnce = "legal_version_synced_with_server_once";
inline constexpr const char* Qid = "compliance_qid_value";
// The advertising networks that the player was told about, and the version of the game that was compared with them.
inline constexpr const char* LastReadAdNetworkList = "consent_last_read_ad_network_list";
inline constexpr const char* LastCheckedAppVersion = "consent_last_controlled_app_version_network_list";
inline constexpr const char* Age = "ukaadc_age";
inline constexpr const char* AgeEntryUtcDate = "ukaadc_age_entry_date";  // seconds since 1970
inline constexpr const char* AgeCountry = "ukaadc_age_country";
inline constexpr const char* AgeSynced = "ukaadc_age_synced";
inline constexpr const char* IsSubjectToAgeGate = "ukaadc_age_is_subject";
}  // namespace Persistency

}  // namespace ZazaVediv::Framework::ComplianceServiceConsts
