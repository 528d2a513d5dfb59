/*
 * Lists the packs and chests of one resource at a time, to be used or bought without any cost to
 * meet. InitData picks the first tab, and both the side tabs and the resource bar lead to Choose
 * in the base class, which fills the list through FillList. The currency mask is announced as
 * shown on opening and as hidden on closing, so the two notices must stay paired.
 */
namespace Client;

/// <summary>Turns the bag's packs into resources at any time. Opened with the index of a tab.</summary>
public sealed class QuickUseResourcesMediator(SceneObject go) : ResourceWindowMediator<QuickUseResourcesView>(go)
{
    private const int AllText = 200024;

    protected override UI_Model_PageButton_Side_SubView[] Tabs =>
    [
        view.m_UI_Model_PageButton_food, view.m_UI_Model_PageButton_wood, view.m_UI_Model_PageButton_stone,
        view.m_UI_Model_PageButton_gold,
    ];

    protected override ListView List => view.m_sv_list_view_ListView;

    public override void WinClose()
    {
        Notify(CmdConstant.ShowCurrencyMaskInfo, false);
        view.m_UI_Item_PlayerPowerInfo.Clear();
        base.WinClose();
    }

    protected override void InitData()
    {
        Notify(CmdConstant.ShowCurrencyMaskInfo, true);
        // Keeps the index within Tabs: 7 becomes 3, and -1 becomes 0.
        Tab = Math.Clamp(OpenData(0), 0, Tabs.Length - 1);
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
    }

    /// <summary>The plus of a resource above the window chooses its tab.</summary>
    protected override void BindUIEvent()
    {
        // The base binds the side tabs and the scroll handler that closes a stray bubble.
        base.BindUIEvent();
        var bar = view.m_UI_Item_PlayerResources;
        foreach (var (index, cell) in new[] { bar.m_UI_Model_food, bar.m_UI_Model_wood, bar.m_UI_Model_stone, bar.m_UI_Model_gold }.Index())
            cell.m_UI_Model_Resources_GameButton.OnClick(() => Choose(index));
    }

    protected override void FillList(bool rewind) =>
        List.FillSteadily<UI_Item_StandardUseItemView, ResourcePack>(ResourcePack.Of(Currency), pack => pack.Place, FillRow, rewind);

    protected override (string Caption, int Count)[] BatchesOf(ResourcePack pack)
    {
        // Holding 63 offers 50, holding 12 offers 10, and holding 7 offers all 7. FillRow asks
        // only when more than one is held.
        var batch = pack.Owned switch
        {
            >= 50 => 50,
            >= 10 => 10,
            _ => pack.Owned,
        };
        return [(Text(AllText), pack.Owned), (Text(UI_Item_StandardUseItemView.CountText, batch), batch)];
    }
}
