/*
 * Holds the test formations in static state and turns each call into orders for them. The Create
 * methods must come first: they ask for an object and fill m_Formation, m_FormationTwo or
 * formationGuardian when it arrives, which is why they offer a callback. Until then, or once the
 * object is destroyed, orders find nothing and return. CreateAttackFormation needs both troops and
 * watches the walk with a timer. The text that gives a formation its look comes from Describe,
 * which also keeps the heroes and units that Thin uses later.
 */
using static Client.ENMU_FORMATION_STATE;
using static Client.ENMU_FORMATION_TYPE;

namespace Client;

/// <summary>
/// Two troops and a guardian near the player's city, which obey the buttons of the developers' tool. They outlive its window.
/// </summary>
public static class TestTroops
{
    public const string Hero = "1001";

    private const float Speed = 1.2f, AttackSpeed = 2, GuardianSpeed = 0.5f, Reach = 0.2f, SiegeStep = 22.5f;

    /// <summary>
    /// Offsets from the city, added at each use because the city may stand elsewhere next time.
    /// </summary>
    private static readonly Vector2 s_firstPlace = new(8, 0), s_secondPlace = new(18, 18);

    /// <summary>
    /// The heroes and units of the latest Describe call, whichever formation it was for. Thin
    /// lowers the counts in s_units in place, so they carry over from one call to the next.
    /// </summary>
    private static List<FormationHero> s_heros = [];
    private static List<FormationUnit> s_units = [];
    private static SceneObject? s_siegeMark;
    /// <summary>
    /// In degrees. At 225 the point on the siege circle is the first troop's own starting place, so
    /// the first call, which adds 22.5, goes to the next point from there.
    /// </summary>
    private static float s_siegeAngle = 225;
    private static Timer? s_attack;

    public static Troop? m_Formation { get; private set; }

    public static Troop? m_FormationTwo { get; private set; }

    public static Guardian? formationGuardian { get; private set; }

    private static Vector2 City => TestFormation.City;

    /// <summary>The keys Q and W have their heroes play their skills.</summary>
    public static void UpdateView()
    {
        if (Input.KeyPressed(Key.Q))
            Troop.TriggerSkillS(m_Formation, Hero);
        if (Input.KeyPressed(Key.W))
            Troop.TriggerSkillS(m_FormationTwo, Hero);
    }

    /// <summary>Puts a new first troop in place of the old one.</summary>
    public static void CreateFormation(ENMU_FORMATION_TYPE type, Action? arrived = null)
    {
        CoreUtils.assetService.Destroy(m_Formation.OrNull()?.Object);
        // Cleared at once because the new troop arrives in a later frame; orders given in between
        // find no troop and do nothing.
        m_Formation = null;
        var place = City + s_firstPlace;
        TestFormation.Make(type, place, Describe(Hero, "3", type), troop =>
        {
            // The field is set before the callback runs, so that arrived can already give orders
            // to the new troop.
            m_Formation = troop;
            TestFormation.Stand(troop, place);
            arrived?.Invoke();
            TestFormation.Mark(troop);
        });
    }

    /// <summary>Its enemy. One of the same type stays as it is.</summary>
    public static void CreateFormationTwo(ENMU_FORMATION_TYPE type, Action? arrived = null)
    {
        if (m_FormationTwo.OrNull()?.m_formation_type == type)
        {
            // The callback still runs, and at once, so a caller can go on in the same way whether
            // or not a new troop was needed.
            arrived?.Invoke();
            return;
        }

        CoreUtils.assetService.Destroy(m_FormationTwo.OrNull()?.Object);
        m_FormationTwo = null;
        var place = City + s_secondPlace;
        TestFormation.Make(type, place, Describe(Hero, "3", type), troop =>
        {
            m_FormationTwo = troop;
            // It is turned towards the first troop if there is one, else along the diagonal. The
            // second point has to differ from the place, or it would give no direction.
            troop.InitPoisition(place, m_Formation.OrNull() is { } first ? PlaceOf(first) : place + Vector2.One.Normalized());
            troop.SetCamp(ENUM_FORMATION_CAMP.Enemy);
            arrived?.Invoke();
            TestFormation.Mark(troop);
        });
    }

    /// <summary>The first troop walks up to the second, and they fight.</summary>
    /// <returns>False unless both are there.</returns>
    public static bool CreateAttackFormation()
    {
        if (m_Formation.OrNull() is not { } attacker || m_FormationTwo.OrNull() is not { } defender)
            return false;

        var (start, enemy) = (PlaceOf(attacker), PlaceOf(defender));
        // Stops short of the enemy by the distance divided by 3.6: troops 36 apart leave a gap of
        // 10 after a walk of 26. From the starting places, the stop is about (15.2, 13) from the
        // city.
        var stop = enemy - ((enemy - start) / 3.6f);
        attacker.SetState(MOVE, start, stop, AttackSpeed);
        // An earlier attack may still be waiting for its troop to arrive. Without this, its timer
        // would go on beside the new one.
        s_attack?.Cancel();
        s_attack = Timer.Start(1, Meet, looped: true);
        return true;

        void Meet()
        {
            // Meet keeps the two troops it began with, not the fields, so a troop that was
            // replaced during the walk ends the attack instead of passing it to its successor.
            if (attacker.IsMissing() || defender.IsMissing())
            {
                s_attack?.Cancel();
                return;
            }

            var place = PlaceOf(attacker);
            // Arrival is checked once a second and allows 0.2 of slack, as a position seldom
            // equals the stop exactly. Until then the timer just ticks on.
            if (Vector2.Distance(place, stop) >= Reach)
                return;

            SetFight(attacker, place, enemy, AttackSpeed, times: 2);
            SetFight(defender, PlaceOf(defender), place, AttackSpeed, times: 2);
            s_attack?.Cancel();
        }
    }

