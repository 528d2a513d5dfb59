using Protomsg;

namespace Client.Tests;

public sealed class RecommendationTests : PlayerTest
{
    private const int Seconds = 3;

    [Fact]
    public void A_player_without_an_alliance_is_offered_one_while_no_window_is_open_until_there_is_one()
    {
        Data.Config.allianceRecommendedTime = Seconds;
        Facade.RemoveMediator(GlobalAllianceHelpMediator.NameMediator);
        Facade.RegisterMediator(new GlobalAllianceHelpMediator());
        Driver.Pause(Seconds + 1);
        Assert.Equal(0, Asked());

        // This town hall opens the alliance's hall.
        Gm("townhall 3");
        UI.s_bagInfo.Show();
        Driver.Pause(Seconds + 1);
        Assert.Equal(0, Asked());

        // The first question is refused, and this world has no alliance to offer to the second, so it is asked again each time.
        LocalServer.Faults.RefuseNext<MsgCL2GSRecommendGuildRequest>((int)ErrorCode.KEcguildGuildNoExist);
        UI.s_bagInfo.Close();
        Driver.Pause((3 * Seconds) + 1);
        Assert.Equal(3, Asked());
    }

    private int Asked() => Logged.Count(line => line.Contains("客户端请求消息 10083"));
}
