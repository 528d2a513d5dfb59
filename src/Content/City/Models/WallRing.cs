using System.Xml.Linq;
using static Content.Markup;

namespace Content;

/// <summary>
/// The wall of one age, <paramref name="half"/> cells from the city's middle: a gate in each near side, a watch tower on each corner, and
/// more turrets with every age.
/// </summary>
internal sealed class WallRing(int age, int half)
{
    private const int WallType = 6;
    private const int HalfGate = 3;

    /// <summary>Gates lie in the middle of the row and the column of cell 0, so that a road can lead to them.</summary>
    private const float Gate = 0.5f;

    /// <summary>The cells by which the city's ground reaches past the wall; the shader <c>city_ground</c> counts on it.</summary>
    private const int Apron = 9;

    private Vector3[] Corners => [new(-half, 0, -half), new(-half, 0, half), new(half, 0, -half), new(half, 0, half)];

    private Side[] Sides => [new(false, -half), new(true, -half), new(false, half), new(true, half)];

    /// <summary>On a piece's middle, as near to halfway between gate and corner as can be.</summary>
    private float Quarter => 2 * MathF.Round((half + HalfGate) / 4f);

    public XElement Wall(string name, HouseStyle style)
    {
        var (gate, across, turret) = (Look(""), Look("across"), Look("tower"));
        var (alongX, alongZ) = (Look("x"), Look("z"));
        var walk = BuildingLook.ToGrid(alongX.House.Marked(HouseAnchorKind.Walk).First().Place);
        var top = alongX.Corners.Max(corner => corner.Y);
        List<XElement> lit = [Lit("sprite", gate, Sides[0].At(Gate)), Lit("gate", across, Sides[1].At(Gate))];
        lit.AddRange(Sides.SelectMany(side => Turrets(side).Select(along => side.At(along) - new Vector3(0.12f, 0, 0.12f)))
            .Select((place, index) => Lit($"turret{index}", turret, place)));

        var gateTop = gate.Corners.Max(corner => corner.Y) * 0.6f;
        List<XElement> colliders =
        [
            Box("Collider", new(-2, 0, -0.6f), new(2, gateTop, 0.5f), Sides[0].At(Gate)),
            Box("Collider2", new(-0.6f, 0, -2), new(0.5f, gateTop, 2), Sides[1].At(Gate)),
            .. Sides.Select((side, index) => Box($"Collider{index + 3}", side.At(1 - half, -0.4f) - side.At(0),
                side.At(half - 1, 0.4f) - side.At(0) + new Vector3(0, top, 0), side.At(0))),
        ];
        var markers = Markers(walk).Select((place, index) => Tag("object", ("name", $"post{index}"), ("pos", place * Cell))).ToList();
        return Tag("city_wall", ("name", name), ("Colliders", colliders), ("EnableChangeColorParts", lit)).With(
            lit,
            colliders,
            Sides.Where(side => side.IsNear).Select(side => BuildingModel.Glow(side.At(Gate), 6.5f)),
            Tag("object", ("name", "pieces")).With(Sides.SelectMany(side => Pieces(side).Select(along =>
                Tag("city_piece", ("pos", side.At(along) * Cell), ("Sprite", (side.RunsAlongZ ? alongZ : alongX).Sprite))))),
            Tag("city_box", ("name", "groundCollider"), ("BoxCollider.Enabled", "false"),
                ("Size", new Vector3(2 * half, 0, 2 * half) * Cell)),
            Tag("at", ("path", "ground"), ("scale", 2 * (half + Apron) * Cell), ("material", $"city_ground_{style.Civilisation.Key}"),
                ("halfSide", half)),
            Tag($"city_outskirts_{style.Civilisation.Key}", ("name", "outskirts"), ("halfSide", half)),
            Tag("at", ("path", "UpgradeBoard"), ("pos", Sides[0].At(Gate - 2.6f, -1) * Cell)),
            Tag("at", ("path", "effect"), ("pos", Sides[0].At(Gate) * Cell)),
            Tag("object", ("name", "PatrolDummy"), ("CityWallPatrolSoldier.m_dummyArry", markers)).With(markers),
            Sides.SelectMany(side => new[] { -0.68f, 0.3f, 0.72f }.Select(share => side.At(share * half) with { Y = top * 0.7f }))
                .Select((place, index) => Tag("city_anchor", ("name", $"city_wall_fire_{index}"), ("pos", place * Cell))));

        BuildingLook Look(string variant) => BuildingLook.Of(style, WallType, variant);
    }

