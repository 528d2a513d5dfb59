namespace Client;

/// <summary>The icon of a pass, in the colour of its holder.</summary>
public sealed class TinyHudCheckPointObj : TinyHudIcon
{
    protected override void OnRefreshView(LodPopDataContent data)
    {
        Tint(TinyHudHelper.Levels.GetCheckPointColor(data.guildId));
        StandOut(true);
    }
}
