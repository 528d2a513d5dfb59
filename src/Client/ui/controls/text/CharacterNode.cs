namespace Client;

/// <summary>One user-perceived character of a parsed text.</summary>
public sealed class CharacterNode
{
    /// <summary>The index of its first UTF-16 unit.</summary>
    public int startIndex;

    public bool isEmoji;
    public readonly List<int> codePoint = [];

    /// <summary>Its length in UTF-16 units.</summary>
    public int charLength;

    public void Clear()
    {
        startIndex = 0;
        isEmoji = false;
        codePoint.Clear();
        charLength = 0;
    }
}
