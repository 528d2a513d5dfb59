/*
 * Keeps one set of march lines, which Init replaces with an empty one and Clear empties.
 */
namespace Client;

/// <inheritdoc cref="ITroopLinesHandler"/>
public sealed class TroopLinesMgr : ITroopLinesHandler
{
    private TroopsLine m_lines = new();

    public void Init() => m_lines = new();

    public void Clear() => m_lines.RemoveTroopLines();

    public ITroopLine GetITroopLine() => m_lines;
}
