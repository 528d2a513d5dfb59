using Engine.UI;

namespace Client;

/// <summary>The developers' tool: a menu of actions, and a second one with the groups of the server's commands.</summary>
public sealed partial class GameToolMediator(SceneObject go) : WindowMediator<GameToolView>(go)
{
    private readonly List<SceneObject> m_groupBtns = [], m_mainBtns = [];
    private int m_curGroup;

    private static SceneObject? Tips => CoreUtils.uiManager?.GetUILayer(UILayer.TipLayer).Object;

    public override void OnRemove()
    {
        base.OnRemove();
        Tips?.SiblingIndex = (int)UILayer.TipLayer;
    }

    public SceneObject AddMenu(string name, Action action, bool active, bool isGroup)
    {
        var template = view.m_ls_template_GameButton;
        var button = DemoKit.AddItem(template, template.Object.Parent!, name, action).Object;
        button.SetActive(active);
        (isGroup ? m_groupBtns : m_mainBtns).Add(button);
        return button;
    }

    public void InitGroup()
    {
        foreach (var group in Data.All<PmTypeDefine>())
            AddGroupButton(group.type, group.name);
    }

    public void AddGroupButton(int type, string name) => AddMenu(name, () => ClickGroupButton(type), active: false, isGroup: true);

    public void ClickGroupButton(int type)
    {
        m_curGroup = type;
        UI.s_gameGM.Show(type);
    }

    public void OpenPMMainMenu() => ShowMenu(isGroup: true);

    public void BackMainMenu() => ShowMenu(isGroup: false);

    /// <summary>The window closes in any case, by the rule for buttons of this name.</summary>
    public void OnClose()
    {
        if (m_curGroup == 0)
            BackMainMenu();
        else
            Close();
    }

    /// <summary>What the platform's services answer has to lie over this window, which is above all others.</summary>
    protected override void InitData()
    {
        view.m_lbl_rid_LanguageText.text = $"Rid:{Proxy<PlayerProxy>().Rid}";
        Tips?.SetAsLastSibling();
    }

    protected override void BindUIData()
    {
        InitGroup();
        AddDebugMenu();
        AddSDKMenu();
        if (OpenData(GameToolOpenType.Normal) == GameToolOpenType.Group)
            OpenPMMainMenu();
    }

    protected override void BindUIEvent()
    {
        view.m_ls_template_GameButton.SetVisible(false);
        view.m_btn_close_GameButton.OnClick(OnClose);
    }

    private void ShowMenu(bool isGroup)
    {
        m_curGroup = 0;
        m_groupBtns.ForEach(button => button.SetActive(isGroup));
        m_mainBtns.ForEach(button => button.SetActive(!isGroup));
    }

    private SceneObject Add(string name, Action action) => AddMenu(name, action, active: true, isGroup: false);

    private void AddClosing(string name, Action action) => Add(name, () =>
    {
        action();
        Close();
    });
}
