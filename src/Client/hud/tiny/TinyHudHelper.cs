using Protomsg;

namespace Client;

/// <summary>The rules of visibility that several labels and icons share.</summary>
public static class TinyHudHelper
{
    internal static GlobalViewLevelMediator Levels => Global<GlobalViewLevelMediator>();

    internal static MapViewLevel Level => Levels.GetViewLevel();

    public static bool CheckToggleAlliance() => Passes(LodMenuToggle.Alliance);

    public static bool CheckToggleResoureces() => Passes(LodMenuToggle.Resoureces);

    /// <summary>A building of the player's alliance burns.</summary>
    public static bool Check_Fire(LodPopDataContent data) =>
        IsOwnAlliance(data.guildId) && data.guildBuildStatus == MapBuildingStatus.KMapBuildingStatusBurn;

    /// <summary>From afar only the player's own marches are shown, and only there those that are inside something.</summary>
    public static bool Check_SetTroopObj(LodPopDataContent data) => IsPlayer(data.armyRid)
        ? !data.IsIndoors || Level >= MapViewLevel.Strategic
        : (data.status & (long)ArmyStatus.COLLECTING) == 0 && Level < MapViewLevel.Strategic;

    internal static bool IsPlayer(long rid) => rid == Proxy<PlayerProxy>().Rid;

    internal static bool IsOwnAlliance(long guildId) => guildId != 0 && guildId == Proxy<PlayerProxy>().GuildId;

    private static bool Passes(LodMenuToggle filter) => Level < MapViewLevel.Strategic || Levels.GetCurToggleType() == filter;
}
