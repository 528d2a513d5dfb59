namespace Client;

/// <summary>A list of tiles in rows, where each group can have a title. It can be filled before its templates are there.</summary>
internal sealed class TileList<T> where T : class
{
    private readonly ListView m_list;
    private readonly int m_columns;
    private List<(string? Title, T[] Tiles)> m_rows = [];
    private T? m_centred;

    /// <summary>The first template of the list is the row of tiles, the second the title.</summary>
    public TileList(ListView list, int columns, Action<SceneObject, T[]> fillTiles, Action<SceneObject, string>? fillTitle = null)
    {
        (m_list, m_columns) = (list, columns);
        Callbacks = new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = row => list.ItemPrefabDataList[m_rows[row.index].Title == null ? 0 : 1],
            ItemEnter = row =>
            {
                if (m_rows[row.index].Title is { } title)
                    fillTitle?.Invoke(row.go!, title);
                else
                    fillTiles(row.go!, m_rows[row.index].Tiles);
            },
        };
    }

    private ListView.FuncTab Callbacks { get; }

    /// <param name="tiles">Those of a group follow each other.</param>
    /// <param name="titleOf">Names a tile's group; without it there are no titles.</param>
    /// <param name="rewind">Goes back to the start.</param>
    public void Show(IEnumerable<T> tiles, Func<T, string>? titleOf = null, bool rewind = false)
    {
        m_rows = [];
        foreach (var group in tiles.GroupBy(tile => titleOf?.Invoke(tile)))
        {
            if (group.Key != null)
                m_rows.Add((group.Key, []));
            m_rows.AddRange(group.Chunk(m_columns).Select(row => ((string?)null, row)));
        }

        m_list.Fill(m_rows.Count, Callbacks, rewind);
    }

    /// <summary>Fills the rows in view again, as after a change of the selection.</summary>
    public void Redraw()
    {
        if (m_list.HasTemplates)
            m_list.ForceRefresh();
    }

    public void Centre(T? tile)
    {
        m_centred = tile;
        if (!m_list.HasTemplates)
            Timer.Start(0, () => Centre(m_centred), owner: m_list.Object);
        else if (m_rows.FindIndex(row => row.Tiles.Contains(tile)) is >= 0 and var row)
            m_list.ScrollList2IdxCenter(row, autoScroll: false);
    }
}
