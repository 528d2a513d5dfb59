using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The state of a city's wall. What a fire takes is worked out from the last count, never ticked.</summary>
[Table("walls")]
internal sealed class Wall : PlayerRow
{
    /// <summary>The durability that was missing at <see cref="CountTime"/>.</summary>
    public long Lost { get; set; }

    public long CountTime { get; set; }

    public long BurnStartTime { get; set; }

    public long BurnEndTime { get; set; }

    /// <summary>From when it can be repaired again.</summary>
    public long RepairTime { get; set; }

    /// <summary>It burnt down while its owner was away, who has not heard of that yet.</summary>
    public bool IsFallUntold { get; set; }
}

/// <summary>A wall burns, is put out and repaired. When nothing is left of it, the city flees to another place.</summary>
internal static class Walls
{
    private const string FireEvent = "wall fire";

    /// <summary>As of now.</summary>
    public static Wall Of(Turn turn, Player player)
    {
        var wall = turn.RowsOf<Wall>(player).FirstOrDefault() ?? new Wall { PlayerId = player.Id };
        wall.Lost += Math.Max(0, Math.Min(turn.Now, wall.BurnEndTime) - wall.CountTime) * turn.Tables.Config.cityWallBurnDurability;
        wall.CountTime = turn.Now;
        return wall;
    }

    public static long DurabilityLimit(Turn turn, Player player) => Attributes.Sum(turn, player, AttributeRules.WallDurability);

    /// <summary>Sets the city on fire for the full time, also if it burns already.</summary>
    /// <param name="damage">Durability that is lost at once.</param>
    public static void Burn(Turn turn, Player player, long damage = 0)
    {
        var wall = Of(turn, player);
        wall.Lost += damage;
        wall.BurnStartTime = wall.BurnEndTime > turn.Now ? wall.BurnStartTime : turn.Now;
        wall.BurnEndTime = turn.Now + turn.Tables.Config.cityWallBurnTime;
        Store(turn, player, wall);
    }

    public static CityWallData Describe(Turn turn, Player player)
    {
        var wall = Of(turn, player);
        return new CityWallData { StartBurnTime = wall.BurnStartTime, EndBurnTime = wall.BurnEndTime };
    }

    [Handler]
    public static void PutOutFire(Turn turn, MsgCL2GSPutOutFireRequest request, MsgGS2CLPutOutFireReply reply)
    {
        var wall = Of(turn, turn.Player);
        Refusal.Unless(wall.BurnEndTime > turn.Now, ErrorCode.KEccityWallIsNotInBurn);
        turn.Pay(turn.Player, Goods.Gems(turn.Tables.Config.cityWallOutfire));
        (wall.BurnStartTime, wall.BurnEndTime) = (0, 0);
        Store(turn, turn.Player, wall);
    }

    [Handler]
    public static void Repair(Turn turn, MsgCL2GSRepairWallRequest request, MsgGS2CLRepairWallReply reply)
    {
        var (wall, config) = (Of(turn, turn.Player), turn.Tables.Config);
        Refusal.Unless(wall.RepairTime <= turn.Now, ErrorCode.KEccityWallRequireIsInCd);
        Refusal.Unless(wall.Lost > 0, ErrorCode.KEccityWallDurableIsFull);
        wall.Lost = Math.Max(0, wall.Lost - config.cityWallMaintainDurability);
        wall.RepairTime = turn.Now + config.cityWallMaintainCoolingTime;
        Store(turn, turn.Player, wall);
    }

    /// <summary>The fire has burnt out, or has eaten the wall as it was: an upgrade may have added to it since.</summary>
    [Due(FireEvent)]
    public static void CheckFire(Turn turn, long playerId)
    {
        var player = turn.PlayerOf(playerId);
        var wall = Of(turn, player);
        if (wall.Lost >= DurabilityLimit(turn, player))
        {
            (wall.Lost, wall.BurnEndTime) = (0, 0);
            wall.IsFallUntold = !turn.World.Playing.Any(link => link.PlayerId == playerId);
            turn.Push(player, new MsgGS2CLCityBurnMoveNotice { Position = Castles.Displace(turn, player).ToWire() });
        }

        if (wall.BurnEndTime <= turn.Now)
            (wall.BurnStartTime, wall.BurnEndTime) = (0, 0);
        Store(turn, player, wall);
    }

    [Entry(EntryOrder.Wall)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var wall = Of(turn, player);
        IMessage[] state = [NoticeOf(wall), Garrison.Of(turn, player).ToNotice()];
        if (!wall.IsFallUntold)
            return state;

        wall.IsFallUntold = false;
        turn.Save(wall);
        return [.. state, new MsgGS2CLCityBurnMoveNotice { Position = Castles.Of(turn, player).Place.ToWire() }];
    }

    [Gm("burn [DAMAGE]", "sets the city on fire, and takes so much of the wall's durability at once")]
    public static void BurnByCommand(Turn turn, Player player, GmWords words) =>
        Burn(turn, player, words.Number(0, 0, int.MaxValue, fallback: 0));

    private static void Store(Turn turn, Player player, Wall wall)
    {
        turn.Save(wall);
        turn.Touch(player.CastleEntityId);
        turn.Push(player, NoticeOf(wall));
        if (wall.BurnEndTime <= turn.Now)
        {
            turn.Cancel(FireEvent, player.Id);
            return;
        }

        double perSecond = Math.Max(1, turn.Tables.Config.cityWallBurnDurability);
        var lasts = Math.Ceiling((DurabilityLimit(turn, player) - wall.Lost) / perSecond);
        turn.Schedule(FireEvent, player.Id, Math.Min(wall.BurnEndTime, turn.Now + (long)lasts));
    }

    private static MsgGS2CLCityWallNotice NoticeOf(Wall wall) => new()
    {
        StartBurnTime = wall.BurnStartTime,
        EndBurnTime = wall.BurnEndTime,
        LostDurableCount = uint.CreateSaturating(wall.Lost),
        RepairIntervalTime = wall.RepairTime,
    };
}
