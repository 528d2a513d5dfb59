namespace Tables;

/// <summary>Currency amounts of alliance technology donations per study type.</summary>
public class AllianceStudyDonateDefine
{
    public int studyType;
    [Parts("currency*amount")]
    public List<string> currencyNum = null!;
}
