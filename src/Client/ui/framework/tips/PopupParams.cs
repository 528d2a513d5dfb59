namespace Client;

/// <summary>The distances that a pop-up keeps from its target and from the screen's edges.</summary>
public sealed class PopupParams
{
    public int radius = 80;
    public int left_offset = 5;
    public int right_offset = 5;
    public int top_offset = 50;
    public int bottom_offset = 50;
    public bool adjust_pivot;
    public float full_height = 80;
}
