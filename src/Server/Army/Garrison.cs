using SQLite;

namespace Server;

/// <summary>Who defends a city beside the soldiers at home: two captains and the crew of the watch tower.</summary>
[Table("garrisons")]
internal sealed class Garrison : PlayerRow
{
    private const string ReliefEvent = "tower relief";

    /// <summary>0 is an empty slot. A captain keeps the post while on a march, but does not defend then.</summary>
    public int MainHeroId { get; set; }

    public int DeputyHeroId { get; set; }

    public long TowerLosses { get; set; }

    /// <summary>Without captains whom a later version of the game has dropped.</summary>
    public static Garrison Of(Turn turn, Player player)
    {
        var garrison = turn.RowsOf<Garrison>(player).FirstOrDefault() ?? new Garrison { PlayerId = player.Id };
        int[] captains = [.. new[] { garrison.MainHeroId, garrison.DeputyHeroId }.Where(id => turn.Tables.Find<HeroDefine>(id) != null)];
        (garrison.MainHeroId, garrison.DeputyHeroId) = (captains.ElementAtOrDefault(0), captains.ElementAtOrDefault(1));
        return garrison;
    }

    /// <summary>The tower's troop and how many of it stand; nobody in a city without a tower.</summary>
    public static Amount Tower(Turn turn, Player player) => TowerRow(turn, player) is { } level
        ? new Amount(level.troop_id, Math.Max(0, level.troops - Of(turn, player).TowerLosses))
        : default;

    public static CityArrowtowerLvDefine? TowerRow(Turn turn, Player player) =>
        turn.Tables.Find<CityArrowtowerLvDefine>(Building.LevelOf(turn, player, EnumCityBuildingType.GuardTower));

    /// <summary>The tower is fully manned again once it has been left in peace for as long as a wall waits between repairs.</summary>
    public static void DamageTower(Turn turn, Player player, long losses)
    {
        var garrison = Of(turn, player);
        garrison.TowerLosses += Math.Clamp(losses, 0, Tower(turn, player).Count);
        garrison.Store(turn, player);
        turn.Schedule(ReliefEvent, player.Id, turn.Now + turn.Tables.Config.cityWallMaintainCoolingTime);
    }

    /// <summary>The city's army as the map shows it: the soldiers at home are for scouts to find out.</summary>
    public static ArmyData Describe(Turn turn, Player player)
    {
        var garrison = Of(turn, player);
        var tower = new[] { Tower(turn, player) }.Where(kind => kind.Id != 0).ToWire().ToList();
        return new ArmyData
        {
            Hero1 = (uint)garrison.MainHeroId,
            Hero2 = (uint)garrison.DeputyHeroId,
            Hero1Level = Heroes.Find(turn, player, garrison.MainHeroId)?.Read().HeroLv ?? 0,
            Hero2Level = Heroes.Find(turn, player, garrison.DeputyHeroId)?.Read().HeroLv ?? 0,
            InitTroops = { tower },
            CurrentTroops = { tower },
        };
    }

    [Handler]
    public static void Select(Turn turn, MsgCL2GSSelectGarrisonHeroRequest request, MsgGS2CLSelectGarrisonHeroReply reply) =>
        Appoint(turn, turn.Player, request.MainHeroId, request.SecondHeroId);

    [Due(ReliefEvent)]
    public static void Relieve(Turn turn, long playerId)
    {
        var player = turn.PlayerOf(playerId);
        var garrison = Of(turn, player);
        garrison.TowerLosses = 0;
        garrison.Store(turn, player);
    }

    [Gm("garrison MAIN [DEPUTY]", "puts heroes on the wall")]
    public static void AppointByCommand(Turn turn, Player player, GmWords words) =>
        Appoint(turn, player, words.Number(0, 0, int.MaxValue), words.Number(1, 0, int.MaxValue, fallback: 0));

    [Gm("tower LOSSES", "takes so many of the watch tower's crew")]
    public static void DamageByCommand(Turn turn, Player player, GmWords words) =>
        DamageTower(turn, player, words.Number(0, 1, long.MaxValue));

    public MsgGS2CLCityWallHeroNotice ToNotice() => new() { MainHeroId = (uint)MainHeroId, SecondHeroId = (uint)DeputyHeroId };

    private static void Appoint(Turn turn, Player player, long main, long deputy)
    {
        Refusal.Unless(new[] { main, deputy }.All(id => id == 0 || Heroes.Find(turn, player, id) != null), ErrorCode.KEcheroNotOwned);
        Refusal.Unless(deputy == 0 || main != 0, ErrorCode.KEccityWallHeroNotGarrison);
        Refusal.Unless(deputy == 0 || deputy != main, ErrorCode.KEccityWallHeroAlreadyGarrison);
        var garrison = Of(turn, player);
        (garrison.MainHeroId, garrison.DeputyHeroId) = ((int)main, (int)deputy);
        garrison.Store(turn, player);
        turn.Push(player, garrison.ToNotice());
    }

    private void Store(Turn turn, Player player)
    {
        turn.Save(this);
        turn.Touch(player.CastleEntityId);
    }
}
