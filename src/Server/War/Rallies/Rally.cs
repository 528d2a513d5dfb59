using SQLite;

namespace Server;

/// <summary>
/// Armies that attack as one. Under its id it is also an entity and a <see cref="March"/>, whose army is the sum of its guests.
/// </summary>
[Table("rallies")]
internal sealed class Rally : KeyedRow
{
    public long AllianceId { get; set; }
    public long LeaderId { get; set; }
    public long TargetId { get; set; }

    /// <summary>The alliance that is attacked; 0 for none.</summary>
    public long DefenderId { get; set; }

    public long Capacity { get; set; }
    public GuildMarchStatus Phase { get; set; }
    public long PhaseStart { get; set; }
    public long PhaseEnd { get; set; }

    /// <summary>A bit for each type of soldiers that its leader asks for.</summary>
    public int Wishes { get; set; }

    /// <summary>An <see cref="EntityBaseData"/>, which outlasts the target.</summary>
    public byte[] Target { get; set; } = [];

    public bool HasSetOut => Phase >= GuildMarchStatus.KGuildMarchStatusMoving;

    public static List<Rally> All(Turn turn) =>
        turn.Db.QueryScalars<long>("select Id from rallies order by Id").ConvertAll(id => turn.Find<Rally>(id)!);

    /// <summary>The attackers see their own armies in it, the defenders those in the target.</summary>
    public GuildMarchInfo ToInfo(Turn turn, bool isDefence)
    {
        var (entity, leader) = (turn.Find<Entity>(Id)!, Alliances.OwnerData(turn, turn.PlayerOf(LeaderId)));
        var host = isDefence ? turn.Find<Entity>(TargetId) : entity;
        return new GuildMarchInfo
        {
            EntityId = (ulong)Id,
            IsDefense = isDefence,
            PlayerId = leader.PlayerId,
            PlayerName = leader.PlayerName,
            Head = leader.PlayerHead,
            GuildName = leader.GuildName,
            GuildShortName = leader.GuildShortName,
            BaseData = new GuildMarchData
            {
                Status = Phase,
                StartMarchTime = PhaseStart,
                EndMarchTime = PhaseEnd,
                StartPos = Castles.Of(turn, turn.PlayerOf(LeaderId)).Place.ToWire(),
                ExpectationTypes = { Enumerable.Range(1, SoldierRules.Types).Where(type => ((Wishes >> type) & 1) != 0)
                    .Select(type => (EnumSoldierType)type) },
            },
            ReenforceInfo = host == null ? new() : Hosts.InfoOf(turn, host),
            Command = new MarchCommand { TargetType = MarchCommandTarget.KMarchCommandTargetBattle, TargetId = (ulong)TargetId },
            TargetData = EntityBaseData.Parser.ParseFrom(Target),
            CurPos = entity.PlaceAt(turn).ToWire(),
            MoveSpeed = entity.Speed,
        };
    }
}
