using Engine.UI;

namespace Client;

/// <summary>Keeps two widgets at the same place on the screen.</summary>
public class UIFlowPos : Component
{
    /// <summary>True: the target follows this widget. False: this widget follows the target.</summary>
    public bool invert = true;

    public RectTransform? m_target;

    protected override void OnUpdate()
    {
        if (m_target.IsMissing())
            return;

        var (leader, follower) = invert ? (Object, m_target.Object) : (m_target.Object, Object);
        follower.Position = leader.Position with { Z = follower.Position.Z };
    }
}
