using Engine.UI;

namespace Client;

/// <summary>Base of the components that play one clip when their widget is pressed and another when it is released.</summary>
public abstract class PressAnimation : Component
{
    public Clip? DownAnimation;
    public Clip? UpAnimation;

    /// <summary>Whether presses, releases and clicks are handed on to what lies beneath.</summary>
    public bool IsPassEvent;

    protected const string DownName = "ButtonDownAni";
    protected const string UpName = "ButtonUpAni";

    protected Animation? ani;

    private float m_squeeze = 1;

    [Copied]
    private Vector3 m_restScale;

    /// <summary>What the standard clips animate: a factor on the widget's own scale, so that scaled and mirrored widgets stay so.</summary>
    public float Squeeze
    {
        get => m_squeeze;
        set
        {
            if (value == m_squeeze)
                return;

            if (m_squeeze == 1)
                m_restScale = Object.LocalScale;
            m_squeeze = value;
            Object.LocalScale = m_restScale * value;

            // Scaling goes about the pivot, which lies at an edge for a widget that is placed by that edge.
            if (Object.Rect() is { } rect)
                rect.Shift = Vector3.Transform(rect.Rect.Center.WithZ() * m_restScale * (1 - value), Object.LocalRotation).XY();
        }
    }

    protected override void OnStart()
    {
        if (DownAnimation == null && UpAnimation == null)
            return;

        ani = Object.GetOrAdd<Animation>();
        ani.PlayOnEnable = false;
        AddRewound(DownAnimation, DownName);
        AddRewound(UpAnimation, UpName);
    }

    // A widget that was hidden or parked while pressed comes back released.
    protected override void OnRunningChanged()
    {
        if (IsRunning && UpAnimation != null)
            ani?.Play(UpName, UpAnimation.Length);
    }

    protected void Rewind(string name)
    {
        ani?.Stop(name);
        ani?.Sample(name, 0);
    }

    private void AddRewound(Clip? clip, string name)
    {
        if (clip == null)
            return;

        ani?.AddClip(clip, name);
        Rewind(name);
    }
}
