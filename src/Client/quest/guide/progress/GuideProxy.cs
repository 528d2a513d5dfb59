using Protomsg;

namespace Client;

/// <summary>How far a new player has come in the guide, and the switches by which the rest of the game knows that it runs.</summary>
public sealed class GuideProxy : GameProxy
{
    public const string ProxyNAME = nameof(GuideProxy);

    private const uint RecordType = 1;
    private const int StepsPerStage = 100;
    private const int ClosingStep = 2;

    private const int UnitsPerMapPosition = 6000;

    /// <summary>While it is off, every stage counts as complete.</summary>
    public static bool IsOpenGuide;

    /// <summary>While the guide tells its story, it chooses the light.</summary>
    public static bool IsLightingGuideControl;

    public static bool IsGuideing;

    /// <summary>The map shows only the player's own marches and the guide's scripted objects.</summary>
    public static bool IsGuidingShieldMapObject;

    /// <summary>For trying the films out: no progress is recorded.</summary>
    public static bool IsTestMonsterAttackVillage;

    private static readonly Vector2 s_defaultMapPosition = new(137, 1106);

    private OrderedDictionary<int, List<int>>? m_stageDataDic;

    private bool m_isChangeCityPos;
    private (int x, int y) m_roleCityPos;
    private List<(int x, int y)> m_needHideFogList = [];

    static GuideProxy() => GameLoop.Resetting += SwitchOff;

    /// <summary>Whether a march, a monster or a scout is one of the guide's scripted ones.</summary>
    public static bool IsGuide(LandObjDataBase data) => data is MovingLandObjData
    {
        isGuide: true,
        objectType: RssType.Troop or RssType.Scouts or RssType.Monster or RssType.SummonAttackMonster or RssType.SummonConcentrateMonster,
    };

    public override void OnRegister()
    {
        Log.Info(" GuideProxy register");
        SwitchOff();
    }

    public override void OnRemove()
    {
        Log.Info(" GuideProxy remove");
        m_stageDataDic = null;
        SwitchOff();
    }

    public int GetId(int stage, int step) => stage * StepsPerStage + step;

    public bool IdEqual(int guideId, int stage, int step) => guideId == GetId(stage, step);

    public long ConvertStage(int stage) => stage >= 1 ? 1L << (stage - 1) : 0;

    /// <summary>The ids of each stage's steps, in the order of the table.</summary>
    public OrderedDictionary<int, List<int>> GetStageDataDic() => m_stageDataDic ??= InitStageDataDic();

    /// <summary>The first later stage that is not complete, or −1. Stages that the player has outgrown are recorded on the way.</summary>
    public int GetNeedNextGuideStage(int currentStage) =>
        GetStageDataDic().Keys.FirstOrDefault(stage => stage > currentStage && !IsCompletedByStage(stage), -1);

    public bool IsHasCompletedRecord(int stage) => !IsOpenGuide || (Proxy<PlayerProxy>().NoviceGuideStep & ConvertStage(stage)) != 0;

    /// <summary>A stage is also complete when the player has what it teaches; it is then recorded.</summary>
    public bool IsCompletedByStage(int stage)
    {
        if (IsHasCompletedRecord(stage))
            return true;

        if (!OutgrownStages.Contains((EnumNewbieGuide)stage))
            return stage == (int)EnumNewbieGuide.UpgradeWall && OutgrownStages.IsWallBeingUpgraded();

        RequestRecordGuideStage(stage, 0);
        return true;
    }

    public bool IsCompletedByStage(EnumNewbieGuide stage) => IsCompletedByStage((int)stage);

    public bool IsCompleteAttackMonsterGuide() => IsCompletedByStage(EnumNewbieGuide.AttackMonster);

    public bool IsCompleteAllGuide() => IsCompletedByStage(EnumNewbieGuide.ChapterTaskReward);

    public void RequestRecordGuideStage(int stage, int step)
    {
        if (IsTestMonsterAttackVillage)
            return;

        SendRecord(stage, step, 0);
        Log.Info($"保存引导阶段:{stage} 当前记录：{Proxy<PlayerProxy>().NoviceGuideStep} 转换：{ConvertStage(stage)},,,{step}");
    }

    public void RequestRecordGuideStep(int stage, int step, int guideId)
    {
        if (IsTestMonsterAttackVillage)
            return;

        Log.Info($"保存引导阶段:{stage} 当前记录：{Proxy<PlayerProxy>().NoviceGuideStep} 转换：{ConvertStage(stage)}");
        if (stage == (int)EnumNewbieGuide.ChapterTaskReward && step == ClosingStep)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.tutorial_completion));
        SendRecord(stage, step, guideId);
    }

    /// <summary>The record of a stage's last step completes it. Without id and step, the last one is meant.</summary>
    public void SendRecord(int stage, int step, int guideId)
    {
        var player = Proxy<PlayerProxy>();
        if (GetStageDataDic().TryGetValue(stage, out var ids))
        {
            if (guideId == 0)
                (guideId, step) = (ids[^1], step == 0 ? Data.Get<GuideDefine>(ids[^1]).step : step);
            if (step >= ids.Count)
                player.NoviceGuideStep |= ConvertStage(stage);
        }

        Send(new MsgCL2GSGuideRecordRequest
        {
            Type = RecordType, NoviceGuideStep = (ulong)player.NoviceGuideStep, ConfigId = (uint)guideId, ConfigId2 = (uint)step,
        });
    }

    /// <summary>The player wants no guide, ever.</summary>
    public void RecordAll()
    {
        Proxy<PlayerProxy>().NoviceGuideStep = Enum.GetValues<EnumNewbieGuide>().Sum(stage => ConvertStage((int)stage));
        var last = Data.All<GuideDefine>()[^1];
        SendRecord(last.stage, last.step, last.ID);
    }

    public Vector2 GetGuideCityPos()
    {
        if (Data.Config.GuidePlayerCoordinate is [var x, var y, ..])
            return new Vector2(x, y) * UnitsPerMapPosition;

        CoreUtils.logService.Info("s_config GuidePlayerCoordinate is null or GuidePlayerCoordinate.Count < 2", Color.Red);
        return s_defaultMapPosition * UnitsPerMapPosition;
    }

    /// <summary>Keeps the city's real position while it is shown at the guide's.</summary>
    public void SetCityPos((int x, int y) pos) => (m_roleCityPos, m_isChangeCityPos) = (pos, true);

    public void SetCityPosStatus(bool isChanged) => m_isChangeCityPos = isChanged;

    public (int x, int y) GetCityPos() => m_roleCityPos;

    public bool IsChangeCityPos() => m_isChangeCityPos;

    /// <summary>The tiles of fog that the guide has opened, to be closed again.</summary>
    public void SetNeedHideFogList(List<(int x, int y)> tiles) => m_needHideFogList = tiles;

    public List<(int x, int y)> GetNeedHideFogList() => m_needHideFogList;

    private static OrderedDictionary<int, List<int>> InitStageDataDic() => new(
        Data.All<GuideDefine>().GroupBy(row => row.stage, row => row.ID).Select(stage => KeyValuePair.Create(stage.Key, stage.ToList())));

    // A reload in the middle of the guide must not leave the next role with an empty map.
    private static void SwitchOff() =>
        IsOpenGuide = IsLightingGuideControl = IsGuideing = IsGuidingShieldMapObject = IsTestMonsterAttackVillage = false;
}