    public XElement Towers(string name, BuildingLook look)
    {
        var top = look.Corners.Max(corner => corner.Y) * 0.68f;
        var lit = Corners.Select((place, index) => Lit(index == 0 ? "sprite" : $"tower{index + 1}", look, place)).ToList();
        var colliders = Corners.Select((place, index) =>
            Box(index == 0 ? "Collider" : $"Collider{index + 1}", new(-0.85f, 0, -0.85f), new(0.85f, top, 0.85f), place)).ToList();
        return Tag("city_ring", ("name", name), ("Colliders", colliders), ("EnableChangeColorParts", lit)).With(
            lit,
            colliders,
            Corners.Select(place => BuildingModel.Glow(place, 4.5f)),
            Tag("at", ("path", "UpgradeBoard"), ("pos", (Corners[0] + new Vector3(-1.3f, 0, 0.3f)) * Cell)),
            Tag("at", ("path", "effect"), ("pos", Corners[0] * Cell)));
    }

    /// <summary>They are put under the root of the wall or of the towers.</summary>
    public IEnumerable<XElement> Scaffolds() =>
    [
        Scaffold("wall", "build_scaffold_4", [Sides[0].At(Gate, 0.9f), Sides[1].At(Gate, 0.9f)], [Sides[0].At(Gate), Sides[1].At(Gate)]),
        Scaffold("tower", "build_scaffold_3", Corners, Corners),
    ];

    /// <summary>As high as the buildings' own, because of two boxes under a tap the higher object wins.</summary>
    private static XElement Box(string name, Vector3 least, Vector3 most, Vector3 place) =>
        BuildingModel.Box(name, least, most, place with { Y = 0.1f });

    private static XElement Lit(string name, BuildingLook look, Vector3 place) =>
        Tag("city_lit_sprite", ("name", name), ("pos", place * Cell), ("Sprite", look.Sprite), ("m_maskTex", look.Mask));

    /// <summary>Each stands at its place, but is sorted just before what it is put up for.</summary>
    private XElement Scaffold(string of, string scaffold, Vector3[] places, Vector3[] behind) =>
        Tag("object", ("name", $"build_scaffold_{of}_{age}")).With(places.Zip(behind, (place, other) =>
            Tag("city_sorted", ("pos", (other - new Vector3(0.1f, 0, 0.1f)) * Cell)).With(Tag(scaffold, ("pos", (place - other) * Cell)))));

    private float[] Turrets(Side side) => (age, side.IsNear) switch
    {
        (3, false) => [Gate],
        (4, _) or (5, true) => [Gate - Quarter, Gate + Quarter],
        (5, false) => [Gate - Quarter, Gate, Gate + Quarter],
        _ => [],
    };

    /// <summary>Two cells each. The one beside a corner is pushed back, so that it ends at the tower's face.</summary>
    private IEnumerable<float> Pieces(Side side) => Enumerable.Range(-half / 2 - 1, half + 2)
        .Where(step => !side.IsNear || Math.Abs(2 * step) > HalfGate)
        .Select(step => Math.Clamp(Gate + 2 * step, 1.6f - half, half - 1.6f)).Distinct();

    /// <summary>The 24 markers, in the order that makes seven beats of them: see <c>CityWallPatrolSoldier</c>.</summary>
    private Vector3[] Markers(Vector3 walk)
    {
        var (inner, outer) = (age > 3 ? Quarter + 1.8f : HalfGate + 1.5f, half - 2f);
        var beats = Sides.SelectMany(side => new[] { 1, -1 }.Select(sign =>
            (From: Post(side, sign * inner), To: Post(side, sign * outer)))).ToArray();
        return
        [
            beats[0].From, beats[0].To, beats[1].To, beats[1].From, beats[7].From, Middle(7), Middle(7), beats[7].To,
            beats[2].From, beats[2].To, beats[3].From, beats[3].To, beats[4].To, beats[4].From, beats[5].From, beats[5].To,
            beats[6].From, beats[6].To, Middle(0), Middle(0), Middle(3), Middle(3), Middle(5), Middle(5),
        ];

        // A figure's object is half a cell above its feet.
        Vector3 Post(Side side, float along) => side.At(along, walk.Z) with { Y = walk.Y + 0.5f };

        Vector3 Middle(int beat) => (beats[beat].From + beats[beat].To) / 2;
    }

    private readonly record struct Side(bool RunsAlongZ, int Offset)
    {
        public bool IsNear => Offset < 0;

        /// <param name="along">From the side's middle.</param>
        /// <param name="behind">Away from the viewer.</param>
        public Vector3 At(float along, float behind = 0) => RunsAlongZ ? new(Offset + behind, 0, along) : new(along, 0, Offset + behind);
    }
}
