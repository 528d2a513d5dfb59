using Engine.UI;

namespace Client;

/// <summary>
/// What the buttons at and below an object act on: an item, a mail, an applicant. If something else has taken its place by the next of
/// several quick taps, that tap was meant for what is gone and does nothing. The rows of a typed list have their subject from it.
/// </summary>
public sealed class TapSubject : Component
{
    /// <summary>For buttons that hand out rewards: claims may follow each other as fast as the player taps.</summary>
    public const string Claim = "claim";

    private const double QuickSeconds = 0.5;

    /// <summary>How far a finger strays between two taps, in pixels.</summary>
    private const float Reach = 24;

    private static (double Time, Vector2 Place, object? Subject) s_last;

    static TapSubject()
    {
        GameLoop.Resetting += Forget;
        Forget();
    }

    [NotCopied]
    public object? Value { get; set; }

    /// <summary>Notes each tap on a button. True for one that hits something else than the quick taps before it did.</summary>
    internal static bool HasChanged(SceneObject button, PointerEvent e)
    {
        var subject = button.GetInParents<TapSubject>()?.Value;
        var isQuick = Time.UnscaledNow - s_last.Time < QuickSeconds && Vector2.Distance(e.Position, s_last.Place) < Reach;
        var hasChanged = isQuick && subject != null && s_last.Subject != null && !subject.Equals(s_last.Subject);
        s_last = (Time.UnscaledNow, e.Position, hasChanged ? s_last.Subject : subject);
        return hasChanged;
    }

    private static void Forget() => s_last = (double.NegativeInfinity, default, null);
}
