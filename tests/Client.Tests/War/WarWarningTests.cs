/*
 * Feeds map alarms to the war warning proxy and follows the numbered warnings that it keeps. At,
 * Scout and March wrap an alarm as the server sends it, with its content serialized inside. A
 * warning keeps its number and its shield when its source reports again, and the tests read these
 * through the list and the last-warning getters.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.MapAlarmType;

namespace Client.Tests;

public class WarWarningTests : PlayerTest
{
    private static WarWarningProxy Warnings => Shortcuts.Proxy<WarWarningProxy>();

    private static IEnumerable<int> Numbers => Warnings.GetWarWarningInfoList().Select(warning => warning.Index);

    [Fact]
    public void An_unreadable_alarm_loses_only_itself_and_a_known_source_keeps_its_warning()
    {
        var changes = Listen(CmdConstant.WarWarningInfoChanged);
        var broken = new MapAlarmData { AlarmContent = ByteString.CopyFrom(0x0A, 0x7F) };
        Warnings.InitWarWarning([At(1, Scout(5), broken, March(5, KMapAlarmGuildMarchAttack))]);
        // The whole batch is announced once, not once for each alarm.
        Assert.Single(changes);
        Assert.True(Warnings.GetLastWarning()!.WarData!.IsRally);

        Warnings.ShieldWarningByIndex(0);
        Warnings.UpdateWarWarning(At(2, Scout(5)));
        Warnings.UpdateWarWarning(At(1, Scout(5, speed: 2500), March(5, KMapAlarmReenforce)));

        // The unreadable alarm took no number. The repeated scout keeps 0, while the same march
        // with another alarm type counts as new and gets 3. Warnings for one target stand
        // together, so 3 comes before 2.
        Assert.Equal([0, 1, 3, 2], Numbers);
        var scout = Warnings.GetWarWarningInfoList()[0];
        Assert.Equal((true, 2.5f, 12f), (scout.IsShied, scout.MoveSpeed, scout.FromPos.X));

        Warnings.RemoveWarWarning(1, [5], []);
        // The id 5 removes the marches of target 1 but not its scout, whose player is also 5.
        Assert.Equal([0, 2], Numbers);
    }

    [Fact]
    public void The_warning_that_was_taken_up_again_is_preferred_until_a_new_one_comes()
    {
        Warnings.InitWarWarning([At(1, Scout(5), Scout(6))]);
        Warnings.ShieldAllWarning();
        Assert.Equal((null, 1), (Warnings.GetLastNotIgnoreWarning(), Warnings.GetLastWarning()?.Index));

        // On a warning that is already shielded the same call lifts the shield.
        Warnings.ShieldWarningByIndex(0);
        Warnings.UpdateWarWarning(At(1, Scout(6)));
        Assert.Equal(0, Warnings.LastPlayerOpen?.Index);

        Warnings.UpdateWarWarning(At(1, Scout(7)));
        Assert.Null(Warnings.LastPlayerOpen);
    }

    private static MapAlarmDatas At(ulong target, params MapAlarmData[] alarms) => new() { TargetEntityId = target, Datas = { alarms } };

    private static MapAlarmData Scout(ulong player, ulong speed = 1000) => new()
    {
        AlarmType = KMapAlarmScout,
        AlarmContent = new ScoutAlarmData { PlayerId = player, Speed = speed, Pos = new() { X = 12_000 } }.ToByteString(),
    };

    private static MapAlarmData March(ulong entity, MapAlarmType type) =>
        new() { AlarmType = type, AlarmContent = new MarchAlarmData { EntityId = entity }.ToByteString() };
}
