using Engine.UI;

namespace Client;

/// <summary>Finds what a step points at: a part of a window or of the main screen, a building, or the film's monster.</summary>
internal sealed class GuideTargets
{
    /// <summary>From this opacity on a window has come.</summary>
    private const float Visible = 0.8f;

    /// <summary>From this share of its opening clip on a window stands still.</summary>
    private const float Opened = 0.95f;

    private const int Button = 1, PlainWidget = 6;

    private int m_missedStep, m_missKind;

    /// <summary>The entity that the film has found for the player.</summary>
    public long Monster { get; set; }

    public bool IsMonsterThere => TroopHelp.GetLandObjData(Monster)?.gameobject.Exists() == true;

    /// <summary>Why the latest search has failed.</summary>
    public string Miss { get; private set; } = "";

    /// <summary>False if the window with the step's target is not open.</summary>
    public static bool HasWindow(GuideDefine step) =>
        step.findWay != (int)EnumFindWay.Window
        || (CoreUtils.uiManager.GetUI(step.uiId) is { IsClosing: false } window && window.uiObj.Exists());

    /// <summary>Null until it is there; then a search costs no memory and writes no line.</summary>
    public GuideTargetParam? Find(GuideDefine step) => Find(step, step.listIndex);

    /// <inheritdoc cref="Find(GuideDefine)"/>
    public GuideTargetParam? Find(GuideDefine step, int listIndex) => (EnumFindWay)step.findWay switch
    {
        EnumFindWay.Window => FindUiNode(step, listIndex),
        EnumFindWay.Hud => FindHudUiNode(step),
        EnumFindWay.Building => FindCityBuildingNode(step),
        _ => FindMapPoint(step),
    };

    private static bool IsVisible(SceneObject node) => node.ActiveInHierarchy && CanvasGroup.AlphaAt(node) > Visible;

    /// <summary>Before its clip has begun a window is as large and clear as after it, and not drawn yet.</summary>
    private static bool IsOpening(SceneObject window) =>
        window.Get<Animator>() is { IsRunning: true, CurrentState: not null, NormalizedTime: < Opened };

    private GuideTargetParam? FindUiNode(GuideDefine step, int listIndex)
    {
        if (CoreUtils.uiManager.GetUI(step.uiId)?.uiObj.OrNull() is not { } window)
            return Missed(step, 1, "can not find UI guideId:{0} uiid:{1} 1");
        if (window.Find(step.path) is not { } node)
            return Missed(step, 3);
        if (!IsVisible(node) || IsOpening(window))
            return Missed(step, 4);
        if (step.uiType is Button or PlainWidget)
        {
            var mount = step.uiType == Button && step.guideEffectPos.Length > 0 ? window.Find(step.guideEffectPos) : null;
            return new GuideTargetParam { AreaTarget = node, EffectMountTarget = mount, DefineData = step };
        }

        if (node.Get<ListView>() is not { } list)
            return Missed(step, 5);
        if (list.GetItemByIndex(listIndex) is not { } item)
            return Missed(step, 6);
        if (item.go.OrNull() is not { } row)
            return Missed(step, 7);
        if (row.Find(step.guideNode) is not { } target)
            return Missed(step, 8);
        if ((step.guideEffectPos.Length == 0 ? target : row.Find(step.guideEffectPos)) is not { } effect)
            return Missed(step, 9);
        return new GuideTargetParam { AreaTarget = target, EffectMountTarget = effect, ListNode = node, DefineData = step };
    }

    private GuideTargetParam? FindHudUiNode(GuideDefine step)
    {
        var layer = CoreUtils.uiManager.GetUILayer((int)UILayer.HUDLayer).Object;
        if (layer.Find(step.path) is not { } panel)
            return Missed(step, 1, "can not find hud ui path guideId:{0} path:{2}");
        if (layer.Find(step.guideNode) is not { } node)
            return Missed(step, 2, "can not find hud ui guideNode guideId:{0} path:{3}");
        if (!IsVisible(node))
            return Missed(step, 3, "can not find hud ui guideNode guideId:{0} path:{3} 1");
        if (step.guideNodeType != Button)
            return Missed(step, 4, "error guideNodeType guideId:{0} guideNodeType:{4}");
        return new GuideTargetParam
        {
            AreaTarget = node, ScaleStatus = GuideTargetParam.FollowsParent, ScaleParentTrans = panel, DefineData = step,
        };
    }

    private GuideTargetParam? FindCityBuildingNode(GuideDefine step)
    {
        var city = Proxy<CityBuildingProxy>();
        if (city.GetBuildingInfoByType((EnumCityBuildingType)step.guideNodeType) is not { } building)
            return Missed(step, 1, "can not find building guideId:{0} guideNodeType{4} ");
        if (city.GetBuildObjByID(building.buildingIndex) is not { } model)
            return Missed(step, 2, "can not find building guideId:{0} guideNodeType{4} 1");
        if ((step.path.Length == 0 ? model : model.Find(step.path)) is not { } target)
            return Missed(step, 3, "can not find building path guideId:{0} path{2} 1");
        return new GuideTargetParam { AreaTarget = target, DefineData = step };
    }

    private GuideTargetParam? FindMapPoint(GuideDefine step)
    {
        if (Monster == 0)
            return Missed(step, 1, "list is 0");
        return TroopHelp.GetLandObjData(Monster)?.gameobject.OrNull() is { } model
            ? new GuideTargetParam { AreaTarget = model, DefineData = step } : Missed(step, 2, "not find monster");
    }

    /// <summary>A step is looked for in every frame; each reason is worded once.</summary>
    private GuideTargetParam? Missed(GuideDefine step, int kind, string text = "can not find UI path guideId:{0} uiid:{1} path:{2} {5}")
    {
        if ((m_missedStep, m_missKind) == (step.ID, kind))
            return null;

        (m_missedStep, m_missKind) = (step.ID, kind);
        Miss = string.Format(null, text, step.ID, step.uiId, step.path, step.guideNode, step.guideNodeType, kind);
        if (DebugLogSetting.GuideDebug)
            Log.Warning(Miss);
        return null;
    }
}
