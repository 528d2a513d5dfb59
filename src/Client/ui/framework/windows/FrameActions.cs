namespace Client;

/// <summary>What runs in every frame. An action takes part from the frame after it was added.</summary>
internal sealed class FrameActions
{
    private Action? m_actions;
    private Action? m_added;

    public void Add(Action action) => m_added += action;

    public void Remove(Action action)
    {
        m_actions -= action;
        m_added -= action;
    }

    public void Clear() => m_actions = m_added = null;

    public void Run()
    {
        Guard.Each(m_actions);
        m_actions += m_added;
        m_added = null;
    }
}
