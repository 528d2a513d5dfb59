// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>The pop-up of a rune: its bonuses, how long it stays, and the order to fetch it.</summary>
public sealed class UI_Pop_WorldObjectInfoTypeRunesMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectInfoTypeRunesView>(go)
{
    private const int PlaceText = 200505, GoneText = 200001;
    private const int GuideStage = 33;

    /// <summary>
    /// Looked up afresh on each read, by the id that the window was opened with, so it turns null
    /// once the record has left the store.
    /// </summary>
    private MapObjectInfoEntity? Rune => FindProxy<WorldMapObjectProxy>()?.GetWorldMapObjectByobjectId(OpenData<long>());

    protected override void BindUIData()
    {
        // Without a record or a table row nothing is filled in, and the guide is not triggered
        // either.
        if (Rune is not { } rune || Data.Find<MapItemTypeDefine>((int)rune.runeId) is not { } row)
            return;

        var (plate, (x, y)) = (view.m_pl_pos, PosHelper.ClientUnitToClientPos(rune.clientPos));
        plate.PlaceBeside(rune.gameobject);
        plate.m_UI_Common_PopFun.InitSubView(rune);
        plate.m_lbl_position_LanguageText.Set(PlaceText, x, y);
        plate.m_lbl_name_LanguageText.Set(row.l_nameId);
        plate.Describe(row.l_desc, view.m_img_icon_PolygonImage);
        // The end is a sum: a refresh time of 1000 and a show time of 300 count down to 1300.
        Countdown(view.m_lbl_time_LanguageText, rune.runeRefreshTime + row.showTime);
        new[] { view.m_pl_buff1, view.m_pl_buff2 }.Fill(row.buffData.Count, (line, i) =>
            line.RefreshBuff(Data.Find<NormalStatusDefine>(row.buffData[i])));
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, row.headIcon);
        // Levels count from 1 and the list from 0, so level 1 takes entry 0. Level 0, or one
        // beyond the list, finds null and leaves the frame as it is.
        if (RS.TuneFrameImage.ElementAtOrDefault(row.level - 1) is { } frame)
            ClientUtils.LoadSprite(view.m_img_frame_PolygonImage, frame);
        view.m_ck_Situ_GameToggle.IsOn = FindProxy<TroopProxy>()?.troopSave.GetSituStationType() == 1;
        Notify(CmdConstant.FuncGuideTrigger, GuideStage);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_collect.OnClick(AfterClosing(OnClickGather));
        view.m_pl_pos.AfterBarAction(Close);
    }

    private void OnClickGather()
    {
        // Asked again here, because the rune can vanish while the window is open.
        if (Rune == null || FindProxy<TroopProxy>() is not { } marches)
        {
            Tip.CreateTip(GoneText).Show();
            return;
        }

        // Gather is passed only the id, so the toggle's state goes to the proxy beforehand.
        marches.SituStation = view.m_ck_Situ_GameToggle.IsOn;
        FightHelper.Instance.Gather(OpenData<long>());
    }
}
