using Engine.UI;

namespace Client;

/// <summary>Shows an effect wherever the screen is tapped, from a small pool.</summary>
public class ScreenTapFX : Component
{
    public SceneObject? m_tagFX;
    public int m_screenMaxNum = 3;

    /// <summary>Not read: every effect lives one second.</summary>
    public int m_effectLifeTime = 1;

    /// <summary>If none is set, the camera of the canvas.</summary>
    public Camera? m_uiCamera;

    private const double LifeSeconds = 1;

    private readonly Queue<ActiveEffect> m_activeEffect = [];
    private readonly Queue<SceneObject> m_freeEffect = [];

    public void PlayEffect(Vector2 screenPosition)
    {
        if (m_activeEffect.Count >= m_screenMaxNum)
            RecycleOldest();

        if (!m_freeEffect.TryDequeue(out var effect))
            effect = m_tagFX?.Copy(Object);
        if (effect?.Rect() is not { } rect)
            return;

        var place = Vector2.Zero;
        Object.Rect()?.ScreenToLocal(screenPosition, m_uiCamera, ref place);
        rect.AnchoredPosition = place;
        effect.LocalScale = Vector3.One;
        effect.SetAsLastSibling();
        effect.SetActive(true);
        m_activeEffect.Enqueue(new ActiveEffect(effect, Timer.Start(LifeSeconds, RecycleOldest, owner: this)));
    }

    public void Recycle(ActiveEffect? active)
    {
        if (active == null)
            return;

        active.timer.Cancel();
        active.Effect.SetActive(false);
        m_freeEffect.Enqueue(active.Effect);
    }

    protected override void OnUpdate()
    {
        if (Input.PointerPressed)
            PlayEffect(Input.PointerPosition);
    }

    private void RecycleOldest() => Recycle(m_activeEffect.TryDequeue(out var oldest) ? oldest : null);

    /// <summary>An effect on the screen and the timer that ends it.</summary>
    public sealed record ActiveEffect(SceneObject Effect, Timer timer);
}
