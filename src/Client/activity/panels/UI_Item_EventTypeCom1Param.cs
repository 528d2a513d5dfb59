using Protomsg;

namespace Client;

/// <summary>What an exchange has brought.</summary>
public sealed class UI_Item_EventTypeCom1Param
{
    public long activityId;
    public long exchangeId;
    public List<Resource> awards = [];
}
