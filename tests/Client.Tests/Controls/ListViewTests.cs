/*
 * Drives ListView, PageView and the simpler ScrollView through fills, edits, drags and jumps, and
 * checks where items lie and which of them hold a scene object. NewList builds a list with a 250
 * by 250 view and hands it the "row" template through SetInitData, which has to happen before
 * FillContent. Rows then report through the callbacks; when a test supplies no ItemEnter of its
 * own, their indexes land in _entered. Step advances frames and Clock.Run lets time pass, so that
 * scrolling, timers and animations can play out.
 */
using Engine.UI;
using static Client.ListView.ListViewLayoutType;

namespace Client.Tests;

public class ListViewTests : ControlTest
{
    /// <summary>
    /// Indexes in the order in which rows were entered, with repeats. It stays empty in tests that
    /// pass their own ItemEnter.
    /// </summary>
    private readonly List<int> _entered = [];
    private readonly Dictionary<string, SceneObject> _templates = [];

    public ListViewTests() => _templates["row"] = Widget("row", SceneObject.CreateDormant("templates"));

    [Theory]
    [InlineData(TopToBottom, -1)]
    [InlineData(LeftToRight, 1)]
    public void Items_move_when_others_are_inserted_removed_or_resized(ListView.ListViewLayoutType layout, float sign)
    {
        List<float> sizes = [100, 50, 80];
        // Sizes are looked up by the item's current index, so the tests change this array before
        // they call Insert or RemoveAt; otherwise the list would measure the wrong rows.
        var list = NewList(layout, new() { GetItemSize = item => sizes[item.index] });
        (list.offset, list.spacing) = (10, 5);
        // The offset comes once, before the first item, and the spacing between items but not
        // after the last: 10 + 100 + 5 + 50 + 5 + 80 = 250, which is also the container size.
        list.FillContent(3);
        AssertEdges(10, 110, 115, 165, 170, 250);

        sizes.Insert(1, 40);
        list.Insert(1);
        // With four items, 5 and -1 are both out of range. They are ignored, and the edges show
        // the effect of the first insertion alone.
        list.Insert(5);
        list.Insert(-1);
        AssertEdges(10, 110, 115, 155, 160, 210, 215, 295);

        sizes.RemoveAt(2);
        _entered.Clear();
        // Rows 0 and 1 are left alone; the row that moves from index 3 to 2 is entered again,
        // since its content may depend on its index.
        list.RemoveAt(2);
        AssertEdges(10, 110, 115, 155, 160, 240);
        Assert.Equal([2], _entered);

        // The size passed in wins over GetItemSize, which would still answer 100 for this row.
        // Everything behind it moves on by 30.
        list.UpdateItemSize(0, 130);
        AssertEdges(10, 140, 145, 185, 190, 270);

        void AssertEdges(params float[] edges)
        {
            Assert.Equal(edges, list.itemList.SelectMany(item => new[] { item.startPos * sign, item.endPos * sign }));
            Assert.Equal(edges[^1], list.GetContainerSize());
            Assert.All(list.itemList, (item, i) =>
            {
                // Rows are placed along one axis and the other coordinate is 0, so the sum gives
                // the position along the scroll axis in either layout.
                var place = item.go.Rect()!.AnchoredPosition;
                Assert.Equal((i, item.startPos), (item.index, place.X + place.Y));
            });
        }
    }

    [Theory]
    [InlineData(TopToBottom)]
    [InlineData(BottomToTop)]
    [InlineData(LeftToRight)]
    [InlineData(RightToLeft)]
    public void Ten_thousand_rows_hold_only_the_objects_in_view(ListView.ListViewLayoutType layout)
    {
        var list = NewList(layout);
        list.FillContent(10_000);
        foreach (var index in new[] { 9000, 20, 5000 })
        {
            // A centred row of 100 leaves 75 of the 250 free on either side, which its two
            // neighbours fill. Going to 20 without autoScroll covers the direct jump, the other
            // two the animated one.
            list.ScrollList2IdxCenter(index, autoScroll: index != 20);
            Clock.Run(0.25);
            Assert.Equal([index - 1, index, index + 1], Shown(list));
            Assert.True(list.itemList[index].go.Rect()!.BoundsIn(list.Object.Rect()!).Center.Length() < 0.1f);
        }

        Assert.InRange(list.listContainer!.Object.ChildCount, 3, 4);
    }

