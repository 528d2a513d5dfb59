namespace Server;

/// <summary>The player's own city.</summary>
internal static class CityHandlers
{
    // 0 would be a rent that never ends.
    private const long NeverRented = 1;

    [Handler]
    public static void CityInfo(Turn turn, MsgCL2GSCityInfoRequest request, MsgGS2CLCityInfoReply reply)
    {
        reply.Map = CityLayout.Of(turn.Db, turn.Player.Id);
        reply.Queue = new BuildQueueInfo
        {
            Works = { new BuildWorkInfo { Id = 1 }, new BuildWorkInfo { Id = 2, ExpiredTime = NeverRented } },
        };
    }

    // Later(army): a garrison of heroes is kept and defends the city.
    [Handler]
    public static void SelectGarrison(Turn turn, MsgCL2GSSelectGarrisonHeroRequest request, MsgGS2CLSelectGarrisonHeroReply reply)
    {
        Refusal.Unless(request.MainHeroId == 0 && request.SecondHeroId == 0, ErrorCode.KEcheroNotOwned);
        turn.Push(turn.Player, new MsgGS2CLCityWallHeroNotice());
    }
}
