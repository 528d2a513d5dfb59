using static Client.TerrainUIItem;

namespace Client;

/// <summary>An icon in the scene (<see cref="Obj"/>), or a label on one of four layers of the HUD.</summary>
public enum PopViewType
{
    HUD,
    Obj,
    Fight,
    WorldBarbarian,
    WorldFightTroop,
}

public enum PopLoadType
{
    None,
    Loading,
    Done,
}

/// <summary>One label or icon that a kind of map object has, and the view levels at which it is seen.</summary>
/// <param name="staticPos">Once placed, it follows its object only while its check passes.</param>
public sealed record LodPopViewConfig(
    PopViewType popType, string assetName, MapViewLevel minLodLevel, MapViewLevel maxLodLevel, bool staticPos, TerrainUIType uiType,
    Func<LodPopViewContent> Create)
{
    public bool Holds(MapViewLevel level) => level >= minLodLevel && level <= maxLodLevel;
}