    [Fact]
    public void A_dragged_list_reuses_objects_with_their_data_and_a_refill_keeps_its_place()
    {
        // On its first entry a row stores its object as data. When isInit is set on a later entry,
        // the data must still belong to the same object, so object and data have to be recycled as
        // a pair.
        var list = NewList(TopToBottom, new() { ItemEnter = item => Assert.Same(item.go, item.isInit ? item.data : item.data = item.go) });
        list.FillContent(50);
        Driver.Drag(Middle - new Vector2(0, 120), Middle + new Vector2(0, 300));
        Clock.Run(5);
        var place = list.GetContainerPos();
        // The last row in view must have been set up before, which proves that a recycled object
        // is being shown rather than a new one.
        Assert.True(place > 400 && list.itemList[Shown(list)[^1]].isInit);
        Assert.Contains(ControlSounds.Scroll, Sounds);

        list.FillContent(60);
        Assert.Equal(place, list.GetContainerPos());
        list.RefreshAndRestPos(60);
        Step(2);
        Assert.Equal([0, 1, 2], Shown(list));
    }

    [Fact]
    public void A_keyboard_shortens_a_simple_list_and_keeps_its_last_item_in_view()
    {
        var view = Touchable<ScrollView>(height: 250);
        (view.layoutType, view.listContainer) = (ScrollView.ScrollViewLayoutType.Vertical, Widget("content", view.Object).Rect());
        view.SetInitData(_templates["row"], null);
        for (var i = 0; i < 5; i++)
            view.AddItem(100);

        // The content is 5 × 100 = 500 long. The keyboard cuts the view from 250 to 150, so the
        // end lies at 500 - 150 = 350; without it, at 500 - 250 = 250.
        view.UpdateKeyboradHeight(100);
        Assert.Equal(350, view.GetContainerPos(), 0.1f);
        view.UpdateKeyboradHeight(0);
        Assert.Equal(250, view.GetContainerPos(), 0.1f);
    }

