using Protomsg;

namespace Client;

/// <summary>Remembers which features have been introduced to the player: one bit for each stage.</summary>
public sealed class FuncGuideProxy : GameProxy
{
    public const string ProxyNAME = nameof(FuncGuideProxy);

    private const uint RecordType = 2;
    private const int LastStage = 63;

    private static bool s_isFuncGuiding;

    static FuncGuideProxy() => GameLoop.Resetting += () => s_isFuncGuiding = false;

    /// <summary>The guide's window is showing a target.</summary>
    public static bool IsFuncGuiding
    {
        get => s_isFuncGuiding;
        set
        {
            if (s_isFuncGuiding == value)
                return;

            s_isFuncGuiding = value;
            Notify(CmdConstant.FuncGuildStatusChange);
        }
    }

    public override void OnRegister() => Log.Info(" FuncGuideProxy register");

    public override void OnRemove()
    {
        Log.Info(" FuncGuideProxy remove");
        s_isFuncGuiding = false;
    }

    public bool IsCompletedByStage(int stage) => IsHasCompletedRecord(stage);

    public bool IsHasCompletedRecord(int stage) => (Proxy<PlayerProxy>().NoviceGuideStepEx & ConvertStage(stage)) > 0;

    /// <summary>The stage's bit; a stage that the mask has no room for has none.</summary>
    public long ConvertStage(int stage) => stage is >= 1 and <= LastStage ? 1L << (stage - 1) : 0;

    public void RequestRecordGuideStage(int stage)
    {
        var mask = Proxy<PlayerProxy>().NoviceGuideStepEx |= ConvertStage(stage);
        Log.Info($"保存功能引导阶段:{stage} 当前记录：{mask} 转换：{ConvertStage(stage)}");
        Send(new MsgCL2GSGuideRecordRequest { Type = RecordType, NoviceGuideStep = (ulong)mask });
    }
}
