namespace Client;

/// <summary>Makes formations that no server knows, for the developers' tools.</summary>
internal static class TestFormation
{
    public const string Common = "Formation";

    private const int Soldiers = 50000;
    private const string StartMark = "troop_line_mine_start";

    private static readonly Color s_grey = new(0.5f, 0.5f, 0.5f);
    private static readonly int[] s_soldiers = [10101, 10201, 10301, 10401];

    /// <summary>Where the player's city stands.</summary>
    public static Vector2 City => Proxy<CityBuildingProxy>().RolePos;

    public static List<FormationUnit> StandardUnits() => Units(arm => s_soldiers[arm]);

    /// <summary>As many soldiers of each arm, of the kind that is chosen for its number from 0.</summary>
    public static List<FormationUnit> Units(Func<int, int> kindOf) =>
    [
        .. Enumerable.Range(0, s_soldiers.Length).Select(arm => new FormationUnit
        {
            unitType = arm + 1, unitId = kindOf(arm), unitCount = Soldiers, unitMaxCount = Soldiers,
        }),
    ];

    /// <summary>A hero who has no row, and so no figure, is stood in for by one who has.</summary>
    public static string Describe(List<FormationHero> heroes, List<FormationUnit> units, ENMU_FORMATION_TYPE type)
    {
        var known = Data.All<HeroDefine>();
        foreach (var hero in heroes)
            hero.heroId = Data.Find<HeroDefine>(hero.heroId) == null ? known[hero.heroId % known.Count].hero_id : hero.heroId;

        SquareHelper.Instance.InitUnitPrefabDict();
        return SquareHelper.Instance.GetSquareString(units, heroes, type);
    }

    /// <summary>One of them arrives in each frame.</summary>
    public static void Make(ENMU_FORMATION_TYPE type, Vector2 place, string description, Action<Troop> made)
    {
        var (template, name) = type == ENMU_FORMATION_TYPE.BARBARIAN
            ? ("BarbarianFormation_test", "BarbarianFormation_1")
            : (Common, "Formation_1");
        CoreUtils.assetService.InstantiateOnePerFrame(template, copy =>
        {
            copy.SetParent(CityRoots.LandRoot);
            (copy.Name, copy.LocalPosition) = (name, new Vector3(place.X, 0, place.Y));
            var troop = copy.Get<Troop>()!;
            troop.m_formation_type = type;
            troop.InitFormation(description, s_grey);
            made(troop);
        });
    }

    /// <summary>Facing west, south or between; as it was made in one case of four.</summary>
    public static void Stand(Troop troop, Vector2 place)
    {
        troop.SetState(ENMU_FORMATION_STATE.IDLE, place, place + Offset(-1, 1).Normalized(), 0);
        troop.SetCamp(ENUM_FORMATION_CAMP.Mine);
    }

    public static void Mark(Troop troop) => CoreUtils.assetService.InstantiateOnePerFrame(StartMark, mark =>
    {
        if (troop.IsMissing())
        {
            CoreUtils.assetService.Destroy(mark);
            return;
        }

        mark.SetParent(troop.Object);
        mark.LocalPosition = Vector3.Zero;
    });

    /// <summary>Two whole numbers, each at least the one and below the other.</summary>
    public static Vector2 Offset(int min, int max) => new(Dice.Range(min, max), Dice.Range(min, max));
}
