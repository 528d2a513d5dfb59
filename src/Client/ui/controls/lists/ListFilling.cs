using System.Collections;
using Engine.UI;

namespace Client;

/// <summary>Fills lists and grids by one typed callback. Each loads its own templates, so a caller need not wait for them.</summary>
public static class ListFilling
{
    /// <summary>Pictures and answers that take longer come into a page that is shown already.</summary>
    private const double PagePatience = 0.3;

    /// <summary>Shows so many rows of the list's template. It stays where the player left it, unless it is told to rewind.</summary>
    public static void Fill<TRow>(this ListView list, int count, Action<TRow, int> fill, bool rewind = false) where TRow : class =>
        list.Fill(count, new ListView.FuncTab { ItemEnter = item => fill(item.go!.ViewAs<TRow>(), item.index) }, rewind);

    public static void Fill<TRow, TItem>(this ListView list, IReadOnlyList<TItem> items, Action<TRow, TItem> fill, bool rewind = false)
        where TRow : class => list.Fill<TRow>(items.Count, (row, i) => fill(row, items[i]), rewind);

    /// <summary>For what comes, goes or is sorted while the player taps it: the rows keep their places (<see cref="SteadyRows"/>).</summary>
    public static void FillSteadily<TRow, TItem>(
        this ListView list, IReadOnlyList<TItem> items, Func<TItem, (object Thing, object? Offer)> keyOf, Action<TRow, TItem> fill,
        bool rewind = false, Component? emptyNote = null) where TRow : class => list.FillSteadily(
            items, keyOf, shown => new() { ItemEnter = item => fill(item.go!.ViewAs<TRow>(), shown[item.index]) }, rewind, emptyNote);

    /// <summary>The same for rows of several templates or sizes.</summary>
    /// <param name="list">The list.</param>
    /// <param name="items">In order.</param>
    /// <param name="keyOf">See <see cref="SteadyRows.Arrange"/>.</param>
    /// <param name="rowsOf">Makes the callbacks for what is shown, which may still hold what has gone.</param>
    /// <param name="rewind">Other items are shown, from the start.</param>
    /// <param name="emptyNote">Is shown when the list is empty, and what has gone has left it too.</param>
    public static void FillSteadily<TItem>(
        this ListView list, IReadOnlyList<TItem> items, Func<TItem, (object Thing, object? Offer)> keyOf,
        Func<List<TItem>, ListView.FuncTab> rowsOf, bool rewind = false, Component? emptyNote = null)
    {
        var steady = list.Object.GetOrAdd<SteadyRows>();
        var shown = steady.Arrange(items, keyOf, () => list.FillSteadily(items, keyOf, rowsOf, emptyNote: emptyNote), rewind);
        emptyNote?.SetVisible(shown.Count == 0);
        var rows = rowsOf(shown);
        rows.ItemEnter += item => steady.Mark(item.go, item.index);

        // The clock of what has gone stands still.
        if (rows.ItemTimerCallback is { } tick)
        {
            rows.ItemTimerCallback = item =>
            {
                if (!steady.IsGone(item.index))
                    tick(item);
            };
        }

        list.Fill(shown.Count, rows, rewind);
    }

    /// <summary>For rows of several templates or sizes; <c>item.go.ViewAs</c> gives each its view.</summary>
    public static void Fill(this ListView list, int count, ListView.FuncTab callbacks, bool rewind = false) =>
        list.Object.GetOrAdd<ListFiller>().Fill(list, count, callbacks, rewind);

    /// <summary>
    /// Shows a page of a window as soon as its lists have their rows and its pictures are there. What it takes the place of can stay until then.
    /// </summary>
    /// <param name="page">It has been filled, and is active. One that is in view already stays so.</param>
    /// <param name="shown">
    /// Takes away what was there before, unless the player has chosen yet another page. It does not run if this one has been hidden meanwhile.
    /// </param>
    /// <param name="isAnswered">Whether the server has told what the page has asked for.</param>
    public static void ShowFilled(this SceneObject page, Action shown, Func<bool>? isAnswered = null) =>
        page.ShowWhole(shown, isAnswered, Time.UnscaledNow + PagePatience);

    /// <summary>For a row that is as long as what it has just been filled with.</summary>
    public static void Fit(this ListView list, ListView.ListItem item)
    {
        var rect = item.go!.Rect()!;
        LayoutPass.RebuildNow(rect);
        if (rect.Height != item.Length)
            list.UpdateItemSize(item.index, rect.Height);
    }

    /// <summary>Puts a row at the list's start: at once, or after a first fill that still waits for its templates.</summary>
    public static void JumpTo(this ListView list, int index) =>
        list.Object.GetOrAdd<ListFiller>().WhenFilled(() => list.MovePanelToItemIndex(index));

    /// <summary>Brings a row to the middle, as far as the list allows: at once, or after a first fill.</summary>
    public static void CentreOn(this ListView list, int index) =>
        list.Object.GetOrAdd<ListFiller>().WhenFilled(() => list.ScrollList2IdxCenter(index, autoScroll: false));

    /// <summary>
    /// A grid whose row template holds its cells as the children that <paramref name="cellsOf"/> gives. Spare cells are hidden.
    /// </summary>
    public static void FillGrid<TRow, TCell>(
        this ListView list, int count, int columns, Func<TRow, TCell[]> cellsOf, Action<TCell, int> fill, bool rewind = false)
        where TRow : class where TCell : UI_SubView =>
        list.Fill<TRow>((count + columns - 1) / columns, (row, line) => cellsOf(row).Fill(count, fill, line * columns), rewind);

    /// <summary>Fills a fixed set of cells with the items from <paramref name="first"/> up to the count, and hides the others.</summary>
    public static void Fill<TCell>(this IReadOnlyList<TCell> cells, int count, Action<TCell, int> fill, int first = 0)
        where TCell : UI_SubView
    {
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].SetVisible(first + i < count);
            if (first + i < count)
                fill(cells[i], first + i);
        }
    }

    /// <summary>
    /// For a few cells in a layout group: copies the given one among its siblings as often as needed, and hides spare copies.
    /// </summary>
    public static void Repeat<TCell>(this TCell first, int count, Action<TCell, int> fill) where TCell : UI_SubView =>
        first.gameObject.GetOrAdd<CellCopies>().AtLeast(first, count).Fill(count, fill);

    private static void ShowWhole(this SceneObject page, Action shown, Func<bool>? isAnswered, double patienceEnd)
    {
        var (state, picture) = (page.GetOrAdd<ShownPage>(), page.GetOrAdd<CanvasGroup>());
        var isWhole = state.IsSeen || (!page.GetAllInChildren<ListFiller>().Exists(list => list.IsWaiting)
            && (Time.UnscaledNow >= patienceEnd || (isAnswered?.Invoke() != false && !CoreUtils.assetService.IsLoadingFor(page))));
        (picture.Alpha, picture.BlocksRaycasts) = (isWhole ? 1 : 0, isWhole);
        state.IsSeen = isWhole && page.Active;
        if (!isWhole)
            Timer.Start(0, () => page.ShowWhole(shown, isAnswered, patienceEnd), realTime: true, owner: page);
        else if (page.Active)
            shown();
    }
}
