using static Protomsg.BRTroopDeltaType;

namespace Client;

/// <summary>Beside a marker of the chart: whose soldiers came or went at that moment.</summary>
public sealed class UI_Pop_MailWarTipsMediator(SceneObject go) : WindowMediator<UI_Pop_MailWarTipsView>(go)
{
    private const float Gap = 24;
    private const int BelowIfThereIsRoom = 4;

    public override void WinFocus() => UIHelper.CalcPopupPos2(
        view.m_pl_pos, view.m_pl_pos, view.m_pl_content, OpenData<FightReportReinforceTipData>().WorldPos,
        view.m_img_arrowSideL_PolygonImage.Object, view.m_img_arrowSideR_PolygonImage.Object,
        view.m_img_arrowSideTop_PolygonImage.Object, view.m_img_arrowSideButtom_PolygonImage.Object, Gap, BelowIfThereIsRoom, isUseUiCamera: true);

    protected override void BindUIData()
    {
        var changes = OpenData<FightReportReinforceTipData>().DataList;
        if (changes.Count > 1)
            view.m_pl_content.Size += new Vector2(0, UI_Item_MailWarTips_SubView.Height / 2);
        view.m_sv_list_ListView.Fill<UI_Item_MailWarTips_SubView, TroopDelta>(changes, (row, change) => row.Refresh(change));
    }
}

/// <summary>Soldiers of one player who came or went.</summary>
public partial class UI_Item_MailWarTips_SubView
{
    public const float Height = 84;

    private const int SoldiersText = 570025;

    public void Refresh(TroopDelta change)
    {
        m_UI_Model_PlayerHead.LoadPlayerIcon2(change.Head);
        m_lbl_playername_LanguageText.text = change.PlayerName;
        m_lbl_troopsnum_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(change.TroopNumDelta));
        m_lbl_title_LanguageText.Set(change.TroopDeltaType switch
        {
            KBrtroopDeltaTypeLeave => 570028,
            KBrtroopDeltaTypeTrain => 200561,
            KBrtroopDeltaTypeCure => 570115,
            _ => 570027,
        });
    }
}
