/*
 * Fills one card with a held place's model, name, state, position and up to two buffs, and takes
 * the player to the place when he taps its position. Refresh can run again on the same card, so it
 * sets or hides both buff lines each time.
 */
namespace Client;

/// <summary>The card of a temple or pass that the alliance holds.</summary>
public partial class UI_Model_GuildHolyItem_SubView
{
    private const int lan_pos = 300032, lan_normal = 732060, lan_fighting = 732063;
    private const float FlightTime = 1000, ZoomTime = 300;

    private readonly WindowModel m_model = new();

    public void Refresh(StrongHoldCardData card)
    {
        m_model.Show(m_pl_build.Object, card.imgShow);
        m_lbl_name_LanguageText.text = card.name;
        m_lbl_state_LanguageText.Set(card.place.isBattle ? lan_fighting : lan_normal);
        m_lbl_state_LanguageText.Color =
            ColorHelper.ColorOf(card.place.isBattle ? ColorEnumType.BuildState_Battle : ColorEnumType.BuildState_Normal);

        // Two steps of conversion: the link shows client positions, while the country lookup and
        // the camera take client units.
        var (x, y) = (PosHelper.ServerUnitToClientPos(card.place.pos.X), PosHelper.ServerUnitToClientPos(card.place.pos.Y));
        if (TerrainManager.Instance?.Countries.NameAt(PosHelper.ClientPosToClientUnit(x), PosHelper.ClientPosToClientUnit(y)) is { } country)
            ClientUtils.LoadSprite(m_img_country_PolygonImage, $"holy_scene[{country}]");
        m_pl_pos.SetLinkText(Text(lan_pos, x, y));
        // Cleared first, so that a card used again does not keep the click of its former place.
        m_pl_pos.RemoveAllClickEvent();
        m_pl_pos.OnClick(() => GoTo(PosHelper.ClientPosToClientUnit(x), PosHelper.ClientPosToClientUnit(y)));
        m_btn_info_GameButton.OnClick(() => UI.s_WorldObjectInfoBuildInfo.Show(card.descId));

        // Ids without a row drop out here, so the lines fill without gaps.
        var buffs = card.buffDataLst.Select(id => Data.Find<NormalStatusDefine>(id)).OfType<NormalStatusDefine>().ToList();
        LanguageText[] lines = [m_lbl_data1_LanguageText, m_lbl_data2_LanguageText];
        if (buffs.Count > lines.Length)
            Log.Warning("圣地===  预制现在最多只支持2条buff配置！");
        foreach (var (index, line) in lines.Index())
        {
            line.SetVisible(index < buffs.Count);
            if (index < buffs.Count)
                line.text = LanguageUtils.getTextFormat(buffs[index].introduction);
        }
    }

    private static void GoTo(int x, int y)
    {
        // Checked before anything closes, so a tap that can't lead anywhere leaves the windows
        // open.
        if (WorldMainCamera.Instance is not { } camera || x < 0 || y < 0)
            return;

        UI.s_AllianceHoly.Close();
        UI.s_AllianceMain.Close();
        // The zoom waits for the end of the flight, as it is passed as the callback.
        camera.ViewTerrainPos(x, y, FlightTime, () => camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), ZoomTime));
    }
}
