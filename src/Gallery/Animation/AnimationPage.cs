using Engine.UI;

namespace Gallery;

/// <summary>Skeletons, clips, trails and particles, all from the template "animation".</summary>
public sealed class AnimationPage : IPage
{
    public string Name => "animation";

    public void Open(int language) => Assets.Instantiate("animation", Canvas.CreateOnScreen("Canvas").Object);
}
