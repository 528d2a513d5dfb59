/*
 * Tries the same operations on a ListView and a ScrollView, and page jumps on a PageView.
 * BindUIEvent ties the buttons once, and m_isScrollView decides at each tap which of the two
 * controls a function button works on. The index typed into the field, or put there by tapping a
 * row, is kept in m_index and is the target of the operations. InitData preloads the row template
 * that the scroll view is filled with.
 */
using Engine.UI;

namespace Client;

/// <summary>The same operations on a list and on a scroll view, side by side, and pages to jump between.</summary>
public sealed class ListViewTestMediator(SceneObject go) : WindowMediator<ListViewTestView>(go)
{
    private const string RowTemplate = "UI_Item_ListViewChild";
    private const float RowHeight = 120, HeightStep = 50;

    /// <summary>
    /// Null until the preload has called back, or if it did not deliver the template.
    /// </summary>
    private SceneObject? m_rowTemplate;
    private bool m_isScrollView, m_hasList, m_hasScrollItems;
    private int m_index;

    private ListView List => view.m_sv_listview_ListView;

    private ScrollView Scroll => view.m_sv_scrollview_ScrollView;

    public override void WinClose() => Notify(CmdConstant.ReturnToFullView);

    protected override void InitData() => ClientUtils.PreLoadRes<SceneObject>(
        view.gameObject, [RowTemplate], templates => m_rowTemplate = templates.GetValueOrDefault(RowTemplate));

    protected override void BindUIEvent()
    {
        view.m_btn_listview_GameButton.OnClick(() => ShowControl(isScrollView: false));
        view.m_btn_scrollview_GameButton.OnClick(() => ShowControl(isScrollView: true));
        view.m_btn_pageview_GameButton.OnClick(ShowPages);
        view.m_btn_pageJump_GameButton.OnClick(() => view.m_sv_page_view_PageView.ScrollPanelToItemIndex(m_index));
        // Text that is no whole number leaves the last index in place. The row taps reach m_index
        // through this listener too, as they only set the field's text.
        view.m_ipt_field_GameInput.onValueChanged.AddListener(text => m_index = int.TryParse(text, out var index) ? index : m_index);
        view.m_btn_func0_GameButton.OnClick(FillOrClear);
        Offer(view.m_btn_func1_GameButton, Insert, () => Scroll.InsertItem(m_index, RowHeight));
        Offer(view.m_btn_func2_GameButton, Remove, () => Scroll.RemoveItem(Scroll.GetItemByIndex(m_index)));
        Offer(view.m_btn_func3_GameButton, () => List.MovePanelToItemIndex(m_index), () => Scroll.MovePanelToItemIndex(m_index));
        Offer(view.m_btn_func4_GameButton, () => List.ScrollPanelToItemIndex(m_index), () => Scroll.ScrollPanelToItemInidex(m_index));
        Offer(
            view.m_btn_func5_GameButton, () => List.ScrollList2IdxCenter(m_index, autoScroll: false),
            () => Scroll.LocateItemPosition(m_index));
        // A step of 50 either way; the scroll view has no counterpart here and logs a message
        // instead.
        Offer(view.m_btn_func6_GameButton, () => Grow(HeightStep), TellNoHeight);
        Offer(view.m_btn_func7_GameButton, () => Grow(-HeightStep), TellNoHeight);
        ShowControl(isScrollView: false);
    }

    private static void TellNoHeight() => Log.Error("变更高度 请使用ListView组件");

    /// <summary>
    /// The choice is made inside the click handler, not when the button is bound, so one binding
    /// serves both controls.
    /// </summary>
    private void Offer(GameButton button, Action onList, Action onScrollView) =>
        button.OnClick(() => (m_isScrollView ? onScrollView : onList)());

    private void FillOrClear()
    {
        // A reference to the flag of the control in use, so flipping it writes to the field
        // itself. Each control has its own flag: filling the list leaves m_hasScrollItems as it
        // was.
        ref var isFilled = ref m_isScrollView ? ref m_hasScrollItems : ref m_hasList;
        isFilled = !isFilled;
        view.m_lbl_fun0_LanguageText.text = isFilled ? "删除列表" : "初始化列表";
        if (!m_isScrollView && isFilled)
            List.Fill(10, new ListView.FuncTab { ItemEnter = item => ShowItem(item.go!, () => item.index) }, rewind: true);
        else if (!m_isScrollView)
            List.Clear();
        else if (isFilled)
            FillScrollView();
        else
            Scroll.Clear(completed: true);
    }

    private void FillScrollView()
    {
        // The template and the enter handler are set before the three items are added.
        Scroll.SetInitData(m_rowTemplate, new ScrollView.FuncTab { ItemEnter = item => ShowItem(item.GetGameObject()!, () => item.index) });
        for (var i = 0; i < 3; i++)
            Scroll.AddItem(RowHeight, $"{i}");
    }

    /// <summary>A tap puts the row's index, which may have changed since, into the field.</summary>
    private void ShowItem(SceneObject go, Func<int> index)
    {
        var row = go.ViewAs<ItemListViewChildView>();
        row.m_lbl_info_LanguageText.text = $"索引{index()}";
        // The index is asked for again at the tap, because an insertion or removal above the row
        // may have moved it since the label was written.
        row.m_btn_click_GameButton.OnClick(() => view.m_ipt_field_GameInput.text = $"{index()}");
    }

    private void Insert()
    {
        List.Insert(m_index);
        List.ForceRefresh();
    }

    private void Remove()
    {
        List.RemoveAt(m_index);
        List.ForceRefresh();
    }

    private void Grow(float step)
    {
        // No item at that index, for example in an empty list, means nothing to resize.
        if (List.GetItemByIndex(m_index) is not { } item)
            return;

        // A row of 120 becomes 170 with a step of 50, and a step of -50 brings it back.
        var height = item.Length + step;
        item.go.OrNull()?.Rect()?.SetSize(Axis.Vertical, height);
        // The list is told the new length as well as the object being resized, so that its own
        // record of the item agrees with what is drawn.
        List.UpdateItemSize(m_index, height);
    }

    private void ShowControl(bool isScrollView)
    {
        m_isScrollView = isScrollView;
        ShowParts(isList: !isScrollView, isScroll: isScrollView, isPages: false);
    }

    private void ShowPages()
    {
        ShowParts(isList: false, isScroll: false, isPages: true);
        // Runs at every tap on the pages button, so the pages are filled anew each time.
        DemoPages.Fill(view.m_sv_page_view_PageView);
    }

    private void ShowParts(bool isList, bool isScroll, bool isPages)
    {
        // Each of these images is visible while its control is not the chosen one.
        view.m_img_listview_PolygonImage.SetVisible(!isList);
        view.m_img_scrollview_PolygonImage.SetVisible(!isScroll);
        view.m_img_pageview_PolygonImage.SetVisible(!isPages);
        List.SetVisible(!isScroll);
        Scroll.SetVisible(isScroll);
        view.m_sv_page_view_PageView.SetVisible(isPages);
        view.m_sv_functions_ScrollRect.SetVisible(!isPages);
        view.m_btn_pageJump_GameButton.SetVisible(isPages);
    }
}
