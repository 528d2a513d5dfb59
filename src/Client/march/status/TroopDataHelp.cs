/*
 * Reads march, owner, movement and gathering values from any map object by casting it to the
 * interface that carries them. A failed cast and a null object both end in the fallback after the
 * cast, so callers can pass the result of a lookup by id without checking it first. The fallback
 * looks the same as a real value of 0, so it can't tell a missing object from an unset value.
 */
namespace Client;

/// <summary>The values of a march, asked of any map object. One that has no such value gives the empty one.</summary>
public static class TroopDataHelp
{
    /// <summary>
    /// Unlike the other getters, this one can give null, so a caller must handle that before it
    /// reads points.
    /// </summary>
    public static List<Vector2>? GetMovePath(LandObjDataBase? data) => (data as IArmyData)?.MovePath;

    public static int GetAutoMoveIndex(LandObjDataBase? data) => (data as IArmyData)?.AutoMoveIndex ?? 0;

    public static float GetMoveSpeed(LandObjDataBase? data) => (data as IArmyData)?.MoveSpeed ?? 0;

    /// <summary>In seconds.</summary>
    public static long GetStartTime(LandObjDataBase? data) => (data as IArmyData)?.StartTime ?? 0;

    /// <summary>In seconds.</summary>
    public static long GetArrivalTime(LandObjDataBase? data) => (data as IArmyData)?.ArrivalTime ?? 0;

    /// <summary>
    /// The fallback 0 equals ArmyStatus.None, so mask tests on it fail.
    /// </summary>
    public static long GetArmyStatus(LandObjDataBase? data) => (data as IArmyData)?.EnumArmyStatus ?? 0;

    public static int GetMainHeroId(LandObjDataBase? data) => (data as IArmyData)?.MainHeroId ?? 0;

    /// <summary>Whom it is fighting.</summary>
    public static long GetTargetId(LandObjDataBase? data) => (data as IArmyData)?.TargetId ?? 0;

    /// <summary>Where its order sends it.</summary>
    public static long GetMarchTargetId(LandObjDataBase? data) => data is ArmyLandObjData army ? army.marchTargetId : GetTargetId(data);

    public static float GetArmyRadius(LandObjDataBase? data) => (data as IArmyData)?.ArmyRadius ?? 0;

    public static Vector2 GetFormationInitTargetPos(LandObjDataBase? data) => (data as IArmyData)?.InitTarget ?? default;

    public static ENMU_FORMATION_STATE GetFormationState(LandObjDataBase? data) => (data as IArmyData)?.State ?? ENMU_FORMATION_STATE.IDLE;

    /// <summary>
    /// 0 stands for no alliance: TroopHelp.IsOthers counts a stronghold only when this is not 0,
    /// and IsOfOwnAlliance compares only ids above 0.
    /// </summary>
    public static long GetGuildId(LandObjDataBase? data) => (data as IEntityOwnerData)?.GuildId ?? 0;

    public static string GetGuildAbbName(LandObjDataBase? data) => (data as IEntityOwnerData)?.GuildAbbName ?? "";

    public static string GetPlayerName(LandObjDataBase? data) => (data as IEntityOwnerData)?.PlayerName ?? "";

    public static long GetPlayerRid(LandObjDataBase? data) => (data as IEntityOwnerData)?.PlayerRid ?? 0;

    public static bool IsPlayerTroopObject(LandObjDataBase? data) => data is IEntityOwnerData { IsPlayerHave: true };

    /// <summary>Its place on its path now.</summary>
    public static Vector2 GetMovePos(LandObjDataBase? data) => (data as IMoveData)?.GetMovePos() ?? default;

    /// <summary>The march that gathers there.</summary>
    public static long GetCollectArmyObjectId(LandObjDataBase? data) => (data as ICollectData)?.CollectArmyObjectId ?? 0;

    /// <summary>
    /// Goes by the object's kind, not by IArmyData, so a true answer doesn't by itself promise that
    /// the getters above find a value.
    /// </summary>
    public static bool IsTroopData(LandObjDataBase? data) => data != null && TroopHelp.IsTroopType(data.objectType);

    public static bool IsGuide(LandObjDataBase? data) => data is ArmyLandObjData { isGuide: true } or ScoutLandObjData { isGuide: true };
}
