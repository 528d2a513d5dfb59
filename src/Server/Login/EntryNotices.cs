using Google.Protobuf;

namespace Server;

/// <summary>All that a client is told as it enters the game, also after a reconnect, in the order that it relies on.</summary>
internal static class EntryNotices
{
    /// <summary>The empty notices are true of every player: nothing trains, burns or is marked yet. A feature replaces its own.</summary>
    public static IMessage[] Of(Turn turn) =>
    [
        PlayerNotices.Base(turn),
        Bag.Notice(turn),
        new MsgGS2CLAllHeroNotice(),
        Troops.Notice(turn),
        new MsgGS2CLUpdateTrainNotice { Queue = new() },
        new MsgGS2CLAllTechNotice { Work = new() },
        new MsgGS2CLHospitalInfoNotice(),
        new MsgGS2CLHospitalWaitQueueNotice(),
        new MsgGS2CLCityWallNotice(),
        new MsgGS2CLCityWallHeroNotice(),
        PlayerNotices.ActionPoints(turn.Player),
        Status.Notice(turn),
        new MsgGS2CLPushMessageNoticeSetNotice { PushSwitch = (ulong)turn.Player.PushSwitches },
        Castles.Notice(turn.Player),
        Fog.Notice(turn),

        // The client shows no city before this one.
        new MsgGS2CLRecoverHideCastleNotice(),
        new MsgGS2CLMonsterDataNotice(),
        new MsgGS2CLLabelListNotice { Data = new() },
        new MsgGS2CLMapAlarmNotice(),
    ];
}
