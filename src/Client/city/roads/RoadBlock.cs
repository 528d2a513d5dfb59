namespace Client;

/// <summary>The sides on which a road joins another, clockwise.</summary>
[Flags]
public enum RoadLinks
{
    None = 0,
    Up = 1,
    Right = 2,
    Down = 4,
    Left = 8,
}

/// <summary>One cell of road in the player's city.</summary>
public sealed class RoadBlock(long buildingIndex, (int x, int y) cell)
{
    /// <summary>In the order of <see cref="RS.Road_Style"/>.</summary>
    private static readonly RoadLinks[] s_styles = Array.ConvertAll(
        [1, 4, 8, 2, 10, 5, 11, 14, 13, 7, 9, 6, 12, 3, 15, 0], links => (RoadLinks)links);

    public long buildingIndex { get; } = buildingIndex;

    /// <summary>Where it lies.</summary>
    public (int x, int y) Cell { get; internal set; } = cell;

    /// <summary>Where the player holds it; its cell at all other times.</summary>
    public (int x, int y) Target { get; internal set; } = cell;

    /// <summary>What its sprite shows.</summary>
    public RoadLinks Links { get; internal set; }

    public SceneObject? Model => Building?.sceneObject;

    internal CityBuildingInfo? Building => Proxy<CityBuildingProxy>().GetBuildingInfoByindex(buildingIndex);

    public static RoadLinks LinksAt((int x, int y) cell, Func<(int x, int y), bool> hasRoad) =>
        (hasRoad((cell.x, cell.y + 1)) ? RoadLinks.Up : 0) | (hasRoad((cell.x + 1, cell.y)) ? RoadLinks.Right : 0)
        | (hasRoad((cell.x, cell.y - 1)) ? RoadLinks.Down : 0) | (hasRoad((cell.x - 1, cell.y)) ? RoadLinks.Left : 0);

    /// <summary>The ending of the sprite and the template with these links.</summary>
    public static string GetBlockStyle(RoadLinks links) => RS.Road_Style[Array.IndexOf(s_styles, links)];

    public void RefreshSprite()
    {
        var city = Proxy<CityBuildingProxy>();
        if (Building is { } road && Model?.Find("sprite")?.Get<MaskSprite>() is { } picture)
            ClientUtils.LoadSprite(picture, $"city_building_{city.ShownAge:D}[{city.GetModelIdByType(road.type)}{GetBlockStyle(Links)}]");
    }

    /// <summary>A quarter turn clockwise about a cell, with its links.</summary>
    internal void TurnAbout((int x, int y) pivot)
    {
        Target = (pivot.x + Target.y - pivot.y, pivot.y - Target.x + pivot.x);
        Links = (RoadLinks)((((int)Links << 1) | ((int)Links >> 3)) & 15);
    }
}
