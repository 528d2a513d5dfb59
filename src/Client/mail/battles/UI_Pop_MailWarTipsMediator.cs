/*
 * Fills a small popup with a row for each troop change and places it, with one of four arrows, by
 * the world position that came with the opening data.
 */
namespace Client;

/// <summary>Beside a marker of the chart: whose soldiers came or went at that moment.</summary>
public sealed class UI_Pop_MailWarTipsMediator(SceneObject go) : WindowMediator<UI_Pop_MailWarTipsView>(go)
{
    private const float Gap = 24;
    private const int BelowIfThereIsRoom = 4;

    public override void WinFocus()
    {
        Place();
        PlaceKeeper.Keep(view.m_pl_pos, Place);
    }

    protected override void BindUIData()
    {
        var changes = OpenData<FightReportReinforceTipData>().DataList;
        // Half a row is added once, whether there are two changes or ten; a single change leaves
        // the content at its own size.
        if (changes.Count > 1)
            view.m_pl_content.Size += new Vector2(0, UI_Item_MailWarTips_SubView.Height / 2);
        view.m_sv_list_ListView.Fill<UI_Item_MailWarTips_SubView, TroopDelta>(changes, (row, change) => row.Refresh(change));
    }

    private void Place() => UIHelper.CalcPopupPos2(
        view.m_pl_pos, view.m_pl_pos, view.m_pl_content, OpenData<FightReportReinforceTipData>().WorldPos,
        view.m_img_arrowSideL_PolygonImage.Object, view.m_img_arrowSideR_PolygonImage.Object,
        view.m_img_arrowSideTop_PolygonImage.Object, view.m_img_arrowSideButtom_PolygonImage.Object, Gap, BelowIfThereIsRoom, isUseUiCamera: true);
}
