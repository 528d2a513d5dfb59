using Engine.UI;

namespace Client;

/// <summary>Gives its size to a rectangle elsewhere: a background that is drawn before the text that decides its size.</summary>
public sealed class SizeLeader : UIComponent
{
    public RectTransform? Follower;

    protected override void OnEnable() => OnRectResized();

    protected override void OnRectResized() => Follower.OrNull()?.Size = RectTransform.Size;
}
