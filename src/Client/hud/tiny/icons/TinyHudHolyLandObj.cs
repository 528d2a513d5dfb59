namespace Client;

/// <summary>The icon of a holy land: one for each type, in the colour of its holder and from afar with a beacon.</summary>
public sealed class TinyHudHolyLandObj : TinyHudIcon
{
    private readonly IconEffect m_beacon = new("occupy_effect");

    public override string GetAssetName(LodPopDataContent data) =>
        $"{config.assetName}_{Data.Find<TempleDefine>(data.strongHoldId)?.temple_type}";

    public override void DisposeView()
    {
        m_beacon.Destroy();
        base.DisposeView();
    }

    protected override void OnRefreshView(LodPopDataContent data)
    {
        Tint(TinyHudHelper.Levels.GetHolyLandColor(data.guildId));
        m_beacon.Show(obj, TinyHudHelper.Levels.GetHolyLandEffect(data.guildId));
        StandOut(true);
    }
}
