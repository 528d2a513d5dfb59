/*
 * Wires a developer window's buttons to four list views, a page view, a slider and two long-press
 * buttons. InitData stores the lists in m_lists, and m_listType, changed by FillList, picks the
 * one that the shared list buttons act on. A click on a row of list 0 starts a clip and hands the
 * row to m_deleteItem; from then on Update shrinks its slot frame by frame, and finally removes
 * it.
 */
using Engine.UI;

namespace Client;

/// <summary>Tries the game's controls with fixed data: lists in four directions, pages, a smooth bar, long presses and a link.</summary>
public sealed class TestUICompomentMediator(SceneObject go) : WindowMediator<TestUICompomentView>(go)
{
    private const string RemoveClip = "MissionItemRemove";
    private const float Growth = 30;

    private ListView[] m_lists = [];
    private int m_listType;
    private ListView.ListItem? m_deleteItem;
    /// <summary>
    /// Seconds left of the removal clip, and the row's size when the removal began, which Update
    /// scales down.
    /// </summary>
    private float m_deleteTime, m_height;

    private ListView List => m_lists[m_listType];

    /// <summary>
    /// Text that is not a whole number counts as 0, so the buttons then act on the first row.
    /// </summary>
    private int TypedIndex => int.TryParse(view.m_ipt_index_GameInput.text, out var index) ? index : 0;

    /// <summary>The list closes up while the item that goes shrinks. One that is scrolled out of view goes at once.</summary>
    public override void Update()
    {
        if (m_deleteItem is not { } item)
            return;

        m_deleteTime -= Time.Delta;
        // The slot follows the vertical scale of the row's object: a row of 80 at scale 0.25 takes
        // 20. A missing object counts as 0.
        m_lists[0].UpdateItemSize(item.index, m_height * (item.go.OrNull()?.LocalScale.Y ?? 0));
        if (m_deleteTime > 0 && item.go.Exists())
            return;

        // The list is 0 whatever m_listType says by now, because StartRemoval accepts rows of that
        // list only.
        m_lists[0].RemoveAt(item.index);
        m_deleteItem = null;
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        // The position here is the value of m_listType, so the order must match that of the
        // direction buttons in BindUIEvent.
        m_lists = [view.m_ls_top_view_ListView, view.m_ls_bottom_view_ListView, view.m_ls_right_view_ListView, view.m_ls_left_view_ListView];
        var link = view.m_lbl_linkImageText_LinkImageText;
        link.text = $"测试超链接<href={GameSettings.Current.PlatformSite}><color=#24ACCC> 跳转链接</color></href>";
        // Clearing first keeps a repeated call from logging one click twice.
        link.onHrefClick.RemoveAllListeners();
        link.onHrefClick.AddListener(static target => Log.Error($"str:{target}"));
        FillList(0);
        DemoPages.Fill(view.m_page_view_PageView);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_demo_list_GameButton.OnClick(() => ShowPanel(view.m_pl_demo_list_PolygonImage));
        view.m_btn_demo_other_GameButton.OnClick(() => ShowPanel(view.m_pl_demo_other_PolygonImage));
        view.m_btn_demo_page_GameButton.OnClick(() => ShowPanel(view.m_pl_demo_page_PolygonImage));
        GameButton[] directions =
            [view.m_btn_top_GameButton, view.m_btn_bottom_GameButton, view.m_btn_right_GameButton, view.m_btn_left_GameButton];
        for (var i = 0; i < directions.Length; i++)
        {
            // Each handler needs its own copy: all would share the loop variable, which is 4 once
            // the loop ends.
            var list = i;
            directions[i].OnClick(() => FillList(list));
        }

        view.m_btn_initList_GameButton.OnClick(() => FillList(m_listType));
        view.m_btn_delete_GameButton.OnClick(() => List.RemoveAt(TypedIndex));
        view.m_btn_insert_GameButton.OnClick(() => List.Insert(TypedIndex));
        // Grows from the current size, so two presses take a row of 80 to 110 and then 140.
        view.m_btn_changeHeight_GameButton.OnClick(() =>
            List.UpdateItemSize(TypedIndex, List.GetItemSizeByIndex(TypedIndex) + Growth));
        view.m_btn_scrollIndex_GameButton.OnClick(() => List.ScrollPanelToItemIndex(TypedIndex));
        view.m_btn_switchIndex_GameButton.OnClick(() => List.MovePanelToItemIndex(TypedIndex));
        view.m_btn_centerIndex_GameButton.OnClick(() => List.ScrollList2IdxCenter(TypedIndex, autoScroll: false));
        view.m_btn_refreshIndex_GameButton.OnClick(() => List.RefreshItem(TypedIndex));
        view.m_btn_jumpPage_GameButton.OnClick(JumpToPage);
        // The slider must sit on the same object as the bar. Its value is read at the click, so
        // 0.2 leads to 0.7.
        view.m_btn_sd_ani_test_GameButton.OnClick(() =>
            view.m_sd_demo_SmoothBar.SetValue(view.m_sd_demo_SmoothBar.Get<GameSlider>()!.Value + 0.5));
        CountPresses(view.m_btn_long_mul_LongClickButton, view.m_lbl_long_mul_LanguageText, repeatSeconds: 0.1f);
        CountPresses(view.m_btn_long_onlyone_LongClickButton, view.m_lbl_long_onlyone_LanguageText, repeatSeconds: 0);
        var listener = view.m_btn_long_mul_LongClickButton.Object.GetOrAdd<UIClickListener>();
        listener.onPointerDown = static _ => Log.Info("按下");
        listener.onPointerUp = static _ => Log.Info("放开");
    }