    [Fact]
    public void Rows_may_resize_themselves_while_they_are_filled()
    {
        ListView list = null!;
        // Each row shrinks from 100 to 60 during its own fill, so the fill has to go on until five
        // rows cover the 250 (4 × 60 = 240 is too little). The 15 rows not yet entered still count
        // as 100.
        list = NewList(TopToBottom, new() { ItemEnter = item => list.UpdateItemSize(item.index, 60) });
        list.FillContent(20);
        Assert.Equal([0, 1, 2, 3, 4], Shown(list));
        Assert.Equal(5 * 60 + 15 * 100, list.GetContainerSize());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_row_that_has_learnt_its_height_may_refresh_from_inside_its_fill(bool wholeList)
    {
        var (list, measured) = (default(ListView)!, new HashSet<int>());
        list = NewList(TopToBottom, new() { GetItemSize = item => measured.Contains(item.index) ? 60 : 100, ItemEnter = Measure });
        list.FillContent(20);
        // Skip(1) leaves out the content's own transform. Five rows, 60 apart, show that the
        // nested refresh left neither stale positions nor surplus objects; sorting is needed
        // because child order need not follow row order.
        Assert.Equal([0, -60, -120, -180, -240], list.listContainer!.Object.GetAllInChildren<RectTransform>().Skip(1)
            .Select(row => row.AnchoredPosition.Y).OrderDescending());

        void Measure(ListView.ListItem item)
        {
            // Refreshing enters the row again, so without this stop on the second visit the
            // callback would call itself without end.
            if (!measured.Add(item.index))
                return;

            if (wholeList)
                list.FillContent(20);
            else
                list.RefreshItem(item.index);
        }
    }

    [Fact]
    public void Setting_up_again_leaves_no_hidden_objects_behind()
    {
        var list = NewList(TopToBottom);
        list.FillContent(3);
        // Emptying the list may keep its rows as hidden objects for reuse. Setting up again has to
        // destroy them, as they were made from the earlier templates.
        list.FillContent(0);
        list.SetInitData(_templates, new() { ItemEnter = _ => { } });
        Assert.Equal(0, list.listContainer!.Object.ChildCount);

        list.SetInitData(new Dictionary<string, SceneObject>(), new());
        Assert.Contains("List not find Item Prefab:row", Logged);
    }

    [Fact]
    public void A_size_animation_follows_the_scale_and_ends_also_out_of_view()
    {
        var (list, ended) = (NewList(TopToBottom), 0);
        list.FillContent(30);
        list.UpdateItemSizeByScale(0, 0.5f, () => ended++);
        // The row's size follows its object's scale: 100 × 0.25 = 25, so the next row starts at
        // -25.
        list.itemList[0].go.LocalScale = new Vector3(1, 0.25f, 1);
        Step();
        Assert.Equal(-25, list.itemList[1].startPos);

        // Row 0 goes out of view while its animation is running; the end callback must still come,
        // and just once.
        list.MovePanelToItemIndex(20);
        Clock.Run(1);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void The_timer_reaches_shown_rows_only_and_their_owner_lets_go_of_them_with_the_list()
    {
        List<int> ticked = [], removed = [];
        var list = NewList(TopToBottom, new()
        {
            ItemTimerCallback = item => ticked.Add(item.index),
            TimerCallbackInterval = 1,
            ItemRemove = item => removed.Add(item.index),
        });
        list.FillContent(30);
        // The jump removes rows 0 to 2 before the first tick is due, and 1.1 seconds allow for one
        // tick. Destroying the list then removes rows 9 to 12, and the two further seconds show
        // that the timer has stopped.
        list.MovePanelToItemIndex(10);
        Clock.Run(1.1);
        list.Object.Destroy();
        Clock.Run(2);
        Assert.Equal([9, 10, 11, 12], ticked);
        Assert.Equal([0, 1, 2, 9, 10, 11, 12], removed);
    }

    [Fact]
    public void A_drag_across_an_inner_list_moves_the_outer_one()
    {
        var (outer, inner) = (NewList(TopToBottom), NewList(LeftToRight));
        outer.FillContent(30);
        inner.FillContent(30);
        // The inner list keeps drags along its own axis and passes those across it to this parent.
        // Both lists lie under the same point, so the direction alone decides which one moves.
        inner.SetParentListView(outer);
        Driver.Drag(Middle, Middle - new Vector2(100, 0));
        Assert.True(inner.GetContainerPos() < -50 && outer.GetContainerPos() == 0);
        Driver.Drag(Middle, Middle + new Vector2(0, 100));
        Assert.True(outer.GetContainerPos() > 50);
    }

    [Fact]
    public void New_content_comes_in_as_a_cascade_and_scrolled_rows_at_once()
    {
        var list = OpenSample().Find("sv_rows")!.Get<ListView>()!;
        list.SetInitData(TemplatesOf(list.ItemPrefabDataList), new() { ItemEnter = _ => { } });
        list.FillContent(100);
        // The third new row plays its entry animation at speed 0.4. A row that is merely scrolled
        // into view gets 10000, which ends the animation practically at once, unless
        // needResetAnimator asks for the cascade again.
        Assert.Equal(0.2f / 0.5f, list.itemList[2].Animator!.Speed, 0.001f);

        Step(3);
        list.MovePanelToItemIndex(40);
        Assert.Equal(10000, list.itemList[42].Animator!.Speed);

        Step(3);
        list.MovePanelToItemIndex(70, needResetAnimator: true);
        Step(3);
        Assert.Equal(0.2f / 0.5f, list.itemList[Shown(list)[2]].Animator!.Speed, 0.001f);
    }

    /// <summary>
    /// Pages stand 420 apart, so a fifth is 84: from page 2, a drag of 60 falls back and one of 120
    /// turns the page. Even 1000, more than two pages, turns just one.
    /// </summary>
    [Theory]
    [InlineData(-60, 2)]
    [InlineData(-120, 3)]
    [InlineData(120, 1)]
    [InlineData(-1000, 3)]
    public void Pages_turn_by_one_after_a_fifth_of_a_page(float drag, int page)
    {
        var pages = OpenSample().Find("sv_pages")!.Get<PageView>()!;
        pages.SetInitData(TemplatesOf(pages.ItemPrefabDataList), new());
        pages.FillContent(6);
        pages.MovePanelToItemIndex(2);
        Step();
        var start = Driver.PointOf("sv_pages");
        Driver.Drag(start, start + new Vector2(drag, 0));
        Clock.Run(1);
        Assert.Equal(-420 * page, pages.GetContainerPos(), 0.1f);
        Assert.True(pages.GetItemByIndex(page)!.HasGameObject());
    }

    [Fact]
    public void The_scroll_view_places_added_items_and_finds_its_last()
    {
        var view = Touchable<ScrollView>(height: 250);
        (view.layoutType, view.spacing) = (ScrollView.ScrollViewLayoutType.Vertical, 10);
        view.listContainer = Widget("content", view.Object).Rect();
        view.SetInitData(_templates["row"], null);
        var items = Enumerable.Range(0, 3).Select(_ => view.AddItem(120)).ToList();
        // The later items move by 50 + 10 = 60, from -140 to -200 and from -270 to -330. The
        // height is 120 + 50 + 120 + 120 plus four spacings of 10, or 450; the last item starts
        // beyond the 250 in view and so has no object yet.
        items.Insert(1, view.InsertItem(1, 50)!);
        Assert.Equal([-10, -130, -200, -330], items.Select(item => item.position.Y));
        Assert.Equal(450, view.GetContainerHeight());
        Assert.Null(items[3].GetGameObject());

        view.LocateItemPosition(-1);
        Assert.Equal(200, view.GetContainerPos());
        Assert.NotNull(items[3].GetGameObject());
        view.Clear(completed: true);
        Assert.Equal(0, view.listContainer!.Object.ChildCount);
    }

    private static int[] Shown(ListView list) => [.. list.itemList.Where(item => item.HasGameObject()).Select(item => item.index)];

    /// <summary>A view of 250 × 250 onto rows of 100 × 100.</summary>
    [Fact]
    public void A_gradual_list_shows_one_row_a_frame_and_bears_shrinking_meanwhile()
    {
        var (list, passes) = (NewList(TopToBottom), 0);
        Step(2);
        list.NeedDelayInstantiate = true;
        list.OnShowContent = _ => passes++;
        list.FillContent(10);
        Assert.Equal([0], _entered);
        Step();
        Assert.Equal([0, 1], _entered);

        // The list shrinks while rows of the first fill are still due. Those beyond the new count
        // must not turn up later, so two active objects remain after six more frames.
        list.FillContent(2);
        Step(6);
        Assert.All(list.itemList, item => Assert.True(item.go.ActiveInHierarchy));
        Assert.Equal(2, list.listContainer!.Object.Children.ToArray().Count(row => row.Active));
        Assert.True(passes > 0);
    }

    [Fact]
    public void A_simple_list_runs_to_the_right_and_locates_its_last_item()
    {
        var view = Touchable<ScrollView>(width: 250);
        view.listContainer = Widget("content", view.Object).Rect();
        view.SetInitData(_templates["row"], null);
        var items = Enumerable.Range(0, 6).Select(_ => view.AddItem(100)).ToList();
        // An index of -1 stands for the last item. The content is 600 wide in a view of 250, so
        // its end is reached at 250 - 600 = -350, and the first item has given up its object.
        view.LocateItemPosition(-1);

        Assert.Equal((500, -350), (items[5].position.X, view.GetContainerPos()));
        Assert.Equal((false, true), (items[0].gameObject != null, items[5].gameObject != null));
    }

    private ListView NewList(ListView.ListViewLayoutType layout, ListView.FuncTab? callbacks = null)
    {
        var list = Touchable<ListView>(width: 250, height: 250);
        list.listContainer = list.Object.Add<ScrollRect>().Content = Widget("content", list.Object).Rect();
        list.layoutType = layout;
        list.ItemPrefabDataList = ["row"];
        callbacks ??= new();
        // The recorder is put in just where the test left ItemEnter empty, and before SetInitData
        // receives the callbacks.
        callbacks.ItemEnter ??= item => _entered.Add(item.index);
        list.SetInitData(_templates, callbacks);
        return list;
    }
}
