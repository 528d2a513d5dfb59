using Google.Protobuf;

namespace Server;

/// <summary>What is true of every player while a feature has no server side. The feature moves its line into its own folder.</summary>
internal static class EmptyState
{
    /// <summary>The client shows no city before this one.</summary>
    [Entry(EntryOrder.HiddenCity)]
    public static IMessage[] HiddenCity(Turn turn, Player player) => [new MsgGS2CLRecoverHideCastleNotice()];
}
