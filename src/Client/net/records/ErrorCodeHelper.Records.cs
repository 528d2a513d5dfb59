// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;
using static SprotoType.ErrorCode;

namespace Client;

// The record schema has error codes of its own.
public static partial class ErrorCodeHelper
{
    private static readonly Dictionary<ErrorCode, int> s_recordTextIds = new()
    {
        [ITEM_NOT_JOIN_GUILD] = 570091,
        [ITEM_SOMMON_MONSTER_FAILED] = 500103,
        [GUILD_POINT_NOT_ENOUGH] = 732015,
        [GUILD_BUILD_NOT_OPEN_SPACE] = 732011,
        [GUILD_BUILD_NUM_LIMIT] = 732010,
        [GUILD_BUILD_CREATE_IN_DENSEFOG] = 732016,
        [GUILD_BUILD_CANT_OTHER_GUILD] = 732012,
        [GUILD_TERRITORY_ALREADY_BUILD] = 732013,
        [GUILD_CURRENCY_NOT_ENOUGH] = 732014,
        [GUILD_RESOURCE_NOT_TERRITORY] = 732024,
        [GUILD_CREATE_BUILD_CANT_ARRIVE] = 200032,
        [GUILD_CREATE_FLAG_NOT_LINK] = 732018,
        [GUILD_BUILD_CREATE_IN_HOLYLAND] = 732017,
        [GUILD_ALREADY_IN_OTHER_GUILD] = 730363,
        [GUILD_INVITE_LIMIT] = 730360,
        [GUILD_ALREADY_DISBAND] = 730362,
        [GUILD_IN_THIS_GUILD] = 730364,
    };

    internal static IEnumerable<int> RecordTextIds => s_recordTextIds.Values;

    /// <summary>A code without a text shows nothing.</summary>
    public static void ShowErrorCodeTip(ErrorMessage error)
    {
        var code = (ErrorCode)(int)error.errorCode;
        if (code == GUILD_NOT_EXIST)
            ShowMiddle(570101);
        else if (code == GUILD_MEMBER_FULL)
            ShowMiddle(730072);
        else if (s_recordTextIds.TryGetValue(code, out var textId))
            Show(Text(textId));
    }
}
