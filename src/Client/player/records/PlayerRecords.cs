// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

/// <summary>What the player's proxy offers of the role record.</summary>
public static class PlayerRecords
{
    extension(PlayerProxy player)
    {
        // A null list becomes an empty one: the record can still begin a role, but no field is
        // reported as changed.
        public void UpdateRoleInfo(RoleInfo serverData, List<long>? attrEnum) => player.Records.Update(serverData, attrEnum ?? []);

        public void SetCrrRoleID(long rid) => player.Records.LoggedInId = rid;

        public Role_RoleLogin.response? GetRoleLoginRes() => null;

        public long GetServerID() => 1;

        public void LoginRole(long rid)
        {
            Log.Info($"开始登陆角色{rid}");
            // Sets Rid and the logged-in id to the same value before the request goes out, since
            // RoleRecords.Update passes over records of another id.
            player.SetCrrRoleID(player.Rid = rid);
            AppFacade.GetInstance().SendSproto(new Role_RoleLogin.request
            {
                rid = rid,
                language = LanguageUtils.GetLanguage(),
                gameId = long.TryParse(TessivSDK.shareInstance().getGameId(), out var gameId) ? gameId : 0,
                platform = 1,
            });
        }

        // Id 0 stands for no alliance, so two players without one do not count as members of the
        // same.
        public bool IsSameGuilder(long guildId) => guildId != 0 && player.CurrentRoleInfo.guildId == guildId;

        // Reads the player's own role if none is given. Missing statistics or an absent type count
        // as 0.
        public long GetSiatistis(long type, RoleInfoEntity? role = null) =>
            (role ?? player.CurrentRoleInfo).roleStatistics?.GetValueOrDefault(type)?.num ?? 0;

        public long WinCount(RoleInfoEntity? role = null) => player.GetSiatistis(1, role);

        public long LoseCount(RoleInfoEntity? role = null) => player.GetSiatistis(2, role);

        public long DeadCount(RoleInfoEntity? role = null) => player.GetSiatistis(3, role);

        public long ResourceCollection(RoleInfoEntity? role = null) => player.GetSiatistis(5, role);

        public long GuildHelpCount(RoleInfoEntity? role = null) => player.GetSiatistis(7, role);

        // Adds up only the kills whose key lies from 1 to SoldierRules.Ranks, whereas
        // KillCountOther adds all. Counts of 4, 5 and 6 under keys 0, 1 and 2 give 11 here and 15
        // there, if Ranks is at least 2.
        public long killCount(RoleInfoEntity? role = null) =>
            (role ?? player.CurrentRoleInfo).killCount?.Where(kills => kills.Key is >= 1 and <= SoldierRules.Ranks)
                .Sum(kills => kills.Value.count) ?? 0;

        public long KillCountOther(Dictionary<long, KillCount>? kills) => kills?.Values.Sum(entry => entry.count) ?? 0;

        public long HistoryHightPower() => player.CurrentRoleInfo.historyPower;

        // Null for an id that the store does not hold.
        public VipStore? GetVIPStoreInfo(int id) => player.CurrentRoleInfo.vipStore.GetValueOrDefault(id);
    }
}

public sealed partial class PlayerProxy
{
    internal RoleRecords Records { get; } = new();
}
