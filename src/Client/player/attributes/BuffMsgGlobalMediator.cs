/*
 * Routes three server notices into CityBuffProxy. All go through Apply, which changes the model
 * and then has it update itself; single changes go through Announce, which also notifies the rest
 * of the game.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the notices about the city's statuses to their model.</summary>
public sealed class BuffMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(BuffMsgGlobalMediator);

    protected override void Listen()
    {
        // The list of statuses is applied without the two notifications.
        On<MsgGS2CLStatusInfoNotice>(notice => Apply(buffs => buffs.AddCityBuff(notice.Statuses)));
        On<MsgGS2CLUpdateStatusNotice>(OnStatus);
        On<MsgGS2CLRemoveStatusNotice>(notice => Announce(buffs => buffs.RemoveCityBuff((int)notice.StatusId)));
    }

    private static void OnStatus(MsgGS2CLUpdateStatusNotice notice)
    {
        if (notice.Status != null)
            Announce(buffs => buffs.AddCityBuff(notice.Status));
    }

    private static void Apply(Action<CityBuffProxy> change)
    {
        change(Proxy<CityBuffProxy>());
        Proxy<CityBuffProxy>().UpdateCityBuff();
    }

    private static void Announce(Action<CityBuffProxy> change)
    {
        // The model is changed first, so whoever hears the notifications reads the new state.
        Apply(change);
        Notify(CmdConstant.CityBuffChange);
        Notify(CmdConstant.CityCitybuffChange, Proxy<PlayerProxy>().Rid);
    }
}