    /// <summary>
    /// The label's own text holds the count: "3" becomes "4", and text that is no number stays as
    /// it is.
    /// </summary>
    private static void CountPresses(LongClickButton button, Text counter, float repeatSeconds)
    {
        (button.reqHoldTimeFristTime, button.reqHoldTimeOtherTime) = (1, repeatSeconds);
        button.action = () =>
        {
            if (int.TryParse(counter.text, out var count))
                counter.text = $"{count + 1}";
        };
    }

    private void ShowPanel(Component shown)
    {
        // A panel left out of this array would neither be shown nor hidden by the buttons.
        Component[] panels = [view.m_pl_demo_list_PolygonImage, view.m_pl_demo_other_PolygonImage, view.m_pl_demo_page_PolygonImage];
        foreach (var panel in panels)
            panel.SetVisible(panel == shown);
    }

    private void FillList(int type)
    {
        // Must come before List is used, which reads it.
        m_listType = type;
        // Refilling list 0 replaces its rows, so a pending removal would strike a new one. Filling
        // another list lets it run on.
        m_deleteItem = type == 0 ? null : m_deleteItem;
        List.Fill(type == 0 ? 5 : 10, new ListView.FuncTab { ItemEnter = ShowItem }, rewind: true);
    }

    private void ShowItem(ListView.ListItem item)
    {
        var row = item.go!.ViewAs<ItemListTestView>();
        row.m_lbl_text_LanguageText.text = $"{item.index}";
        row.m_btn_test_GameButton.OnClick(() => StartRemoval(item));
    }

    /// <summary>In the first list only, whose rows have the clip.</summary>
    private void StartRemoval(ListView.ListItem item)
    {
        // A row without the animation or the clip stays, since the clip's length times the
        // removal.
        if (m_listType != 0 || item.go?.Get<Animation>() is not { } animation || animation.GetClip(RemoveClip) is not { } clip)
            return;

        (m_deleteItem, m_deleteTime, m_height) = (item, clip.Length, m_lists[0].GetItemSizeByIndex(item.index));
        animation.Play(RemoveClip);
    }

    private void JumpToPage()
    {
        // Unlike TypedIndex, text that is no number does nothing here.
        if (int.TryParse(view.m_ipt_languageInputField_GameInput.text, out var page))
            view.m_page_view_PageView.ScrollPanelToItemIndex(page);
    }
}
