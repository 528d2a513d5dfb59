/*
 * Answers questions about statistics, kills and material production from CurrentRoleInfo, the
 * record that m_roles holds for Rid. The readers tolerate gaps: a missing collection or entry
 * counts as 0 or false. Those with a role parameter read the given record instead of the player's
 * own.
 */
using SprotoType;

namespace Client;

// What is read from the role record. No message of the live protocol brings that record, so in play all this answers with defaults.
public sealed partial class PlayerProxy
{
    private const int MaterialSlots = 5;

    private readonly RoleRecords m_roles = new();

    /// <summary>A new, empty record while none has come; what is written into that is lost.</summary>
    public RoleInfoEntity CurrentRoleInfo => m_roles.Of(Rid) ?? new RoleInfoEntity();

    public void UpdateRoleInfo(RoleInfo serverData, List<long>? attrEnum) => m_roles.Update(serverData, attrEnum ?? []);

    public void SetCrrRoleID(long rid) => m_roles.LoggedInId = rid;

    public Role_RoleLogin.response? GetRoleLoginRes() => null;

    public long GetServerID() => 1;

    public void LoginRole(long rid)
    {
        CoreUtils.logService.Info($"开始登陆角色{rid}");
        // Both ids must change together, since CurrentRoleInfo looks its record up by Rid.
        SetCrrRoleID(Rid = rid);
        // A game id that is not a number is sent as 0.
        Facade.SendSproto(new Role_RoleLogin.request
        {
            rid = rid,
            language = LanguageUtils.GetLanguage(),
            gameId = long.TryParse(TessivSDK.shareInstance().getGameId(), out var gameId) ? gameId : 0,
            platform = 1,
        });
    }

    /// <summary>
    /// Two players without an alliance both have 0 and still do not count as members of the same
    /// one. The comparison uses the record's guildId, not the GuildId property.
    /// </summary>
    public bool IsSameGuilder(long guildId) => guildId != 0 && CurrentRoleInfo.guildId == guildId;

    public long GetSiatistis(long type, RoleInfoEntity? role = null) =>
        (role ?? CurrentRoleInfo).roleStatistics?.GetValueOrDefault(type)?.num ?? 0;

    public long WinCount(RoleInfoEntity? role = null) => GetSiatistis(1, role);

    public long LoseCount(RoleInfoEntity? role = null) => GetSiatistis(2, role);

    public long DeadCount(RoleInfoEntity? role = null) => GetSiatistis(3, role);

    public long ResourceCollection(RoleInfoEntity? role = null) => GetSiatistis(5, role);

    public long GuildHelpCount(RoleInfoEntity? role = null) => GetSiatistis(7, role);

    /// <summary>
    /// Adds up only the keys from 1 to SoldierRules.Ranks, whereas KillCountOther adds up every
    /// entry it is given.
    /// </summary>
    public long killCount(RoleInfoEntity? role = null) =>
        (role ?? CurrentRoleInfo).killCount?.Where(kills => kills.Key is >= 1 and <= SoldierRules.Ranks)
            .Sum(kills => kills.Value.count) ?? 0;

    public long KillCountOther(Dictionary<long, KillCount>? kills) => kills?.Values.Sum(entry => entry.count) ?? 0;

    public long HistoryHightPower() => CurrentRoleInfo.historyPower;

    public QueueInfo? GetCurProduceItems() => CurrentRoleInfo.materialQueue;

    public bool HasCompleteProduceItems() => GetCurProduceItems()?.completeItems?.Count > 0;

    public bool IsProducingMaterial() => GetCurProduceItems()?.produceItems?.Count > 0;

    /// <summary>
    /// Full from 5 items on. Without a queue the comparison with null is false, so the queue is not
    /// full and CanProduceItem answers true.
    /// </summary>
    public bool IsMaterialProduceQueueFull() => GetCurProduceItems()?.produceItems?.Count >= MaterialSlots;

    public bool CanProduceItem() => !IsMaterialProduceQueueFull();

    public void AwardProduceMaterial() => Facade.SendSproto(new Build_AwardProduceMaterial.request());
}
