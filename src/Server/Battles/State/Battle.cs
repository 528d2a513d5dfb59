/*
 * Holds the state of one battle and stores it as a single JSON column. StoredBattle turns Battle
 * into bytes when State is read and replaces it when State is set, so changes to the live object
 * reach the table only with the next save of the row. Bouts refer to fighters by id, which the
 * indexer resolves.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using SQLite;

namespace Server;

/// <summary>All fighters who are joined by bouts. A round needs nothing but this and the tables.</summary>
internal sealed class Battle
{
    public int Seed { get; set; }
    public int Rounds { get; set; }
    public List<Fighter> Fighters { get; set; } = [];
    public List<Bout> Bouts { get; set; } = [];

    /// <summary>
    /// Gives null when no fighter has this id, so ask only for ids that are in Fighters.
    /// </summary>
    public Fighter this[long id] => Fighters.Find(fighter => fighter.Id == id)!;

    /// <summary>That with its own target comes first.</summary>
    public List<Bout> BoutsOf(Fighter fighter) =>
        [.. Bouts.Where(bout => bout.Involves(fighter.Id)).OrderBy(bout => bout.Against(fighter.Id).Id != fighter.TargetId)];
}

[Table("battles")]
internal sealed class StoredBattle : KeyedRow
{
    public byte[] State
    {
        get => JsonSerializer.SerializeToUtf8Bytes(Battle, BattleJson.Default.Battle);
        set => Battle = JsonSerializer.Deserialize(value, BattleJson.Default.Battle)!;
    }

    [Ignore]
    public Battle Battle { get; private set; } = new();
}

[JsonSourceGenerationOptions(DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(Battle))]
internal sealed partial class BattleJson : JsonSerializerContext;
