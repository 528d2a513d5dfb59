namespace Client;

/// <summary>Where the stages stand: the chapter's road is a strip of pages of one size, and each stage has its place on one of them.</summary>
public sealed class ChapterRoad
{
    private readonly Vector2 m_page;
    private readonly ILookup<int, ExpeditionLevelFlagUIData> m_flags;

    public ChapterRoad(Vector2 page)
    {
        m_page = page;
        m_flags = Data.All<ExpeditionDefine>().ToLookup(PageOf, level => new ExpeditionLevelFlagUIData
        {
            ExpeditionId = level.ID,
            PosInItem = new(PlaceOf(level).X - (page.X / 2), (page.Y / 2) - (PlaceOf(level).Y - (page.Y * PageOf(level)))),
        });
        PageCount = m_flags.Max(flags => flags.Key) + 1;
    }

    public int PageCount { get; }

    /// <summary>In the order of the table, which is that of the flags on the page.</summary>
    public List<ExpeditionLevelFlagUIData> FlagsOf(int page) => [.. m_flags[page]];

    /// <summary>A stage on the line between two pages belongs to the upper one.</summary>
    public int PageOf(ExpeditionDefine level) => (int)MathF.Ceiling(PlaceOf(level).Y / m_page.Y) - 1;

    private static Vector2 PlaceOf(ExpeditionDefine level) => new(level.battleCoordinate[0], level.battleCoordinate[1]);
}
