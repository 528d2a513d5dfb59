using Protomsg;

namespace Client;

/// <summary>Hears that the player's city has moved: by choice, because it has burnt down, or back out of hiding.</summary>
public sealed class MoveCityMsgGlobalMediator : GameMediator
{
    protected override void Listen()
    {
        On<MsgGS2CLMoveCastleReply>(OnMoveCastleReply);
        On<MsgGS2CLCityBurnMoveNotice>(OnCityWallMoveNotice);
        On<MsgGS2CLRecoverHideCastleNotice>(OnRecoverHideCastle);
    }

    private static void OnMoveCastleReply(MsgGS2CLMoveCastleReply reply)
    {
        if (reply.ErrorCode == 0 && reply.Position != null)
            MoveTo(reply.Position);
        Notify(CmdConstant.MoveCastle);
    }

    private static void OnCityWallMoveNotice(MsgGS2CLCityBurnMoveNotice notice)
    {
        if (notice.Position == null)
            return;

        // The wall can also fall while the game loads.
        MoveTo(notice.Position);
        Notify(PlayerProxy.LoadCityFinished ? CmdConstant.ForceMoveCastle : CmdConstant.LoadFinishChangePos);
    }

    /// <summary>Comes at every login, which waits for it.</summary>
    private static void OnRecoverHideCastle(MsgGS2CLRecoverHideCastleNotice notice)
    {
        if (notice.Pos != null)
        {
            if (notice.GuideIsEnd)
                Notify(CmdConstant.RecoverHideCastle);
            MoveTo(notice.Pos);
            if (Proxy<CityBuildingProxy>().GetCityObjData(Proxy<PlayerProxy>().Rid) is { } city)
                city.pos = PosHelper.ServerPosToClientV2(notice.Pos);
        }

        Notify(CmdConstant.CastlePosInitFinish);
    }

    private static void MoveTo(vector2d place) => Proxy<PlayerProxy>().SetCastlePos(PosHelper.OnMap(place));
}
