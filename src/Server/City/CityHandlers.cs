/*
 * Answers with a city's layout; the owner also gets his building queues, while a visitor gets the
 * layout alone, whose statuses still show which buildings are being worked on.
 */
namespace Server;

/// <summary>Looking at a city: the player's own, or anybody's.</summary>
internal static class CityHandlers
{
    [Handler]
    public static void CityInfo(Turn turn, MsgCL2GSCityInfoRequest request, MsgGS2CLCityInfoReply reply) =>
        (reply.Map, reply.Queue) = (CityLayout.Of(turn, turn.Player), Builders.QueuesOf(turn, turn.Player));

    [Handler]
    public static void Visit(Turn turn, MsgCL2GSQueryKingdomPlayerCityInfoRequest request, MsgGS2CLQueryKingdomPlayerCityInfoReply reply)
    {
        reply.PlayerId = request.PlayerId;
        reply.Map = CityLayout.Of(turn, turn.PlayerOf((long)request.PlayerId));
    }
}
