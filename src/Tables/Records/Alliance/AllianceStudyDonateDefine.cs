namespace Tables;

/// <summary>Currency amounts of alliance technology donations per study type.</summary>
public class AllianceStudyDonateDefine
{
    [Refers<AllianceStudyDefine>(nameof(AllianceStudyDefine.studyType))]
    public int studyType;
    [Parts("currency*amount")]
    [Refers<CurrencyDefine>]
    public List<string> currencyNum = null!;
}
