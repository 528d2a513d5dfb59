using Protomsg;

namespace Client;

/// <summary>Hands the notices about the city's statuses to their model.</summary>
public sealed class BuffMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(BuffMsgGlobalMediator);

    protected override void Listen()
    {
        // Joint(city): CityBuffProxy: AddCityBuff(notice.Statuses) / AddCityBuff(notice.Status) / RemoveCityBuff(notice.StatusId), then UpdateCityBuff
        On<MsgGS2CLStatusInfoNotice>(_ => Unbuilt.Step());
        On<MsgGS2CLUpdateStatusNotice>(_ => Announce());
        On<MsgGS2CLRemoveStatusNotice>(_ => Announce());
    }

    private static void Announce()
    {
        Notify(CmdConstant.CityBuffChange);
        Notify(CmdConstant.CityCitybuffChange, Proxy<PlayerProxy>().Rid);
    }
}
