namespace Client;

/// <summary>The icon of a mine.</summary>
public sealed class TinyHudNormalRssObj : TinyHudIcon;

/// <summary>The icon of barbarians, of their fort, of a guardian or of a summoned monster.</summary>
public sealed class TinyHudBarbarianObj : TinyHudIcon;

/// <summary>The icon of a village, grey once it has been visited.</summary>
public sealed class TinyHudVillageObj : TinyHudIcon
{
    protected override void OnRefreshView(LodPopDataContent data) => ShowSprite(RS.village_lod3_icon[data.villageState ? 1 : 0]);
}

/// <summary>The icon of a cave, grey once it has been explored.</summary>
public sealed class TinyHudCaveObj : TinyHudIcon
{
    protected override void OnRefreshView(LodPopDataContent data) => ShowSprite(RS.cave_lod3_icon[data.villageState ? 1 : 0]);
}
