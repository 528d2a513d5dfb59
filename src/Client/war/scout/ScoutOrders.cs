using Protomsg;
using static Client.ScoutProxy;
using static Protomsg.ScoutCommandTarget;

namespace Client;

/// <summary>Sending a scout, what that costs, and what is checked before.</summary>
internal sealed class ScoutOrders
{
    private const int NoCampText = 610024;
    private const int TargetGoneText = 610023;
    private const int ShieldedText = 181187;
    private const int TooStrongText = 181161;
    private const int ProtectedText = 730264;

    /// <summary>How long a scout that is told to stay waits at the tile that it has cleared.</summary>
    private const long StayTime = 300_000;

    /// <summary>The orders whose answers are still to come.</summary>
    private readonly Queue<(int Scout, ScoutCommand Command)> m_unanswered = [];

    /// <summary>A scout that is sent into the fog stays there afterwards.</summary>
    public bool StaysInFog { get; set; }

    /// <summary>The fog for which a scout is about to leave, as soon as the server has answered.</summary>
    public IEnumerable<int> OrderedFog =>
        m_unanswered.Where(order => order.Command.TargetType == KScoutCommandTargetClearFog).Select(order => (int)order.Command.FogIndex);

    private static CityBuffProxy Buffs => Proxy<CityBuffProxy>();

    private static int TownHallLevel => Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.TownCenter);

    public static ScoutType TypeOf(RssType type) => MapKind.Of(type).Family switch
    {
        MapFamily.City => ScoutType.City,
        MapFamily.March => type is RssType.Troop or RssType.Scouts ? ScoutType.Other : ScoutType.None,
        MapFamily.None or MapFamily.Monster or MapFamily.Fort or MapFamily.Sight or MapFamily.Rune => ScoutType.None,
        _ => ScoutType.Other,
    };

    /// <summary>Null for an object that is not on the map, or that costs nothing to visit.</summary>
    public static ScoutCost? CostOf(long id)
    {
        if (TroopHelp.GetLandObjData(id) is not { } target || TypeOf(target.objectType) == ScoutType.None)
            return null;

        var gold = target is CastleLandObjData city
            ? ScoutRules.CityCost(Data, city.Level.Value - (int)Proxy<PlayerProxy>().Level)
            : Data.Config.scoutCostBase;
        return new ScoutCost((int)EnumCurrencyType.gold, gold);
    }

    /// <summary>Runs the callback if an object may be scouted, at once or when the player has accepted war fever.</summary>
    public static void Check(long id, Action callback)
    {
        var target = TroopHelp.GetLandObjData(id);
        if (RefusalOf(target) is { } refusal)
        {
            Tip.CreateTip(refusal).Show();
            return;
        }

        var isNobodys = target is HolyLandObjData { guildId: 0 };
        if (!isNobodys && TownHallLevel < Data.Config.activationWarFare)
        {
            if (!Proxy<RallyTroopsProxy>().IsLowLevelPeaceBuff(id, callback))
                return;
        }
        else if (!isNobodys && !Buffs.HasType1Buff())
        {
            if (OrderChecks.AsksAboutWarFever)
            {
                WarFeverQuestion.Ask(id, TroopBehavior.SpyOn, callback);
                return;
            }

            Buffs.warfeverTargetId = id;
        }

        callback();
    }

    /// <summary>Sends a scout to an object or, without one, into the fog at a place in client units.</summary>
    public void SendTo(int scoutIndex, float worldX, float worldY, long targetObjectId)
    {
        if (targetObjectId == 0)
            Order(scoutIndex, IntoFog(PosHelper.WorldPosToTile(worldX, worldY)));
        else if (TroopHelp.GetLandObjData(targetObjectId) is { } target)
            Order(scoutIndex, To(target));
        else
            Tip.CreateTip(TargetGoneText).Show();
    }

    public void Recall(int scoutIndex) => Order(scoutIndex, new ScoutCommand { TargetType = KScoutCommandTargetMoveBack });

    /// <summary>The server has answered the oldest order. Only a scout that leaves costs the shield or starts war fever.</summary>
    public void OnAnswered(bool isRefused)
    {
        if (!m_unanswered.TryDequeue(out var order) || isRefused)
            return;

        Buffs.SendWarFever((long)order.Command.TargetId);
        Buffs.SendRemovePeaceShield((long)order.Command.TargetId);
    }

    /// <summary>Forgets the orders whose answers a lost link has swallowed.</summary>
    public void Forget() => m_unanswered.Clear();

    /// <summary>Whether the scout is about to leave, as soon as the server has answered.</summary>
    public bool IsOrdered(int scoutIndex) => m_unanswered.Any(order => order.Scout == scoutIndex);

    private static ScoutCommand To(LandObjDataBase target) => new()
    {
        TargetId = (ulong)target.objectId,
        TargetType = target.objectType == RssType.Cave ? KScoutCommandTargetVisitCave : KScoutCommandTargetDoScout,
    };

    private void Order(int scoutIndex, ScoutCommand command)
    {
        m_unanswered.Enqueue((scoutIndex, command));
        Send(new MsgCL2GSScoutRequest { ScoutIndex = (uint)scoutIndex, Command = command });
    }

    private ScoutCommand IntoFog((int X, int Y) tile) => new()
    {
        TargetType = KScoutCommandTargetClearFog,
        FogIndex = (uint)PosHelper.TileToFogIndex(tile.X, tile.Y),
        WaitFor = StaysInFog ? StayTime : 0,
    };

    private static int? RefusalOf(LandObjDataBase? target) => target switch
    {
        _ when !Proxy<ScoutProxy>().isScoutBuildingExit() => NoCampText,
        null => TargetGoneText,
        CastleLandObjData city when Buffs.HasType2Buff(city.playerRid) => ShieldedText,
        CastleLandObjData city when city.Level.Value - TownHallLevel > Data.Config.detectedLv => TooStrongText,
        HolyLandObjData { holyLandStatus: HolyLandObjData.NotOpen or HolyLandObjData.FirstProtection or HolyLandObjData.Protected } =>
            ProtectedText,
        _ => null,
    };
}
