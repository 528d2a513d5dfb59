using System.Collections;

namespace Client;

/// <summary>The plain shadow under a figure, which fades with it. In a crowd it is left alone.</summary>
public sealed class NodeShadow : Component
{
    private const float FadeSpeed = 3;

    private Routine? m_fade;

    public enum ENUM_FADE_STATE
    {
        NONE,
        FADE_IN,
        FADE_OUT,
    }

    public ENUM_FADE_STATE FadeState { get; private set; }

    private float Alpha
    {
        get => Get<SpriteRenderer>()?.Color.A ?? 0;
        set => Get<SpriteRenderer>()?.Color = new Color(0, 0, 0, value);
    }

    public void FadeIn() => Fade(ENUM_FADE_STATE.FADE_IN, from: 0);

    /// <summary>False if it does not fade.</summary>
    public bool Fadeout() => Fade(ENUM_FADE_STATE.FADE_OUT, from: 1);

    /// <summary>Hidden or back in the pool, it forgets its fade, and so returns whole.</summary>
    protected override void OnRunningChanged()
    {
        m_fade?.Stop();
        (FadeState, Alpha) = (ENUM_FADE_STATE.NONE, 1);
    }

    /// <summary>A fade that is running turns round where it is.</summary>
    private bool Fade(ENUM_FADE_STATE direction, float from)
    {
        if (FigureTicker.IsCrowded || !IsRunning)
            return false;

        var isFading = FadeState != ENUM_FADE_STATE.NONE;
        FadeState = direction;
        if (isFading)
            return true;

        Alpha = from;
        m_fade = StartRoutine(UpdateFade());
        return true;
    }

    private IEnumerator UpdateFade()
    {
        while (FadeState != ENUM_FADE_STATE.NONE)
        {
            yield return null;
            var goal = FadeState == ENUM_FADE_STATE.FADE_IN ? 1 : 0;
            if ((Alpha = Mathf.MoveTowards(Alpha, goal, FadeSpeed * Time.Delta)) == goal)
                FadeState = ENUM_FADE_STATE.NONE;
        }
    }
}
