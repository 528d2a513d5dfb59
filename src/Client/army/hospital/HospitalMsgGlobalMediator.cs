using Protomsg;

namespace Client;

/// <summary>Hands the hospital's two notices to the player's state.</summary>
public sealed class HospitalMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(HospitalMsgGlobalMediator);

    protected override void Listen()
    {
        On<MsgGS2CLHospitalInfoNotice>(Proxy<PlayerProxy>().SetHospitalQueue);
        On<MsgGS2CLHospitalWaitQueueNotice>(Proxy<PlayerProxy>().SetHurtArms);
    }
}
