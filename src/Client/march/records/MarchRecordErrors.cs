// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;
using static SprotoType.ErrorCode;

namespace Client;

/// <summary>The texts for the refusals of marches and rallies in the record schema. A code that is not listed shows nothing.</summary>
internal static class MarchRecordErrors
{
    public static void Show(Notification reply)
    {
        // Anything but an error reply with an error body is ignored.
        if (reply is not { Type: "RESPONSE_ERROR", Body: ErrorMessage error })
            return;

        var code = (ErrorCode)(int)error.errorCode;
        // The request decides which list is asked, because the lists differ: ROLE_ARMY_LOAD_FULL
        // has a text for marching and reinforcing, but none for joining a rally.
        var text = reply.Name switch
        {
            Rally_JoinRally.TagName => OnRallyJoinErrorCode(code),
            Rally_ReinforceRally.TagName => OnRallyReinforceErrorCode(code),
            _ => OfMarching(code),
        };
        // A join refused with this code leads to the step for adding action points instead of a
        // tip. For other requests the same code is in no list and shows nothing.
        if (reply.Name == Rally_JoinRally.TagName && code == RALLY_ACTION_FORCE_NO_ENOUGH)
            TroopHelp.OnClickAddActionPoint();
        else if (text != null)
            Tip.CreateTip(text).Show();
    }

    /// <summary>
    /// The lists form a chain, each passing on what it does not know. GUILD_NOT_EXIST goes from
    /// here through OfSettingOut to OfAnyRally, which gives text 732019.
    /// </summary>
    private static string? OfMarching(ErrorCode code) => code switch
    {
        ROLE_SOLDIER_NOT_ENOUGH => Text(200114),
        MAP_ATTACK_SHILED or RALLY_TARGET_IN_SHIELD => Text(181187),
        RALLY_GUILD_HAD_RALLY => Text(730261),
        RALLY_TARGET_NOT_BORDER => Text(732028),
        RALLY_SAME_GUILD => Text(730361),
        _ => OfSettingOut(code),
    };

    /// <summary>
    /// Two of the texts take in the alliance name held by TroopHelp when the reply arrives, so that
    /// field must still belong to the target of this request.
    /// </summary>
    private static string? OnRallyReinforceErrorCode(ErrorCode code) => code switch
    {
        MAP_REINFORCE_NOT_SELF_GUILD => Text(732019),
        MAP_ALREADY_REINFORCE_GUILD => Text(732021, Text(TroopHelp.m_ToouchAllianceName)),
        MAP_GUILD_BUILD_ARMY_LIMIT => Text(732020),
        GUILD_CREATE_BUILD_LEVEL_ERROR => Text(180501, Data.Config.allianceResourcePointReqLevel),
        GUILD_CENTER_ALREADY_ARMY_COLLECT => Text(732026, Text(TroopHelp.m_ToouchAllianceName)),
        RALLY_ALLIANCE_CENTER_ARMY_LIMIT or RALLY_REINFORCE_CITY_FAIL or RALLY_REINFORCE_CITY_FAIL_ARMY_FULL => Text(730275),
        _ => OfSettingOut(code),
    };

    /// <summary>
    /// Goes straight to OfAnyRally, so the codes of OfSettingOut stay silent for a join.
    /// </summary>
    private static string? OnRallyJoinErrorCode(ErrorCode code) =>
        code is RALLY_JOIN_NOT_FOUND or RALLY_JOIN_ON_ARMY_MATCH ? Text(730372) : OfAnyRally(code);

    /// <summary>
    /// Shared by marching and reinforcing. A code listed in either of those is answered there and
    /// does not get this far, so an entry added here cannot override theirs.
    /// </summary>
    private static string? OfSettingOut(ErrorCode code) => code switch
    {
        ROLE_RESOURCE_NO_TECHNOLOGY => Text(732099),
        ROLE_ARMY_LOAD_FULL => Text(500208),
        MAP_MARCH_PATH_NOT_FOUND => Text(730263),
        RALLY_NOT_SAME_GUILD => Text(732019),
        RALLY_REINFORCE_CITY_HAD_REINFORCE => Text(730274),
        RALLY_NOT_ALLIANCE_CENTER => Text(730352),
        _ => OfAnyRally(code),
    };

    /// <summary>
    /// The end of the chain: null from here makes Show display no tip.
    /// </summary>
    private static string? OfAnyRally(ErrorCode code) => code switch
    {
        GUILD_NOT_EXIST => Text(732019),
        RALLY_NO_PATH_TO_TARGET or RALLY_PATH_NOT_FOUND => Text(730263),
        RALLY_OVER_MAX_MASS_TROOPS => Text(730268),
        _ => null,
    };
}
