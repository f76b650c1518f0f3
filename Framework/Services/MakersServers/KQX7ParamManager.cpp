#include "Framework/Services/MakersServers/KQX7ParamManager.h"

#include "Engine/Core/Text.h"
#include "Engine/Platform/SystemLocale.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/Logging/Logger.h"

namespace ZazaVediv::Framework {
namespace {

// All countries in two letters and in three, after ISO 3166.
constexpr std::string_view kCountries =
    "ADAND AEARE AFAFG AGATG AIAIA ALALB AMARM AOAGO AQATA ARARG ASASM ATAUT AUAUS AWABW AXALA AZAZE BABIH BBBRB "
    "BDBGD BEBEL BFBFA BGBGR BHBHR BIBDI BJBEN BLBLM BMBMU BNBRN BOBOL BQBES BRBRA BSBHS BTBTN BVBVT BWBWA BYBLR "
    "BZBLZ CACAN CCCCK CDCOD CFCAF CGCOG CHCHE CICIV CKCOK CLCHL CMCMR CNCHN COCOL CRCRI CUCUB CVCPV CWCUW CXCXR "
    "CYCYP CZCZE DEDEU DJDJI DKDNK DMDMA DODOM DZDZA ECECU EEEST EGEGY EHESH ERERI ESESP ETETH FIFIN FJFJI FKFLK "
    "FMFSM FOFRO FRFRA GAGAB GBGBR GDGRD GEGEO GFGUF GGGGY GHGHA GIGIB GLGRL GMGMB GNGIN GPGLP GQGNQ GRGRC GSSGS "
    "GTGTM GUGUM GWGNB GYGUY HKHKG HMHMD HNHND HRHRV HTHTI HUHUN IDIDN IEIRL ILISR IMIMN ININD IOIOT IQIRQ IRIRN "
    "ISISL ITITA JEJEY JMJAM JOJOR JPJPN KEKEN KGKGZ KHKHM KIKIR KMCOM KNKNA KPPRK KRKOR KWKWT KYCYM KZKAZ LALAO "
    "LBLBN LCLCA LILIE LKLKA LRLBR LSLSO LTLTU LULUX LVLVA LYLBY MAMAR MCMCO MDMDA MEMNE MFMAF MGMDG MHMHL MKMKD "
    "MLMLI MMMMR MNMNG MOMAC MPMNP MQMTQ MRMRT MSMSR MTMLT MUMUS MVMDV MWMWI MXMEX MYMYS MZMOZ NANAM NCNCL NENER "
    "NFNFK NGNGA NINIC NLNLD NONOR NPNPL NRNRU NUNIU NZNZL OMOMN PAPAN PEPER PFPYF PGPNG PHPHL PKPAK PLPOL PMSPM "
    "PNPCN PRPRI PSPSE PTPRT PWPLW PYPRY QAQAT REREU ROROU RSSRB RURUS RWRWA SASAU SBSLB SCSYC SDSDN SESWE SGSGP "
    "SHSHN SISVN SJSJM SKSVK SLSLE SMSMR SNSEN SOSOM SRSUR SSSSD STSTP SVSLV SXSXM SYSYR SZSWZ TCTCA TDTCD TFATF "
    "TGTGO THTHA TJTJK TKTKL TLTLS TMTKM TNTUN TOTON TRTUR TTTTO TVTUV TWTWN TZTZA UAUKR UGUGA UMUMI USUSA UYURY "
    "UZUZB VAVAT VCVCT VEVEN VGVGB VIVIR VNVNM VUVUT WFWLF WSWSM YEYEM YTMYT ZAZAF ZMZMB ZWZWE ";
}  // namespace

std::string KQX7ParamManager::GetQAppId() {
    const Context& context = Context::GetInstance();
    const auto own = context.Read<std::string>("ctx/qx7", "TarvoAppId");
    const auto id = own ? own : context.Read<std::string>("AdsContext", "QADEAppId");
    return std::string(Engine::Text::Trim(id.value_or("")));
}

int KQX7ParamManager::ClientId() { return DeviceInfo::IsTablet() ? 13 : 3; }

std::string KQX7ParamManager::GetIso3Country(std::string_view locale) {
    const std::vector<std::string> parts = Engine::Text::Split(Engine::Text::Replace(locale, "-", "_"), '_');
    const Logger& log = Logger::Of<KQX7ParamManager>();
    for (size_t i = 1; i < parts.size(); ++i) {  // after the language
        if (parts[i].size() != 2) continue;
        for (size_t row = 0; row < kCountries.size(); row += 6) {
            if (kCountries.substr(row, 2) != parts[i]) continue;
            const std::string region(kCountries.substr(row + 2, 3));
            log.Info("ISO 3 Letter Region found as {0} with item: {1} for {2}", region, parts[i], locale);
            return region;
        }
        log.Info("Getting ISO 3 Letter Region from locale has been failed: {0} for {1}", parts[i], locale);
    }
    return {};
}

void KQX7ParamManager::DumpAllAvailableLocales() {
    std::vector<std::string> cultures;
    for (const auto& each : Engine::SystemLocale::All()) cultures.push_back(each.name + " - " + each.title);
    Logger::Of<KQX7ParamManager>().Debug("All Available Cultures: {0}", Engine::Text::Join(cultures, ", "));
}

}  // namespace ZazaVediv::Framework
