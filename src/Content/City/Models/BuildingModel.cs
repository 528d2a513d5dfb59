using System.Xml.Linq;
using static Content.Markup;

namespace Content;

/// <summary>The template of a building that stands on cells.</summary>
internal static class BuildingModel
{
    private const int TownHall = (int)Tables.EnumCityBuildingType.TownCenter;
    private const int MostFires = 2, MostPlumes = 2;

    /// <summary>The heights, in cells, that cut a building into the boxes that a tap can hit.</summary>
    private static readonly float[] s_storeys = [0.55f, 1.6f, 2.8f, 4.2f];

    public static XElement Of(string name, BuildingLook look, int size)
    {
        var colliders = Colliders(look, size).ToList();
        if (look.IsShared)
        {
            return Tag("city_tree", ("name", name), ("Colliders", colliders))
                .With(Tag("at", ("path", "sprite"), ("Sprite", look.Sprite)), colliders);
        }

        var civilisation = look.Style.Civilisation.Id;
        return Tag(look.Type == TownHall ? "city_hall" : "city_house", ("name", name), ("Colliders", colliders)).With(
            Tag("at", ("path", "sprite"), ("Sprite", look.Sprite), ("m_maskTex", look.Mask)).With(Moving(look)),
            colliders,
            Glow(Vector3.Zero, size * 1.3f + 2.4f),
            Tag("at", ("path", "UpgradeBoard"), ("pos", new Vector3(-0.47f, 0, -0.44f) * size * Cell)),
            Tag("at", ("path", "effect"), ("scale", size / 3.5f)),
            Fires(look).Select(place =>
                Tag("city_anchor", ("name", "fireeffect"), ("pos", place * Cell), ("scale", size < 3 ? 0.6f : 0.8f))),
            look.Type != TownHall ? null : Tag("at", ("path", "afar"), ("Sprite", $"city_map[city_{civilisation}_{look.Style.Age}]"),
                ("m_maskTex", $"city_mask_map_{civilisation}")));
    }

    public static XElement Road(string name, string sprite) =>
        Tag("city_road", ("name", name)).With(Tag("at", ("path", "sprite"), ("Sprite", sprite)));

    /// <summary>The lamplight around what stands at a place; most of it falls from the two sides that are seen.</summary>
    public static XElement Glow(Vector3 place, float cells) =>
        Tag("city_glow", ("pos", (place - new Vector3(0.5f, 0, 0.5f)) * Cell), ("scale", cells * 2.5f));

    public static XElement Box(string name, Vector3 least, Vector3 most, Vector3? place = null) =>
        Tag("city_box", ("name", name), ("pos", place * Cell), ("Center", (least + most) / 2 * Cell), ("Size", (most - least) * Cell));

    /// <summary>The footprint, then a box around what stands in each storey. Lone masts and finials are not worth one.</summary>
    private static IEnumerable<XElement> Colliders(BuildingLook look, int size)
    {
        yield return Box("Collider", new Vector3(-size / 2f, 0, -size / 2f), new Vector3(size / 2f, 0.3f, size / 2f));
        var (corners, number) = (look.Corners.ToList(), 1);
        foreach (var (from, to) in s_storeys.Zip([.. s_storeys[1..], float.MaxValue]))
        {
            var above = corners.FindAll(corner => corner.Y > from);
            if (above.Count == 0)
                break;

            var (least, most) = (above.Aggregate(Vector3.Min), above.Aggregate(Vector3.Max));
            if (Math.Min(most.X - least.X, most.Z - least.Z) < 0.5f)
                break;

            // Roofs taper, so the top of a box would hide what is seen behind them.
            var top = Math.Min(float.Lerp(from, most.Y, 0.55f), float.Lerp(from, Math.Min(to, most.Y), 0.8f));
            yield return Box($"Collider{++number}", least with { Y = 0 }, most with { Y = top });
        }
    }

    private static IEnumerable<XElement> Moving(BuildingLook look)
    {
        foreach (var sails in look.House.Marked(HouseAnchorKind.Sails))
        {
            yield return Tag("city_sails", ("pos", new Vector3(BuildingLook.OnSprite(sails.Place), 0)), ("scale", sails.Scale));
        }

        foreach (var (index, smoke) in look.House.Marked(HouseAnchorKind.Smoke).Take(MostPlumes).Index())
        {
            // The red of its colour is the plume's phase.
            yield return Tag("city_smoke", ("pos", new Vector3(BuildingLook.OnSprite(smoke.Place), 0)))
                .With(Tag("at", ("path", "plume"), ("Color", $"{Text(Noise.Hash(look.Type, index))} 1 1 1")));
        }
    }

    private static IEnumerable<Vector3> Fires(BuildingLook look) => look.House.Marked(HouseAnchorKind.Roof).Take(MostFires)
        .Select(roof => BuildingLook.ToGrid(roof.Place)).DefaultIfEmpty(new Vector3(0, 0.5f, 0));
}
