namespace Protocol;

/// <summary>What a message's class name says about its direction. The generator of the name constants compiles this file too.</summary>
internal static class MessageRules
{
    public static bool IsReceivable(string name) => (IsReply(name) || name.Contains("Notice")) && !IsLeftOut(name);

    public static bool IsSendable(string name) => name.Contains("Request") && !IsLeftOut(name);

    public static bool IsReply(string name) => name.Contains("Reply");

    private static bool IsLeftOut(string name) => name
        is "MsgMAS2GSNoticeSystemAnnounce"
        or "MsgGS2CLCityLordSkillCDNotice"
        or "MsgMS2GSRetAPRequest"
        or "MsgGS2MSRetAPReply"
        or "MsgMS2GSCostAPRequest"
        or "MsgGS2MSCostAPReply";
}
