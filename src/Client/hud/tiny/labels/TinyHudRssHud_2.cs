namespace Client;

/// <summary>The sickle over a mine where somebody gathers, in the colour of that side.</summary>
public sealed class TinyHudRssHud_2 : TinyHudLabel<UI_Tip_ComBuildStateView>
{
    private static readonly Vector2 s_orgPos = new(0, 20), s_highLodPos = new(0, -10);

    /// <summary>At the level of the icons the player's own march shows its head instead.</summary>
    public override bool CheckView(LodPopDataContent data) => data is { collectRid: not 0, isFight: false }
        && TinyHudHelper.Level <= (TinyHudHelper.IsPlayer(data.collectRid) ? MapViewLevel.Tactical : MapViewLevel.TacticsToStrategy_1);

    protected override void Fill(UI_Tip_ComBuildStateView view, LodPopDataContent data)
    {
        if (data.landObjData is RssCollectLandObjData mine)
        {
            view.Show(Proxy<RssProxy>().GetHudUIIconByRssPointState(mine.rssPointStateType),
                TinyHudHelper.Level <= MapViewLevel.Tactical ? s_orgPos : s_highLodPos);
        }
    }
}
