using Engine.UI;

namespace Client;

/// <summary>The column of marches in the pop-up of a target, and which of them are chosen: one, or with the toggle several.</summary>
/// <typeparam name="T">A march, as the mode of the game has it.</typeparam>
public abstract class MarchChoice<T>(UI_Pop_ArmySelectView view, OpenPanelData target) : IMarchChoice where T : class
{
    private const int MarchesText = 730375;

    /// <summary>The group is kept while the toggle is off; null before it was ever on.</summary>
    private HashSet<long>? m_group;

    protected UI_Pop_ArmySelectView View => view;

    protected OpenPanelData Target => target;

    protected GoPanel Panel { get; } = new(view);

    protected List<T> Offered { get; private set; } = [];

    /// <summary>The march that was tapped last; null for the new march.</summary>
    protected T? Shown => Offered.Find(march => IdOf(march) == ShownId);

    protected long ShownId { get; set; }

    protected bool IsMultMode { get; private set; }

    /// <summary>In the order of the list.</summary>
    protected List<T> Chosen => Offered.FindAll(IsChosen);

    protected abstract int Limit { get; }

    /// <summary>How many of the slots up to the limit are taken.</summary>
    protected virtual int Taken => Offered.Count;

    public abstract void Open();

    public abstract void Go();

    public abstract void Leave();

    public virtual void OnRefreshView()
    {
        Offered = Offer();
        view.m_lbl_title_LanguageText.text = Text(MarchesText, Taken, Limit);
        view.m_ck_selectAll_GameToggle.SetVisible(IsMultMode || (Offered.Count > 1 && target.type != OpenPanelType.CreateRally));
        view.m_list_Troops_ListView.Object.Rect()!.Height = Offered.Count * UI_Item_ArmyQueueHeadView.Height;
        m_group?.IntersectWith(Offered.Where(CanJoinGroup).Select(IdOf));
    }

    public virtual void OnSelectAll(bool isOn)
    {
        SetMultMode(isOn);
        if (isOn)
            m_group ??= [.. Offered.Where(CanJoinGroup).Select(IdOf)];

        ShownId = (isOn ? Chosen : Offered) is [var first, ..] ? IdOf(first) : 0;
        Show();
    }

    /// <summary>Brings up to date what changes with time.</summary>
    public virtual void UpdateTimer()
    {
        view.m_list_Troops_ListView.Fill<UI_Item_ArmyQueueHeadView>(Offered.Count, FillHead);
        view.m_pl_Go_Animator.SetVisible(Chosen.Count > 0);
        if (Chosen is not [_, ..] chosen)
            return;

        ShowPanel(chosen);
        if (IsMultMode)
            Panel.PointAtToggle();
        else
            Panel.PointAtHead(Offered.IndexOf(chosen[0]));
    }

    protected abstract List<T> Offer();

    protected abstract long IdOf(T march);

    protected abstract bool CanJoinGroup(T march);

    protected abstract int SecondsFor(T march);

    protected abstract void ShowHead(UI_Item_ArmyQueueHeadView head, T march);

    protected abstract void ShowPanel(List<T> chosen);

    /// <summary>Lets the map show the way of those that are chosen now.</summary>
    protected abstract void ShowOnMap();

    protected void Show()
    {
        ShowOnMap();
        UpdateTimer();
    }

    protected void SetMultMode(bool isOn)
    {
        IsMultMode = isOn;
        view.m_ck_selectAll_GameToggle.SetIsOnWithoutNotify(isOn);
        Panel.ShowDetails(false);
    }

    protected void ForgetGroup() => m_group = null;

    protected virtual void ClickHead(T march)
    {
        if (IsMultMode && !CanJoinGroup(march))
            return;

        if (IsMultMode && !m_group!.Remove(IdOf(march)))
            m_group.Add(IdOf(march));

        ShownId = IdOf(march);
        Show();
    }

    private bool IsChosen(T march) => IsMultMode ? m_group!.Contains(IdOf(march)) : IdOf(march) == ShownId;

    private void FillHead(UI_Item_ArmyQueueHeadView head, int index)
    {
        var march = Offered[index];
        ShowHead(head, march);
        head.ShowChoice(IsChosen(march), IsMultMode, IsMultMode && IsChosen(march) ? SecondsFor(march) : 0);
        head.m_btn_Info_GameButton.OnClick(() => ClickHead(march));
    }
}
