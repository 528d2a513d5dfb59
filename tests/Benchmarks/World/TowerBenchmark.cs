/*
 * Measures what one step of the tower defence world costs in time and memory. Run registers the
 * battle proxy, creates the world, fills it through Add and makes 3,000 steps unmeasured, so that
 * compiling and the first growth of buffers stay out of the 3,000 steps it then times.
 */
using System.Diagnostics;
using System.Numerics;
using Client;

namespace Benchmarks;

/// <summary>A step of the tower defence while 200 units fight, half of them with bows.</summary>
internal sealed class TowerBenchmark : IBenchmark
{
    private const int Units = 200, Steps = 3000;

    public string Name => "tower";

    public void Run(string[] options)
    {
        AppFacade.GetInstance().RegisterProxy(new TDBattleProxy());
        var simulation = new EcsWorldManager();
        simulation.CreateWorld();
        for (var unit = 0; unit < Units; unit++)
            Add(simulation, unit);
        for (var step = 0; step < Steps; step++)
            simulation.UpdateWorld();

        var (start, allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        for (var step = 0; step < Steps; step++)
            simulation.UpdateWorld();
        Console.WriteLine($"{Units} units: {Stopwatch.GetElapsedTime(start).TotalMilliseconds / Steps:F3} ms and "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - allocated) / Steps} bytes a step");
    }

    private static void Add(EcsWorldManager simulation, int number)
    {
        simulation.AddEntity(out var unit);
        var side = number % 2 == 0 ? ETDCamp.MyCamp : ETDCamp.Enemy;
        // Side goes by the lowest bit and mode by the next, so each side gets 50 close and 50
        // remote fighters. Number 6 is on the player's side, remote, at (-10, 2).
        var mode = number % 4 < 2 ? EAttackMode.Close : EAttackMode.Remote;
        unit.Set(new PosValueComponent { Pos = new Vector2(side == ETDCamp.MyCamp ? -10 : 10, number % 8 - 4) });
        unit.Set(new CampComponent { Camp = side });
        // At this size a float doesn't change when a small number is taken from it, so ordinary
        // blows can't thin the ranks during the run.
        unit.Set(new HealthValueComponent { HP = float.MaxValue });
        unit.Set(new SpeedValueComponent { Speed = 0.03f });
        unit.Set(new AttackSpeedValueComponent { Speed = 100 });
        unit.Set(default(AttackCDValueComponent));
        unit.Set(new AttackRangeValueComponent { AttackMode = mode, AttackRange = mode == EAttackMode.Close ? 1 : 5 });
        unit.Set(default(SeekTargetComponent));
        unit.Set(new ObjectInfoComponent { BaseAttack = 1, BaseAttackMode = mode });
    }
}
