using Engine.UI;

namespace Client;

/// <summary>
/// Lets a clip move a rectangle relative to wherever its template or code has put it. Left and right swap in right-to-left languages.
/// </summary>
public sealed class Slide : Component
{
    public Vector2 From;

    /// <summary>0 at its place, 1 at <see cref="From"/>.</summary>
    public float Away
    {
        get;
        set
        {
            Object.Rect()!.AnchoredPosition += (LanguageUtils.IsArabic() ? From with { X = -From.X } : From) * (value - field);
            field = value;
        }
    }
}
