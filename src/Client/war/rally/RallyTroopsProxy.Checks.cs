namespace Client;

// What is checked before a rally is launched or joined.
public sealed partial class RallyTroopsProxy
{
    public bool isRally(long targetRid, long objectId, Action? callback = null) => Unbuilt.Value<bool>();

    public bool IsWasFever(long objectId, OpenPanelType type, Action? callback = null) => Unbuilt.Value<bool>();

    public bool IsJoinRallyCheck(long rid, bool isShow = true, bool isCheckTroopNum = true) => Unbuilt.Value<bool>();
}
