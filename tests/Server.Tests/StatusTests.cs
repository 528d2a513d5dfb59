/*
 * Checks that timed statuses end exactly when they should: by the server's own tick, during
 * downtime, or when another of the same group takes their place. New players start under a shield,
 * which the tests use as the status that outlasts or is replaced. Game-master commands set
 * statuses and the clock, and the notices tell what ended.
 */
namespace Server.Tests;

public sealed class StatusTests : WorldTest
{
    private const uint Shield = 30103, ShortShield = 30101, WarFever = 20101;

    private static long FeverSeconds => Tables.Get<NormalStatusDefine>((int)WarFever).time;

    [Fact]
    public void A_status_starts_and_ends_on_its_second()
    {
        var player = Enter();
        player.Ask<MsgGS2CLStartWarManiaReply>(new MsgCL2GSStartWarManiaRequest());
        Assert.Empty(player.Notices);
        Gm(player, $"status {WarFever}");
        Assert.Equal(new StatusInfo { Id = WarFever, EndTime = Clock.Seconds + FeverSeconds },
            player.Notice<MsgGS2CLUpdateStatusNotice>().Status);

        // One second before the end nothing may be removed; the next second must do it.
        Gm(player, $"time +{FeverSeconds - 1}");
        Assert.Empty(player.Notices.OfType<MsgGS2CLRemoveStatusNotice>());

        // Nothing is asked: the server's own tick ends it.
        Clock.Advance(1);
        Assert.Equal(WarFever, player.Await<MsgGS2CLRemoveStatusNotice>().StatusId);
    }

    [Fact]
    public void A_status_ends_while_the_server_is_down_and_a_longer_one_goes_on()
    {
        Gm(Enter(), $"status {WarFever}");

        // The downtime equals the length of the fever, so its end falls on the very second of the
        // restart.
        Restart(downSeconds: FeverSeconds);

        Assert.Equal([Shield], Enter().Notice<MsgGS2CLStatusInfoNotice>().Statuses.Statuses.Select(status => status.Id));
    }

    [Fact]
    public void A_status_replaces_the_other_of_its_group_with_its_end()
    {
        var player = Enter();
        Gm(player, $"status {ShortShield}");
        Assert.Equal(Shield, player.Notice<MsgGS2CLRemoveStatusNotice>().StatusId);

        player.Ask<MsgGS2CLRemovePeaceShieldReply>(new MsgCL2GSRemovePeaceShieldRequest());
        Assert.Equal(ShortShield, player.Notice<MsgGS2CLRemoveStatusNotice>().StatusId);

        // Goes far ahead. An end still planned for either shield would show as a further removal
        // or in the log.
        Gm(player, "time +300000");
        Assert.Empty(player.Notices.OfType<MsgGS2CLRemoveStatusNotice>());
        Assert.Empty(Logged);
    }
}
