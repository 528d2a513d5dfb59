namespace Content;

/// <summary>Something that figures do, and in how many frames.</summary>
internal sealed record FigureState(string Name, int Frames, bool Loops)
{
    public static FigureState Of(RecipeLine line) => new(line.Name, line.Whole("frames"), !line.Has("once"));

    /// <summary>How far a frame is through the motion, from 0 to 1. A loop never shows 1, which is its 0 again.</summary>
    public float TimeOf(int frame) => (float)frame / (Loops ? Frames : Math.Max(1, Frames - 1));
}
