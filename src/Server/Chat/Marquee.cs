using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Server;

/// <summary>The line of great news that runs over everybody's screen.</summary>
internal static class Marquee
{
    public static void Announce(Turn turn, MagicLampType type, IMessage body)
    {
        var notice = new MsgGS2CLMagicLampNotice { Type = type, Content = Any.Pack(body) };
        foreach (var link in turn.World.Playing)
            turn.Push(turn.PlayerOf(link.PlayerId), notice);
    }
}
