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

    // Later(army): a garrison of heroes is kept and defends the city.
    [Handler]
    public static void SelectGarrison(Turn turn, MsgCL2GSSelectGarrisonHeroRequest request, MsgGS2CLSelectGarrisonHeroReply reply)
    {
        Refusal.Unless(request.MainHeroId == 0 && request.SecondHeroId == 0, ErrorCode.KEcheroNotOwned);
        turn.Push(turn.Player, new MsgGS2CLCityWallHeroNotice());
    }
}
