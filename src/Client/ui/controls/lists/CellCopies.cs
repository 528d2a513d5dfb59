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
            cells.Add(Object.Copy(Object.Parent).ViewAs<TCell>());
        return cells;
    }
}