    /// <summary>
    /// The fields of the guardian are set up in order: the formation text first, then the place and
    /// the camp. It gets the same starting place as the first troop.
    /// </summary>
    public static void CreateGuardian() => CoreUtils.assetService.Instantiate("GuardianFormation_1", made =>
    {
        formationGuardian = made.Get<Guardian>()!;
        var place = City + s_firstPlace;
        formationGuardian.InitFormation(Describe("2011", FormationHero.Main, GUARDIAN), new Color(0.5f, 0.5f, 0.5f));
        formationGuardian.InitPoisition(place, place + Vector2.One.Normalized());
        formationGuardian.SetCamp(ENUM_FORMATION_CAMP.Enemy);
    });

    /// <summary>A few steps somewhere, from where its captain is shown or beside that.</summary>
    public static void Move(Vector2 error)
    {
        // Each axis of the step is a whole number from -3 to 2, so it can also be zero. The start
        // is the shown position shifted by error, not the position of the object itself.
        if (m_Formation.OrNull() is not { } troop)
            return;

        var start = troop.GetShowPosition().XZ() + error;
        troop.SetState(MOVE, start, start + TestFormation.Offset(-3, 3), Speed);
    }

    /// <summary>Fights what stands so far ahead of it, from a place beside its own.</summary>
    public static void Fight(Vector2 beside, float ahead, float speed, int times)
    {
        if (m_Formation.OrNull() is not { } troop)
            return;

        var place = PlaceOf(troop);
        // The target is measured from the troop's own place, before beside is added. From (10, 5),
        // looking along (0, 1) with 4 ahead and (1, 0) beside, it fights from (11, 5) against (10,
        // 9).
        var target = place + (ahead * troop.Object.Forward.XZ().Normalized());
        Log.Info($"{place}, {target}");
        SetFight(troop, place + beside, target, speed, times);
    }

    /// <summary>Goes a sixteenth further around a marked place at each call.</summary>
    public static void Besiege()
    {
        if (m_Formation.OrNull() is not { } troop)
            return;

        // This is 3.6 times the square root of 2, the distance from the target to the first
        // troop's starting place, so the circle runs through that place. Changing the 3.6 below
        // calls for a new radius.
        const double Radius = 5.091168644716586;

        var target = City + s_firstPlace + new Vector2(3.6f);
        // The mark is made once and kept for later calls; one that was destroyed is made again.
        if (s_siegeMark.IsMissing())
            MarkSiege(target);
        s_siegeAngle += SiegeStep;
        var (sin, cos) = Math.SinCos(s_siegeAngle % 360 * Math.PI / 180);
        SetFight(troop, target + new Vector2((float)(Radius * cos), (float)(Radius * sin)), target, AttackSpeed, times: 3);
    }

    /// <summary>Takes a fifth of its soldiers. The sixth time it falls.</summary>
    public static void Thin()
    {
        if (m_Formation.OrNull() is not { } troop)
            return;

        // From 50000 each call takes 9999, a fifth less one: 40001, 30002, 20003, 10004, 5 and
        // then -9994. The one that is spared keeps the fifth call just above zero.
        s_units.ForEach(static unit => unit.unitCount += 1 - (unit.unitMaxCount / 5));
        if (s_units.Exists(static unit => unit.unitCount < 0))
        {
            // The counts are raised to 0 before the troop dies, so no negative number stays in
            // s_units.
            s_units.ForEach(static unit => unit.unitCount = Math.Max(0, unit.unitCount));
            troop.SetState(DEAD, PlaceOf(troop), PlaceOf(troop), 0);
        }
        else
        {
            troop.SetFormationInfo(TestFormation.Describe(s_heros, s_units, COMMON));
        }
    }

    /// <summary>
    /// The same random target serves each state. Fighting takes its own way, because it needs the
    /// order twice and then the skill.
    /// </summary>
    public static void OrderGuardian(ENMU_FORMATION_STATE state)
    {
        if (formationGuardian.OrNull() is not { } guardian)
            return;

        var place = PlaceOf(guardian);
        var target = place + TestFormation.Offset(-3, 3);
        if (state != FIGHT)
        {
            guardian.SetState(state, place, target, GuardianSpeed);
            return;
        }

        SetFight(guardian, place, target, GuardianSpeed, times: 2);
        guardian.TriggerSkill("");
    }

    private static Vector2 PlaceOf(MapFormation formation) => formation.Object.Position.XZ();

    /// <summary>A formation spreads for the fight at the second order.</summary>
    private static void SetFight(MapFormation formation, Vector2 place, Vector2 target, float speed, int times)
    {
        for (; times > 0; times--)
            formation.SetState(FIGHT, place, target, speed);
    }

    /// <summary>
    /// Keeps the lists before making the text, and TestFormation.Describe may replace a hero's id
    /// in those same objects, so Thin later sees the replacement. The hero must be a number, or
    /// int.Parse throws.
    /// </summary>
    private static string Describe(string hero, string label, ENMU_FORMATION_TYPE type)
    {
        (s_heros, s_units) = ([new FormationHero { heroId = int.Parse(hero), label = label }], TestFormation.StandardUnits());
        return TestFormation.Describe(s_heros, s_units, type);
    }

    private static void MarkSiege(Vector2 place) => CoreUtils.assetService.InstantiateOnePerFrame("troop_line_mine_end", mark =>
    {
        s_siegeMark = mark;
        // The parent comes first, as the local position is measured from it.
        mark.SetParent(CityRoots.LandRoot);
        mark.LocalPosition = new Vector3(place.X, 0, place.Y);
    });
}
