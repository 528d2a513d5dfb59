/*
 * Closes the two window layers first and then has the chat proxy begin the chat, with both ids
 * cast to signed numbers.
 */
namespace Client;

/// <summary>Leaves the alliance's windows for a private chat.</summary>
internal static class PrivateTalk
{
    public static void Begin(ulong playerId, string name, string head, ulong allianceId, string allianceName)
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Proxy<ChatProxy>().BeginChat((long)playerId, name, head, (long)allianceId, allianceName);
    }
}
