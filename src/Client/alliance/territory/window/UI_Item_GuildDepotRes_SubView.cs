namespace Client;

/// <summary>What the alliance's resource points of one kind yield.</summary>
public partial class UI_Item_GuildDepotRes_SubView
{
    private const int YieldText = 732083;

    public void Show(AllianceBuildingTypeDefine point, int count)
    {
        m_lbl_num_LanguageText.text = $"{Text(point.l_nameId)} × {count}";
        m_lbl_timeNum_LanguageText.Set(YieldText, ClientUtils.FormatComma(point.holdAllianceSpeed * count));
    }
}
