using SkiaSharp;

namespace Content;

/// <summary>A building's sprite, and the solid from which it was drawn.</summary>
internal sealed record BuildingLook(HouseStyle Style, int Type, string Sprite, string Mask, House House)
{
    private static readonly Matrix4x4 s_toGrid = Matrix4x4.CreateRotationY(float.DegreesToRadians(-Lens.CityYaw));

    /// <summary>The sprite's pixels, counted from its pivot with y down.</summary>
    public SKRectI Frame { get; private init; } = HouseLens.FrameOf(House.Model, HouseLens.Near);

    public bool IsShared => Mask == CityPropMaker.Mask;

    /// <summary>In cells along the city's grid.</summary>
    public IEnumerable<Vector3> Corners => House.Model.Corners.Select(corner => ToGrid(corner.Position));

    public static BuildingLook Of(HouseStyle style, int type, string variant = "")
    {
        if (style.Book.Find($"build_{type}") is { } shared)
            return new(style, type, $"{CityPropMaker.Atlas}[{shared.Name}]", CityPropMaker.Mask,
                HouseBuilder.BuildForCity(style, shared.Name));

        var recipe = style.Book.Section("buildings")
            .SingleOrDefault(known => known.Head.Whole("type") == type && known.Head.Text("variant", "") == variant)
            ?? throw new InvalidDataException($"No recipe under {HouseBook.Folder} has type={type}{(variant.Length > 0 ? $" variant={variant}" : "")}");
        return new(style, type, $"{HouseMaker.AtlasName(style.Age)}[{HouseMaker.SpriteName(recipe, style.Civilisation)}]",
            HouseMaker.MaskName(style, recipe), HouseBuilder.BuildForCity(style, recipe.Name));
    }

    /// <summary>A road that joins no other.</summary>
    public static BuildingLook OfRoad(HouseStyle style) =>
        new(style, 0, RoadSprite(style, Roads.SpriteName(RoadLinks.None, style.Age)), "", new House(new Model(), []))
            { Frame = Roads.Frame };

    public static string RoadSprite(HouseStyle style, string shape) => $"{HouseMaker.AtlasName(style.Age)}[{shape}]";

    public static Vector3 ToGrid(Vector3 place) => Vector3.Transform(place, s_toGrid);

    /// <summary>Where a place of the solid lies in the sprite's plane, in world units.</summary>
    public static Vector2 OnSprite(Vector3 place) =>
        HouseLens.Near.Project(place).AsVector2() * new Vector2(1, -1) * (Markup.Cell / HouseLens.PixelsPerCell);
}
