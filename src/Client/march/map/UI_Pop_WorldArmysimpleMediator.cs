namespace Client;

/// <summary>The switch between full and simple formations. The simple mode lasts no longer than this window, shown or hidden.</summary>
public sealed class UI_Pop_WorldArmysimpleMediator(SceneObject go) : WindowMediator<UI_Pop_WorldArmysimpleView>(go)
{
    public override void WinClose() => Switch(false);

    protected override void BindUIEvent()
    {
        view.m_ck_languagesimple_GameToggle.IsOn = true;
        view.m_ck_languagesimple_GameToggle.ValueChanged.AddListener(isOn => Notify(CmdConstant.SwitchSampleMode, isOn));
        Switch(true);
    }

    private static void Switch(bool isSimple) => WorldMapLogicMgr.Instance.TroopMgr?.SwitchShowMode(isSimple);
}
