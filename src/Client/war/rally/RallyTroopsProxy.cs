/*
 * Applies the server's news about rallies to one store in memory and tells the rest of the client.
 * News comes as a whole list, a single rally or a single army, and most handlers change the store
 * before they send RallyTroopChange, so a listener that reads back finds the new state. Rallies
 * without IsDefense also pass their times and states on to the troops on the map. The sign of war
 * is a flag of its own, worked out from the store when DetectRallyCityHUD runs.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Keeps the rallies of the alliance and those against it as the server reports them. For checks, requests and the rows of windows it hands
/// on to their classes.
/// </summary>
public sealed partial class RallyTroopsProxy : GameProxy
{
    public const string ProxyNAME = nameof(RallyTroopsProxy);

    /// <summary>
    /// The row builder holds this same object, so the store has to be emptied and refilled, not
    /// replaced; otherwise the windows would go on reading the old one.
    /// </summary>
    private readonly KnownRallies m_rallies = new();
    private readonly WarRows m_rows;
    private readonly RallyRequests m_requests;
    private bool m_showGuildCityHud;

    public RallyTroopsProxy() => (m_rows, m_requests) = (new WarRows(m_rallies), new RallyRequests(this));

    private static long OwnId => Proxy<PlayerProxy>().Rid;

    /// <summary>Whether the sign of war stands over the player's keep.</summary>
    public bool ShowGuildCityHudState() => m_showGuildCityHud;

    public void ClearGuildCityHud() => ShowCityHud(false);

    public void DetectRallyCityHUD() => ShowCityHud(m_rallies.All.Any(rally => !rally.IsDefense));

    public void DetectRallyChanged() => Notify(CmdConstant.RallyTroopChange);

    public void SetRallyEntities(IEnumerable<GuildMarchInfo> rallies)
    {
        m_rallies.Clear();
        foreach (var rally in rallies)
        {
            m_rallies.Store(rally);
            if (!rally.IsDefense)
                UpdateTroops(rally);
        }

        DetectRallyChanged();
        DetectRallyCityHUD();
    }

    public void UpdateRallyEntity(GuildMarchInfo? rally, bool isAdd)
    {
        if (rally == null)
            return;

        m_rallies.Store(rally);
        if (!rally.IsDefense)
            UpdateTroops(rally);
        DetectRallyChanged();
        SendEventTranckingByRallyDetail(rally);
        // News of a rally that is not new ends here, without a tip and without working out the
        // sign again.
        if (!isAdd)
            return;

        RallyNews.CreateRallyTip(rally);
        DetectRallyCityHUD();
    }

    public void RemoveRallyEntity(long entityId, DisbandGuildMarchReason reason)
    {
        // Remove hands back the rally that it took out, which the tip still needs. For an unknown
        // id nothing is announced.
        if (m_rallies.Remove(entityId) is not { } rally)
            return;

        RallyNews.AddCancelRallyTip(reason, rally);
        DetectRallyChanged();
        DetectRallyCityHUD();
    }

    /// <summary>Windows learn of it with the next change.</summary>
    public void RemoveRallyEntityByPlayerId(long playerId, bool isDefense)
    {
        if (GetRallyEntityByRid(playerId, isDefense) is { } rally)
            m_rallies.Remove((long)rally.EntityId);
    }

    /// <summary>Changes the armies that a rally has, in place and unannounced. It neither adds nor removes any.</summary>
    public void UpdateRallyReinforces(ReenforceInfo? info)
    {
        // The id is that of the rally for an attack but of the attacked place for a defence, as
        // GatheringAt matches it. Without a match the news is dropped.
        if (info == null || GatheringAt((long)info.EntityId).FirstOrDefault() is not { ReenforceInfo: var stored } rally)
            return;

        SendEventTranckingByRallyDetail(rally);
        (stored.Capacity, stored.LeaderEntityId) = (info.Capacity, info.LeaderEntityId);
        (stored.EntityId, stored.EntityType) = (info.EntityId, info.EntityType);
        foreach (var news in info.Reenforces)
        {
            // If both were the same object, clearing Army below would empty the news as well and
            // the troops would be lost.
            if (FindArmy(rally, (long)news.EntityId) is not { } army || ReferenceEquals(army, news))
                continue;

            // A merge would append the troops to those that the army has.
            if (news.Army != null)
                army.Army = null;
            army.MergeFrom(news);
        }
    }

    public void AddReinforceArmy(long entityId, ReenforceArmyData? army)
    {
        if (army == null || GatheringAt(entityId).FirstOrDefault() is not { } rally)
            return;

        // An army sent again under the same id replaces its earlier entry, so its troops are not
        // counted twice.
        if (FindArmy(rally, (long)army.EntityId) is { } earlier)
            rally.ReenforceInfo.Reenforces.Remove(earlier);
        rally.ReenforceInfo.Reenforces.Add(army);
        DetectRallyChanged();
    }

    public void RemoveReinforceArmy(long entityId, long reinforceArmyEntityId)
    {
        // Several rallies can aim at one place, so this looks for the one that holds the army
        // instead of taking the first.
        if (GatheringAt(entityId).FirstOrDefault(rally => FindArmy(rally, reinforceArmyEntityId) != null) is not { } holder)
            return;

        holder.ReenforceInfo.Reenforces.Remove(FindArmy(holder, reinforceArmyEntityId));
        DetectRallyChanged();
    }

    /// <summary>Tells nobody.</summary>
    public void Clear() => m_rallies.Clear();

    /// <summary>The player has left the alliance.</summary>
    public void allianceEixt()
    {
        Clear();
        ClearGuildCityHud();
    }

    private static ReenforceArmyData? FindArmy(GuildMarchInfo rally, long armyEntityId) =>
        rally.ReenforceInfo.Reenforces.FirstOrDefault(army => (long)army.EntityId == armyEntityId);

    private static ArmyLandObjData? TroopOf(ReenforceArmyData army) =>
        Proxy<LandObjNodeProxy>().GetLandObjDataById<ArmyLandObjData>((long)army.EntityId);

    /// <summary>The map's troops of the members share the state of their rally.</summary>
    private static void UpdateTroops(GuildMarchInfo rally)
    {
        var march = rally.BaseData;
        foreach (var army in rally.ReenforceInfo.Reenforces)
        {
            if (TroopOf(army) is not { } troop)
                continue;

            troop.rallyMarchStatus = march.Status;
            switch (march.Status)
            {
                case GuildMarchStatus.KGuildMarchStatusWaitArrival:
                    // The rally waits for its slowest army: with an end of 1000 and arrivals at
                    // 1020 and 1040, the end becomes 1040. This is written into the rally itself,
                    // not into the troop.
                    march.EndMarchTime = Math.Max(march.EndMarchTime, army.EstimateArrivedTime);
                    break;
                case GuildMarchStatus.KGuildMarchStatusMoving:
                    troop.arrivalMillTime = march.EndMarchTime * 1000;
                    // An ArrivedTime of 0 marks an army that has not reached the rally. It does
                    // not march along, so its status is left alone.
                    if (army.ArrivedTime != 0)
                        troop.armyStatus = (long)ArmyStatus.ATTACK_MARCH;
                    break;
                case GuildMarchStatus.KGuildMarchStatusBattle when army.ArrivedTime != 0:
                    troop.armyStatus = (long)ArmyStatus.BATTLEING;
                    break;
            }
        }
    }

    /// <summary>Attackers gather at their rally, defenders at what is attacked.</summary>
    private IEnumerable<GuildMarchInfo> GatheringAt(long entityId) =>
        m_rallies.All.Where(rally => (long?)(rally.IsDefense ? rally.TargetData?.EntityId : rally.EntityId) == entityId);

    private void ShowCityHud(bool isShown)
    {
        // The flag is set before the notice goes out, so a listener that asks
        // ShowGuildCityHudState gets the same answer. The notice is sent even if the value stays
        // the same.
        m_showGuildCityHud = isShown;
        Notify(CmdConstant.ChangeGuildCityHud, isShown);
    }

    private void SendEventTranckingByRallyDetail(GuildMarchInfo rally)
    {
        if (RallyNews.EventOf(rally.TargetData) is { } kind && IsRallyTroopAttackMe((long)rally.PlayerId))
            Notify(CmdConstant.EventTracking, new EventTrackingData(kind));
    }

    /// <summary>
    /// Pairs each rally with the player's army in it and takes the first whose troop on the map has
    /// this index. Without a match the result is leader 0 and no army, so callers have to test
    /// Army.
    /// </summary>
    private (long LeaderId, ReenforceArmyData? Army) FindOwnMarch(long armIndex) => m_rallies.All
        .Select(rally => (LeaderId: (long)rally.PlayerId, Army: GetJoinRallyDetailEntity((long)rally.PlayerId, OwnId)))
        .FirstOrDefault(joined => joined.Army != null && TroopOf(joined.Army)?.armyIndex == armIndex);
}
