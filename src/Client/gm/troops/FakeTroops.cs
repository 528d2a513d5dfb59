/*
 * Makes random troops near the city and gives them new random orders from a looped timer.
 * GenerateMapObjectInfo starts one troop and one timer; the troop joins m_fakeTroops when its
 * object arrives, in a later callback. Each tick of any of the timers goes over the whole list.
 */
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Troops around the player's city that stand, walk or fight as the dice fall.</summary>
internal sealed class FakeTroops
{
    private const float Around = 20, Speed = 2, ChangeSeconds = 10;
    private const int KindsPerArm = 5;

    private static readonly int[] s_heroes =
    [
        1000, 1001, 1002, 1003, 1005, 1006, 1007, 1008, 1009, 1010, 1011, 1012, 2000, 2001, 2004, 2005, 2006, 2007, 2009, 2010, 2011,
        3002, 3003, 3004, 4000, 4001,
    ];

    private readonly List<Troop> m_fakeTroops = [];

    public void Generate(int count)
    {
        for (; count > 0; count--)
            GenerateMapObjectInfo();
    }

    /// <summary>Each further troop makes all of them change their minds more often.</summary>
    public void GenerateMapObjectInfo()
    {
        var place = TestFormation.City + (Around * Dice.InsideUnitCircle);
        var hero = new FormationHero { heroId = s_heroes[Dice.Range(0, s_heroes.Length)] };
        // The hundreds tell the arm and the last digit the kind: arm 2 with a throw of 3 gives
        // 10101 + 200 + 3 = 10304.
        var units = TestFormation.Units(static arm => 10101 + (100 * arm) + Dice.Range(0, KindsPerArm));
        var description = TestFormation.Describe([hero], units, ENMU_FORMATION_TYPE.COMMON);
        TestFormation.Make(ENMU_FORMATION_TYPE.COMMON, place, description, troop =>
        {
            m_fakeTroops.Add(troop);
            TestFormation.Stand(troop, place);
        });
        Timer.Start(ChangeSeconds, OnFakeTroopTimer, looped: true);
    }

    public void OnFakeTroopTimer()
    {
        // Troops destroyed meanwhile stay in the list and are passed over.
        foreach (var troop in m_fakeTroops.Where(troop => troop.Exists()))
        {
            var place = troop.Object.Position.XZ();
            // The upper bound is exclusive, hence the 1 that lets FIGHT come up. Any state
            // numbered between IDLE and FIGHT can be drawn as well.
            var state = (ENMU_FORMATION_STATE)Dice.Range((int)IDLE, (int)FIGHT + 1);
            troop.SetState(state, place, state == MOVE ? place + TestFormation.Offset(-5, 5) : place, Speed);
        }
    }
}
