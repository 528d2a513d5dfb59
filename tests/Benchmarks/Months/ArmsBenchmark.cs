using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>What is left of an arm that meets as many soldiers of each other one, of the same rank and without heroes.</summary>
internal sealed class ArmsBenchmark : IBenchmark
{
    private const long Soldiers = 10_000;

    public string Name => "arms";

    public void Run(string[] options)
    {
        var (tables, names) = (new TableSet(ContentFolder.Find()), new[] { "infantry", "cavalry", "archers" });
        Console.WriteLine($"| attacker, rank | against {string.Join(" | ", names)} |\n|---|---|---|---|");
        for (var rank = 1; rank <= SoldierRules.Ranks; rank++)
        {
            for (var arm = 1; arm <= names.Length; arm++)
            {
                var results = Enumerable.Range(1, names.Length).Select(other => Left(tables, arm, other, rank));
                Console.WriteLine($"| {names[arm - 1]} {rank} | {string.Join(" | ", results)} |");
            }
        }
    }

    /// <summary>A share of the victor's soldiers, negative if the other side has won.</summary>
    private static string Left(ITables tables, int arm, int other, int rank)
    {
        var (attacker, defender) = (Squad(arm), Squad(other));
        var fallen = Trials.Fallen(tables, attacker, defender);
        return fallen < 1 ? $"{1 - fallen:0 %}" : $"−{defender.Strength / (double)Soldiers:0 %}";

        Fighter Squad(int type) => new Fighter { Type = EntityType.KEntityTypeMarch }
            .With(new Contingent(0, type, 0, 0), [new Amount(SoldierRules.StandardId(type, rank), Soldiers)]);
    }
}
