namespace Client;

/// <summary>The copies that were made of a cell, kept on that cell for its next fill.</summary>
internal sealed class CellCopies : Component
{
    [NotCopied]
    private object? m_cells;

    public List<TCell> AtLeast<TCell>(TCell first, int count) where TCell : UI_SubView
    {
        var cells = (List<TCell>)(m_cells ??= new List<TCell> { first });
        while (cells.Count < count)
            cells.Add(CopyOf(Object).ViewAs<TCell>());
        return cells;
    }

    /// <summary>The cell may hold cells of its own that have been filled: the copy makes its own of those.</summary>
    private static SceneObject CopyOf(SceneObject cell)
    {
        var copy = cell.Copy(cell.Parent);
        foreach (var inner in copy.GetAllInChildren<CellCopy>(includeInactive: true))
            inner.Object.Destroy();
        copy.Add<CellCopy>();
        return copy;
    }

    /// <summary>Marks what is not in the template.</summary>
    private sealed class CellCopy : Component;
}
