/*
 * Collects, once at creation, the direct children that carry particles or an animator. Each enable
 * switches them off and starts a routine that switches them on again after DelayTime seconds. With
 * a DelayTime of zero or less at creation the list stays empty, and enabling does nothing.
 */
using System.Collections;

namespace Client;

/// <summary>Each time it is shown, holds back its children with particles or an animator for a while.</summary>
public class EffectDelayPlay : Component
{
    public float DelayTime;

    private readonly List<SceneObject> m_effectChild = [];
    private Routine? m_delayCoroutine;

    protected override void OnCreate()
    {
        if (DelayTime <= 0)
            return;

        foreach (var child in Object.ChildSpan)
        {
            if (child.Get<ParticleEmitter>() != null || child.Get<Animator>() != null)
                m_effectChild.Add(child);
        }
    }

    protected override void OnEnable()
    {
        if (m_effectChild.Count == 0)
            return;

        ShowChildren(false);
        // A routine left from an earlier enable would show the children too soon.
        m_delayCoroutine?.Stop();
        m_delayCoroutine = StartRoutine(ShowLater());
    }

    private IEnumerator ShowLater()
    {
        yield return Wait.Seconds(DelayTime);
        m_delayCoroutine = null;
        ShowChildren(true);
    }

    private void ShowChildren(bool shown)
    {
        foreach (var child in m_effectChild)
            child.OrNull()?.SetActive(shown);
    }
}
