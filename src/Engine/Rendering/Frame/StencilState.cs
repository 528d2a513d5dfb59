namespace Engine;

/// <summary>What a draw does with the stencil buffer, which counts for each pixel how many picture masks it lies in.</summary>
public readonly record struct StencilState(StencilAction Action, byte Depth, bool HidesColor = false)
{
    /// <summary>Draws only inside <paramref name="depth"/> masks. At depth 0 that is everywhere.</summary>
    public static StencilState Inside(int depth) => depth == 0 ? default : new(StencilAction.Test, (byte)depth);

    /// <summary>
    /// Opens a mask inside <paramref name="depth"/> others, where the picture is not transparent. Its content is one deeper.
    /// </summary>
    public static StencilState Push(int depth, bool showPicture = true) => new(StencilAction.Increment, (byte)depth, !showPicture);

    /// <summary>Closes the mask that was opened with the same depth and the same triangles. Nothing is seen of it.</summary>
    public static StencilState Pop(int depth) => new(StencilAction.Decrement, (byte)(depth + 1), HidesColor: true);

    internal bool Writes => Action is StencilAction.Increment or StencilAction.Decrement;
}

/// <summary>What happens to the pixels whose stencil count equals the state's depth; the others are left alone.</summary>
public enum StencilAction : byte
{
    /// <summary>The stencil buffer is not used.</summary>
    None,
    Test,
    Increment,
    Decrement,
}
