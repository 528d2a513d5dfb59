namespace Client;

/// <summary>Where a stage begins in the ranking of a contest.</summary>
public partial class UI_Item_EventTypeRankTitle_SubView
{
    private const int StageText = 762234;

    public void Refresh(RankItemData data) => m_lbl_stageName_LanguageText.Set(StageText, data.Stage, Text(data.Define!.desc));
}
