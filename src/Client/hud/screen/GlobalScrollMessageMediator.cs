using Protomsg;

namespace Client;

/// <summary>Hands the kingdom's announcements to the marquee, and lets it play once the city has been shown.</summary>
public sealed class GlobalScrollMessageMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalScrollMessageMediator);

    protected override void Listen()
    {
        On<MsgGS2CLMagicLampNotice>(notice => Proxy<ScrollMessageProxy>().OnScrollMsgNotice(notice));
        On(CmdConstant.CheckIsCanFisrtLoadCityMainTaskGuide, () => Proxy<ScrollMessageProxy>().GameComeInMainMediator());
    }
}
