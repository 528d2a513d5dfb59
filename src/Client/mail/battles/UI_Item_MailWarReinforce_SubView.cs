using static Protomsg.BRTroopDeltaType;

namespace Client;

/// <summary>A marker over the chart. A tap tells whose soldiers came or went at that moment.</summary>
public partial class UI_Item_MailWarReinforce_SubView
{
    public void Refresh(List<TroopDelta> changes, float x)
    {
        var kind = changes[^1].TroopDeltaType;
        m_root_RectTransform.AnchoredPosition = new Vector2(x, 0);
        m_img_add_PolygonImage.SetVisible(kind is KBrtroopDeltaTypeJoin or KBrtroopDeltaTypeTrain);
        m_img_remove_PolygonImage.SetVisible(kind == KBrtroopDeltaTypeLeave);
        m_img_cure_PolygonImage.SetVisible(kind == KBrtroopDeltaTypeCure);
        m_UI_Item_MailWarReinforce_GameButton.OnClick(() => UI.s_mailWarTips.Show(
            new FightReportReinforceTipData { DataList = [.. changes], Marker = m_root_RectTransform.Object }));
    }
}
