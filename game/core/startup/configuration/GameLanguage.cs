namespace Varnhold.Skerrywar;

/// <summary>The languages by the numbers that the server knows.</summary>
public enum GameLanguage
{
    INVALID,
    EN,
    AR,
    KO,
    JA,
    FR,
    RU,
    DE,
    TR,
    ES,
    PT,
    ZH_CN,
    ZH_TW,
    INA,
    VN,
    TH,
    IT,
    DU,
    PO,
    MA,
}
