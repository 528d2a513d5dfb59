namespace Client;

/// <summary>The heads of up to four kinds of soldiers in a row.</summary>
public partial class UI_Model_TreatmentHeadAlign_SubView
{
    /// <summary>The pictures of those that are shown.</summary>
    public IEnumerable<PolygonImage> Heads =>
        Slots.Where(slot => slot.gameObject.Active).Select(slot => slot.m_UI_Item_TreatmentHead.m_img_char_PolygonImage);

    private UI_Item_TreatmentHeadAlign_SubView[] Slots => field ??=
        [m_UI_Item_TreatmentHeadAlign1, m_UI_Item_TreatmentHeadAlign2, m_UI_Item_TreatmentHeadAlign3, m_UI_Item_TreatmentHeadAlign4];

    public void RefreshHead(List<TroopDefine> kinds) => Slots.Fill(kinds.Count, (slot, i) =>
        ClientUtils.LoadSprite(slot.m_UI_Item_TreatmentHead.m_img_char_PolygonImage, SoldierProxy.GetArmyHeadIcon(kinds[i])));
}
